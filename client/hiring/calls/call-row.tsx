/*
 * Renders one booked call as a card, with its time, mode, job and panel at the top and its people
 * below. Whether the call is past switches the whole row: before, there are calendar, join and
 * manage buttons and each person's reply; after, attendance pills and, for those who came, a way
 * to score. The row holds no state and reports moves, cancellations and attendance through
 * callbacks, so the parent decides what they do. Start times are text on the Dhaka clock, turned
 * into milliseconds for the join button and the calendar file.
 */
import { CalendarPlus, Clock, MoreHorizontal, Phone } from 'lucide-react'
import { calendarFile } from '../../../model/calendar-file'
import { shownName } from '../../../model/hiring/application'
import { addMinutesDhaka, dhakaMs, timeOfText } from '../../../model/hiring/call-times'
import { type CallPerson, type InterviewCall, numbersToCall } from '../../../model/hiring/calls'
import { telLink } from '../../../model/phone'
import { downloadBlob } from '../../core/open-file'
import { peekLink } from '../../core/peek-link'
import { Button } from '../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { ChoicePills } from '../../ui/form/choice-pills'
import { Card } from '../../ui/layout'
import { ICON_BUTTON } from '../../ui/toolbar'
import { CandidateAvatar } from '../kit/candidate-avatar'
import { GroupChip, ModeIcon, RsvpBadge } from './call-badges'
import { PanelAvatars } from './panel-avatars'

interface CallRowProps {
  call: InterviewCall
  /**
   * Set by the list that the call is shown in, not worked out from the clock here, so a running
   * call among the upcoming ones keeps its Join button.
   */
  isPast: boolean
  /** the first of its day: tours point at it */
  isFirst: boolean
  onOpen(application: string): void
  onMove(): void
  onCancel(): void
  /**
   * The person is passed along because a group call holds several, each with a mark of their own.
   */
  onAttend(person: CallPerson, came: boolean): void
}

export function CallRow({ call, isPast, isFirst, onOpen, onMove, onCancel, onAttend }: CallRowProps) {
  const { startsAt, minutes, groupName, mode, jobTitle, stepTitle, panel, people, canManage } = call
  return (
    <Card tour={isFirst ? 'hi-call' : undefined} className="p-4">
      <div className="flex flex-wrap items-center gap-x-4 gap-y-2">
        <span className="flex items-center gap-2 font-semibold text-reading">
          <Clock aria-hidden="true" className="size-4 text-muted" />
          {timeOfText(startsAt)}
          <span className="font-normal text-muted text-sm">· {minutes} min</span>
        </span>
        {groupName && <GroupChip name={groupName} />}
        <span className="flex min-w-0 grow items-center gap-2 text-sm">
          <ModeIcon mode={mode} />
          <span className="truncate">
            {jobTitle} · {stepTitle}
          </span>
        </span>
        <PanelAvatars panel={panel} size={28} />
        {!isPast && (
          <span className="flex items-center gap-2">
            <Button variant="outline" size="sm" onClick={() => saveToCalendar(call)}>
              <CalendarPlus />
              Calendar
            </Button>
            <JoinLink call={call} />
            {canManage && <CallMenu startsAt={startsAt} onMove={onMove} onCancel={onCancel} />}
          </span>
        )}
      </div>
      <ul className="mt-3 grid gap-1 border-line border-t pt-3">
        {people.map(person => (
          <CallPersonRow
            key={person.applicationId}
            person={person}
            isPast={isPast}
            onOpen={() => onOpen(person.applicationId)}
            onAttend={came => onAttend(person, came)}
          />
        ))}
      </ul>
    </Card>
  )
}

/**
 * 15 minutes in ms; Join takes the filled look within this span of the start.
 */
const SOON = 15 * 60_000

export function JoinLink({ call: { mode, link, startsAt } }: { call: InterviewCall }) {
  // Phone and in-person calls have nothing to join, and a video call can be without a link.
  if (mode !== 'video' || !link) return null
  // The difference turns negative once the call has begun, so the button stays filled from then
  // on. For a 10:00 call the gap at 9:45 equals SOON and isn't under it, so the look changes just
  // after that. The clock is read on render, so the change shows with the next one.
  const isSoon = dhakaMs(startsAt) - Date.now() < SOON
  return (
    <Button asChild size="sm" variant={isSoon ? 'default' : 'outline'}>
      <a href={link} target="_blank" rel="noreferrer">
        Join
      </a>
    </Button>
  )
}

