import { expect, it, vi } from 'vitest'
import type { KnownRecords } from '@/common/wizard/useCaseRecords'
import type { CaseRecords } from '@/domain/records/mergeRecords'
import type { StoredFile } from '@/domain/records/image'

type Kind = keyof CaseRecords
type Fields = Record<string, unknown>

/** What is stored; the question that somebody is asked. */
const state = vi.hoisted(() => ({ stored: {} as Record<string, object>, ask: (_: string): boolean => true }))
const read = (kind: Kind) => async () => ({ data: structuredClone(state.stored[kind]) })
vi.mock('@/api/caseCreation', () => ({ diagnosticDetail: read('diagnosis'), imageDetail: read('images') }))
vi.mock('@/api/order', () => ({ orderBaseInfo: read('base') }))
vi.mock('@/host', () => ({
  hideLoading: () => {},
  showModal: async ({ content }: { content: string }) => state.ask(content),
}))

const { useCaseRecords } = await import('@/common/wizard/useCaseRecords')

/** A small case: two steps share the base record, and two the images with their products. */
const STEPS: Record<string, { kind: Kind; fields: string[]; photos?: boolean }> = {
  series: { kind: 'base', fields: ['brandSerie'] },
  basics: { kind: 'base', fields: ['doctorName', 'doctorMobile'] },
  diagnosis: { kind: 'diagnosis', fields: ['remark', 'corrDental'] },
  product: { kind: 'images', fields: ['dentureInfo', 'confirmDelivery'] },
  patient: { kind: 'images', fields: ['postSubs', 'scanOrderInfo'], photos: true },
}
const PLACES = ['maxilla', 'mandible', 'imagePool']

/** The same for the same seed. */
function dice(seed: number) {
  const next = () => {
    seed = (seed + 0x6d2b79f5) | 0
    let mixed = Math.imul(seed ^ (seed >>> 15), seed | 1)
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), mixed | 61)
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
  }
  return { chance: (share: number) => next() < share, one: <One>(of: One[]) => of[Math.floor(next() * of.length)] }
}

/** Every answer and every photo of a record by its name. */
function partsOf(record: object): Record<string, string | undefined> {
  const { imageInfoList, ...fields } = record as Fields & { imageInfoList?: StoredFile[] }
  const names = Object.values(STEPS).flatMap(({ fields }) => fields)
  return Object.fromEntries([
    ...names.flatMap((name) => (fields[name] == null ? [] : [[name, fields[name] as string]])),
    ...(imageInfoList ?? []).map(({ url, photoName }) => [url, photoName]),
  ])
}

interface Visit {
  typed: Fields
  records: KnownRecords
  /** Another step was saved meanwhile. */
  isPassed?: boolean
}

const clone = <Value>(value: Value): Value => JSON.parse(JSON.stringify(value))

