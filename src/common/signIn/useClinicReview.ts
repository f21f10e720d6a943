import { ref } from 'vue'
import { getStorage, onShow } from '@/host'
import { v1orgauthinfo } from '@/api/account'
import { useLatest } from '@/utils/latest'

/** Whether the laboratory still reviews the clinic that the account wants to found. Visitors have none. */
export function useClinicReview() {
  const inReview = ref(false)
  const { loading, ask } = useLatest(v1orgauthinfo, ({ data }) => (inReview.value = data[0]?.authStatus === 0))
  const look = () => void (getStorage('token') && !loading.value && ask())
  look()
  onShow(look)
  return inReview
}
