import { readFileSync } from 'node:fs'
import type { DemoCase } from '@/api/home'
import type { Backend } from '../area'
import { storeFile } from '../core/files'

/** Name, course, and how it begins and ends. */
const cases = [
  ['牙列拥挤', '上下颌中度拥挤，非拔牙矫治，疗程约14个月', 'crowded', 'aligned'],
  ['双颌前突', '拔除四颗第一前磨牙，内收前牙改善侧貌', 'protrusion', 'retracted'],
  ['前牙反颌', '乳恒牙替换期，早期矫治反颌并协调牙弓', 'crossbite', 'aligned'],
  ['深覆颌', '压低下前牙，打开咬合后整平牙列', 'deepBite', 'aligned'],
]

export function sampleDemoCases(backend: Backend): DemoCase[] {
  return cases.map(([name, desc, begin, end]) => {
    const orderId = `demo${backend.newId()}`
    const programId = backend.newId()
    const programPathId = String(programId)
    for (const [file, drawing] of Object.entries({ '00.png': begin, '11.png': end })) {
      const picture = new Uint8Array(readFileSync(`backend/samples/pictures/${drawing}.png`))
      storeFile(backend, `obs/tayuline/plan/${orderId}/${programPathId}/${file}`, picture)
    }
    return { orderId, programId, programPathId, name, desc }
  })
}