/** Somebody with the case open on his phone. `tell` hears of everything that went wrong. */
function newPerson(
  name: string,
  { chance, one }: ReturnType<typeof dice>,
  isAlone: boolean,
  tell: (fault: string) => void,
) {
  let records = useCaseRecords(() => ({ orderId: 'o1' }))
  let order = clone(state.stored.base)
  let visits: Record<string, Visit | undefined> = {}
  let step = ''
  let form: Fields = {}
  let isPassed = false
  let count = 0
  /** What he has seen or sent of each part since it was last settled. */
  const seen: Record<string, Set<string | undefined> | undefined> = {}
  /** What he has chosen last. */
  const wishes: Record<string, string | undefined> = {}

  const photos = () => (form.imageInfoList ??= []) as StoredFile[]
  const seenOf = (part: string) => seen[part] ?? new Set([undefined])
  const isIn = (part: string, { fields, photos: hasPhotos } = STEPS[step]) =>
    fields.includes(part) || (hasPhotos && part.startsWith('photo'))
  const ownParts = () =>
    [...new Set([...Object.keys(partsOf(form)), ...Object.keys(seen)])].filter((part) => isIn(part))
  const isTouched = (part: string) => [...seenOf(part)].some((value) => value !== partsOf(form)[part])
  const visitNow = (): Visit | undefined => {
    const { fields, photos: hasPhotos } = STEPS[step]
    const typed = Object.fromEntries(
      [...fields, ...(hasPhotos ? ['imageInfoList'] : [])].map((one) => [one, form[one] ?? null]),
    )
    return ownParts().some(isTouched) ? { typed, records: records.known(), isPassed } : undefined
  }

  async function open(next: string): Promise<void> {
    step = next
    const again = visits[step]
    isPassed = Boolean(again?.isPassed)
    const waiting = Object.entries(visits).flatMap(([other, visit]) => (other !== step && visit ? visit.records : []))
    records.begin(order, again?.records, waiting)
    const { kind } = STEPS[step]
    const empty = Object.fromEntries(
      Object.values(STEPS)
        .flatMap((one) => (one.kind === kind ? one.fields : []))
        .map((one) => [one, undefined]),
    )
    form = { ...empty, ...(await records.load(kind)), ...again?.typed }
    if (!again) for (const part of ownParts()) seen[part] = new Set([partsOf(form)[part]])
  }

  function put(photo: StoredFile, place: string): void {
    const former = photos().find(({ photoName }) => photoName === place)
    if (former && place !== 'imagePool') former.photoName = wishes[former.url] = 'imagePool'
    photo.photoName = wishes[photo.url] = place
  }

  function change(): void {
    const { fields, photos: hasPhotos } = STEPS[step]
    if (!hasPhotos || chance(0.4)) {
      const part = one(fields)
      form[part] = wishes[part] = chance(0.3) ? one([...seenOf(part)]) : `${part} ${name}${count++}`
    } else if (!photos().length || chance(0.4)) {
      const photo = { url: `photo ${name}${count++}`, version: '1', photoName: '' }
      photos().push(photo)
      put(photo, one(PLACES))
    } else if (chance(0.4)) {
      const [gone] = photos().splice(photos().indexOf(one(photos())), 1)
      wishes[gone.url] = undefined
    } else put(one(photos()), one(PLACES))
  }

  async function save(outcome: 'saved' | 'refused' | 'lost'): Promise<void> {
    const { kind, fields } = STEPS[step]
    const own = partsOf(form)
    const before = partsOf(state.stored[kind])
    const asked: string[] = []
    const isOwn = chance(0.5)
    state.ask = (text) => Boolean(asked.push(text)) && isOwn
    records.nameStep({ text: step, isTouched: fields.some(isTouched) })
    let isSaved = true
    try {
      await records.save(kind, form, async (sent) => {
        for (const part of ownParts()) seen[part] = seenOf(part).add(own[part])
        if (outcome === 'refused') throw new Error(outcome)
        state.stored[kind] = clone({ ...(kind === 'base' ? state.stored.base : { orderId: 'o1' }), ...sent })
        if (outcome === 'lost') throw new Error(outcome)
      })
    } catch {
      isSaved = false
    }
    const after = partsOf(state.stored[kind])
    if (isAlone && asked.length) tell(`asked: ${asked}`)
    // What other steps have tried to save goes along.
    const waiting = Object.entries(visits).flatMap(([other, visit]) => (other !== step && visit ? visit : []))
    for (const visit of waiting) visit.isPassed = true
    const isPlain = !asked.length && !waiting.length && !isPassed
    for (const part of isPlain ? new Set([...Object.keys(before), ...Object.keys(after)]) : []) {
      const [was, is] = [before[part], after[part]]
      if (was === is) continue
      if (!ownParts().includes(part) || !isTouched(part) || is !== own[part])
        tell(`${name} has not changed ${part}: ${was} → ${is}`)
      else if (!seenOf(part).has(was) && !part.startsWith('photo')) tell(`${name} wipes out ${part}: ${was} → ${is}`)
    }
    if (!isSaved) return
    for (const part of ownParts()) {
      const isThere = part.startsWith('photo') ? !own[part] || after[part] : after[part] === own[part]
      if (isPlain && isTouched(part) && !isThere) tell(`${name} loses ${part}: ${own[part]}, not ${after[part]}`)
      seen[part] = new Set([own[part]])
    }
    if (kind === 'base') order = clone(state.stored.base)
    visits[step] = undefined
  }

  return {
    open,
    async act(): Promise<void> {
      if (chance(0.5)) return change()
      if (chance(0.6)) {
        await save(one(['saved', 'refused', 'lost']))
        return
      }
      visits[step] = visitNow()
      if (chance(0.3)) {
        visits = clone(visits)
        order = clone(state.stored.base)
        records = useCaseRecords(() => ({ orderId: 'o1' }))
        await open(step)
      } else await open(one(Object.keys(STEPS)))
    },
    async finish(): Promise<void> {
      visits[step] = visitNow()
      for (const left of Object.keys(STEPS).filter((one) => visits[one])) {
        await open(left)
        await save('saved')
      }
      if (!isAlone) return
      const stored = Object.assign({}, ...Object.values(state.stored).map(partsOf))
      for (const [part, wish] of Object.entries(wishes))
        if (stored[part] !== wish) tell(`${part} is ${stored[part]}, not ${wish}`)
    },
  }
}

