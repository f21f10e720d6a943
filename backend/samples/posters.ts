import type { Poster } from '../areas/articles'

export const posterTags = [
  { id: 1, name: '矫正' },
  { id: 2, name: '修复' },
  { id: 3, name: '美白' },
]

const subjects = [
  { name: '隐形矫正', file: 'aligner', tagId: 1 },
  { name: '儿童早矫', file: 'child', tagId: 1 },
  { name: '全瓷修复', file: 'crown', tagId: 2 },
  { name: '牙齿美白', file: 'whitening', tagId: 3 },
  { name: '保持器', file: 'retainer', tagId: 1 },
]

/** One of each subject for nine months. */
export const samplePosters = (newId: () => number): Poster[] =>
  Array.from({ length: 9 }, (_, month) =>
    subjects.map(({ name, file, tagId }) => ({
      ...{ id: newId(), type: 3, name: `${name} ${month + 1}月`, tagId },
      cover: `static/posters/${file}.png`,
    })),
  ).flat()
