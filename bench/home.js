// The home tab, which stands before everyone after the login.

/** What of the app itself has been loaded, pictures included; what the servers answer is the company's. */
const loaded = () =>
  performance
    .getEntriesByType('resource')
    .filter(({ name }) => /\/(assets|images)\//.test(name))
    .reduce((sum, { encodedBodySize }) => sum + encodedBodySize, 0) / 1000
/** What the login page fetches once it is idle is wanted by the home tab: it counts there. */
const holdIdle = () => (window.requestIdleCallback = () => {})

export default [
  {
    what: 'first login, from the login page until home stands, gzip',
    reach: '130 kB',
    async measure(openPhone) {
      const login = await openPhone()
      await login.page.addInitScript(holdIdle)
      await login.page.goto(login.address)
      await login.page.waitForLoadState('networkidle')
      const before = await login.page.evaluate(loaded)
      await login.close()

      const home = await openPhone()
      await home.logIn()
      await home.page.getByRole('listitem').filter({ hasText: '公司通知' }).waitFor()
      await home.page.waitForLoadState('networkidle')
      const all = await home.page.evaluate(loaded)
      await home.close()
      return `${(all - before).toFixed(1)} kB`
    },
  },
]
