import { ref } from 'vue'
import { onLoad } from '@/host'
import { type Account, accountinfo, accountupdateinfo } from '@/api/account'
import { useUserStore } from '@/store/user'
import { useLatest } from '@/utils/latest'
import { readAccount } from './personalData'

/** The record of the signed-in account, and how a part of it is changed. */
export function useOwnAccount() {
  const user = useUserStore()
  const account = ref<Account>()

  const { loading, ask: load } = useLatest(accountinfo, ({ data }) => {
    account.value = readAccount(data)
  })
  onLoad(() => void load())

  /** The record goes back whole, so a change waits for the one before it. */
  let last: Promise<unknown> = Promise.resolve()
  function change(part: Partial<Account>): Promise<void> {
    const mine = last.then(async () => {
      if (!account.value) await load()
      const changed = { ...account.value, ...part }
      await accountupdateinfo(changed)
      account.value = changed
      user.STATE_CHANGE({ accountInfo: changed })
    })
    last = mine.catch(() => undefined)
    return mine
  }

  return { account, loading, load, change }
}
