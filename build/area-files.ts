/** What the bundler knows of who imports whom. */
interface Graph {
  getModuleInfo(id: string): { importers: string[]; dynamicImporters: string[]; importedIds?: string[] } | null
}

const inAreas = (id: string) => /\/src\/areas\/([^?]+)/.exec(id)?.[1]

/**
 * Names the built file that a module lies in: one for each folder of an area, with its subfolders and all that only it
 * imports, since a request costs a slow line more than a few kilobytes do. What several folders of an area import lies in a file
 * of the area itself, so that no two files wait for each other. The rest is left to the bundler.
 */
export function areaFile(id: string, graph: Graph) {
  const folders = new Set<string>()
  const users = new Set([id])
  for (const user of users) {
    const { importers = [], dynamicImporters = [] } = graph.getModuleInfo(user) ?? {}
    const path = inAreas(user)
    // What loads only when it is wanted, such as the charts, stays so.
    if (!path && dynamicImporters.length) return null
    // The lists of pages change with every page. The way in must not wait for the pieces of the others.
    if (path && /^main\/entry\/|\/pages\.ts$/.test(path)) return null
    if (path) folders.add(path.split('/').slice(0, -1).slice(0, 2).join('/'))
    for (const importer of importers) users.add(importer)
  }
  const areas = new Set([...folders].map((folder) => folder.split('/')[0]!))
  if (areas.size !== 1) return null
  return folders.size === 1 ? [...folders][0]!.replaceAll('/', '-') : [...areas][0]
}

/**
 * Of what many pages share, everything but the large tables and what draws them: those lie in a file of their own, which
 * the tabs that a login opens do without.
 */
export function pieceFile(id: string, graph: Graph) {
  const needed = new Set([id])
  for (const one of needed) {
    if (/\/ui\/tables\/(DataTable|layout|view|text-size)/.test(one)) return null
    for (const next of graph.getModuleInfo(one)?.importedIds ?? []) needed.add(next)
  }
  return 'pieces'
}
