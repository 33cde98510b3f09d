/*
 * Writes the mails about live calls, each with a calendar event that carries the call's id and
 * revision, so that a later mail updates the same entry. Applicants get a text of their own with
 * buttons; colleagues and outside guests share another, which names an applicant only as far as
 * Hiring shows them. Where mail to an address is guarded, links and phone numbers give way to
 * words that say where to find them.
 */
import type { CalendarEvent } from '../../../model/calendar-file'
import { isUndecided, shownName } from '../../../model/hiring/application'
import { callWhenText, dhakaMs } from '../../../model/hiring/call-times'
import { numbersToCall } from '../../../model/hiring/calls'
import { fillInvite, inviteTextOf, meetingLines, withoutCareersLink } from '../../../model/hiring/invite'
import { isCallStep } from '../../../model/hiring/steps'
import { greetingName } from '../../../model/names'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails } from '../../kernel/company-details'
import { publicId } from '../../kernel/ids'
import { isGuarded, mail } from '../../kernel/mail'
import { makePrivateKey } from '../../kernel/private-keys'
import type { Rec } from '../../kernel/store/kind'
import { notify, pageAddress } from '../../notify'
import {
  answeredToMe,
  applicantPage,
  linkToApplication,
  whereAllStands,
} from '../applications/application-links'
import { Applications, type StoredApplication } from '../applications/applications'
import { careersSite, jobUrl } from '../careers/site'
import { Jobs, type StoredJob } from '../jobs/jobs'
import { peopleToMeet } from './call-view'
import type { StoredCall } from './calls'

type LiveCall = Rec<StoredCall>
/**
 * Who is to be told, kept apart from the call itself: a full call fits, and so does a part of its
 * people, such as those taken off a panel.
 */
type Invited = Pick<StoredCall, 'applications' | 'panel' | 'extraEmails'>

/** Writes to everybody who is to be in a call, each with the event for their calendar. */
export function inviteToCall(call: ChangeCall, booked: LiveCall, news: 'booked' | 'moved') {
  const job = call.records(Jobs).need(booked.job)
  const isMoved = news === 'moved'
  // One mail for each applicant, never a shared one: the greeting, the key in the confirm button
  // and the link to the application are their own.
  for (const id of booked.applications) {
    const applicant = call.records(Applications).need(id)
    const text = inviteText(call, booked, { job, applicant })
    mail(call, {
      to: applicant.email,
      subject: isMoved
        ? `New time for your call about ${job.title}`
        : `Live call for ${job.title}: please confirm`,
      lines: isMoved
        ? ['The time or place of your call has changed. This is how it stands now.', text]
        : [text],
      button: { label: "Yes, I'll be there", url: rsvpLink(call, booked, id) },
      secondButton: { label: 'I need another time', url: applicantPage(call, applicant) },
      event: eventFor(call, booked, applicant),
      ...answeredToMe(call, applicant),
    })
  }
  // Passes the call as its own list of people, so the whole panel and all guests hear of it.
  tellPanel(call, booked, booked, news)
}

/** Tells those who were invited that they needn't come; whoever withdrew or was decided on heard it then. */
export function callOff(call: ChangeCall, booked: LiveCall, { applications, ...team }: Invited, line = '') {
  const { title } = call.records(Jobs).need(booked.job)
  for (const id of applications) {
    const applicant = call.records(Applications).need(id)
    // Of a group of three with one turned down since, two get this mail. Somebody without an
    // address is passed over as well.
    if (!applicant.email || !isUndecided(applicant.status)) continue
    mail(call, {
      to: applicant.email,
      subject: `Your call about ${title} is off`,
      lines: [
        `Hi ${greetingName(applicant.name)},`,
        `We have to cancel the call on ${callWhenText(booked.startsAt)} (Dhaka time). We're sorry for the change.`,
        ...(line ? [line] : []),
        'Your application stays with us, and we write to you either way.',
      ],
      button: { label: 'See my application', url: applicantPage(call, applicant) },
      event: { ...eventFor(call, booked, applicant), isCancelled: true },
      ...answeredToMe(call, applicant),
    })
  }
  // The panel and the guests hear of it even when no applicant was left to write to.
  tellPanel(call, booked, team, 'cancelled', line)
}

