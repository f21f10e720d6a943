import type { DentureRequirement } from '@/domain/records/requirement'

/** A bridge from 13 to 11, as a clinic writes it on the paper form. */
export const sampleBridge = (): DentureRequirement => ({
  implants: [],
  dentures: [
    {
      position: '13-12-11',
      texture: '臻瓷',
      textureType: '氧化锆全瓷冠',
      color: { 13: 'V29-A2', 12: 'V29-A2', 11: 'V29-A2' },
      count: 3,
      price: 205,
      implantAddPrice: 0,
      porcelainCost: 0,
      specification: '邻接：正常；咬合：正常',
      hasPorcelain: false,
      porcelainTeeth: [],
      hasOpaque: false,
      tryIn: false,
      implantTeeth: [],
    },
  ],
  postCore: [],
  subsDeposit: '',
  markUp: { markUpNum: 2, percentage: 10 },
  colorimetric: [],
})
