import { safe } from './web-page'

// The forms on `/sandbox` with which a tester acts for people outside the app.

export const select = (name: string, label: string, choices: [value: unknown, text: string][]) =>
  `<select name="${name}" aria-label="${label}" required style="max-width:100%">${choices
    .map(([value, text]) => `<option value="${safe(value)}">${safe(text)}</option>`)
    .join('')}</select>`
export const input = (name: string, label: string, value: string) =>
  `<input name="${name}" aria-label="${label}" placeholder="${label}" value="${value}" required>`

/** Makes forms whose actions lie under one path; the title is also what the button says. */
export const formsAt =
  (path: string) =>
  (action: string, title: string, ...controls: string[]) =>
    `<small>${title}</small><form method="post" action="${path}/${action}" style="margin:4px 0 16px">${controls.join('')}<button>${title}</button></form>`
