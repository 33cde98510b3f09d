/*
 * Keeps the sign-in sessions in a company's own database, where a session counts only while it was
 * used within the last 90 days. Opening one stores the hash of its token, and finding one hashes
 * the token it is given and compares. Whichever way sessions end, they go through `endSession`, so
 * their rows, the `ended` effect and the `session.ended` message stay together.
 */
import type { ChangeCall, ReadCall } from './call'
import { companyToken, hashOf, randomText } from './ids'
import { noteOperator } from './operators'

interface Session {
  id: string
  person: string
  device: string
  since: string
  seen: string
}

/** A phone that lay in a drawer for so long asks for a code again. */
const UNUSED_FOR = 90 * 24 * 3_600_000

/**
 * ISO times in UTC sort as text in order of time, so SQL can compare them as they are: on
 * 2027-04-01 the bound is 2027-01-01 at the same hour.
 */
const oldestInUse = (now: Date) => new Date(now.getTime() - UNUSED_FOR).toISOString()

/** Signs a person in and answers the token, which only they hold. `proved` is the address they showed to be theirs for it. */
export function openSession(call: ChangeCall, person: string, device: string, proved = '') {
  // The person's lapsed sessions are cleared only here, at their next sign-in; until then the rows
  // stay and the lookups pass over them.
  for (const { id } of call.company.db.all<{ id: string }>(
    'SELECT id FROM session WHERE person = ? AND seen < ?',
    person,
    oldestInUse(call.now),
  ))
    endSession(call, id)
  // Only its hash is stored below, so the token can't be read back later.
  const token = companyToken(call.company.number)
  const id = randomText()
  const now = call.now.toISOString()
  noteOperator(call, id, proved)
  call.effects.isSeen = true
  call.office.accounts.noteAddressUse(call.member(person)?.email ?? '', call.company.number, now)
  call.company.db.run(
    'INSERT INTO session (hash, id, person, device, since, seen) VALUES (?, ?, ?, ?, ?, ?)',
    hashOf(token),
    id,
    person,
    device.slice(0, 300),
    now,
    now,
  )
  return token
}

export function findSession({ company, now }: Pick<ReadCall, 'company' | 'now'>, token: string) {
  return company.db.get<Session>(
    'SELECT id, person, device, since, seen FROM session WHERE hash = ? AND seen >= ?',
    hashOf(token),
    oldestInUse(now),
  )
}

export const isSessionInUse = ({ company, now }: Pick<ReadCall, 'company' | 'now'>, id: string) =>
  Boolean(company.db.get('SELECT 1 FROM session WHERE id = ? AND seen >= ?', id, oldestInUse(now)))

/** Notes when a session was last used; once an hour will do. */
export function touchSession({ company, caller, now, effects }: ChangeCall) {
  if (caller.way !== 'member') return
  company.db.run('UPDATE session SET seen = ? WHERE id = ?', now.toISOString(), caller.session)
  effects.isSeen = true
}

/**
 * Tells whether `touchSession` is due, as that one writes without checking the hour. A session
 * that is gone isn't stale.
 */
export function isSessionStale({ company, caller, now }: ReadCall) {
  const hourAgo = new Date(now.getTime() - 3_600_000).toISOString()
  return (
    caller.way === 'member' &&
    Boolean(company.db.get('SELECT 1 FROM session WHERE id = ? AND seen < ?', caller.session, hourAgo))
  )
}

export function endSession(call: ChangeCall, id: string) {
  // Names can't be bound as parameters, so they come from this fixed list; the id is bound.
  for (const [table, column] of [
    ['session', 'id'],
    ['operator_session', 'session'],
  ])
    call.company.db.run(`DELETE FROM ${table} WHERE ${column} = ?`, id)
  call.effects.ended.add(id)
  call.tell('session.ended', { session: id })
}

export function endAllSessions(call: ChangeCall) {
  for (const { id } of call.company.db.all<{ id: string }>('SELECT id FROM session')) endSession(call, id)
}

export function endSessionsOf(call: ChangeCall, person: string, spared = '') {
  const sessions = 'SELECT id FROM session WHERE person = ? AND id <> ?'
  for (const { id } of call.company.db.all<{ id: string }>(sessions, person, spared)) endSession(call, id)
}
