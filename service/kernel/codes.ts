import { randomBytes, randomInt, scryptSync, timingSafeEqual } from 'node:crypto'
import type { Accounts } from './accounts'
import type { ReadCall } from './call'
import { hashOf as secretHash } from './ids'
import type { Trier } from './known-devices'
import { report } from './log'
import { deliver } from './mail'
import { refuse } from './refusal'

const VALID_MINUTES = 10
const MOST_TRIES = 5
/** To one address, whoever asks from wherever: each is five guesses. Devices known there have as many of their own. */
const MOST_CODES = { hour: 30, day: 100 }

interface CodeMail {
  /** what the code is good for: one sent for another purpose doesn't open this */
  purpose: string
  email: string
  /** where to type it, as a sentence */
  where: string
  /** who asks, where anybody can: each has codes and tries of their own, so that nobody spoils another's */
  asker?: Asker
}

interface Asker extends Trier {
  /** only whoever asked holds it */
  ticket: string
}

/**
 * Mails six digits that prove an address is read by who is here, and tells them when that fails. One in 30 seconds,
 * ten an hour; what is counted stays counted when the call that asks is refused.
 */
export async function mailCode(
  call: Pick<ReadCall, 'office' | 'now'>,
  { purpose, email, where, asker }: CodeMail,
) {
  const code = makeCode(call.office.accounts, purpose, email, call.now, asker)
  await deliver(call, {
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

function makeCode(accounts: Accounts, purpose: string, email: string, now: Date, asker?: Asker) {
  const key = `${purpose} ${email}`
  const from = `${key} ${asker?.from ?? ''}`
  if (!accounts.allows(`code sent ${from}`, 1, { minutes: 0.5 }, now))
    refuse('We just sent a code. Wait half a minute before you ask for another one.', 'wait')
  if (!accounts.allows(`codes ${from}`, 10, { minutes: 60 }, now))
    refuse('Too many codes were sent to this address. Try again in an hour.', 'wait')
  const all = `codes in all ${asker?.isKnown ? from : key}`
  if (
    !accounts.allows(all, MOST_CODES.hour, { minutes: 60 }, now) ||
    !accounts.allows(`${all} today`, MOST_CODES.day, { minutes: 1440 }, now)
  )
    refuse(
      'Too many codes were sent to this address. Sign in where you did before, or try again later.',
      'wait',
    )
  const code = String(randomInt(1_000_000)).padStart(6, '0')
  accounts.db.run('DELETE FROM mailed_code WHERE expires <= ?', now.toISOString())
  accounts.db.run(
    'INSERT OR REPLACE INTO mailed_code (email, purpose, asker, hash, expires, tries) VALUES (?, ?, ?, ?, ?, 0)',
    email,
    purpose,
    secretHash(asker?.ticket ?? ''),
    hashOf(code),
    new Date(now.getTime() + VALID_MINUTES * 60_000).toISOString(),
  )
  return code
}

/** A right code works once. Wrong, old and never sent look and take the same, so that nobody learns who signs in. */
export function checkCode(
  { office: { accounts }, now }: Pick<ReadCall, 'office' | 'now'>,
  { purpose, email, code, ticket = '' }: { purpose: string; email: string; code: string; ticket?: string },
) {
  const { db } = accounts
  const row = db.get<{ hash: string }>(
    `UPDATE mailed_code SET tries = tries + 1
     WHERE email = ? AND purpose = ? AND asker = ? AND expires > ? AND tries < ? RETURNING hash`,
    email,
    purpose,
    secretHash(ticket),
    now.toISOString(),
    MOST_TRIES,
  )
  const isRight = isHashOf(code.replaceAll(/\D/g, ''), row?.hash ?? NEVER_SENT)
  if (!isRight || !db.run('DELETE FROM mailed_code WHERE hash = ?', row?.hash).changes)
    refuse('That code is not right or has run out. Check the newest email, or ask for a new code.', 'code')
  // the next device needs its own code, and soon
  accounts.forgetCounts(`code sent ${purpose} ${email} `)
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
