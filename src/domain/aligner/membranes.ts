/** Fields of a production's `attachInfo` that describe one kind of aligner. */
export const INVISIBLE_ACTIVE_TYPE = [
  {
    title: '矫治器-A/软膜',
    upKey: 'activeAUp',
    downKey: 'activeADown',
    numKey: 'activeANum',
    freeNumKey: 'activeAFreeNum',
    unitPriceKey: 'activeAUnitPrice',
    priceKey: 'activeAPrice',
  },
  {
    title: '矫治器-B/硬膜',
    upKey: 'activeUp',
    downKey: 'activeDown',
    numKey: 'activeNum',
    freeNumKey: 'activeFreeNum',
    unitPriceKey: 'activeUnitPrice',
    priceKey: 'activePrice',
  },
] as const
