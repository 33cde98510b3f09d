import { randomBytes, randomInt, scryptSync, timingSafeEqual } from 'node:crypto'
import type { Accounts } from './accounts'
import type { ReadCall } from './call'
import { report } from './log'
import { deliver } from './mail'
import { refuse } from './refusal'

const VALID_MINUTES = 10
const MOST_TRIES = 5

interface CodeMail {
  /** what the code is good for: one sent for another purpose doesn't open this */
  purpose: string
  email: string
  /** where to type it, as a sentence */
  where: string
}

/**
 * Mails six digits that prove an address is read by who is here, and tells them when that fails. One in 30 seconds,
 * ten an hour; what is counted stays counted when the call that asks is refused.
 */
export async function mailCode(
  { office, now }: Pick<ReadCall, 'office' | 'now'>,
  { purpose, email, where }: CodeMail,
) {
  const code = makeCode(office.accounts, purpose, email, now)
  await deliver(office.settings, {
    to: email,
    subject: `${code} is your VexoKX code`,
    code,
    lines: [`${where} It works for ${VALID_MINUTES} minutes.`],
    foot: 'If you did not ask for it, you can ignore this email.',
  }).catch(error => {
    report('mail of a code', error)
    refuse("The email couldn't be sent. Check the address, or try again in a minute.")
  })
}

function makeCode(accounts: Accounts, purpose: string, email: string, now: Date) {
  const key = `${purpose} ${email}`
  if (!accounts.allows(`code sent ${key}`, 1, { minutes: 0.5 }, now))
    refuse('We just sent a code. Wait half a minute before you ask for another one.', 'wait')
  if (!accounts.allows(`codes ${key}`, 10, { minutes: 60 }, now))
    refuse('Too many codes were sent to this address. Try again in an hour.', 'wait')
  const code = String(randomInt(1_000_000)).padStart(6, '0')
  accounts.db.run('DELETE FROM code WHERE expires <= ?', now.toISOString())
  accounts.db.run(
    'INSERT OR REPLACE INTO code (email, purpose, hash, expires, tries) VALUES (?, ?, ?, ?, 0)',
    email,
    purpose,
    hashOf(code),
    new Date(now.getTime() + VALID_MINUTES * 60_000).toISOString(),
  )
  return code
}

/** A right code works once. Wrong, old and never sent look and take the same, so that nobody learns who signs in. */
export function checkCode(accounts: Accounts, purpose: string, email: string, code: string, now: Date) {
  const { db } = accounts
  const row = db.get<{ hash: string }>(
    `UPDATE code SET tries = tries + 1 WHERE email = ? AND purpose = ? AND expires > ? AND tries < ?
     RETURNING hash`,
    email,
    purpose,
    now.toISOString(),
    MOST_TRIES,
  )
  const isRight = isHashOf(code.replaceAll(/\D/g, ''), row?.hash ?? NEVER_SENT)
  const isUsed =
    isRight &&
    db.run('DELETE FROM code WHERE email = ? AND purpose = ? AND hash = ?', email, purpose, row?.hash).changes
  if (!isUsed)
    refuse('That code is not right or has run out. Check the newest email, or ask for a new code.', 'code')
  // the next device needs its own code, and soon
  accounts.forgetCount(`code sent ${purpose} ${email}`)
}

/** Slow and salted: with a million codes, a fast hash would tell them to whoever copies the file. */
function hashOf(code: string, salt = randomBytes(16).toString('base64url')) {
  return `${salt}.${scryptSync(code, salt, 32).toString('base64url')}`
}

function isHashOf(code: string, hash: string) {
  const [salt] = hash.split('.')
  return timingSafeEqual(Buffer.from(hashOf(code, salt)), Buffer.from(hash))
}

/** What no code has as its hash. */
const NEVER_SENT = `none.${'A'.repeat(43)}`
