import { hashOf } from '../kernel/ids'
import { rememberDevice, trierOf } from '../kernel/known-devices'
import { operatorSettings } from '../kernel/operator-settings'
import type { OuterCall } from '../kernel/outer-call'
import { AWAY, Refusal, refuse } from '../kernel/refusal'

interface Limit {
  most: number
  minutes?: number
  /** who tries, where that isn't everybody at this address of the network */
  from?: string
}

/** Many people may share one address of the network, so this is for machines only. */
export function limitSender(
  { office, sender, now }: OuterCall,
  what: string,
  { most, minutes = 10, from = sender.ip }: Limit,
) {
  if (!office.accounts.allows(`${what} ${from}`, most, { minutes }, now)) refuseMore(minutes)
}

/** For what counts with `limitSender` only once it turns out to be wrong: until then nothing is written. */
export function checkTries({ office, sender, now }: OuterCall, what: string, { most }: Pick<Limit, 'most'>) {
  if (office.accounts.counted(`${what} ${sender.ip}`, now) >= most) refuseMore()
}

function refuseMore(minutes = 10): never {
  refuse(
    minutes > 10
      ? 'Too many tries came from your network. Use another one, or try again later.'
      : 'Too many tries from here. Wait a few minutes.',
    'wait',
  )
}

/** Of the mails that the plan has for a day: what codes to strangers may take, in all and from one network. */
const FOR_STRANGERS = { all: 1 / 2, network: 1 / 4 }

/**
 * Codes go to any address that somebody types. Whoever invents them by the hundred would use up the mails of those who work
 * here. Thousands may found companies and apply for jobs on a day, also from one network: only codes that nobody typed in
 * count, and only where operators said how many mails their plan sends.
 */
export async function limitStrangers(call: OuterCall, email: string, mailCode: () => Promise<void>) {
  const { office, now } = call
  const { limit } = operatorSettings(office).mail ?? {}
  if (!limit) return mailCode()
  limitSender(call, STRANGERS, { most: Math.ceil(limit * FOR_STRANGERS.network), minutes: 1440 })
  if (!office.accounts.allows(strangersOn(now), Math.ceil(limit * FOR_STRANGERS.all), { minutes: 1440 }, now))
    refuse('We can’t send codes to new addresses any more today. Please come back tomorrow.', 'wait')
  office.accounts.allows(codeTo(email, now), Infinity, { minutes: 1440 }, now)
  await mailCode().catch(error => {
    // whoever asks again too soon gets no mail
    uncountStranger(call, email)
    throw error
  })
}

/**
 * Few people in an office mistype their codes within an hour. A right one counts neither as a try nor as a beginning,
 * so that a whole company may sign in from one network, and from then on its device has tries of its own.
 */
export async function limitWrongCodes<T>(
  call: OuterCall,
  { email, device }: { email: string; device?: string },
  tryCode: () => Promise<T>,
) {
  const { from } = trierOf(call, email, device)
  limitSender(call, WRONG_CODES, { most: 60, minutes: 60, from })
  const answer = await uncountedWhileAway(call, `${WRONG_CODES} ${from}`, tryCode())
  for (const what of [WRONG_CODES, BEGINNINGS]) call.office.accounts.discount(`${what} ${from}`)
  // those of people who are known here never counted; others may have asked a few times before they typed one in
  while (uncountStranger(call, email));
  rememberDevice(call, email, device)
  return answer
}

/** Answers whether a code to them counted. */
function uncountStranger({ office: { accounts }, sender, now }: OuterCall, email: string) {
  if (!accounts.discount(codeTo(email, now))) return false
  for (const counted of [`${STRANGERS} ${sender.ip}`, strangersOn(now)]) accounts.discount(counted)
  return true
}

/** Whoever has to come back as a cell doesn't answer hasn't tried anything yet: a whole office may, many times. */
export async function uncountedWhileAway<T>({ office }: OuterCall, counted: string, answer: Promise<T>) {
  try {
    return await answer
  } catch (error) {
    if (error instanceof Refusal && error.code === AWAY) office.accounts.discount(counted)
    throw error
  }
}

export const BEGINNINGS = 'continue'
const WRONG_CODES = 'wrong codes'
const STRANGERS = 'codes to strangers'
const strangersOn = (now: Date) => `${STRANGERS} of ${now.toISOString().slice(0, 10)}`
const codeTo = (email: string, now: Date) => `${strangersOn(now)} ${hashOf(email)}`