/** For whoever holds a call by phone. */
export const CallNumber = ({ phone }: { phone: string | undefined }) =>
  phone ? (
    <Button asChild size="sm" variant="outline" className="num">
      <a href={telLink(phone) || undefined}>
        <Phone />
        {phone}
      </a>
    </Button>
  ) : null

/**
 * The start time is in the label because a page can hold many of these menus, which would
 * otherwise sound alike.
 */
const CallMenu = ({
  startsAt,
  onMove,
  onCancel,
}: Pick<InterviewCall, 'startsAt'> & Pick<CallRowProps, 'onMove' | 'onCancel'>) => (
  <DropdownMenu>
    <DropdownMenuTrigger
      aria-label={`Options for the ${timeOfText(startsAt)} interview`}
      className={ICON_BUTTON}
    >
      <MoreHorizontal />
    </DropdownMenuTrigger>
    <DropdownMenuContent align="end">
      <DropdownMenuItem onSelect={onMove}>Move to another time</DropdownMenuItem>
      <DropdownMenuItem className="text-bad" onSelect={onCancel}>
        Cancel the call
      </DropdownMenuItem>
    </DropdownMenuContent>
  </DropdownMenu>
)

/**
 * CallRow has already bound both callbacks to this person, so no id is passed back.
 */
interface CallPersonRowProps {
  person: CallPerson
  isPast: boolean
  onOpen(): void
  onAttend(came: boolean): void
}

function CallPersonRow({ person, isPast, onOpen, onAttend }: CallPersonRowProps) {
  // attended is undefined until somebody marks it. Then no pill is chosen and Score stays hidden,
  // as it does for a no-show; marking "Came" brings Score up once the call is passed in anew.
  const { applicationId: id, name, phone, rsvp, attended } = person
  return (
    <li className="flex min-h-11 flex-wrap items-center justify-between gap-x-4 gap-y-2 py-1">
      <button
        type="button"
        {...peekLink('hiring.candidate', { id })}
        onClick={onOpen}
        className="hit min-w-0 rounded-md text-left text-sm hover:underline"
      >
        <CandidateAvatar id={id} name={name} size={28} />
      </button>
      <span className="flex flex-wrap items-center gap-2">
        <CallNumber phone={phone} />
        {!isPast && <RsvpBadge rsvp={rsvp} />}
        {isPast && attended && (
          <Button variant="outline" size="sm" onClick={onOpen}>
            Score
          </Button>
        )}
        {isPast && (
          <ChoicePills
            size="sm"
            label={`Attendance of ${shownName({ id, name })}`}
            items={[
              ['yes', 'Came'],
              ['no', 'No-show'],
            ]}
            value={attended === undefined ? undefined : attended ? 'yes' : 'no'}
            onChange={came => onAttend(came === 'yes')}
          />
        )}
      </span>
    </li>
  )
}

/**
 * Builds the calendar file in the browser from the call as it stands, without asking the server,
 * so a file saved earlier doesn't follow a later move.
 */
function saveToCalendar({ id, revision, startsAt, minutes, jobTitle, place, link, people }: InterviewCall) {
  const who = people.map(({ applicationId, name }) => shownName({ id: applicationId, name })).join(', ')
  // The end isn't stored but worked out: a call at 10:00 of 45 minutes runs to 10:45 on the Dhaka
  // clock. Both ends are then made into ms, so they name moments and don't depend on the time zone
  // of the browser.
  const event = {
    ...{ id, revision, from: dhakaMs(startsAt), to: dhakaMs(addMinutesDhaka(startsAt, minutes)) },
    ...{ title: `Interview: ${who} for ${jobTitle}`, text: numbersToCall(people) },
    ...{ place, url: link, isCancelled: false },
  }
  downloadBlob('interview.ics', new Blob([calendarFile(event, Date.now())], { type: 'text/calendar' }))
}
