import { statSync } from 'node:fs'
import { join } from 'node:path'
import type { ReadCall } from './call'
import type { Company } from './company'
import { refuse } from './refusal'

type Inside = Pick<ReadCall, 'company' | 'office'>

const GB = 1024 ** 3
/** Letters that a full company still takes at once, so that nobody is kept from checking in, deciding or deleting. */
const SMALL = 100_000
const FILE_BYTES = 'files:bytes'

/** Refuses what would make a company larger than its operator lets it be, or take more than a share of that. */
export function checkRoom({ company, office }: Inside, more: number, share = 1) {
  const { roomForCompany } = office.settings
  const records = statSync(join(company.folder, 'company.db')).size
  if (records + fileBytes(company) + more > roomForCompany * share * GB)
    refuse(
      `Your company's ${roomForCompany} GB are full. Delete files that nobody needs, which makes room within two days, or ask whoever runs VexoKX for more.`,
    )
}

export function checkRoomForChange(call: Inside, values: unknown[]) {
  if (JSON.stringify(values).length > SMALL) checkRoom(call, 0)
}

/** How much a company's files take: counted as they come, and anew with each sweep, which knows what went. */
const fileBytes = ({ db }: Company) =>
  db.get<{ value: number }>('SELECT value FROM counter WHERE name = ?', FILE_BYTES)?.value ?? 0

export const addFileBytes = ({ db }: Company, more: number) =>
  db.run(
    'INSERT INTO counter (name, value) VALUES (?, ?) ON CONFLICT DO UPDATE SET value = value + excluded.value',
    FILE_BYTES,
    more,
  )

export const setFileBytes = ({ db }: Company, bytes: number) =>
  db.run('INSERT OR REPLACE INTO counter (name, value) VALUES (?, ?)', FILE_BYTES, bytes)
