/*
 * Writes the mails that tell applicants how they stand: hired, turned down, in review, or joining
 * closed. Each function puts together its own text and hands it to mail. The two that carry a
 * decision also report the interviews that end with it, and share out the events of those between
 * their own mail and mailStopped.
 */
import { longDateText } from '../../../model/hiring/call-times'
import { greetingName } from '../../../model/names'
import type { ChangeCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { mail } from '../../kernel/mail'
import type { Rec } from '../../kernel/store/kind'
import { mailStopped, type StoppedMeeting, stoppedLines } from '../calls/stop-meetings'
import { JobEditions } from '../jobs/editions'
import { applicantPage } from './application-links'
import type { StoredApplication } from './applications'

type Applicant = Rec<StoredApplication>

/** What the company adds in its own words. */
interface Personal {
  message?: string | undefined
  /** interviews that are off with the decision */
  stopped: StoppedMeeting[]
}

export function mailHired(
  call: ChangeCall,
  applicant: Applicant,
  { title, start, message, stopped }: Personal & { title: string; start: string },
) {
  const company = companyDetails(call).name
  // This mail takes one event only. Of three stopped interviews, stoppedLines gets all three, the
  // first one's event goes with this mail, and mailStopped gets the other two. With none stopped,
  // first is undefined and no event is set.
  const [first, ...others] = stopped
  mail(call, {
    to: applicant.email,
    subject: `Congratulations: ${company} would like to hire you`,
    lines: [
      `Congratulations, ${greetingName(applicant.name)}! ${company} would like you to join as ${title}, from ${longDateText(start)}.`,
      ...(message ? [message] : []),
      'Sign in to your application with this email address and fill in your joining details there. It takes about ten minutes, and you can stop and come back.',
      'Have your NID card and your bKash, Nagad or bank account number with you.',
      ...stoppedLines(stopped),
    ],
    button: { label: 'Start joining', url: applicantPage(call, applicant) },
    replyTo: call.me.email,
    ...(first && { event: first.event }),
  })
  mailStopped(call, applicant, others, true)
}

/** Kind, and without reasons: those lead to arguments, and help nobody. */
export function mailTurnedDown(call: ChangeCall, applicant: Applicant, { message, stopped }: Personal) {
  const company = companyDetails(call).name
  // Comes from the edition that the application points to, whereas mailHired uses the title that
  // its caller passes.
  const title = titleOf(call, applicant)
  // Split as in mailHired: if the first stayed among the others, its event would be handed to
  // mailStopped as well as sent here.
  const [first, ...others] = stopped
  mail(call, {
    to: applicant.email,
    subject: `Your application for ${title}`,
    lines: [
      `Thank you, ${greetingName(applicant.name)}, for your interest in ${company} and for the time that you gave us.`,
      `For ${title} we go on with other applicants this time.`,
      ...stoppedLines(stopped),
      ...(message ? [message] : []),
      'We wish you all the best, and would be glad to hear from you when another job of ours suits you.',
    ],
    ...(first && { event: first.event }),
  })
  mailStopped(call, applicant, others)
}

/**
 * The text promises another mail whatever the outcome, so a decision that is made without one
 * would break that promise.
 */
export function mailInReview(call: ChangeCall, applicant: Applicant) {
  mail(call, {
    to: applicant.email,
    subject: `We are reading your application for ${titleOf(call, applicant)}`,
    lines: [
      `${greetingName(applicant.name)}, the team at ${companyDetails(call).name} is reviewing your application now.`,
      'There is nothing that you need to do. We write to you either way.',
    ],
    button: { label: 'See my application', url: applicantPage(call, applicant) },
  })
}

export function mailOfferWithdrawn(call: ChangeCall, applicant: Applicant) {
  const company = companyDetails(call).name
  // The text invites an answer to this very mail, so replyTo has to lead to somebody who can
  // explain: the caller.
  mail(call, {
    to: applicant.email,
    subject: `Joining ${company} is closed`,
    lines: [
      `${greetingName(applicant.name)}, your joining as ${titleOf(call, applicant)} at ${company} is closed, and the papers that we sent you no longer count.`,
      'If you didn’t expect this, answer this email and we explain it.',
    ],
    replyTo: call.me.email,
  })
}

/** As it was called when they applied. */
const titleOf = (call: ChangeCall, { edition }: Applicant) => call.records(JobEditions).need(edition).title
