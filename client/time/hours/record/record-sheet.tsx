/*
 * Loads one person's record for a span and lays it out in a wide panel, from who they are down to
 * their year. RecordSheet decides whether anything is mounted, and RecordView does the loading and
 * hands the one record to every section. Its reload serves both the retry after a failed load and
 * PeriodSection after a deduction, so all sections refresh together.
 */
import { shortDay } from '../../../../model/dates'
import type { PersonRecord } from '../../../../model/time/hours'
import { onClock } from '../../../core/own-clock'
import { rpc } from '../../../core/rpc'
import { useLoaded } from '../../../core/use-loaded'
import { Avatar } from '../../../ui/avatar'
import { PanelSheet } from '../../../ui/form/panel-sheet'
import { NotLoaded } from '../../../ui/not-loaded'
import { WarnButton } from '../../warnings/warn-button'
import { PeriodSection } from './period-section'
import { RecordDownloads, type Span } from './record-downloads'
import { RecordYear } from './record-year'

interface RecordSheetProps {
  /** empty while closed */
  personId: string
  period: Span
  onClose(): void
}

/** One person's attendance: this period day by day, then the last twelve months. */
export function RecordSheet({ personId, period, onClose }: RecordSheetProps) {
  // The key joins the person and both dates, so changing any of them mounts a new RecordView with
  // its own load, and the previous person's record cannot linger on screen.
  return personId ? (
    <RecordView
      key={`${personId}|${period.from}|${period.to}`}
      personId={personId}
      period={period}
      onClose={onClose}
    />
  ) : null
}

function RecordView({ personId, period, onClose }: RecordSheetProps) {
  // Until the record is there, the title is a general one and NotLoaded fills the body. The
  // general warn button is hidden only when the first flag has canWarn false: with no flags the
  // optional chain gives undefined, which is not false, so the button stays and is passed no flag.
  const { data: record, error, reload } = useLoaded(() => rpc('time.person.record', personId, period))
  return (
    <PanelSheet
      open
      onClose={onClose}
      wide
      title={
        record ? (
          <span className="flex items-center gap-3">
            <Avatar id={record.person.id} name={record.person.name} size={44} />
            {record.person.name}
          </span>
        ) : (
          'Attendance record'
        )
      }
      desc={record && <WhoTheyAre record={record} />}
    >
      {!record && <NotLoaded rows={8} error={error} retry={reload} />}
      {record && (
        <div className="grid grid-cols-[minmax(0,1fr)] gap-8 pt-5">
          <div className="num flex flex-wrap items-center gap-2">
            <RecordDownloads personId={personId} period={period} record={record} />
            {record.canWarn && record.flags[0]?.canWarn !== false && (
              <WarnButton person={record.person} flag={record.flags[0]} />
            )}
            <span className="ml-auto text-compact text-muted">
              {spanText(period.from, period.to < record.today ? period.to : record.today)}
            </span>
          </div>
          <PeriodSection record={record} onChanged={reload} />
          <RecordYear record={record} />
        </div>
      )}
    </PanelSheet>
  )
}

/**
 * A span of a single day prints that date once, not "x to x".
 */
const spanText = (from: string, to: string) =>
  from === to ? shortDay(from) : `${shortDay(from)} to ${shortDay(to)}`

function WhoTheyAre({ record: { person } }: { record: PersonRecord }) {
  const { title, depts, dept, team, shift, start } = person
  // The joined depts win; dept is the fallback, and is left out when it begins with "No " as a
  // placeholder. The space counts: "North" would be kept.
  const place = depts.join(', ') || (dept.startsWith('No ') ? '' : dept)
  // Missing parts are left as falsy entries for the filter below, so a break of 0 minutes leaves
  // no stray comma.
  const hours = [
    shift.name,
    shift.start && onClock(`${shift.start} to ${shift.end}`),
    shift.breakMin > 0 && `${shift.breakMin} min break`,
  ]
  return (
    <span className="num grid gap-0.5">
      <span>{[title, place, team !== 'No team' && team].filter(Boolean).join(' · ')}</span>
      <span>
        {hours.filter(Boolean).join(', ')}
        {start && ` · joined ${shortDay(start)} ${start.slice(0, 4)}`}
      </span>
    </span>
  )
}
