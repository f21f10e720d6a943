/** Why these crowns can't be ordered together: all of a case are of one series. */
export function seriesClash(crowns: { series?: string }[]): string | undefined {
  const [one, other] = new Set(crowns.flatMap(({ series }) => series || []))
  return other && `同病例不能同时选择【${one}】与【${other}】，请重新选择`
}
