/*
 * Fills a sample company with a week of outreach that looks lived in, though no call is made. The
 * plans are saved first, then read back for their ids and steps, then the people in CALLED are
 * enrolled and given their outcome. These steps go through the same named calls that a user's
 * actions take, each at its own moment in the past; only callAs works on the records directly, as
 * there is no account that could report a result.
 */
import { addDays, todayBd } from '../../model/dates'
import { READY_PLANS } from '../../model/outreach/ready-plans'
import type { Sample, SampleStep } from '../kernel/sample'
import { reachable } from './people/reachable'
import { Runs } from './runs/runs'
import { newAttempt } from './runs/send'
import { type Outcome, settle } from './runs/settle'

const OWNER = 'ayesha@padma.example'

/**
 * The lines alternate by their place, beginning with the agent: 0 is the agent, 1 the user, 2 the
 * agent. A line put in between would swap the speakers of all that follow.
 */
const talked = (seconds: number, summary: string, ...said: string[]): Outcome => ({
  ...{ status: 'completed', outcome: 'call_ended', seconds, summary },
  transcript: said.map((text, at) => ({ role: at % 2 ? 'user' : 'agent', text })),
})

/** Whom the plans called in a week of trial: how many days ago, and what came of it. */
const CALLED: [name: string, days: number, outcome: Outcome][] = [
  [
    'Shahidul Alam',
    4,
    talked(
      74,
      'Wants 60 polo shirts with his shop’s logo before Eid and asks for a sample first.',
      'Hello Shahidul, this is the AI assistant of Padma Garments. You asked about our shirts. What do you need?',
      'Polo shirts for my staff, about sixty, with our logo.',
      'Gladly. Shall somebody of our team bring a sample?',
      'Yes, on Sunday morning.',
    ),
  ],
  ['Nur Jahan Begum', 2, { status: 'no_answer', outcome: 'no-answer' }],
  ['আনন্দ সরকার', 1, { status: 'busy', outcome: 'busy' }],
  [
    'Mou Dutta',
    2,
    talked(
      128,
      'Can start in four weeks and expects ৳55,000 a month. Would like an interview on Monday afternoon.',
      'Hello Mou, this is the AI assistant of Padma Garments. Thank you for your application. When could you start?',
      'I have to give notice of a month.',
      'And what salary do you expect?',
      'Around fifty-five thousand.',
    ),
  ],
  [
    'Halima Begum',
    3,
    talked(
      52,
      'Has sewn collars for five years and can start on the first of the month.',
      'Hello Halima, this is the AI assistant of Padma Garments. Thank you for your application. When could you start?',
      'From the first of the month.',
    ),
  ],
  ['Shakil Ahmed', 4, { status: 'voicemail', outcome: 'voicemail' }],
  ['Asif Iqbal', 1, { status: 'failed', error: 'This number isn’t in service.' }],
]

/** A plan for applicants and one for leads that were tried for a week; Outreach itself is off. */
export const sampleOutreach: SampleStep = {
  key: 'outreach',
  async run(sample) {
    // Earlier than the oldest entry in CALLED, which is 4 days back, so that each plan exists
    // before anybody is enrolled in it.
    const began = daysAgo(sample, 6, '10:00')
    // A ready plan without steps has nothing to start with, and start would turn everybody away.
    for (const { plan } of READY_PLANS.filter(({ plan }) => plan.steps.length))
      await sample.call(OWNER, began, 'outreach.plan.save', plan)
    const { plans } = await sample.call(OWNER, began, 'outreach.boot')
    for (const { id, steps } of plans) {
      const people = await sample.call(OWNER, sample.now, 'outreach.targets', id, '')
      // The whole list is tried on each plan, and whoever isn't among its targets is passed over.
      // So leads and applicants can share one list, and a name that is missing from the sample
      // does no harm.
      for (const [name, days, outcome] of CALLED) {
        const person = people.find(one => one.name.startsWith(name))
        if (!person) continue
        // Enrolled at 15:00 and called at 15:15, as callAs needs the active run that this makes.
        await sample.call(OWNER, daysAgo(sample, days, '15:00'), 'outreach.enroll', id, [person.id])
        callAs(sample, daysAgo(sample, days, '15:15'), person.id, steps[0]?.id ?? '', outcome)
      }
    }
    await sample.call(OWNER, began, 'outreach.optout.add', '01715008832', 'Asked us not to call again')
  },
}

/**
 * Days are counted back from today in Bangladesh: on 7 December 2026, 4 days and '15:00' give
 * 2026-12-03T15:00:00+06:00.
 */
const daysAgo = ({ now }: Sample, days: number, clock: string) =>
  `${addDays(todayBd(now), -days)}T${clock}:00+06:00`

/** Without an account that calls: as if one had told what came of it. */
const callAs = (sample: Sample, at: string, target: string, step: string, outcome: Outcome) =>
  sample.inside(at, call => {
    // No run is there if start turned the person down, for instance because they are in the plan
    // already.
    const run = call.records(Runs).first({ target, status: 'active' })
    if (!run) return
    const { id, plan, audience } = run
    const to = reachable(call, audience, target)?.phone ?? ''
    // start left the run active, with the first step still due. That is cleared before settle gets
    // the outcome, so that the step isn't due a second time.
    call.records(Runs).change(id, { due: '', via: '', status: 'waiting' })
    settle(
      call,
      newAttempt(call, { run: id, step, plan, audience, target, channel: 'call', to, through: '' }),
      outcome,
    )
  })
