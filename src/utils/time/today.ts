import { type Ref, ref } from 'vue'
import { onShow } from '@/host'
import { DATE } from './formats'
import { labTime } from './labTime'

/** The laboratory's day when the page was last looked at: an app that lies open over night must not go by yesterday's. */
export function useToday(): Readonly<Ref<string>> {
  const now = () => labTime().format(DATE)
  const today = ref(now())
  onShow(() => (today.value = now()))
  return today
}
