import { ask } from './backends'
import { outside } from './settings'

/** The phone's address on the internet, or ''. The look-up answers with a script; its data is read, never run. */
export async function findAddress() {
  const { body } = await ask(outside.cityLookup, {}, { reply: 'text', waiting: false, failure: false })
  return /"cip"\s*:\s*"([\da-f.:]+)"/i.exec(body)?.[1] ?? ''
}
