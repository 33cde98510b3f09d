import { readdirSync, rmSync, statSync } from 'node:fs'
import { join } from 'node:path'
import type { ChangeCall } from '../call'
import { job } from '../job'
import { setFileBytes } from '../room'
import { forgetLoose } from './loose-files'
import { Files } from './stored-file'

const DAY = 86_400_000

/** Removes what came in more than a day ago and belongs to no record. */
export const sweep = job('files.sweep', {
  always: true,
  run({ company, now }: ChangeCall) {
    const kept = new Set(
      company.db.all<{ sha256: string }>(`SELECT DISTINCT sha256 FROM ${Files.table}`).map(row => row.sha256),
    )
    const isOver = (name: string, came: number) => !kept.has(name) && now.getTime() - came >= DAY
    sweepFolder(company.uploads, isOver)
    setFileBytes(company, sweepFolder(company.files, isOver))
    forgetLoose({ company, now })
  },
})

/** Answers how many bytes stay. */
function sweepFolder(folder: string, isOver: (name: string, came: number) => boolean) {
  let bytes = 0
  for (const name of readdirSync(folder)) {
    // The smaller copies of a picture begin with its name, and go with it.
    const original = name.slice(0, 64)
    const { mtimeMs = 0, size = 0 } = statSync(join(folder, original), { throwIfNoEntry: false }) ?? {}
    if (isOver(original, mtimeMs)) rmSync(join(folder, name))
    else if (name === original) bytes += size
  }
  return bytes
}

/** Once for each day on which files came or went. */
export function sweepLater(call: ChangeCall) {
  const day = call.now.toISOString().slice(0, 10)
  call.later(sweep, null, { at: new Date(call.now.getTime() + DAY), key: day })
}
