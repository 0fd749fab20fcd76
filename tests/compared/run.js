// Taps through the pages behind the menus, as they were at a commit and as they are now, and prints the effects that differ.
//
//     npm run compare                    compares with the last commit
//     npm run compare -- main 合同       with another one, and only menu items whose names contain this text
import { execFileSync, execSync, spawnSync } from 'node:child_process'
import { cpSync, mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'

const [commit = 'HEAD', text = ''] = process.argv.slice(2)
const room = mkdtempSync(join(tmpdir(), 'compare-'))
const index = { env: { ...process.env, GIT_INDEX_FILE: join(room, 'index') }, encoding: 'utf8' }
/** Pages that tap at the same time. */
const parts = 6

function copy(tree, name) {
  const folder = join(room, name)
  mkdirSync(folder)
  execSync(`git archive ${tree} | tar x -C ${folder}`)
  execSync(
    `cmp -s package-lock.json ${folder}/package-lock.json && cp -a node_modules ${folder} || npm ci --prefix ${folder}`,
  )
  for (let part = 0; part < parts; part++)
    cpSync(join(import.meta.dirname, 'taps.ts'), join(folder, `tests/compared/${part}-of-${parts}.test.ts`))
}

/** Returns what was written down for each menu item. */
function tap(name, items) {
  const cwd = join(room, name)
  const env = { ...process.env, VITE_ITEMS: JSON.stringify(items) }
  // Errors of the pages are effects, too.
  const options = ['--project', 'pages*', '--dangerouslyIgnoreUnhandledErrors', 'tests/compared']
  execFileSync('npx', ['vitest', 'run', ...options], { cwd, env, stdio: ['ignore', 2, 2] })
  const notes = join(cwd, 'compared')
  return new Map(readdirSync(notes).map((item) => [item, readFileSync(join(notes, item), 'utf8')]))
}

try {
  copy(commit, 'before')
  copy(execSync('git add -A && git write-tree', index).trim(), 'now')
  let items = [text]
  // A busy machine can change an effect, too: only what differs each time counts.
  for (let round = 0; round < 3 && items.length; round++) {
    const [before, now] = [tap('before', items), tap('now', items)]
    items = [...now.keys()].filter((item) => now.get(item) !== before.get(item))
  }
  const shown = ['diff', '--no-index', '--no-prefix', '-U0', 'before/compared', 'now/compared']
  spawnSync('git', ['-c', 'core.quotePath=false', ...shown], { cwd: room, stdio: 'inherit' })
  console.log(`Menu items that differ from ${commit}: ${items.length}`)
} finally {
  rmSync(room, { recursive: true })
}
