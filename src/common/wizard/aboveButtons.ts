import type { InjectionKey, Ref } from 'vue'

/** The place above a wizard's buttons. */
export const aboveButtonsKey: InjectionKey<Readonly<Ref<HTMLElement | null>>> = Symbol('above the buttons')
