import type { ReadCall } from '../call'
import { subjectOf } from '../caller'
import { refuse } from '../refusal'
import { Files } from './stored-file'

const MB = 1024 * 1024
const DAY = 86_400_000
/** Enough for a pile of scans, too little to fill a disk. */
const MOST = { person: 500 * MB, company: 5000 * MB }
/** What a file counts at least: a million empty ones are in everybody's way, too. */
const LEAST = MB / 16

/** Notes what somebody sends, and refuses it when too much of what came today belongs to nothing. */
export function noteLoose(
  { company: { db }, now, caller }: Pick<ReadCall, 'company' | 'now' | 'caller'>,
  name: string,
  length: number,
) {
  const size = Math.max(length, LEAST)
  const person = subjectOf(caller)
  const loose = db.get<{ all: number; theirs: number }>(
    `SELECT TOTAL(size) AS "all", TOTAL(iif(person = ?, size, 0)) AS theirs FROM loose_file
     WHERE at > ? AND name <> ? AND NOT EXISTS (SELECT 1 FROM ${Files.table} WHERE sha256 = loose_file.name)`,
    person,
    dayBefore(now),
    name,
  )
  if (loose && (loose.theirs + size > MOST.person || loose.all + size > MOST.company))
    refuse('Too many files are on their way. Save those you sent, or go on tomorrow.', 'wait')
  db.run(
    'INSERT OR REPLACE INTO loose_file (name, person, size, at) VALUES (?, ?, ?, ?)',
    name,
    person,
    size,
    now.toISOString(),
  )
}

export function forgetLoose({ company, now }: Pick<ReadCall, 'company' | 'now'>) {
  company.db.run('DELETE FROM loose_file WHERE at <= ?', dayBefore(now))
}

const dayBefore = (now: Date) => new Date(now.getTime() - DAY).toISOString()
