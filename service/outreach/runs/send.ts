import { addDays, dayBegins, dayOfMoment, todayBd } from '../../../model/dates'
import type { OutreachStep } from '../../../model/outreach/plan'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { connectionTo, hasFailedFor, noteRun } from '../../kernel/connections'
import { randomText } from '../../kernel/ids'
import { job, LONG_PAUSE, onceOnly } from '../../kernel/job'
import { mayMail, readyMail, sendReady } from '../../kernel/mail'
import type { Rec } from '../../kernel/store/kind'
import { notify, notifyAfter } from '../../notify'
import { withRole } from '../../people'
import { askToSend } from '../channels/ask-to-send'
import { serviceOf } from '../channels/channels'
import { answersFor } from '../people/answers-for'
import type { Reachable } from '../people/reachable'
import { wordsFor } from './fill-in'
import { followCall } from './look-up-call'
import { Attempts, Runs, type StoredAttempt, type StoredRun } from './runs'
import { BEFORE_COPY, type Outcome, STOPPED, settle, UNCLEAR } from './settle'
import { stillDue } from './still-due'
import { switchOff } from './switch-off'
import { isBeforeCopy, mayBeOutSince } from './when'

interface Sending {
  run: Rec<StoredRun>
  step: OutreachStep
  to: string
  /** of the connection; empty for an e-mail */
  through: string
}

/** Lets a step go out: written down first, so that nobody is called or written to twice for it. */
export function send(call: ChangeCall, sending: Sending) {
  const { run, step, to } = sending
  const out = mayBeOutSince(call, step.channel, run.due)
  if (out) return leaveToPeople(call, sending, out)
  const isLetter = step.channel === 'email'
  // what is more than may go out in a day leaves tomorrow; calls that are due beside it don't wait for that
  if (isLetter && !mayMail(call, to, 'outreach'))
    return call.records(Runs).change(run.id, { due: dayBegins(addDays(todayBd(call.now), 1)) })
  const { id: attempt } = begin(call, sending)
  call.later(isLetter ? sendLetter : sendAttempt, { attempt }, { key: attempt })
}

/** Noted for the moment at which it may have gone out, so that it takes no call of today's. */
function leaveToPeople(call: ChangeCall, sending: Sending, at: string) {
  settle(call, begin(call, sending, at), BEFORE_COPY)
  notifyAfter(
    call,
    { seconds: 60, key: 'outreach.unclear' },
    {
      ...{ to: withRole(call, 'owner'), by: '', kind: 'due', event: 'outreach.unclear' },
      link: 'outreach.activity?result=unknown',
      text: 'An older copy of VexoKX was brought back, so Outreach may have called or written to some people already: see whom, and ask them',
    },
  )
}

function begin(call: ChangeCall, { run, step, to, through }: Sending, at = call.now.toISOString()) {
  const { channel } = step
  call.records(Runs).change(run.id, { due: '', via: '', status: channel === 'call' ? 'waiting' : 'active' })
  return newAttempt(call, {
    ...{ run: run.id, step: step.id, plan: run.plan, audience: run.audience, target: run.target },
    ...{ channel, through, to, at, day: dayOfMoment(at) },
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

type Came = Outcome | { waitsUntil: string; stuck?: string } | { isOff: true } | undefined

/** What was just leaving as a long pause came. */
const missed = {
  after: LONG_PAUSE,
  run(call: ChangeCall, all: { attempt: string }[]) {
    switchOff(call)
    for (const { attempt: id } of all) {
      const attempt = call.records(Attempts).need(id)
      settle(call, attempt, isBeforeCopy(call, attempt.at) ? BEFORE_COPY : STOPPED)
    }
  },
}

/** A call or message through another service, which is asked once. */
export const sendAttempt = onceOnly<{ attempt: string }, Came>('outreach.send', {
  missed,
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

/**
 * An e-mail: tried until the mail server takes it, as long as it is wanted. It is written only as it leaves, so that nothing of
 * somebody who is erased meanwhile waits here.
 */
export const sendLetter = job<{ attempt: string }, Came>('outreach.mail', {
  missed,
  async prepare(call, { attempt: id }) {
    const attempt = call.records(Attempts).need(id)
    const due = stillDue(call, attempt)
    if (!('step' in due)) return due
    const isTaken = await sendReady(call, letterOf(call, attempt, due))
    return isTaken ? { status: 'sent' } : { status: 'failed', error: 'This address takes no mail.' }
  },
  run(call, { attempt }) {
    const at = noteSent(call, attempt, call.prepared)
    if (at) call.later(sendLetter, { attempt }, { at, key: attempt })
  },
})

function letterOf(
  call: ReadCall,
  { id, to, audience }: Rec<StoredAttempt>,
  { step: { subject, body }, person }: { step: OutreachStep; person: Reachable },
) {
  const { fill, company } = wordsFor(call, person)
  // an answer tells who they are
  const replyTo = answersFor(call, audience, { owner: person.isBlind ? '' : person.owner })?.email
  return readyMail(call, {
    ...{ id, to, subject: fill(subject) || `A message from ${company}` },
    ...{ lines: fill(body).split(/\n{2,}/), ...(replyTo && { replyTo }) },
  })
}

/** Answers when it goes out, where it had to wait. */
export function noteSent(call: ChangeCall, id: string, came: Came = UNCLEAR) {
  const attempt = call.records(Attempts).need(id)
  if ('isOff' in came) return 'isOff' in stillDue(call, attempt) ? giveBack(call, attempt) : call.now
  // the service stood still, or those before it took long: nobody's phone rings at night for that
  if ('waitsUntil' in came) {
    const { waitsUntil: at, stuck } = came
    const { through, stuckSince = call.now.toISOString() } = attempt
    if (stuck) noteStuck(call, through, stuck)
    call.records(Attempts).change(id, {
      ...{ at, day: dayOfMoment(at), error: stuck ?? '' },
      ...(stuck && { stuckSince }),
    })
    return new Date(at)
  }
  const service = serviceOf(attempt.through)
  if (came.status !== 'failed' && connectionTo(call, service)?.failingSince) noteRun(call, service, {})
  settle(call, attempt, { error: '', ...came })
  followCall(call, id)
}

/** It never left: its step is due again, and goes out once that is switched on. */
function giveBack(call: ChangeCall, { id, run, channel, at }: Rec<StoredAttempt>) {
  call.records(Attempts).erase(id)
  call.records(Runs).change(run, { status: 'active', via: channel, due: at })
  return undefined
}

const TELL_AFTER = 10 * 60_000

/** Everybody who is due waits until it works again. Owners hear of it once, where the second try fails as well. */
function noteStuck(call: ChangeCall, through: string, error: string) {
  const service = serviceOf(through)
  const { lastRun = '' } = connectionTo(call, service) ?? {}
  noteRun(call, service, { error })
  if (hasFailedFor(call, service, TELL_AFTER, lastRun))
    notify(call, {
      ...{ to: withRole(call, 'owner'), by: '', kind: 'due', event: 'outreach.stuck' },
      ...{ text: `Outreach can’t reach anybody just now and tries again: ${error}`, link: 'outreach.setup' },
    })
}
