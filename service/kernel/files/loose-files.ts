import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../call'
import { subjectOf } from '../caller'
import { refuse } from '../refusal'
import { checkRoom } from '../room'
import { Files } from './stored-file'

const MB = 1024 * 1024
const DAY = 86_400_000
/** Enough for a pile of scans, too little to fill a disk. */
const MOST = { person: 500 * MB, company: 5000 * MB }
/**
 * Whoever sent no more than this, an application with its recordings, goes on until all together sent so many times as much:
 * ten people never use up what thousands share.
 */
const LITTLE = 150 * MB
const MORE_FOR_LITTLE = 4
/** What records keep may be so many times as much: anybody can found a company, and keep what they like there. */
const MORE_KEPT = 10
/** What a file counts at least: a million empty ones are in everybody's way, too. */
const LEAST = MB / 16
/** Of the company's room: anybody can apply, and what applicants send never keeps people at work from saving. */
const APPLICANTS_SHARE = 0.8
const APPLICANT = 'applicant '

/**
 * Notes what somebody sends, and refuses it when the company is full, when too much came today, or too much of that
 * belongs to nothing. Applicants have a count of their own.
 */
export function noteLoose(
  { company, office, now, caller }: Pick<ReadCall, 'company' | 'office' | 'now' | 'caller'>,
  name: string,
  length: number,
) {
  const subject = subjectOf(caller)
  // papers that the service writes itself, thousands of them on payday
  if (!subject) return
  const isApplicant = caller.way === 'candidate'
  const person = isApplicant ? APPLICANT + subject : subject
  const { db } = company
  checkRoom({ company, office }, length, isApplicant ? APPLICANTS_SHARE : 1)
  const size = Math.max(length, LEAST)
  const came = db.all<{ theirs: number; loose: number; size: number }>(
    `SELECT person = ? AS theirs, NOT EXISTS (SELECT 1 FROM ${Files.table} WHERE sha256 = loose_file.name) AS loose,
       TOTAL(size) AS size
     FROM loose_file WHERE at > ? AND name <> ? AND (person LIKE '${APPLICANT}%') = ? GROUP BY 1, 2`,
    person,
    dayBefore(now),
    name,
    Number(isApplicant),
  )
  const isTooMuch = (files: typeof came, times = 1) => {
    const all = size + sumOf(files, ({ size }) => size)
    const theirs = size + sumOf(files, ({ size, theirs }) => size * theirs)
    const shared = MOST.company * (theirs > LITTLE ? 1 : MORE_FOR_LITTLE)
    return theirs > MOST.person * times || all > shared * times
  }
  if (isTooMuch(came.filter(({ loose }) => loose)))
    refuse('Too many files are on their way. Save those you sent, or go on tomorrow.', 'wait')
  if (isTooMuch(came, MORE_KEPT))
    refuse('These are more files than we take in a day. Go on tomorrow.', 'wait')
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