it('keeps everybody’s work, whatever fails, and asks nobody who is alone', async () => {
  const faults: string[] = []
  for (let seed = 1; seed <= 45; seed++) {
    const roll = dice(seed)
    state.stored = { base: { brandSerie: 'first', doctorName: '', doctorMobile: '' }, diagnosis: {}, images: {} }
    const isAlone = seed % 3 === 1
    const people = ['甲', '乙', '丙']
      .slice(0, ((seed - 1) % 3) + 1)
      .map((name) => newPerson(name, roll, isAlone, (fault) => faults.push(`${seed}: ${fault}`)))
    for (const person of people) await person.open('basics')
    for (let round = 0; round < 40; round++) {
      // The laboratory notes in which parcel the models are.
      if (round === 20) Object.assign(state.stored.images, { expressNo: 'SF1' })
      await roll.one(people).act()
    }
    for (const person of people) await person.finish()
    if (!('expressNo' in state.stored.images)) faults.push(`${seed}: nobody knows the parcel any more`)
  }
  expect(faults.length ? [faults.length, ...faults.slice(0, 12)] : []).toEqual([])
})

it('keeps what a colleague saves while the question stands', async () => {
  const photo = { url: 'photo', version: '1', photoName: 'imagePool' }
  state.stored = { images: { orderId: 'o1', dentureInfo: 'first' } }
  const records = useCaseRecords(() => ({ orderId: 'o1' }))
  records.begin({})
  const form = await records.load('images')
  state.stored.images = { orderId: 'o1', dentureInfo: 'theirs' }
  let asked = 0
  state.ask = () => {
    asked++
    Object.assign(state.stored.images, { imageInfoList: [photo] })
    return true
  }
  let sent: object = {}
  await records.save('images', { ...form, dentureInfo: 'mine' } as typeof form, async (record) => (sent = record))
  expect(sent).toMatchObject({ dentureInfo: 'mine', imageInfoList: [photo] })
  expect(asked).toBe(1)
})

it('leaves a diagnosis alone that a colleague has changed, whatever else stands beside it', async () => {
  const stored = (mainDesc: number) => ({ diagnosisInfo: { mainDesc: [mainDesc] }, applianceProduct: [{ id: 7 }] })
  state.stored = { diagnosis: stored(1) }
  const records = useCaseRecords(() => ({ orderId: 'o1' }))
  records.begin({})
  await records.load('diagnosis')
  state.stored.diagnosis = stored(2)
  const send = vi.fn()
  await records.save('diagnosis', { diagnosisInfo: '{"mainDesc":[1]}' }, send)
  expect(send).not.toHaveBeenCalled()
})
