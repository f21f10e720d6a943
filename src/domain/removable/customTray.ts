import type { TrayRequirement } from '@/domain/records/image'
import type { Texts } from '@/utils/tableTypes'

interface TrayOption {
  name: string
  /** What is stored; without one, the name is. */
  value?: number
  price?: number
}

/** What a custom tray needs to have answered; `type` is the field of each answer. */
export const TRAY_REQUIRE_OPTIONS: readonly { label: string; type: string; list: readonly TrayOption[] }[] = [
  { label: '材料选择', type: 'material', list: [{ name: '光固化' }, { name: '自固化' }] },
  {
    label: '手柄设计',
    type: 'handleDesign',
    list: [
      { name: '不加手柄', value: 0 },
      { name: '加手柄-手柄在外面', value: 1 },
      { name: '加手柄-手柄在里面', value: 2 },
    ],
  },
  {
    label: '取模方式',
    type: 'modulo',
    list: [
      { name: '藻酸盐取模', value: 0 },
      { name: '硅橡胶取模', value: 1 },
    ],
  },
  {
    label: '是否需要蜡堤',
    type: 'waxRim',
    list: [
      { name: '需要蜡堤', value: 1, price: 10 },
      { name: '不需要蜡堤', value: 0, price: 0 },
    ],
  },
]

const HANDLE_DESIGN_MAP: Texts = { 0: '不加手柄', 1: '加手柄-手柄在外面', 2: '加手柄-手柄在里面' }
const MODULO_MAP: Texts = { 0: '藻酸盐取模', 1: '硅橡胶取模' }
const WAXRIM_MAP: Texts = { 0: '不需要蜡堤', 1: '需要蜡堤' }

/** What was answered, in the order of the questions. */
export const trayAnswers = ({ material, handleDesign, modulo, waxRim }: Partial<TrayRequirement>) => [
  material,
  HANDLE_DESIGN_MAP[handleDesign ?? ''],
  MODULO_MAP[modulo ?? ''],
  WAXRIM_MAP[waxRim ?? ''],
]
