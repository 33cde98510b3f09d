import { type Interview, interviewFor, keepMeetingLink, upcomingInterviews } from '../../hiring'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { connectionTo } from '../../kernel/connections'
import { job } from '../../kernel/job'
import { Declined } from '../../kernel/outside/ask-service'
import type { Rec } from '../../kernel/store/kind'
import type { EventPlace, GoogleCalendar, GoogleEvent } from './google'
import { googleAccount, type InterviewEvent, InterviewEvents } from './google-records'
import { inCalendar, isFinal } from './in-calendar'
import { newEventId, newMeeting, timesOf, withMeeting } from './meetings'

/** Whatever happens to an interview, its event follows. What Google can't be told now waits for the next connection. */
export function hearInterview(call: ChangeCall, { interview }: { interview: string }) {
  const events = call.records(InterviewEvents)
  const known = events.get(interview)
  const isConnected = Boolean(connectionTo(call, 'gcal'))
  if (!known && !isConnected) return
  const facts = interviewFor(call, interview)
  if (!known && !(facts && facts.to > call.now.getTime())) return
  const { account, calendarId: calendar } = googleAccount.get(call)
  // one in another account is out of reach, and one that isn't made yet goes where interviews go now
  const place =
    known?.account === account
      ? known.isMade
        ? known
        : { ...known, calendar }
      : { account, calendar, event: newEventId(), isMade: false }
  const until = facts ? new Date(facts.to).toISOString() : (known?.until ?? '')
  events.put({ ...ownPlace(place), id: interview, until, isBehind: true })
  if (isConnected) call.later(followInterview, { interview }, { key: interview })
}

const ownPlace = ({ account, calendar, event, isMade }: Omit<InterviewEvent, 'until' | 'isBehind'>) => ({
  ...{ account, calendar, event, isMade },
})

/** For a calendar that is connected, or connected again. */
export function catchUp(call: ChangeCall) {
  const behind = call.records(InterviewEvents).find({ isBehind: true })
  for (const interview of new Set([...behind.map(({ id }) => id), ...upcomingInterviews(call)]))
    hearInterview(call, { interview })
}

/** How the event stands at Google now, or `none`; nothing where Google refuses it, and `later` where it may not go there yet. */
type Followed = GoogleEvent | 'none' | 'later' | undefined

export const followInterview = job<{ interview: string }, Followed>('gcal.interview', {
  // an applicant's name goes from the calendar as well once they are erased, also while the company is paused
  always: true,
  async prepare(call, { interview }) {
    const known = call.records(InterviewEvents).get(interview)
    if (!known || !connectionTo(call, 'gcal')) return undefined
    const facts = interviewFor(call, interview)
    // that would invite people in its name
    if (facts && call.company.state !== 'active') {
      if (facts.to > call.now.getTime()) return 'later'
      if (!known.isMade) return undefined
    }
    const follow = (calendar: GoogleCalendar): Promise<Followed> =>
      facts ? keepEvent(call, calendar, known, facts) : removeEvent(call, calendar, known)
    try {
      return await inCalendar(call, follow)
    } catch (error) {
      if (isFinal(error)) return undefined
      throw error
    }
  },
  run(call, { interview }) {
    const event = call.prepared
    const events = call.records(InterviewEvents)
    const known = events.get(interview)
    if (!event || !known) return
    if (event === 'none') return void events.erase(interview)
    const goOn = (minutes: number) => {
      const at = new Date(call.now.getTime() + minutes * 60_000)
      call.later(followInterview, { interview }, { key: interview, at })
    }
    if (event === 'later') return goOn(5)
    // somebody deleted it at Google, and its id with it
    if (event.status === 'cancelled') {
      events.change(interview, { event: newEventId(), isMade: false })
      return goOn(0)
    }
    events.change(interview, { isMade: true, isBehind: false })
    if (event.meetLink) keepMeetingLink(call, interview, event.meetLink)
    if (event.isPending && known.until > call.now.toISOString()) goOn(1)
  },
})

/** Looks before it writes: what an attempt that was cut off made is there already. */
async function keepEvent(call: ReadCall, calendar: GoogleCalendar, place: EventPlace, interview: Interview) {
  const there = await calendar.read(place).catch(unlessGone)
  if (there?.status === 'cancelled') return there
  const { meet, notifyGuests } = googleAccount.get(call)
  const wantsMeeting = meet && interview.isByVideo && (!interview.link || interview.link === there?.meetLink)
  const fields = {
    ...fieldsOf(call, interview, there?.meetLink),
    ...(wantsMeeting ? !there?.meetLink && newMeeting() : there?.meetLink && { conferenceData: null }),
  }
  const tell = notifyGuests && interview.to > call.now.getTime()
  const written = await (there ? calendar.change(place, fields, tell) : calendar.add(place, fields, tell))
  return withMeeting(calendar, place, written)
}

function fieldsOf(call: ReadCall, interview: Interview, meetLink?: string) {
  const { from, to, title, place, link, team, candidates, page } = interview
  const invited = googleAccount.get(call).inviteCandidate ? candidates : []
  return {
    ...{ summary: title, ...timesOf(from, to) },
    location: place || (link === meetLink ? '' : link),
    // whoever applied has no way in there, and sees nobody else who did
    description: invited.length ? '' : page,
    guestsCanSeeOtherGuests: !invited.length,
    attendees: [...new Set([...team, ...invited])].map(email => ({ email })),
  }
}

async function removeEvent(call: ReadCall, calendar: GoogleCalendar, place: Rec<InterviewEvent>) {
  const tell = googleAccount.get(call).notifyGuests && place.until > call.now.toISOString()
  await calendar.remove(place, tell).catch(unlessGone)
  return 'none' as const
}

const GONE = [404, 410]
function unlessGone(error: unknown) {
  if (error instanceof Declined && GONE.includes(error.status)) return undefined
  throw error
}
