import { type Address, type Province, cityData } from '@/api/address'
import { RequestFailed } from '@/api/requst'
import { isAccepted } from '@/common/signIn/partnerAnswer'

/** A province, city or district, as a wheel shows it. */
export interface Region {
  text: string
  value: string
  children?: Region[]
}

const toRegion = ({ code, zh }: { code: string; zh: string }): Region => ({ text: zh, value: code })

/** A city without districts has an empty wheel for them. */
const toRegions = (provinces: Province[]): Region[] =>
  provinces.map((province) => ({
    ...toRegion(province),
    children: (province.cities ?? []).map((city) => ({
      ...toRegion(city),
      children: (city.districts ?? []).map(toRegion),
    })),
  }))

async function askRegions(): Promise<Region[]> {
  const answer = await cityData()
  if (!isAccepted(answer)) throw new RequestFailed(answer.message)
  return toRegions(answer.data)
}

let asked: Promise<Region[]> | undefined

/** Asked for once; after a failure anew. */
export function loadRegions(): Promise<Region[]> {
  asked ??= askRegions().catch((error) => {
    asked = undefined
    throw error
  })
  return asked
}

/** The address' province, city and, where the city has any, district; nothing if the list does not know one of them. */
export function findRegion(regions: Region[], { province, city, district }: Partial<Address>): Region[] | undefined {
  const found: Region[] = []
  let choices = regions
  for (const name of [province, city, district]) {
    if (!choices.length) break
    const region = choices.find(({ text }) => text === name)
    if (!region) return undefined
    found.push(region)
    choices = region.children ?? []
  }
  return found
}
