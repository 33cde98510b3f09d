import { existsSync } from 'node:fs'
import { cp, readdir, rm, stat } from 'node:fs/promises'
import { join } from 'node:path'

const KEPT_MS = 7 * 86_400_000

/** Where parts of earlier builds lie, with those of today. */
export const formerParts = (data: string) => join(data, 'client-parts')

/**
 * Pages that are open over an update go on fetching parts of their own build: an application that is being written, the
 * next tab of a job. They are kept for a week after their build was last started.
 */
export async function keepParts(client: string, data: string) {
  const [own, kept] = [join(client, 'assets'), formerParts(data)]
  if (!existsSync(own)) return
  await cp(own, kept, { recursive: true })
  for (const name of await readdir(kept)) {
    const { mtimeMs } = await stat(join(kept, name))
    if (mtimeMs < Date.now() - KEPT_MS) await rm(join(kept, name))
  }
}
