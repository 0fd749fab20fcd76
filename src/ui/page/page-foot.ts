import type { InjectionKey, Ref } from 'vue'

/** The foot of a page, for pieces of the page that put their button there. */
export const pageFoot: InjectionKey<Ref<HTMLElement | null>> = Symbol('page foot')
