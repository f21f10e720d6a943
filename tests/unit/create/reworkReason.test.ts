import { expect, it } from 'vitest'
import { type ReworkReason, readReason, writeReason } from '@/routes/create/dentureTeeth/component/reworkReason'

const offered = { 颜色: ['偏黄', '偏白'], 形态: ['过大、过小', '过长'] }

it.each<[string, ReworkReason, string]>([
  [
    '颜色：偏黄、偏白；形态：过长●返工设计要求：加厚',
    { chosen: { 颜色: ['偏黄', '偏白'], 形态: ['过长'] }, more: '' },
    '加厚',
  ],
  ['形态：过大、过小；更多原因：患者不满意；很急', { chosen: { 形态: ['过大、过小'] }, more: '患者不满意；很急' }, ''],
  ['更多原因：缺角', { chosen: {}, more: '缺角' }, ''],
])('"%s" is read as it was written', (text, reason, design) => {
  expect(writeReason(reason, design)).toBe(text)
  expect(readReason(text, offered)).toMatchObject({ reason, design })
})

it.each([
  ['颜色：偏灰、偏白；旧类：松动', '颜色：偏白；更多原因：颜色：偏灰；旧类：松动'],
  ['崩瓷', '更多原因：崩瓷'],
  ['', ''],
])('what the list no longer has stays in "%s"', (text, again) => {
  const { reason, design } = readReason(text, offered)
  expect(writeReason(reason, design)).toBe(again)
})
