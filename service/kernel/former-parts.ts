import { existsSync } from 'node:fs'
import { cp, readdir, readFile, rm, stat, utimes, writeFile } from 'node:fs/promises'
import { join } from 'node:path'

const KEPT_MS = 7 * 86_400_000

/** Where parts of earlier builds lie, with those of today. */
export const formerParts = (data: string) => join(data, 'client-parts')

/**
 * Pages that are open over an update go on fetching parts of their own build: an application that is being written, the
 * next tab of a job. They are kept for a week after a newer build took their place.
 */
export async function keepParts(client: string, data: string) {
  const [own, kept] = [join(client, 'assets'), formerParts(data)]
  if (!existsSync(own)) return
  await cp(own, kept, { recursive: true, force: false })
  const names = new Set(await readdir(own))
  const list = join(data, 'client-parts.json')
  // after a power cut it may be there and empty
  const before = new Set<string>(
    await readFile(list, 'utf8')
      .then(JSON.parse)
      .catch(() => []),
  )
  for (const name of await readdir(kept)) {
    if (names.has(name)) continue
    const path = join(kept, name)
    if (before.has(name)) await utimes(path, new Date(), new Date())
    else if ((await stat(path)).mtimeMs < Date.now() - KEPT_MS) await rm(path)
  }
  await writeFile(list, JSON.stringify([...names]))
}
