import { randomBytes } from 'node:crypto'
import type { Accounts } from './accounts'
import { hashOf, randomText } from './ids'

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
  office: { accounts: Accounts }
  now: Date
}

/** Nobody is signed in longer than this; applying seldom takes a month. */
const SIGNED_IN_FOR = 180 * 86_400_000

/** Signs in whoever proved an address, and answers the token that only they hold. */
export function signInCandidate({ office: { accounts }, now }: At, email: string) {
  const { db } = accounts
  db.run(
    'INSERT OR IGNORE INTO candidate (id, email, name, phone) VALUES (?, ?, ?, ?)',
    randomText(),
    email,
    '',
    '',
  )
  const { id } = db.get<{ id: string }>('SELECT id FROM candidate WHERE email = ?', email) as { id: string }
  db.run('DELETE FROM candidate_token WHERE since < ?', oldestSignIn(now))
  // the first digits can say later on which machine it lives
  const token = `c_${'0'.repeat(8)}${randomBytes(28).toString('hex')}`
  db.run(
    'INSERT INTO candidate_token (hash, candidate, since) VALUES (?, ?, ?)',
    hashOf(token),
    id,
    now.toISOString(),
  )
  return token
}

/** Whether somebody proved an address on the careers site before. */
export const isCandidate = ({ accounts }: At['office'], email: string) =>
  Boolean(accounts.db.get('SELECT 1 FROM candidate WHERE email = ?', email))

export function signOutCandidate({ accounts }: At['office'], token: string) {
  accounts.db.run('DELETE FROM candidate_token WHERE hash = ?', hashOf(token))
}

export const findCandidate = ({ office: { accounts }, now }: At, token: string) =>
  accounts.db.get<Candidate>(
    `SELECT candidate.id, email, name, phone FROM candidate_token JOIN candidate ON candidate.id = candidate
     WHERE hash = ? AND since >= ?`,
    hashOf(token),
    oldestSignIn(now),
  )

const oldestSignIn = (now: Date) => new Date(now.getTime() - SIGNED_IN_FOR).toISOString()

export function nameCandidate(
  { accounts }: At['office'],
  id: string,
  { name, phone }: Pick<Candidate, 'name' | 'phone'>,
) {
  accounts.db.run('UPDATE candidate SET name = ?, phone = ? WHERE id = ?', name, phone, id)
}

/** Where their applications are; written before the company commits, so one too many may stand here. */
export function noteApplied({ accounts }: At['office'], candidate: string, company: number) {
  accounts.db.run('INSERT OR IGNORE INTO applied (candidate, company) VALUES (?, ?)', candidate, company)
}

export const appliedTo = ({ accounts }: At['office'], candidate: string) =>
  accounts.db
    .all<{ company: number }>(
      'SELECT company FROM applied WHERE candidate = ? ORDER BY company DESC',
      candidate,
    )
    .map(({ company }) => company)
