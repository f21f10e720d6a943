import { ref } from 'vue'
import { myIntegration } from '@/api/points'
import { useFresh } from '@/api/sendOnce'
import { useLatest } from '@/utils/latest'

/** What can be spent here, with both companies together. Unknown at first; asked anew after each exchange. */
export function useFreePoints() {
  const points = ref<number>()
  const { ask } = useLatest(myIntegration, ({ data: { point, pointTayuvon } }) => {
    points.value = point + pointTayuvon
  })
  useFresh(ask, { everyShow: true })
  return points
}
