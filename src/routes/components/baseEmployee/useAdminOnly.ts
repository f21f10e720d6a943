import { watch } from 'vue'
import { usePage } from '@/host'
import { useUserStore } from '@/store/user'

/** A message from the laboratory opens these pages for anybody; who does not run the clinic is led away. */
export function useAdminOnly(): void {
  const { switchTab } = usePage()
  const user = useUserStore()

  void user.needAccount()
  watch(
    () => user.accountInfo,
    ({ userId, admin }) => {
      if (userId && !admin) void switchTab('/pages/account/account')
    },
    { immediate: true },
  )
}
