import { beforeEach, expect, it } from 'vitest'
import { usePhotoBoard } from '@/common/photos/usePhotoBoard'
import { freeListOf } from '@/domain/photos/storedFiles'
import type { StoredFile } from '@/domain/records/image'

const photo = (id: string) => ({ url: `tayuline/image/5/ab/image/${id}.jpeg`, version: `v${id}` })
const entry = (photoName: string, id: string): StoredFile => ({ ...photo(id), photoName })

const adult = () => usePhotoBoard(() => ({ faceUploadList: true, xPhonts: true, other: true }))
let board: ReturnType<typeof adult>
beforeEach(() => (board = adult()))

/** "faceSmile:1 imagePool:2": which photo lies where, in the order of the record. */
const layout = (of = board) =>
  of
    .write()
    .imageList.map(({ photoName, version }) => `${photoName}:${version.slice(1)}`)
    .join(' ')

function load(places: string, into = board): void {
  const entries = places.split(' ').map((place) => place.split(':') as [string, string])
  into.read({ imageInfoList: entries.map(([name, id]) => entry(name, id)) })
}

it.each([
  ['other_1', 'x/other/1.jpg', 'other'],
  ['other', 'x/1.jpg', 'other'],
  ['maxilla', 'x/notPhoto/1.jpg', 'notPhoto'],
  ['faceFront_GMF', 'x/other/1.jpg', undefined],
  ['file-1', 'x/imagePool/1.jpg', undefined],
  ['imagePool', 'x/other/1.jpg', 'other'],
  ['faceSmile', 'x/image/1.jpg', undefined],
])('a stored photo "%s" at %s belongs to %s', (photoName, url, list) => {
  expect(freeListOf({ photoName, url })).toBe(list)
})

it('writes what it has read, in the order of the record, and drops what it has no place for', () => {
  board.read({
    imagePathId: 'ab',
    imageInfoList: [
      entry('imagePool', '4'),
      entry('faceFront_GMF', '5'),
      { ...entry('other', '3'), version: ['v3', 'v0'] as unknown as string },
      entry('fileMaxilla', '9'),
      entry('xrayLateral', '2'),
      entry('maxilla', '1'),
      entry('bodyFront', '8'),
    ],
  })
  expect(layout()).toBe('maxilla:1 xrayLateral:2 other:3 imagePool:4 faceFront_GMF:5')
  expect(board.write().imagePathId).toBe('ab')
  expect(adult().write()).toEqual({ imageList: [], imagePathId: '' })

  const child = usePhotoBoard(() => ({ childFaceUploadList: true, xPhonts: true }))
  load('faceSmile:1 maxilla:2 bodyFront:3', child)
  expect(layout(child)).toBe('bodyFront:3 maxilla:2')
})

it.each([
  ['imagePool_1', 'xrayLateral', 'faceSmile:4 faceFront:5 xrayLateral:1 other:6 other:7 imagePool:2 imagePool:3'],
  ['imagePool_2', 'faceSmile', 'faceSmile:2 faceFront:5 other:6 other:7 imagePool:1 imagePool:4 imagePool:3'],
  ['faceSmile', 'faceFront', 'faceSmile:5 faceFront:4 other:6 other:7 imagePool:1 imagePool:2 imagePool:3'],
  ['faceSmile', 'imagePool', 'faceFront:5 other:6 other:7 imagePool:1 imagePool:2 imagePool:3 imagePool:4'],
  ['other_6', 'faceFront', 'faceSmile:4 faceFront:6 other:5 other:7 imagePool:1 imagePool:2 imagePool:3'],
  ['faceSmile', 'other_7', 'faceSmile:7 faceFront:5 other:6 other:4 imagePool:1 imagePool:2 imagePool:3'],
  ['other_6', 'other_7', undefined],
  ['other_6', 'other', undefined],
  ['faceSmile', 'faceSmile', undefined],
  ['xrayLateral', 'other', undefined],
])('%s dropped on %s', (from, to, expected) => {
  const before = 'faceSmile:4 faceFront:5 other:6 other:7 imagePool:1 imagePool:2 imagePool:3'
  load(before)
  board.move(from, to)
  expect(layout()).toBe(expected ?? before)
})

it('gives a photo that comes back to the pool its old place', () => {
  load('imagePool:1 imagePool:2')
  board.place(photo('3'), 'imagePool')
  board.move('imagePool_1', 'faceSmile')
  board.move('imagePool_2', 'faceSmile')
  expect(layout()).toBe('faceSmile:2 imagePool:1 imagePool:3')
  board.move('faceSmile', 'imagePool')
  expect(layout()).toBe('imagePool:1 imagePool:2 imagePool:3')
})

it('sorts each photo into the empty slot that it shows most surely', () => {
  load('faceFront:9 imagePool:1 imagePool:2 imagePool:3 imagePool:4 imagePool:5')
  const found = (type: string, score: string | number, id: string) => ({ type, score, version: `v${id}` })
  board.fillFromPool(
    [
      found('faceSmile', 0.5, '2'),
      found('faceSmile', '0.9', '1'),
      found('faceSmile', 0.9, '3'),
      found('maxilla', 0.8, '1'),
      found('mandible', 0, '4'),
      found('faceFront', 1, '5'),
      found('xrayLateral', 1, '5'),
      found('occlusionLeft', 1, '2'),
      found('bodyFront', 1, '4'),
    ],
    (slot) => slot !== 'occlusionLeft',
  )
  expect(layout()).toBe('faceSmile:1 faceFront:9 xrayLateral:5 imagePool:2 imagePool:3 imagePool:4')
})
