import { randomBytes } from 'node:crypto'
import { z } from 'zod'
import { askCells, cellQuestion } from './cells'
import { hashOf, publicNumber, randomText } from './ids'
import type { Office } from './office'
import { refuseAway } from './refusal'

/** Somebody who applies for jobs, here and in other companies. */
export interface Candidate {
  id: string
  email: string
  name: string
  phone: string
}

/** What a code is good for that was sent to a candidate: it opens nothing of the app. */
export const CANDIDATE_CODE = 'candidate'

interface At {
  office: Pick<Office, 'accounts' | 'settings'>
  now: Date
}

const DAY = 86_400_000
/** Nobody is signed in longer than this; applying seldom takes a month. */
const SIGNED_IN_FOR = 180 * DAY

/** Signs in whoever proved an address, and answers the token that only they hold. `name` is for those who come first. */
export function signInCandidate({ office, now }: At, email: string, name = '') {
  const { db } = office.accounts
  const candidate = keepCandidate(office, { id: randomText(), email, name, phone: '' })
  db.run('DELETE FROM candidate_token WHERE since < ?', oldestSignIn(now))
  const token = beginningHere(office) + randomBytes(28).toString('hex')
  db.run(
    'INSERT INTO candidate_token (hash, candidate, since) VALUES (?, ?, ?)',
    hashOf(token),
    candidate,
    now.toISOString(),
  )
  return token
}

/** Its first digits say in which cell it was made. */
const beginningHere = ({ settings }: At['office']) => `c_${publicNumber(settings.firstCompany)}`

/** Answers the id by which whoever has the address is known here: their own, unless there is an earlier one. */
export function keepCandidate(office: At['office'], { id, email, name, phone }: Candidate) {
  office.accounts.db.run(
    'INSERT OR IGNORE INTO candidate (id, email, name, phone) VALUES (?, ?, ?, ?)',
    ...[id, email, name, phone],
  )
  return candidateIdOf(office, email) ?? id
}

/** Of somebody who proved an address on the careers site before. */
export const candidateIdOf = ({ accounts }: At['office'], email: string) =>
  accounts.db.get<{ id: string }>('SELECT id FROM candidate WHERE email = ?', email)?.id

export async function signOutCandidate(office: At['office'], token: string) {
  forgetSignIns(office, [hashOf(token)])
  await askCells({ office }, signInsToForget, { hashes: [hashOf(token)] })
}

export const findCandidate = ({ office: { accounts }, now }: At, token: string) =>
  accounts.db.get<Candidate>(
    `SELECT candidate.id, email, name, phone FROM candidate_token JOIN candidate ON candidate.id = candidate
     WHERE hash = ? AND since >= ?`,
    hashOf(token),
    oldestSignIn(now),
  )

const oldestSignIn = (now: Date) => new Date(now.getTime() - SIGNED_IN_FOR).toISOString()

/**
 * Somebody who signed in in another cell applies here as well: that one is asked who they are, and it is kept for a day, in
 * which it may be away.
 */
export async function meetCandidate(at: At, token: string) {
  const { office, now } = at
  if (!office.settings.cells.size || isOfHere(office, token) || findCandidate(at, token)) return
  const { answers, isAway } = await askCells(at, signedIn, { token })
  const found = answers.map(({ answer }) => answer).find(Boolean)
  if (!found) return isAway ? refuseAway() : undefined
  const { db } = office.accounts
  const id = keepCandidate(office, found)
  db.run('UPDATE candidate SET name = ?, phone = ? WHERE id = ?', found.name, found.phone, id)
  db.run(
    'INSERT OR REPLACE INTO candidate_token (hash, candidate, since) VALUES (?, ?, ?)',
    ...[hashOf(token), id, new Date(now.getTime() + DAY - SIGNED_IN_FOR).toISOString()],
  )
}

const isOfHere = (office: At['office'], token: string) =>
  !token.startsWith('c_') || token.startsWith(beginningHere(office))

/** Only the cell where somebody signed in answers it: what others keep would never end. */
export const signedIn = cellQuestion({
  name: 'candidate',
  takes: z.object({ token: z.string() }),
  answer: (call, { token }) => (isOfHere(call.office, token) ? findCandidate(call, token) : undefined),
})

export async function nameCandidate(
  office: At['office'],
  id: string,
  { name, phone }: Pick<Candidate, 'name' | 'phone'>,
) {
  const { db } = office.accounts
  db.run('UPDATE candidate SET name = ?, phone = ? WHERE id = ?', name, phone, id)
  const signIns = db.all<{ hash: string }>('SELECT hash FROM candidate_token WHERE candidate = ?', id)
  await askCells({ office }, signInsToForget, { hashes: signIns.map(({ hash }) => hash) })
}

/** What others keep of somebody who left or changed; one that is away does so within a day. */
export const signInsToForget = cellQuestion({
  name: 'candidate changed',
  takes: z.object({ hashes: z.array(z.string()) }),
  answer: ({ office }, { hashes }) => forgetSignIns(office, hashes),
})

function forgetSignIns({ accounts }: At['office'], hashes: string[]) {
  // asked first, as anybody can make one up, and all companies' saves would wait
  for (const hash of hashes)
    if (accounts.db.get('SELECT 1 FROM candidate_token WHERE hash = ?', hash))
      accounts.db.run('DELETE FROM candidate_token WHERE hash = ?', hash)
}

/** Where their applications are; written before the company commits, so one too many may stand here. */
export function noteApplied({ accounts }: At['office'], candidate: string, company: number) {
  accounts.db.run('INSERT OR IGNORE INTO applied (candidate, company) VALUES (?, ?)', candidate, company)
}

/** Whether somebody wrote to a company from an address that they proved. */
export const hasApplied = ({ accounts }: At['office'], email: string, company: number) =>
  Boolean(
    accounts.db.get(
      'SELECT 1 FROM applied JOIN candidate ON candidate.id = candidate WHERE email = ? AND company = ?',
      ...[email, company],
    ),
  )

export const appliedTo = ({ accounts }: At['office'], candidate: string) =>
  accounts.db
    .all<{ company: number }>(
      'SELECT company FROM applied WHERE candidate = ? ORDER BY company DESC',
      candidate,
    )
    .map(({ company }) => company)
