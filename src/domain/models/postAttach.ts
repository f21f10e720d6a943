/** An item that a clinic sends along with a model; `num` is the count it starts with. */
interface PostAttachment {
  label: string
  num: number
  key: number
}

export const postAttachOptions: readonly PostAttachment[] = [
  { label: '参考模', num: 1, key: 1 },
  { label: '基台', num: 1, key: 2 },
  { label: '咬合记录', num: 1, key: 3 },
  { label: '转移杆', num: 1, key: 4 },
  { label: '托盘', num: 1, key: 5 },
  { label: '螺丝', num: 1, key: 6 },
  { label: '旧牙', num: 1, key: 7 },
  { label: '替代体', num: 1, key: 8 },
  { label: '咬合架', num: 1, key: 9 },
]

/** Keys count anew here: only the label says which item is meant. */
export const removeDenturePostAttachOptions: readonly PostAttachment[] = [
  { label: '参考模', num: 1, key: 1 },
  { label: '托盘', num: 1, key: 2 },
  { label: '蜡堤', num: 1, key: 3 },
  { label: '咬合记录', num: 1, key: 4 },
  { label: '𬌗架', num: 1, key: 5 },
  { label: '旧义齿', num: 1, key: 6 },
  { label: '照片信息', num: 1, key: 7 },
]
