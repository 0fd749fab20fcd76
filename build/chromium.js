// Finds a Chromium for tests and bench, and installs one where the machine has none.
import { execSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { chromium } from 'playwright'

const onPath = () =>
  execSync('command -v chromium || command -v google-chrome || true', { encoding: 'utf8' }).split('\n')[0]
export const browser = () => process.env.CHROMIUM || onPath() || undefined

if (process.argv[1] === import.meta.filename && !browser() && !existsSync(chromium.executablePath())) {
  const apt = process.getuid?.() === 0 ? '(apt-get update -qq && apt-get install -y -qq chromium) || ' : ''
  execSync(apt + 'npx playwright install chromium', { stdio: 'inherit' })
}
