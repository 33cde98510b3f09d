import { addDays, dayBegins, dayOfMoment, todayBd } from '../../../model/dates'
import type { OutreachStep } from '../../../model/outreach/plan'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import { onceOnly } from '../../kernel/job'
import { mail } from '../../kernel/mail'
import { Declined } from '../../kernel/outside/ask-service'
import { Refusal } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { Channels } from '../channels/channel-records'
import { connected } from '../channels/channels'
import { voiceAgent } from '../channels/voice/voice-agents'
import { sendTemplate } from '../channels/whatsapp'
import { type Reachable, reachable } from '../people/reachable'
import { Plans } from '../plans/plans'
import { outreachSettings } from '../settings'
import { wordsFor } from './fill-in'
import { Attempts, Runs, type StoredAttempt, type StoredRun } from './runs'
import { lookUpCall, type Outcome, settle, UNCLEAR } from './settle'
import { nextMoment } from './when'
import { whyOver } from './why-over'

interface Sending {
  run: Rec<StoredRun>
  step: OutreachStep
  person: Reachable
  to: string
  /** of the connection; empty for an e-mail */
  through: string
}

/** Lets a step go out: written down first, so that nobody is called or written to twice for it. */
export function send(call: ChangeCall, { run, step, person, to, through }: Sending) {
  const id = randomText()
  if (step.channel === 'email' && !hasMailed(call, id, { step, person, to }))
    return call.records(Runs).change(run.id, { due: dayBegins(addDays(todayBd(call.now), 1)) })
  const attempt = newAttempt(call, {
    id,
    ...{ run: run.id, step: step.id, plan: run.plan, audience: run.audience, target: run.target },
    ...{ channel: step.channel, through, to },
  })
  call
    .records(Runs)
    .change(run.id, { due: '', via: '', status: step.channel === 'call' ? 'waiting' : 'active' })
  if (step.channel === 'email') settle(call, attempt, { status: 'sent' })
  else call.later(sendAttempt, { attempt: attempt.id }, { key: attempt.id })
}

type NewAttempt = Pick<StoredAttempt, 'channel' | 'through' | 'to'> & Partial<Rec<StoredAttempt>>

export function newAttempt(call: ChangeCall, given: NewAttempt) {
  const at = call.now.toISOString()
  return call.records(Attempts).add({
    ...{ run: '', step: '', plan: '', audience: '', target: '', status: 'queued', test: false, outcome: '' },
    ...{ at, day: dayOfMoment(at), seconds: 0, summary: '', transcript: [], error: '', ref: '' },
    ...given,
  })
}

/**
 * Replies go to whoever answers for them. An address that takes none is told of later. False once the company wrote to as
 * many people outside as it may in a day: the calls that are due beside it mustn't wait for that.
 */
function hasMailed(
  call: ChangeCall,
  ref: string,
  { step, person, to }: Pick<Sending, 'step' | 'person' | 'to'>,
) {
  const { fill } = wordsFor(call, person)
  const replyTo = everyone(call).byId.get(person.owner)?.email
  try {
    mail(call, {
      ...{ to, subject: fill(step.subject) || `A message from ${wordsFor(call, person).company}` },
      ...{ lines: fill(step.body).split(/\n{2,}/), ref },
      ...(replyTo && { replyTo }),
    })
    return true
  } catch (error) {
    if (error instanceof Refusal && error.code === 'wait') return false
    throw error
  }
}

/** A call or message through another service, which is asked once. Whoever took over meanwhile is left in peace. */
export const sendAttempt = onceOnly<{ attempt: string }, Outcome | { waitsUntil: string }>('outreach.send', {
  async prepare(call, { attempt: id }) {
    const attempt = call.records(Attempts).need(id)
    const run = call.records(Runs).get(attempt.run)
    const plan = run && call.records(Plans).get(run.plan)
    const step = plan?.steps.find(one => one.id === attempt.step)
    const person = run && reachable(call, run.audience, run.target)
    if (!run || !step || !person || run.status === 'stopped')
      return { status: 'failed', error: 'Stopped before it went out.' }
    // it is counted among the day's calls already
    const next = nextMoment(call, attempt.channel, false)
    const why = next && plan?.active ? whyOver(call, run, person) : 'switched_off'
    if (why || !next) return { status: 'failed', outcome: why, error: 'Stopped before it went out.' }
    if (next > call.now) return { waitsUntil: next.toISOString() }
    return sendThrough(call, attempt, step, person)
  },
  run(call, { attempt: id }) {
    const attempt = call.records(Attempts).need(id)
    const came = call.prepared ?? UNCLEAR
    // the service stood still, or those before it took long: nobody's phone rings at night for that
    if ('waitsUntil' in came) {
      const at = came.waitsUntil
      call.records(Attempts).change(id, { at, day: dayOfMoment(at) })
      return call.later(sendAttempt, { attempt: id }, { at: new Date(at), key: id })
    }
    settle(call, attempt, came)
    if (attempt.channel === 'call' && came.ref)
      call.later(lookUpCall, { attempt: id }, { at: new Date(call.now.getTime() + LONGEST_CALL), key: id })
  },
})

/** After that, a call whose result never came is asked about. */
const LONGEST_CALL = 30 * 60_000

/** Asks the service, and says what is known: a clear no is a failure, everything else that goes wrong is unclear. */
export async function sendThrough(
  call: ReadCall,
  { through, channel, to }: Pick<StoredAttempt, 'through' | 'channel' | 'to'>,
  step: Pick<OutreachStep, 'purpose' | 'params'>,
  person: Pick<Reachable, 'name' | 'about'>,
): Promise<Outcome> {
  const account = call.records(Channels).get(through)
  if (!account) return { status: 'failed', error: 'Its connection was removed.' }
  const { ask, config, hook } = connected(call, account)
  const { fill, company } = wordsFor(call, person)
  try {
    if (channel === 'whatsapp') {
      const ref = await sendTemplate(ask, config, abroad(to), (step.params ?? []).map(fill))
      return { status: 'sent', ref }
    }
    const said = `Say at the start that you are an AI assistant calling for ${company}. `
    const purpose = (outreachSettings.get(call).identify ? said : '') + fill(step.purpose)
    const variables = {
      first_name: fill('{first}'),
      name: person.name,
      company,
      about: person.about,
      purpose,
    }
    const ref = await voiceAgent(account.provider)?.place(ask, { config, to: abroad(to), variables, hook })
    return ref ? { status: 'queued', ref } : UNCLEAR
  } catch (error) {
    return error instanceof Declined ? { status: 'failed', error: error.message } : UNCLEAR
  }
}

/** With the country's code, as other services know numbers. */
function abroad(phone: string) {
  const digits = phone.replaceAll(/\D/g, '')
  const isWhole = phone.includes('+') || /^(00|880)/.test(digits)
  // some write the 0 as well that is only dialled at home: +880 (0) 1711
  return isWhole
    ? `+${digits.replace(/^00/, '').replace(/^8800+/, '880')}`
    : `+880${digits.replace(/^0/, '')}`
}
