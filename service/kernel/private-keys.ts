import { type LinkWith, linkAddress, OUTSIDE_LINKS } from '../../model/outside-links'
import type { ChangeCall, ReadCall } from './call'
import { companyToken, hashOf } from './ids'

export interface PrivateKey<Data> {
  subject: string
  data: Data
}

interface KeyOptions<Data> {
  data?: Data
  hours: number
  /** for those who expect a key of another form */
  key?: string
}

/** The address of a link for somebody without an account. It holds the only copy of its key. */
export function makeOutsideLink<Data>(
  call: ChangeCall,
  link: LinkWith<{ hours: number }>,
  subject: string,
  { data, hours = OUTSIDE_LINKS[link].hours }: { data?: Data; hours?: number } = {},
) {
  const key = makePrivateKey(call, link, subject, { data, hours })
  return linkAddress(call.office.settings.origin, link, key)
}

/** Makes the key of a private link or of a button in a push message; only its hash is kept. */
export function makePrivateKey<Data>(
  call: ChangeCall,
  purpose: string,
  subject: string,
  { data, hours, key = companyToken(call.company.number) }: KeyOptions<Data>,
) {
  const { db } = call.company
  db.run('DELETE FROM private_key WHERE expires < ?', call.now.toISOString())
  db.run(
    'INSERT INTO private_key (hash, purpose, subject, data, expires) VALUES (?, ?, ?, ?, ?)',
    hashOf(key),
    purpose,
    subject,
    JSON.stringify(data ?? null),
    new Date(call.now.getTime() + hours * 3_600_000).toISOString(),
  )
  return key
}

export function findPrivateKey<Data>(
  { company, now }: Pick<ReadCall, 'company' | 'now'>,
  purpose: string,
  key: string,
): PrivateKey<Data> | undefined {
  const row = company.db.get<{ subject: string; data: string }>(
    'SELECT subject, data FROM private_key WHERE hash = ? AND purpose = ? AND expires > ?',
    hashOf(key),
    purpose,
    now.toISOString(),
  )
  return row && { subject: row.subject, data: JSON.parse(row.data) }
}

/** Whether one that was made still works: a copy that is brought back comes without them. */
export const hasPrivateKey = ({ company, now }: ReadCall, purpose: string, subject: string) =>
  Boolean(
    company.db.get(
      'SELECT 1 FROM private_key WHERE purpose = ? AND subject = ? AND expires > ?',
      ...[purpose, subject, now.toISOString()],
    ),
  )

/** A one-time key: found once, then gone. */
export function takePrivateKey<Data>(call: ChangeCall, purpose: string, key: string) {
  const found = findPrivateKey<Data>(call, purpose, key)
  if (found) call.company.db.run('DELETE FROM private_key WHERE hash = ?', hashOf(key))
  return found
}

/** Of whatever purpose: each that was made for somebody. */
export const endAllPrivateKeysOf = (call: ChangeCall, subject: string) =>
  call.company.db.run('DELETE FROM private_key WHERE subject = ?', subject)

/** Notes something else beside a key, and how much longer it works. */
export function changePrivateKey(
  call: ChangeCall,
  key: string,
  { data, hours }: Required<Pick<KeyOptions<unknown>, 'data' | 'hours'>>,
) {
  call.company.db.run(
    'UPDATE private_key SET data = ?, expires = ? WHERE hash = ?',
    JSON.stringify(data),
    new Date(call.now.getTime() + hours * 3_600_000).toISOString(),
    hashOf(key),
  )
}

export function endPrivateKeysOf(call: ChangeCall, purpose: string, subject: string) {
  call.company.db.run('DELETE FROM private_key WHERE purpose = ? AND subject = ?', purpose, subject)
}
