import { computed, ref, shallowRef } from 'vue'
import { type CheckoutLine, mergeLines, timesOf } from '@/domain/shop/checkoutLine'
import { type GoodsRecord, type MatchingGoods, type OfferedService, type Spec, mostOf } from '@/domain/shop/goods'
import { imageAddress } from '@/utils/imageList'
import { type Id, isEmpty } from '@/utils/values'

export interface ChosenMatch extends MatchingGoods {
  num: number
}

export interface ChosenSpec extends Spec {
  num: number
  /** Ids of the services that go with it. */
  services: Id[]
  matches: ChosenMatch[]
}

const required = ({ productMakes }: Spec): Id[] =>
  (productMakes ?? []).filter(({ isActive }) => isActive).map(({ id }) => id)

const asOrdered = (services: OfferedService[], num: number) =>
  services.map((service) => ({ ...service, makeId: service.id, num: timesOf(service, num) }))

const address = (path: string | undefined) => path && imageAddress(path)

/** How many of each specification, with which services and other goods. */
export function useSpecChoice() {
  const specs = ref<ChosenSpec[]>([])
  /** What was tapped last, and the specification among it. */
  const shown = shallowRef<ChosenSpec | ChosenMatch>()
  const spec = shallowRef<ChosenSpec>()

  function start({ productSpecs }: GoodsRecord, chosen: Id | undefined): void {
    const list = productSpecs ?? []
    specs.value = list.map((one) => ({
      ...one,
      num: list.length === 1 ? 1 : 0,
      services: required(one),
      matches: (one.productMatchs ?? []).map((match) => ({ ...match, num: 0 })),
    }))
    shown.value = spec.value = specs.value.find(({ id }) => id === chosen)
  }

  const choose = (one: ChosenSpec) => (shown.value = spec.value = one)
  const chooseMatch = (match: ChosenMatch) => (shown.value = match)

  /** Without a piece nothing goes with it either. */
  function setNum(one: ChosenSpec, num: number): void {
    one.num = num
    if (num) return
    one.services = required(one)
    for (const match of one.matches) match.num = 0
    if (shown.value !== spec.value || !spec.value) choose(one)
  }

  function toggleService(one: ChosenSpec, { id, isActive }: OfferedService): void {
    if (isActive) return
    if (one.services.includes(id)) one.services = one.services.filter((service) => service !== id)
    else if (isEmpty(one.makeNum) || one.services.length < one.makeNum) one.services.push(id)
  }

  const chosen = computed(() => specs.value.filter(({ num }) => num > 0))
  const count = computed(() =>
    chosen.value.flatMap((one) => [one, ...one.matches]).reduce((sum, one) => sum + Math.min(one.num, mostOf(one)), 0),
  )

  function lines(productId: Id, { productName, images }: GoodsRecord): CheckoutLine[] {
    return mergeLines(
      chosen.value.flatMap((one): CheckoutLine[] => [
        {
          productId,
          specId: one.id,
          productName,
          specCode: one.specCode,
          price: one.memberPrice,
          num: one.num,
          image: address(one.images?.[0] ?? images?.[0]),
          productMakes: asOrdered(
            (one.productMakes ?? []).filter(({ id }) => one.services.includes(id)),
            one.num,
          ),
        },
        ...one.matches
          .filter(({ num }) => num > 0)
          .map((match) => ({
            productId: match.productId,
            specId: match.specId,
            productName: match.productName,
            specCode: match.specCode,
            price: match.memberPrice,
            num: match.num,
            image: address(match.image),
            productMakes: asOrdered(match.productMakes ?? [], match.num),
          })),
      ]),
    )
  }

  return { specs, shown, spec, chosen, count, start, choose, chooseMatch, setNum, toggleService, lines }
}
