import { expect, it } from 'vitest'
import type { ImageRecord } from '@/domain/records/image'
import type { PiecesKind } from '@/routes/createB/component/piecesKinds'
import { missingProducts } from '@/routes/createB/component/missingPieces'

const files = (...names: string[]) => names.map((photoName) => ({ photoName, url: `model/${photoName}.stl` }))
const rows = (...numbers: object[]) => JSON.stringify(numbers.map((number) => ({ number })))
const edge = { produceRequirement: '按照颈缘线制作（推荐）;1mm（推荐）' }

it.each<[string, PiecesKind, ImageRecord, string[]]>([
  ['nothing saved', 'retainer', {}, ['生产制作要求', '生产数量', '邮寄模型', '数字模型']],
  ['neither pieces nor models', 'retainer', { ...edge, postModel: false }, ['生产数量', '数字模型']],
  [
    'one piece',
    'retainer',
    { ...edge, produceInfo: { upSteps: 1 }, imageInfoList: files('fileMaxilla') },
    ['生产数量'],
  ],
  [
    'pieces for a jaw without a scan',
    'whiteBraces',
    { produceRequirement: rows({ upSteps: 1, downSteps: 1 }), imageInfoList: files('fileMaxilla') },
    ['数字模型'],
  ],
  [
    'a scan of a jaw without pieces',
    'whiteBraces',
    { produceRequirement: rows({ upSteps: 3 }), imageInfoList: files('fileMaxilla', 'fileMandible') },
    ['生产数量'],
  ],
  [
    'an upper scan for upper pieces',
    'whiteBraces',
    { produceRequirement: rows({ upSteps: 3, downSteps: 0 }), imageInfoList: files('fileMaxilla') },
    [],
  ],
])('%s: lists what is missing', (_name, kind, images, texts) => {
  expect(missingProducts(kind, images).map(({ text }) => text)).toEqual(texts)
})
