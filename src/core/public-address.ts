import { ask } from './backends'
import { outside } from './settings'

/** The phone's public IP address, or ''. The service answers with a script, which is parsed and never run. */
export async function findAddress() {
  const { body } = await ask(outside.cityLookup, {}, { reply: 'text', waiting: false, failure: false })
  return /"cip"\s*:\s*"([\da-f.:]+)"/i.exec(body)?.[1] ?? ''
}
