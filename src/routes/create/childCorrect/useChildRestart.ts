import { usePage } from '@/host'
import { toDetail } from '@/common/wizard/submitted'
import type { CasePage } from '@/common/wizard/casePage'
import { useCasePage } from '@/common/wizard/useCasePage'
import { useOpenCase } from '@/common/wizard/useOpenCase'
import { PRODUCT } from '@/domain/products'

/** A stage with which a child's treatment begins anew. */
export function useChildRestart() {
  const host = usePage()
  const openCase = useOpenCase({ orderType: PRODUCT.child })

  const steps = [
    { name: 'images', text: '影像资料', save: openCase.saveImages },
    { name: 'diagnosis', text: '诊断设计', save: openCase.saveDiagnosis },
    { name: 'models', text: '模型资料', save: openCase.saveImages },
    { name: 'review', text: '预览提交' },
  ] as const
  type Step = (typeof steps)[number]['name']

  const wizard = useCasePage<Step>(openCase, {
    steps: () => [...steps],
    submitted: () => toDetail(host, openCase),
    leave: () => host.navigateBack(),
    // A stage takes complete steps only; the way back must not ask for the rest.
    leavesUnasked: true,
    draftType: 2,
  })
  const page: CasePage<Step> = {
    ...wizard,
    // Nor must the step before.
    previousStep: async () => wizard.show(steps[wizard.index.value - 1].name),
  }

  return { openCase, page }
}
