/** What the bundler knows of who imports whom. */
interface Graph {
  getModuleInfo(id: string): { importers: string[]; dynamicImporters: string[]; importedIds?: string[] } | null
}

const inAreas = (id: string) => /\/src\/areas\/([^?]+)/.exec(id)?.[1]

/**
 * Chooses the chunk that a module is built into: one for each folder of an area, with its subfolders and the modules
 * that only it imports. On a slow network, one larger file loads faster than many small ones. Modules that several
 * folders of an area import get a chunk of their own, so that chunks do not import each other in a circle. All other
 * modules are left to the bundler.
 */
export function areaFile(id: string, graph: Graph) {
  const folders = new Set<string>()
  const users = new Set([id])
  for (const user of users) {
    const { importers = [], dynamicImporters = [] } = graph.getModuleInfo(user) ?? {}
    const path = inAreas(user)
    // Modules that are loaded lazily, such as the charts, stay apart.
    if (!path && dynamicImporters.length) return null
    // The page lists change with every new page, and the login must not wait for the code of other pages.
    if (path && /^main\/entry\/|\/pages\.ts$/.test(path)) return null
    if (path) folders.add(path.split('/').slice(0, -1).slice(0, 2).join('/'))
    for (const importer of importers) users.add(importer)
  }
  const areas = new Set([...folders].map((folder) => folder.split('/')[0]!))
  if (areas.size !== 1) return null
  return folders.size === 1 ? [...folders][0]!.replaceAll('/', '-') : [...areas][0]
}

/**
 * The chunk for modules that many pages share, except the large tables and what imports them: the tabs that open after
 * the login need no tables.
 */
export function pieceFile(id: string, graph: Graph) {
  const needed = new Set([id])
  for (const one of needed) {
    if (/\/ui\/tables\/(DataTable|layout|view|text-size)/.test(one)) return null
    for (const next of graph.getModuleInfo(one)?.importedIds ?? []) needed.add(next)
  }
  return 'pieces'
}
