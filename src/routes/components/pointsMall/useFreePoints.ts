import { ref } from 'vue'
import { onShow } from '@/host'
import { myIntegration } from '@/api/points'
import { useLatest } from '@/utils/latest'

/** What can be spent here, with both companies together. Unknown at first; asked anew after each exchange. */
export function useFreePoints() {
  const points = ref<number>()
  const { ask } = useLatest(myIntegration, ({ data: { point, pointTayuvon } }) => {
    points.value = (point ?? 0) + (pointTayuvon ?? 0)
  })
  onShow(ask)
  return points
}
