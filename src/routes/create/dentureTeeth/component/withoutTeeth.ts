import type { Leave } from '@/common/wizard/casePage'

/** How a step is left while no tooth is chosen, so that there is nothing to save its answers to. */
export function leaveWithoutTeeth(leave: Leave, refuse: (text: string, at?: string) => never): null {
  if (leave === 'next') return refuse('请选择牙位', 'dental')
  if (leave === 'park') return refuse('请先选择牙位再暂存', 'dental')
  return null
}
