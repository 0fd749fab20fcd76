import type { InjectionKey, Ref } from 'vue'

/** The foot of the page, into which components can teleport their buttons. */
export const pageFoot: InjectionKey<Ref<HTMLElement | null>> = Symbol('page foot')
