import { addDays, dayBegins, dayOfMoment, todayBd } from '../../../model/dates'
import type { OutreachStep } from '../../../model/outreach/plan'
import type { ChangeCall } from '../../kernel/call'
import { randomText } from '../../kernel/ids'
import { job, onceOnly } from '../../kernel/job'
import { type ReadyMail, readyMail, sendReady } from '../../kernel/mail'
import { Refusal } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { askToSend } from '../channels/ask-to-send'
import type { Reachable } from '../people/reachable'
import { wordsFor } from './fill-in'
import { followCall } from './look-up-call'
import { Attempts, Runs, type StoredAttempt, type StoredRun } from './runs'
import { type Outcome, settle, UNCLEAR } from './settle'
import { stillDue } from './still-due'

interface Sending {
  run: Rec<StoredRun>
  step: OutreachStep
  person: Reachable
  to: string
  /** of the connection; empty for an e-mail */
  through: string
}

/** Lets a step go out: written down first, so that nobody is called or written to twice for it. */
export function send(call: ChangeCall, sending: Sending) {
  const { run, step, person } = sending
  // it may have gone out already, after the copy was made that took the company's place
  if (Date.parse(run.due) <= call.company.broughtBackAt) return settle(call, begin(call, sending), UNCLEAR)
  const letter = step.channel === 'email' ? letterFor(call, step, person) : undefined
  if (step.channel === 'email' && !letter)
    return call.records(Runs).change(run.id, { due: dayBegins(addDays(todayBd(call.now), 1)) })
  const { id: attempt } = begin(call, sending)
  if (letter) call.later(sendLetter, { attempt, letter }, { key: attempt })
  else call.later(sendAttempt, { attempt }, { key: attempt })
}

function begin(call: ChangeCall, { run, step, to, through }: Sending) {
  const { channel } = step
  call.records(Runs).change(run.id, { due: '', via: '', status: channel === 'call' ? 'waiting' : 'active' })
  return newAttempt(call, {
    ...{ run: run.id, step: step.id, plan: run.plan, audience: run.audience, target: run.target },
    ...{ channel, through, to },
  })
}

type NewAttempt = Pick<StoredAttempt, 'channel' | 'through' | 'to'> & Partial<StoredAttempt>

export function newAttempt(call: ChangeCall, given: NewAttempt) {
  const at = call.now.toISOString()
  return call.records(Attempts).add({
    ...{ run: '', step: '', plan: '', audience: '', target: '', status: 'queued', test: false, outcome: '' },
    ...{ at, day: dayOfMoment(at), seconds: 0, summary: '', transcript: [], error: '', ref: '' },
    ...given,
    id: randomText(),
  })
}

/**
 * Replies go to whoever answers for them. None once the company wrote to as many people outside as it may in a day: the
 * calls that are due beside it mustn't wait for that.
 */
function letterFor(call: ChangeCall, { subject, body }: OutreachStep, person: Reachable) {
  const { fill, company } = wordsFor(call, person)
  const replyTo = everyone(call).byId.get(person.owner)?.email
  const letter = {
    ...{ to: person.email, subject: fill(subject) || `A message from ${company}` },
    ...{ lines: fill(body).split(/\n{2,}/), ...(replyTo && { replyTo }) },
  }
  try {
    return readyMail(call, letter, 'outreach')
  } catch (error) {
    if (error instanceof Refusal && error.code === 'wait') return undefined
    throw error
  }
}

type Came = Outcome | { waitsUntil: string } | undefined

/** A call or message through another service, which is asked once. */
export const sendAttempt = onceOnly<{ attempt: string }, Came>('outreach.send', {
  async prepare(call, { attempt: id }) {
    const attempt = call.records(Attempts).need(id)
    const due = stillDue(call, attempt)
    return 'step' in due ? askToSend(call, attempt, due.step, due.person) : due
  },
  run(call, { attempt }) {
    const at = noteSent(call, attempt, call.prepared)
    if (at) call.later(sendAttempt, { attempt }, { at, key: attempt })
  },
})

/** An e-mail: tried until the mail server takes it, as long as it is wanted. */
export const sendLetter = job<{ attempt: string; letter: ReadyMail }, Came>('outreach.mail', {
  async prepare(call, { attempt, letter }) {
    const due = stillDue(call, call.records(Attempts).need(attempt))
    if (!('step' in due)) return due
    const isTaken = await sendReady(call, letter)
    return isTaken ? { status: 'sent' } : { status: 'failed', error: 'This address takes no mail.' }
  },
  run(call, { attempt, letter }) {
    const at = noteSent(call, attempt, call.prepared)
    if (at) call.later(sendLetter, { attempt, letter }, { at, key: attempt })
  },
})

/** Answers when it goes out, where it had to wait. */
export function noteSent(call: ChangeCall, id: string, came: Came = UNCLEAR) {
  // the service stood still, or those before it took long: nobody's phone rings at night for that
  if ('waitsUntil' in came) {
    const at = came.waitsUntil
    call.records(Attempts).change(id, { at, day: dayOfMoment(at) })
    return new Date(at)
  }
  settle(call, call.records(Attempts).need(id), came)
  followCall(call, id)
}
