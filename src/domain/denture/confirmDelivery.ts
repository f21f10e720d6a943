import { optionId } from '@/domain/preferences/preferFormat'

const LONG_BRIDGE = 6

/** Whether the clinic wants to see photos before delivery (1) or not (0); written to the target too. */
export function confirmDeliveryFormat(
  target: { confirmDelivery?: number | null },
  preference: { content?: Record<string, unknown> } | undefined,
  _orderProperty: unknown,
  products: { position?: string | number }[] | undefined,
  implants: unknown[] | undefined,
): 0 | 1 {
  const answers: Record<string, boolean> = {
    0: true,
    1: Boolean(implants?.length),
    2: Boolean(products?.some(({ position }) => String(position).split('-').length > LONG_BRIDGE)),
  }
  const confirm = answers[optionId(preference?.content?.[8])] ? 1 : 0
  target.confirmDelivery = confirm
  return confirm
}
