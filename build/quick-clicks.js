// Tests and the bench click faster than any user can read. To the app's guard against double taps, their clicks are those of
// a script, which it ignores. Runs in the page, before the app.
export const clickAsScript = () =>
  addEventListener(
    'click',
    (event) => event.pointerType === 'mouse' && Object.defineProperty(event, 'detail', { value: 0 }),
    true,
  )
