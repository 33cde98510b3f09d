import { rmSync, statSync } from 'node:fs'
import { readdir, stat } from 'node:fs/promises'
import { join } from 'node:path'
import { inShares } from '../../../model/in-shares'
import type { ChangeCall, ReadCall } from '../call'
import { job } from '../job'
import { addFileBytes, fileBytes } from '../room'
import { forgetLoose } from './loose-files'
import { Files } from './stored-file'

const DAY = 86_400_000
/** So few that nobody's save waits for them. */
const AT_ONCE = 200

interface Found {
  /** without a record for more than a day, by their folder */
  over: Content[]
  /** how many bytes stay, and how many were counted then */
  bytes: number
  counted: number
}
interface Content {
  folder: 'uploads' | 'files'
  /** the smaller copies of a picture begin with its name, and go with it */
  names: string[]
}

/** Removes what came in more than a day ago and belongs to no record; a million others are looked at beside all saves. */
export const sweep = job<null, Found>('files.sweep', {
  always: true,
  prepare: findLoose,
  run(call, _data) {
    const { over, bytes, counted } = call.prepared
    addFileBytes(call.company, bytes - counted)
    const steps = over.flatMap(({ folder, names }) =>
      inShares(names, AT_ONCE).map(share => ({ folder, names: share })),
    )
    if (steps.length) call.inSteps(removeLoose, steps, { key: call.now.toISOString() })
    forgetLoose(call)
  },
})

/** Somebody may have sent the same content again since it was found. */
export const removeLoose = job<Content>('files.remove_loose', {
  always: true,
  run({ company, now }, { folder, names }) {
    for (const name of names) {
      const path = join(company[folder], name)
      const original = name.slice(0, ORIGINAL)
      const came = statSync(join(company[folder], original), { throwIfNoEntry: false })?.mtimeMs ?? 0
      const isKept = company.db.get(`SELECT 1 FROM ${Files.table} WHERE sha256 = ?`, original)
      if (!isKept && now.getTime() - came >= DAY) rmSync(path, { force: true })
    }
  },
})

/** How long the name of a content is. */
const ORIGINAL = 64

async function findLoose({ company, now }: ReadCall): Promise<Found> {
  const counted = fileBytes(company)
  const kept = new Map(
    company.db
      .all<{ sha256: string; size: number }>(
        `SELECT sha256, MAX(json_extract(doc, '$.size')) AS size FROM ${Files.table} GROUP BY sha256`,
      )
      .map(({ sha256, size }) => [sha256, size]),
  )
  let bytes = 0
  const over: Content[] = []
  for (const folder of ['uploads', 'files'] as const) {
    const names: string[] = []
    for (const name of await readdir(company[folder])) {
      const original = name.slice(0, ORIGINAL)
      const known = kept.get(original)
      const { mtimeMs, size } =
        known === undefined
          ? await fileAt(join(company[folder], original))
          : { mtimeMs: Infinity, size: known }
      if (now.getTime() - mtimeMs >= DAY) names.push(name)
      else if (folder === 'files' && name === original) bytes += size
    }
    over.push({ folder, names })
  }
  return { over, bytes, counted }
}

const fileAt = (path: string) => stat(path).catch(() => ({ mtimeMs: 0, size: 0 }))

/** Once for each day on which files came or went. */
export function sweepLater(call: ChangeCall) {
  const day = call.now.toISOString().slice(0, 10)
  call.later(sweep, null, { at: new Date(call.now.getTime() + DAY), key: day })
}