/** The invitation as the job's step has it, for one applicant. */
function inviteText(
  call: ReadCall,
  booked: LiveCall,
  { job, applicant }: { job: Rec<StoredJob>; applicant: Rec<StoredApplication> },
) {
  const { slug, published } = careersSite.get(call)
  // The step may be gone from the job by now; spreading nothing then leaves just the mode for the
  // text.
  const step = job.steps.filter(isCallStep).find(({ id }) => id === booked.stepId)
  // a company that isn't known yet can't send links to strangers: the page of their application has it
  const guarded = isGuarded(call, applicant.email)
  // Empties the link here, so that the words given to `meetingLines` further down take its place
  // in the mail.
  const link = guarded ? '' : booked.link
  // The mode of the booking comes after the step's and wins, so a video step that was booked as a
  // phone call reads as one.
  const text = inviteTextOf({ ...step, mode: booked.mode }, job.roleId)
  return fillInvite(guarded ? withoutCareersLink(text) : text, {
    ...{ name: greetingName(applicant.name), job: job.title, company: companyDetails(call).name },
    when: callWhenText(booked.startsAt, booked.minutes),
    ...meetingLines(
      { ...booked, link },
      {
        link: 'from the page of your application',
        place: 'we tell you in time',
        byPhone: whereWeCall(call, applicant),
      },
    ),
    confirm: 'use the buttons below.',
    careers: published ? `${call.office.settings.origin}/careers/${slug}` : jobUrl(call, job.slug),
  })
}

/** One press says that they come; it works until the call is over, and ends when the call is moved. */
function rsvpLink(call: ChangeCall, { id, endsAt }: LiveCall, application: string) {
  // The key belongs to the call and carries the applicant in its data, so ending the keys of one
  // call ends those of its whole group. Its life is counted in hours: made at 10:00 on 1 December
  // for a call that ends at 15:30 on 3 December, it lasts 53.5.
  const key = makePrivateKey(call, 'interview', id, {
    data: { application },
    hours: (dhakaMs(endsAt) - call.now.getTime()) / 3_600_000,
    key: publicId(call.company.number),
  })
  return `${call.office.settings.origin}/apply/rsvp?t=${key}`
}

/** For an applicant's own calendar. */
export function eventFor(call: ReadCall, booked: LiveCall, applicant: StoredApplication): CalendarEvent {
  // Overrides the bare event with a title for the applicant, which names the step, the job and the
  // company, and not who else is in the call.
  const { title } = call.records(Jobs).need(booked.job)
  return {
    ...eventOf(booked),
    title: `${booked.stepTitle}: ${title} at ${companyDetails(call).name}`,
    text: booked.mode === 'phone' ? whereWeCall(call, applicant) : whereAllStands(call, applicant),
  }
}

/**
 * Says the number outright only where mail to this address isn't guarded; otherwise it reminds
 * them of the number they gave.
 */
const whereWeCall = (call: ReadCall, { email, phone }: StoredApplication) =>
  `We call you on ${isGuarded(call, email) ? 'the number that you gave' : phone}.`

/**
 * The revision is that of the stored record, which is why callers must pass the call as it stands
 * after the change: a calendar may ignore an event whose revision isn't newer than the one it
 * holds.
 */
const eventOf = ({ id, rev, startsAt, endsAt, place, link, status }: LiveCall) => ({
  ...{ id, revision: rev, from: dhakaMs(startsAt), to: dhakaMs(endsAt) },
  ...{ place, url: link, isCancelled: status === 'cancelled' },
})

