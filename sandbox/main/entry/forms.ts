import type { Company } from '../../company'
import { safe, webPage } from './web-page'

// Forms on `/sandbox` that simulate actions of people outside the app.

/** An action of a form. Returns a message, or nothing if it is not possible. */
export type FormAction = (fields: Record<string, string | undefined>) => string | undefined

/**
 * Handles the forms of the section `id`, by the names of their actions; `failure` is the message if one is not
 * possible.
 */
export function answerForms(
  { app }: Company,
  id: string,
  title: string,
  actions: Record<string, FormAction>,
  failure: string,
) {
  for (const [name, action] of Object.entries(actions))
    app.post(`/sandbox/${id}/${name}`, async (c) => {
      const done = action(Object.fromEntries(new URLSearchParams(await c.req.text())))
      return webPage(
        title,
        `<section><p>${safe(done ?? failure)}</p><a href="/sandbox#${id}">返回试用公司</a></section>`,
      )
    })
}

export const select = (name: string, label: string, choices: [value: unknown, text: string][]) =>
  `<select name="${name}" aria-label="${label}" required style="max-width:100%">${choices
    .map(([value, text]) => `<option value="${safe(value)}">${safe(text)}</option>`)
    .join('')}</select>`
export const input = (name: string, label: string, value: string) =>
  `<input name="${name}" aria-label="${label}" placeholder="${label}" value="${value}" required>`

/** Creates forms for a section; the title is also the text of the button. */
export const formsAt =
  (path: string) =>
  (action: string, title: string, ...controls: string[]) =>
    `<small>${title}</small><form method="post" action="${path}/${action}" style="margin:4px 0 16px">${controls.join('')}<button>${title}</button></form>`
