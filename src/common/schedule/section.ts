import type { PageNavigation } from '@/host'
import type { EventRemark, PaySheet, ProgressEvent } from '@/api/stage'
import { getPicUrl, getUrgent, getVideoUrl } from '@/domain/order/eventContent'
import { ORDER_STATUS } from '@/domain/order/orderStatus'
import type { OrderType } from '@/domain/products'
import type { OrderRecord } from '@/domain/records/order'
import { filterByStatus } from '@/domain/schedule'
import { isNoEmpty } from '@/utils/values'
import type { Schedule } from './useSchedule'

/*
 * A schedule is a table of sections, from top to bottom. A section says which events it takes and which cells,
 * lines and buttons, each of its steps shows.
 */

/** What a schedule shows, and the page that it stands on. */
export interface ScheduleView {
  /** Of the stage; in a case that combines products it is not the order's. */
  orderType: OrderType
  order: Partial<OrderRecord>
  schedule: Schedule<unknown>
  /** The clinic buys from the laboratory's second brand. */
  tayuvon: boolean
  /** The address to which a document leads back. */
  back: string
  /** Loads the page anew after a change. It begins with the schedule, whose buttons are no longer true. */
  refresh: () => Promise<void>
  page: PageNavigation
  /** Pay sheets that the clinic pays by a transfer, which has not arrived yet. */
  transfers?: readonly PaySheet[]
  /** Shows where transfers go to; comes from the schedule itself. */
  showAccount?: () => unknown
}

/** An event, or an entry that the schedule makes itself. */
export interface Step extends Partial<Omit<ProgressEvent, 'status'>> {
  status?: number | 'orderCreated'
  isModelQc?: true
}

export interface At {
  step: Step
  remark: EventRemark
  /** It is the first step of its panel. */
  newest: boolean
  panel: Step[]
  view: ScheduleView
}

export interface Line {
  label?: string
  text?: string
  /** A remark that may hold pictures. */
  rich?: string
  /** File lists joined by ";". */
  pictures?: string
  videos?: string
  red?: boolean
  /** Also without a value. */
  always?: boolean
}

export interface Button {
  text: string
  run: () => unknown
  look?: 'primary' | 'warning' | 'off'
}

/** What a step shows in one place: nothing, one thing or several. */
export type Cell<Item> = (at: At) => Item | Item[] | false | '' | null | undefined

export interface Section {
  key: string
  title: string | ((panel: Step[], view: ScheduleView) => string)
  /** Statuses of one panel, or a panel for each plan or batch. */
  steps: number[] | ((events: ProgressEvent[], view: ScheduleView) => Step[][])
  /** A text in place of that of the status. */
  status?: (at: At) => string | undefined
  /** Stands beside the status. */
  beside?: Cell<string | Line>
  /** Which steps are highlighted; else the newest one. */
  active?: (at: At) => boolean
  /** Neighbouring buttons share a row. */
  items?: Cell<Line | Button>[]
}

export interface DrawnStep {
  status: string
  time?: string
  beside: Line[]
  active: boolean
  /** The clinic must act. */
  due: boolean
  rows: (Line[] | Button[])[]
}

export interface Panel {
  /** Of its section. */
  key: string
  /** Tells the panels of one section apart. */
  id: string
  title: string
  urgent: boolean
  /** It holds the stage's present status. */
  isCurrent: boolean
  steps: DrawnStep[]
}

const drawn = <Item>(cell: Cell<Item> | undefined, at: At) => [cell?.(at)].flat().filter(Boolean) as Item[]

const isButton = (item: Line | Button): item is Button => 'run' in item

/** Only the newest step may have red lines. */
const paled = (item: Line | Button, { newest }: At) =>
  isButton(item) || newest || !item.red ? item : { ...item, red: false }

const isDrawn = ({ text, rich, pictures, videos, always }: Line) =>
  always || isNoEmpty(text) || isNoEmpty(rich) || getPicUrl(pictures).length > 0 || getVideoUrl(videos).length > 0

/** Lines that follow each other stand in one table, buttons in one row. */
function inRows(items: (Line | Button)[]): DrawnStep['rows'] {
  const rows: (Line | Button)[][] = []
  for (const item of items) {
    const row = rows.at(-1)
    if (row && isButton(row[0]) === isButton(item)) row.push(item)
    else rows.push([item])
  }
  return rows as DrawnStep['rows']
}

function statusText({ step: { status } }: At): string {
  return status === 'orderCreated' ? '订单已创建' : (ORDER_STATUS[status ?? ''] ?? '-')
}

/** A button that the clinic is to press next; one that it presses at its own risk has a colour of its own. */
const isNextStep = (item: Line | Button) => isButton(item) && (item.look === 'primary' || item.look === 'warning')

function draw(section: Section, at: At): DrawnStep {
  const { status, beside, active, items = [] } = section
  const shown = items
    .flatMap((cell) => drawn(cell, at))
    .filter((item) => isButton(item) || isDrawn(item))
    .map((item) => paled(item, at))
  return {
    status: status?.(at) ?? statusText(at),
    time: at.step.createTime,
    beside: drawn(beside, at).map((text) => (typeof text === 'string' ? { text } : text)),
    active: active ? active(at) : at.newest,
    due: at.newest && shown.some(isNextStep),
    rows: inRows(shown),
  }
}

/** What a schedule shows of the selected stage. Panels without steps are left out. */
export function panelsOf(sections: Section[], view: ScheduleView): Panel[] {
  const { events = [], detail } = view.schedule
  return sections.flatMap((section) => {
    const { key, title, steps } = section
    const panels: Step[][] = Array.isArray(steps) ? [filterByStatus(events, steps)] : steps(events, view)
    return panels
      .filter((panel) => panel.length)
      .map((panel, index, { length }) => ({
        key,
        // Counted from the oldest, so that an open panel is still the same when a new one stands above it.
        id: `${key}_${length - index}`,
        title: typeof title === 'string' ? title : title(panel, view),
        urgent: getUrgent(panel),
        isCurrent: panel.some(({ status }) => status !== undefined && status === detail?.status),
        steps: panel.map((step, at) =>
          draw(section, { step, remark: step.remark ?? {}, newest: at === 0, panel, view }),
        ),
      }))
  })
}
