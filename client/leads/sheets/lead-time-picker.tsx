/*
 * Lets someone pick a time for a meeting or a call in three steps: day, part of the day, slot. The
 * chosen time belongs to the parent and travels as text through value and onChange, while the day
 * and part on view are local state. Booked meetings are compared with every slot: for a meeting a
 * clash blocks the slot, for a call one's own meetings are only pointed out. A chosen time can
 * then be nudged by a few minutes under the same clash rule.
 */
import { Minus, Plus } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'sonner'
import { dayLabel, formatBdDateTime, isoDate, parseBdDateTime, parseIsoDate } from '../../../model/dates'
import { firstName } from '../../../model/names'
import { pluralWord } from '../../../model/words'
import { nowBd, whenText } from '../../core/bd-clock'
import { timeOfDay } from '../../core/own-clock'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { Tabs } from '../../ui/tabs'
import { useLeads } from '../data/leads-data'
import { type UpcomingMeeting, useBookedMeetings } from './booked-meetings'
import { DayStrip } from './day-strip'
import { clashAt, firstDay, firstPart, PARTS_OF_DAY, SLOT, type SlotKind, slotsOf } from './time-slots'

/**
 * Five minutes in milliseconds, 300,000, as it is added to getTime().
 */
const FINE_STEP = 5 * 60_000

interface LeadTimePickerProps {
  kind: SlotKind
  /** id of the lead that it's for */
  self: string
  /** wall time, as `formatBdDateTime` writes it, or empty */
  value: string
  /**
   * Gets a time in the same form as value. Looking at another day or part doesn't call it, so the
   * earlier choice stands until a slot is pressed or the time is nudged.
   */
  onChange(value: string): void
}

