/** A folder in the storage that the browser gives the app; a path is "/照片/三月". */
async function folderAt(path: string) {
  let folder = await navigator.storage.getDirectory()
  for (const name of path.split('/').filter(Boolean)) folder = await folder.getDirectoryHandle(name)
  return folder
}

export interface Entry {
  name: string
  kind: 'Folder' | 'File'
  /** The entries of a folder, or the size of a file. */
  note: string
}

const sizeOf = (bytes: number) => {
  const units = ['B', 'KB', 'MB', 'GB']
  const step = Math.min(units.length - 1, Math.floor(Math.log2(bytes || 1) / 10))
  return `${+(bytes / 1024 ** step).toFixed(1)} ${units[step]}`
}

async function entriesIn(folder: FileSystemDirectoryHandle) {
  const found: FileSystemHandle[] = []
  for await (const entry of folder.values()) if (!entry.name.startsWith('.')) found.push(entry)
  return found
}
async function describe(entry: FileSystemHandle): Promise<Entry> {
  if (entry.kind === 'file') {
    const { size } = await (entry as FileSystemFileHandle).getFile()
    return { name: entry.name, kind: 'File', note: sizeOf(size) }
  }
  const inside = await entriesIn(entry as FileSystemDirectoryHandle)
  const folders = inside.filter(({ kind }) => kind === 'directory').length
  return { name: entry.name, kind: 'Folder', note: `文件夹数量：${folders} 文件数量：${inside.length - folders}` }
}

/** Folders first. */
export async function listFolder(path: string) {
  const entries = await Promise.all((await entriesIn(await folderAt(path))).map(describe))
  return [...entries.filter(({ kind }) => kind === 'Folder'), ...entries.filter(({ kind }) => kind === 'File')]
}
export const createFolder = async (path: string, name: string) =>
  void (await (await folderAt(path)).getDirectoryHandle(name, { create: true }))
export const deleteEntry = async (path: string, name: string) =>
  (await folderAt(path)).removeEntry(name, { recursive: true })
export const readFile = async (path: string, name: string) =>
  (await (await folderAt(path)).getFileHandle(name)).getFile()
