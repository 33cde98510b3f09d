import { readdirSync, rmSync, statSync } from 'node:fs'
import { join } from 'node:path'
import type { ChangeCall } from '../call'
import { job } from '../job'
import { forgetLoose } from './loose-files'
import { Files } from './stored-file'

const DAY = 86_400_000

/** Removes what came in more than a day ago and belongs to no record. */
export const sweep = job('files.sweep', {
  run({ company, now }: ChangeCall) {
    const kept = new Set(
      company.db.all<{ sha256: string }>(`SELECT DISTINCT sha256 FROM ${Files.table}`).map(row => row.sha256),
    )
    for (const folder of [company.uploads, company.files])
      for (const name of readdirSync(folder)) {
        // The smaller copies of a picture begin with its name, and go with it.
        const original = name.slice(0, 64)
        const came = statSync(join(folder, original), { throwIfNoEntry: false })?.mtimeMs ?? 0
        if (!kept.has(original) && now.getTime() - came >= DAY) rmSync(join(folder, name))
      }
    forgetLoose({ company, now })
  },
})

/** Once for each day on which files came or went. */
export function sweepLater(call: ChangeCall) {
  const day = call.now.toISOString().slice(0, 10)
  call.later(sweep, null, { at: new Date(call.now.getTime() + DAY), key: day })
}
