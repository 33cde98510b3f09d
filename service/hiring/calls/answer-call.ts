/*
 * Takes an applicant's answer to a booked call and passes it on. The answer replaces their entry
 * in the call first, then becomes a note on the application and a notification for whoever booked
 * the call, looks after the job or sits on the panel.
 */
import { isCallOver } from '../../../model/hiring/call-times'
import type { Rsvp } from '../../../model/hiring/calls'
import type { ChangeCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Rec } from '../../kernel/store/kind'
import { notify } from '../../notify'
import { linkToApplication } from '../applications/application-links'
import { lookAfter } from '../jobs/job-view'
import { Jobs } from '../jobs/jobs'
import { whoComes } from './call-mails'
import { Calls, type StoredCall } from './calls'
import { noteAnswer } from './note-answer'

/** An applicant says whether they come; whoever waits for them hears of it. */
export function answerCall(
  call: ChangeCall,
  booked: Rec<StoredCall>,
  application: string,
  { rsvp, note }: { rsvp: Exclude<Rsvp, 'pending'>; note: string },
) {
  if (booked.status === 'cancelled') refuse('This interview was cancelled.')
  if (isCallOver(booked, call.now)) refuse('This interview is over.')
  const before = booked.people.find(({ applicationId }) => applicationId === application)
  // The same answer with the same note stops here, so pressing twice tells nobody twice. A missing
  // note counts as an empty one.
  if (before?.rsvp === rsvp && (before.rescheduleNote ?? '') === note) return
  // Their entry is built anew instead of spread from the old one, so an earlier wish for another
  // time goes once the new note is empty.
  call.records(Calls).change(booked.id, {
    people: booked.people.map(person =>
      person.applicationId === application
        ? { applicationId: application, rsvp, ...(note && { rescheduleNote: note }) }
        : person,
    ),
  })
  const job = call.records(Jobs).need(booked.job)
  const [did, noted] = SAID[rsvp]
  noteAnswer(call, application, 'call', noted)
  notify(call, {
    to: [booked.by, ...lookAfter(call, job), ...booked.panel],
    kind: 'interview',
    event: rsvp === 'yes' ? 'interview.confirmed' : 'interview.declined',
    text: `${whoComes(call, { applications: [application] })} ${did} for ${job.title}`,
    link: linkToApplication(application),
  })
}

/**
 * The first wording follows a name in the notification, the second stands alone as the note.
 */
const SAID = {
  yes: ['comes to the interview', 'Comes to the live call'],
  no: ["can't come to the interview", "Can't come to the live call"],
  reschedule: ['asks for another time for the interview', 'Asked for another time for the live call'],
} as const