/** Colleagues and whoever else is invited read no more of an applicant than the pages of Hiring show. */
export function tellPanel(
  call: ChangeCall,
  booked: LiveCall,
  { panel, extraEmails }: Omit<Invited, 'applications'>,
  news: 'booked' | 'moved' | 'cancelled' | 'excused',
  line = '',
) {
  // Worked out once and used in subject, text and event alike, so a hidden name stays hidden in
  // all three.
  const who = whoComes(call, booked)
  const { title } = call.records(Jobs).need(booked.job)
  const when = callWhenText(booked.startsAt, booked.minutes)
  const text = {
    booked: `You meet ${who} for ${title} on ${when}`,
    moved: `The interview with ${who} for ${title} is now on ${when}`,
    cancelled: `The interview with ${who} for ${title} on ${when} is off`,
    excused: `Others now hold the interview with ${who} for ${title}: you needn’t come on ${when}`,
  }[news]
  // Whoever is excused gets a cancelled event just like after a real cancellation, though the call
  // itself goes on with others.
  const isOff = news === 'cancelled' || news === 'excused'
  const colleagues = addressesOf(call, panel)
  // A set, so somebody who is named both on the panel and among the extra addresses gets one mail,
  // and gets it as a colleague.
  for (const to of new Set([...colleagues, ...extraEmails])) {
    // News that a call is off carries just the line its sender wrote, if any; other news says how
    // to meet. Empty lines are dropped.
    const how = (isOff ? [line] : waysToMeet(call, booked, to)).filter(Boolean)
    mail(call, {
      to,
      subject: text,
      lines: [`${text} (Dhaka time).`, ...how],
      ...(colleagues.includes(to)
        ? {
            button: {
              label: 'See the interviews',
              url: pageAddress(call, 'hiring.interviews'),
            },
          }
        : { replyTo: addressesOf(call, booked.panel)[0] ?? '' }),
      event: {
        ...eventOf(booked),
        ...{ title: `Interview: ${who} for ${title}`, text: isOff ? '' : how.join('\n'), isCancelled: isOff },
      },
    })
  }
  // Colleagues alone are notified, as guests have no account here by their address. An excusal
  // goes out under the event of a cancellation, while its text still says that others hold the
  // call.
  notify(call, {
    to: panel,
    kind: 'interview',
    event: news === 'excused' ? 'interview.cancelled' : `interview.${news}`,
    text,
    link: pageOf(booked),
    mailed: true,
  })
}

/** A company that isn't known yet can't send strangers links and numbers: whoever holds the call with them can. */
function waysToMeet(call: ReadCall, booked: LiveCall, to: string) {
  const place = 'not set yet'
  if (!isGuarded(call, to)) {
    // Asks for the people as a holder of the call sees them, so that the numbers to ring are in
    // the mail, for colleagues and guests alike.
    const byPhone = numbersToCall(peopleToMeet(call, booked, true))
    return Object.values(meetingLines(booked, { link: 'no link yet', place, byPhone }))
  }
  // The first of the panel is the one to ask.
  const [host = ''] = booked.panel
  const ask = `ask ${call.member(host)?.name} for the`
  return Object.values(
    meetingLines(
      { ...booked, link: '' },
      { link: `${ask} link`, place, byPhone: `By phone: ${ask} number.` },
    ),
  )
}

/** Of colleagues; whoever was erased since has none. */
export const addressesOf = (call: ReadCall, people: string[]) =>
  people.flatMap(id => call.member(id)?.email || [])

/** "Rina Akter", or "Candidate 1042" while nobody is to know; "3 candidates" of a group. */
export function whoComes(call: ReadCall, { applications }: Pick<StoredCall, 'applications'>) {
  // A group is counted and never looked up; only a single applicant has their record read.
  const [id = ''] = applications
  if (applications.length > 1) return `${applications.length} candidates`
  const { isBlind, name } = call.records(Applications).need(id)
  return shownName({ id, name, blind: isBlind })
}

/** What names somebody leads to them, so that it goes when they are erased. */
const pageOf = ({ applications: [first = '', ...others] }: StoredCall) =>
  others.length ? 'hiring.interviews' : linkToApplication(first)