/** A time to meet or call: a day, a part of it, and what is free there. */
export function LeadTimePicker({ kind, self, value, onChange }: LeadTimePickerProps) {
  const { journey } = useLeads()
  const { w, ws } = journey
  const meetings = useBookedMeetings(self)
  const { whose, whoHas, bookedBy, isMine } = useBookers()
  const isMeeting = kind === 'demo'
  const chosen = parseBdDateTime(value)
  const now = nowBd()
  const today = isoDate(now)

  // Opens on the day of the time already chosen, or else on the first day that suits this kind.
  // The function form runs on mount only, so a later change of value doesn't move the view by
  // itself.
  const [day, setDay] = useState(() => (chosen ? isoDate(chosen) : firstDay(kind, now)))
  // The chosen time is passed here so that the picker can open on the part that holds it. show
  // leaves it out, as the day pressed there need not be the day of the choice.
  const [part, setPart] = useState(() => firstPart(kind, day, now, chosen))
  const show = (next: string) => {
    setDay(next)
    setPart(firstPart(kind, next, now))
  }

  // For a call this is always empty, which removes the dots and the counts from the days and the
  // marks from the parts.
  const bookedOn = (other: string) => (isMeeting ? meetings.filter(({ at }) => isoDate(at) === other) : [])
  const booked = bookedOn(day)
  const slots = slotsOf(kind, part, day, now)

  // Moves the chosen time and tests the result before reporting it, so a refused nudge leaves the
  // value as it was and says why.
  const fineTune = (by: number) => {
    if (!chosen) return
    const next = new Date(chosen.getTime() + by)
    // The nudged time need not lie on a slot, so it is checked against the meetings again and
    // doesn't rely on the slot having been free.
    const clash = isMeeting ? clashAt(next, meetings) : undefined
    // Reads the clock again, since the now of the last render may be old if the picker has been
    // left open.
    if (next <= nowBd()) toast.error('That time has passed.')
    else if (clash) toast.error(`Too close to ${whose(clash)} ${w} at ${timeOfDay(clash.at)}.`)
    else {
      onChange(formatBdDateTime(next))
      // Keeps the strip on the right day when a nudge crosses midnight: 23:58 plus five minutes is
      // 00:03 on the next day.
      setDay(isoDate(next))
    }
  }

  return (
    <div className="grid grid-cols-1 gap-3">
      <DayStrip
        day={day}
        today={today}
        dots={other => Math.min(bookedOn(other).length, 3)}
        name={other => {
          // The spoken name gives the full count, while the dots stop at three: five meetings show
          // three dots but are read out as five.
          const count = bookedOn(other).length
          return `${dayLabel(parseIsoDate(other))}${count ? `, ${count} ${pluralWord(count, w, ws)} booked` : ''}`
        }}
        onChoose={show}
      />
      <Tabs
        stretch
        role="radiogroup"
        label="Part of the day"
        value={String(part)}
        onChange={id => setPart(Number(id))}
        tabs={PARTS_OF_DAY[kind].map(({ label, from, to }, place) => ({
          id: String(place),
          label: (
            <>
              {label}
              {booked.some(({ at }) => at.getUTCHours() >= from && at.getUTCHours() < to) && (
                <span
                  role="img"
                  aria-label={`has a ${w}`}
                  className="ml-1 inline-block size-1.5 rounded-full bg-violet"
                />
              )}
            </>
          ),
        }))}
      />
      {slots.length ? (
        <div className="grid grid-cols-3 gap-2 sm:grid-cols-4">
          {slots.map(slot => {
            // Only a meeting can be blocked. A call may be set at a time when a meeting is held,
            // so its slots never have a clash.
            const clash = isMeeting ? clashAt(slot, meetings) : undefined
            // Measured both ways from the start of the slot. A meeting exactly one SLOT away is no
            // longer near.
            const near = (at: Date) => Math.abs(at.getTime() - slot.getTime()) < SLOT
            // For a call, a meeting of one's own close by adds a note to the slot but leaves it
            // free to pick.
            const isOwnNear = !isMeeting && meetings.some(meeting => isMine(meeting) && near(meeting.at))
            // A slot also lights up for a time inside it: after a nudge of five minutes later the
            // slot it started from stays marked. The end is left out, so a time on the border
            // belongs to the next slot only.
            const isChosen =
              chosen !== undefined && chosen >= slot && chosen.getTime() < slot.getTime() + SLOT
            return (
              <Slot
                key={slot.getTime()}
                time={timeOfDay(slot)}
                isChosen={isChosen}
                taken={clash && `${whose(clash)} ${w} at ${timeOfDay(clash.at)}`}
                note={clash ? bookedBy(clash) : isOwnNear && `Your ${w}`}
                onClick={() =>
                  clash
                    ? toast(
                        `Taken: ${whoHas(clash)} a ${w} at ${timeOfDay(clash.at)}. Pick a time at least 45 min away.`,
                      )
                    : onChange(formatBdDateTime(slot))
                }
              />
            )
          })}
        </div>
      ) : (
        <p className="py-3 text-compact text-muted">
          {day === today
            ? 'These times have passed. Pick a later part of the day or another day.'
            : 'No times here.'}
        </p>
      )}
      {isMeeting && <BookedThatDay day={day} isToday={day === today} meetings={booked} />}
      {chosen && <ChosenTime time={chosen} isMeeting={isMeeting} onMove={fineTune} />}
    </div>
  )
}

interface BookedThatDayProps {
  day: string
  isToday: boolean
  meetings: UpcomingMeeting[]
}

function BookedThatDay({ day, isToday, meetings }: BookedThatDayProps) {
  const { ws } = useLeads().journey
  const { bookedBy, isMine } = useBookers()
  // The label goes in as it is after "Booked", while the sentence for an empty day puts "on"
  // before it, except for today.
  const dayWords = isToday ? 'today' : dayLabel(parseIsoDate(day))
  const said = meetings.map(meeting => {
    // The lead's name is added only to meetings held by others. One held by a colleague Sara with
    // Omar reads "Sara, Omar" after the time, and one's own reads just "You".
    const lead = meeting.name && !isMine(meeting) ? `, ${meeting.name}` : ''
    return `${timeOfDay(meeting.at)} ${bookedBy(meeting)}${lead}`
  })
  return (
    <p className="text-compact text-muted">
      {said.length
        ? `Booked ${dayWords}: ${said.join(' · ')}`
        : `No ${ws} booked ${isToday ? dayWords : `on ${dayWords}`}. Every time is free.`}
    </p>
  )
}

