import type { ReadCall } from '../call'
import { subjectOf } from '../caller'
import { refuse } from '../refusal'

const MB = 1024 * 1024
/** What has come in and belongs to no record yet: enough for a pile of scans, too little to fill a disk. */
const MOST = { person: 500 * MB, company: 5000 * MB }

type Sender = Pick<ReadCall, 'company' | 'now' | 'caller'>

/** Notes what somebody sends, until a record keeps it or it is swept. */
export function noteLoose({ company: { db }, now, caller }: Sender, name: string, size: number) {
  const person = subjectOf(caller)
  const total = (where: string, ...values: unknown[]) =>
    db.get<{ size: number }>(
      `SELECT TOTAL(size) AS size FROM loose_file WHERE name <> ? ${where}`,
      name,
      ...values,
    )?.size ?? 0
  if (total('AND person = ?', person) + size > MOST.person || total('') + size > MOST.company)
    refuse('Too many files are on their way. Save those you sent, or go on tomorrow.', 'wait')
  db.run(
    'INSERT OR REPLACE INTO loose_file (name, person, size, at) VALUES (?, ?, ?, ?)',
    name,
    person,
    size,
    now.toISOString(),
  )
}

export const noteKept = ({ company: { db } }: Pick<ReadCall, 'company'>, names: string[]) => {
  for (const name of names) db.run('DELETE FROM loose_file WHERE name = ?', name)
}
