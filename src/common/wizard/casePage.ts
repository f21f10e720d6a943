import type { InjectionKey, Ref } from 'vue'
import type { Id } from '@/utils/values'
import type { LoadState } from './useStepLoad'
import type { StepMark } from './useStepMarks'

/*
 * What the page of a wizard and its steps know of each other.
 */

export type Awaitable<Value> = Value | Promise<Value>

/** What goes along with the case when it is sent off. */
export interface Submission {
  urgent?: boolean
  equityPackageId?: Id | null
}

/** "下一步"; the header, "上一步" or a link; "暂 存"; "保存" on the way out. */
export type Leave = 'next' | 'move' | 'park' | 'back'

export interface StepRow<Name extends string> {
  name: Name
  text: string
  /** Sends the step's answers; `false`: it has led on by itself, or stays. A review has nothing to save. */
  save?: (answers: never, leave: Leave) => Promise<unknown>
  /** Moves on without "已为您自动暂存". */
  quiet?: boolean
}

/** The page's side of a wizard. `WizardPage` draws it, steps get it from `useStep`. */
export interface CasePage<Name extends string = string> {
  /** Of the opening: no step shows before it has gone well. */
  readonly state: Readonly<Ref<LoadState>>
  reload(): Promise<void>
  readonly step: Readonly<Ref<Name | undefined>>
  readonly index: Readonly<Ref<number>>
  readonly marks: Readonly<Ref<readonly StepMark<Name>[]>>
  readonly busy: Readonly<Ref<boolean>>
  goBack(): Promise<unknown>
  temporaryStorage(): Promise<void>
  previousStep(): Promise<void>
  nextStep(): Promise<void>
  continuePlaceOrder?(): Promise<void>
  submitOrderInfo(): Promise<void>
  /** Saves the step on the way to another one. */
  move(name: Name): Promise<void>
  /** Leads there without saving. */
  show(name: Name): void
  /** Saves the step as it is, and stays. */
  keep(): Promise<void>
  /** What was typed into another step and is not saved. */
  typedIn(name: Name): unknown
}

/** What a step tells of what the user has entered. */
export interface StepAnswers<Typed = unknown> {
  /** It is kept through a reload, and while other steps are shown. */
  typed?: () => Typed
  /** What of it the last save has left out. */
  unsaved?: () => Typed | undefined
  /** What to save; null for nothing. `check`: refuse where something is missing. */
  answers?: (check: boolean, leave: Leave) => Awaitable<object | null>
  /** Whether leaving the wizard would lose something. Without it that is so once the order exists. */
  entered?: () => boolean
  /** Only a review has this: what is sent off with the case, or undefined while the case is incomplete. */
  submission?: () => Awaitable<Submission | undefined>
}

/** The step that is shown, as the page needs it. */
export interface ShownStep extends StepAnswers {
  state: Readonly<Ref<LoadState>>
  reload: () => Promise<void>
}

export interface CaseFrame {
  page: CasePage
  /** Returns what was typed into the step before and is not saved. */
  attach(step: ShownStep): unknown
  detach(step: ShownStep): void
  judge(isComplete: boolean, step?: string): void
  judgeAll(isComplete: (step: string) => boolean): void
}

export const frameKey: InjectionKey<CaseFrame> = Symbol('case frame')
