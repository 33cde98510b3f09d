/*
 * Books three interviews for applicants who are there already, so it has to run after the step
 * that makes them. It picks people from the list of open applications by job title, books through
 * the same call as the hiring team, and then records replies straight through answerCall. An
 * interview is skipped if the list has too few people for it.
 */
import { addDays, todayBd, weekdayOf } from '../../model/dates'
import type { Application } from '../../model/hiring/application'
import { dhakaMs } from '../../model/hiring/call-times'
import type { Rsvp } from '../../model/hiring/calls'
import { answerCall, Calls } from '../hiring'
import type { Sample, SampleStep } from '../kernel/sample'

const OWNER = 'ayesha@padma.example'
const DAY = 86_400_000

/** An interview that was held, one tomorrow, and a group that somebody would rather meet later. */
export const sampleCalls: SampleStep = {
  key: 'hiring.calls',
  async run(sample) {
    const { items } = await sample.call(OWNER, sample.now, 'hiring.apps', { status: 'open', up: true })
    const ofJob = (title: string) => items.filter(({ jobTitle }) => jobTitle === title)
    // The first two in the list are taken, so who is interviewed depends on its order.
    const [held, next] = ofJob('Merchandiser')
    const [operator, ...others] = ofJob('Sewing operator')
    if (held) {
      const id = await book(sample, [held], { days: -1, time: '11:00' })
      // Attendance is noted only for this one, the only interview in the past.
      await sample.call(OWNER, sample.now, 'hiring.call.attend', id, held.id, 'yes')
    }
    if (next) answer(sample, await book(sample, [next], { days: 1, time: '11:30' }), next, 'yes')
    if (operator) {
      // The first operator and up to two more, so the group is smaller if fewer are there.
      const id = await book(sample, [operator, ...others.slice(0, 2)], { days: 3, time: '10:00' })
      answer(sample, id, operator, 'reschedule', 'Any day after 4 pm, when my shift is over')
    }
  },
}

async function book(sample: Sample, people: Application[], { days, time }: { days: number; time: string }) {
  // A day that falls on a Friday moves on in the direction it was counted: yesterday becomes
  // Thursday and tomorrow becomes Saturday. So a past interview stays past and a coming one stays
  // ahead.
  const startsAt = `${workday(addDays(todayBd(sample.now), days), Math.sign(days))}T${time}`
  // Invited a day before the start, or now if that moment is still to come. For 11:30 tomorrow a
  // day before is 11:30 today, so at 9:00 it is booked as of 9:00.
  const invited = new Date(Math.min(dhakaMs(startsAt) - DAY, sample.now.getTime()))
  const team = await sample.call(OWNER, sample.now, 'hiring.team')
  const panel = team.filter(({ name }) => /^(Ayesha|Nusrat|Imran) /.test(name)).map(({ id }) => id)
  // The step id has to be that of the interview which the sample jobs add to their steps. Only a
  // booking for more than one person gets a group name.
  const { id } = await sample.call(OWNER, invited, 'hiring.call.save', {
    ...{ jobId: people[0]?.jobId ?? '', stepId: 'call', startsAt, minutes: 30, mode: 'in-person', link: '' },
    ...{ place: 'Head office, Gazipur', groupName: people.length > 1 ? 'Blue' : '', panel, extraEmails: [] },
    applicationIds: people.map(one => one.id),
  })
  return id
}

/** Nobody is interviewed on a Friday. */
const workday = (day: string, step: number) => (weekdayOf(day) === 5 ? addDays(day, step) : day)

/**
 * Goes round the careers site's own check of who is asking, so no candidate has to be signed in.
 */
const answer = (
  sample: Sample,
  id: string,
  { id: application }: Application,
  rsvp: Exclude<Rsvp, 'pending'>,
  note = '',
) =>
  sample.inside(sample.now, call =>
    answerCall(call, call.records(Calls).need(id), application, { rsvp, note }),
  )