interface ChosenTimeProps {
  time: Date
  isMeeting: boolean
  /** by so many milliseconds */
  onMove(by: number): void
}

function ChosenTime({ time, isMeeting, onMove }: ChosenTimeProps) {
  // The length of 30 minutes is mentioned only when the journey has a trial.
  const { W, hasTrial } = useLeads().journey
  return (
    <div className="flex flex-wrap items-center justify-between gap-2 rounded-lg bg-surface px-4 py-3">
      <p className="text-sm">
        <span className="block text-compact text-muted">
          {isMeeting ? `${W}${hasTrial ? ', 30 minutes' : ''}` : 'Call'}
        </span>
        <span className="font-medium">{whenText(time)}</span>
      </p>
      <div role="group" aria-label="Fine-tune the time" className="flex items-center gap-2 text-compact">
        <Button
          variant="outline"
          size="icon"
          aria-label="5 minutes earlier"
          onClick={() => onMove(-FINE_STEP)}
        >
          <Minus />
        </Button>
        5 min
        <Button variant="outline" size="icon" aria-label="5 minutes later" onClick={() => onMove(FINE_STEP)}>
          <Plus />
        </Button>
      </div>
    </div>
  )
}

/** How the picker speaks of those who hold the meetings. */
function useBookers() {
  const { me } = useLeads()
  const isMine = ({ by }: UpcomingMeeting) => by === me.id
  const bookedBy = (meeting: UpcomingMeeting) => {
    if (isMine(meeting)) return 'You'
    // A holder who isn't found in the team is written as 'Booked', so a slot still shows that it
    // is gone.
    const name = me.team.find(({ id }) => id === meeting.by)?.name
    return name ? firstName(name) : 'Booked'
  }
  return {
    isMine,
    bookedBy,
    // Goes before the meeting's word, as in "your" or "Sara’s", where whoHas starts a clause with
    // "you have" or "Sara has".
    whose: (meeting: UpcomingMeeting) => (isMine(meeting) ? 'your' : `${bookedBy(meeting)}’s`),
    whoHas: (meeting: UpcomingMeeting) => (isMine(meeting) ? 'you have' : `${bookedBy(meeting)} has`),
  }
}

interface SlotProps {
  time: string
  isChosen: boolean
  /** whose meeting is too close */
  taken: string | undefined
  /**
   * False when there is nothing to add, which lets the caller pass the result of an && straight
   * in.
   */
  note: string | false
  onClick(): void
}

/**
 * A taken slot is struck through but not disabled, because pressing it is how one learns who holds
 * the time. It drops aria-pressed, since it can't be chosen, and its spoken name says what it
 * clashes with. Being taken also wins over the chosen style.
 */
const Slot = ({ time, isChosen, taken, note, onClick }: SlotProps) => (
  <button
    type="button"
    aria-pressed={taken ? undefined : isChosen}
    aria-label={taken && `${time}, taken: ${taken}`}
    onClick={onClick}
    className={mergeClasses(
      'no-hit num flex min-h-11 flex-col items-center justify-center rounded-md border border-line-strong px-1 py-1 text-sm transition-colors hover:bg-hover',
      taken && 'border-line bg-surface text-muted hover:bg-surface',
      isChosen && !taken && 'border-violet bg-violet-soft font-medium text-violet-ink hover:bg-violet-soft',
    )}
  >
    <span className={taken && 'line-through'}>{time}</span>
    {note && <span className="max-w-full truncate text-2xs text-muted">{note}</span>}
  </button>
)
