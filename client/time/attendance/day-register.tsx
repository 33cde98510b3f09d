/*
 * Shows a day's attendance as figures and a list, filtered by team and status, with downloads of
 * what is listed. Rows are loaded for the picked day and narrowed in two steps, first by team and
 * then by status. The figures are worked out between those steps and double as the status filter.
 * While another day loads, the old rows stay, dimmed and out of reach. Managers open a row to
 * correct it, and a saved correction reloads the day.
 */
import { ChevronRight } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { durationText } from '../../../model/durations'
import { groupBy } from '../../../model/group-by'
import type { AttendanceDay } from '../../../model/time/attendance'
import { onClock } from '../../core/own-clock'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Avatar } from '../../ui/avatar'
import { DownloadButtons } from '../../ui/export/download-buttons'
import { downloadCsv } from '../../ui/export/download-csv'
import { exportPdf } from '../../ui/export/export-pdf'
import { FigureTile } from '../../ui/figure-tile'
import { LinkButton } from '../../ui/form/link-button'
import { Card, MetaLine } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { NotLoaded } from '../../ui/not-loaded'
import { DayPicker } from '../../ui/pickers/day-picker'
import { FilterPicker } from '../../ui/pickers/filter-picker'
import { ToolbarRow } from '../../ui/toolbar'
import { useKeptState } from '../../ui/use-kept-state'
import { VirtualList } from '../../ui/virtual-list'
import { dayStatusOf } from '../day-status'
import { DayStatusDot } from '../day-status-dot'
import { useTime } from '../use-time-boot'
import { CorrectDayDialog } from './correct-day-dialog'
import { dayText, REGISTER_FILTERS, type RegisterFilter, registerFigures } from './register-figures'
import { registerTable } from './register-table'

const NO_TEAM = 'No team'
/**
 * People without a team are grouped under a name of their own, so the team filter can pick them
 * like any other group.
 */
const teamOf = ({ team }: AttendanceDay) => team || NO_TEAM

/** Everyone's status and times on one day. */
export function DayRegister() {
  const { today, canManage, me } = useTime().boot
  const [day, setDay] = useKeptState('time.att.day', today)
  const [team, setTeam] = useKeptState('time.att.team', '')
  // An empty string means no filter; other values are keys of REGISTER_FILTERS, which holds their
  // test and label.
  const [filter, setFilter] = useKeptState<RegisterFilter | ''>('time.att.status', '')
  // The row in the correction dialog; setting it opens the dialog and clearing it closes it.
  const [corrected, setCorrected] = useState<AttendanceDay>()
  // The answer carries the day it was asked for. When the picker goes from 5 to 4 March, `day` is
  // the 4th at once, but `data.day` and so `shown` remain the 5th until the new rows are in.
  // Whatever describes the rows on screen has to use `shown`.
  const { data, error, reload } = useLoaded(
    async () => ({ day, rows: (await rpc('time.attendance.day', day)).rows }),
    [day],
  )
  // the register of another day stands until this one has come
  const shown = data?.day ?? day

  const all = data?.rows ?? []
  // The figures are counted from this step and not from `rows`; otherwise pressing one tile would
  // change the numbers on the others.
  const ofTeam = team ? all.filter(row => teamOf(row) === team) : all
  const rows = filter ? ofTeam.filter(REGISTER_FILTERS[filter].has) : ofTeam
  // Taken from the whole day, so the picker keeps offering each team with its full number while
  // one is chosen.
  const teams = [...groupBy(all, teamOf)].sort(([one], [other]) => one.localeCompare(other))
  // Compares the day on screen, not the picked one, so that old rows aren't labelled as today's
  // while the next day loads.
  const isToday = shown === today
  // Managers can't open their own row here, and others can't open one at all. Such rows get no
  // `onOpen`, and the hint under the list shows just when some row can be pressed.
  const isCorrectable = (row: AttendanceDay) => canManage && row.personId !== me.personId
  // Built from the filtered rows, so both downloads hold the same people as the list.
  const table = registerTable(rows, isToday)
  // Names the filters in the PDF's subtitle: with the team Sales and no status it is "Team:
  // Sales". With neither it is empty, and the subtitle is left out.
  const whom = [team && `Team: ${team}`, filter && `Only: ${REGISTER_FILTERS[filter].label}`]
    .filter(Boolean)
    .join(' · ')

  // Before the first answer `shown` equals `day`, so nothing is dimmed, and the check on `data`
  // keeps "Nobody to show" from appearing early. Pressing the active tile clears its filter. File
  // name, PDF and dialog get `shown`, because a correction must go to the day whose row was
  // pressed and not to one still loading.
  return (
    <div className="grid gap-4">
      <ToolbarRow
        end={
          data && (
            <DownloadButtons
              onClick={() => downloadCsv(`attendance-${shown}`, table)}
              pdf={() =>
                exportPdf('time.attendance.day', table, {
                  to: shown,
                  ...(whom && { subtitle: whom }),
                })
              }
            />
          )
        }
      >
        <DayPicker label="Day" value={day} onChange={setDay} max={today} />
        {teams.length > 1 && (
          <FilterPicker
            label="Team"
            value={team}
            onChange={setTeam}
            options={[
              { id: '', label: 'Everyone' },
              ...teams.map(([name, people]) => ({ id: name, label: name, n: people.length })),
            ]}
          />
        )}
        {filter && (
          <span className="shrink-0 whitespace-nowrap">
            <LinkButton quiet onClick={() => setFilter('')}>
              Show everyone
            </LinkButton>
          </span>
        )}
      </ToolbarRow>
      {!data && <NotLoaded rows={8} error={error} retry={reload} />}
      <div
        aria-busy={shown !== day}
        inert={shown !== day}
        className={mergeClasses('grid gap-4 transition-opacity', shown !== day && 'opacity-60')}
      >
        {data && ofTeam.length > 1 && (
          <div data-tour="att-tiles" className="grid grid-cols-2 gap-3 lg:grid-cols-4">
            {registerFigures(ofTeam, isToday).map(({ filter: own, ...figure }) => (
              <FigureTile
                key={own}
                {...figure}
                on={filter === own}
                onClick={() => setFilter(filter === own ? '' : own)}
              />
            ))}
          </div>
        )}
        {data && rows.length === 0 && (
          <p className="py-6 text-muted text-sm">
            {filter
              ? `Nobody in “${REGISTER_FILTERS[filter].label.toLowerCase()}”${team && ` in ${team}`} on this day.`
              : 'Nobody to show for this day.'}
          </p>
        )}
        {rows.length > 0 && (
          <Card tour="att-register">
            <div
              aria-hidden="true"
              className={mergeClasses(
                COLUMNS,
                'border-line border-b py-2 text-compact text-muted max-md:hidden',
              )}
            >
              <span>Person</span>
              <span>Status</span>
              <span>In</span>
              <span>Out</span>
              <span>Worked</span>
            </div>
            <VirtualList
              role="list"
              divided
              animate={false}
              items={rows}
              keyOf={row => row.personId}
              render={row => (
                <RegisterRow
                  row={row}
                  isToday={isToday}
                  onOpen={isCorrectable(row) ? () => setCorrected(row) : undefined}
                />
              )}
            />
          </Card>
        )}
        {rows.some(isCorrectable) && (
          <p className="text-compact text-muted">Tap someone to correct their times.</p>
        )}
      </div>
      <CorrectDayDialog
        row={corrected}
        day={shown}
        onClose={() => setCorrected(undefined)}
        onDone={() => void reload()}
      />
    </div>
  )
}

/**
 * Shared by the heading and the rows, so their columns line up. The last 1rem track is for the
 * arrow and has no heading. The tracks apply from the md width up; below it a row sets a single
 * column instead.
 */
const COLUMNS = 'grid md:grid-cols-[minmax(0,1fr)_11rem_4rem_4rem_5rem_1rem] items-center gap-x-4 px-4'

interface RegisterRowProps {
  row: AttendanceDay
  isToday: boolean
  /**
   * Left undefined for a row that can't be corrected.
   */
  onOpen?: (() => void) | undefined
}

/**
 * Draws the facts twice and lets the width decide: columns from md up, a single line under the
 * name below that. A new fact has to be added in both places. Empty values become a dash in the
 * columns and get no text on the narrow line.
 */
function RegisterRow({ row, isToday, onOpen }: RegisterRowProps) {
  const { personId, name, leave, shift, team, title, lateMin, workedMin } = row
  const [came, out] = [onClock(row.in), onClock(row.out)]
  // With 09:00 in and no time out, today's row says "still in", while a past day's stays empty and
  // shows a dash. The muted colour hangs on `out`, so it marks this wording apart from a real
  // time.
  const left = out || (came && isToday ? 'still in' : '')
  // A row that can't be opened is a plain div, so the keyboard doesn't stop at it and it isn't
  // announced as a button.
  const Pressable = onOpen ? 'button' : 'div'
  // Kept in a variable because both the wide and the narrow layout show it. Minutes late are added
  // just above 0.
  const status = (
    <>
      <DayStatusLabel row={row} isToday={isToday} />
      {lateMin > 0 && <span className="text-muted"> +{durationText(lateMin)}</span>}
    </>
  )
  // The list item is a wrapper of its own, since giving that role to the button would take away
  // its role as a button. Under the name stands the first that isn't empty of leave, shift, team
  // and title, so leave hides the shift.
  return (
    <div role="listitem">
      <Pressable
        {...(onOpen && { type: 'button', onClick: onOpen })}
        className={mergeClasses(
          COLUMNS,
          'no-hit w-full grid-cols-[minmax(0,1fr)] py-2.5 text-left text-sm',
          onOpen && 'transition-colors hover:bg-hover',
        )}
      >
        <span className="flex min-w-0 items-center gap-3">
          <Avatar id={personId} name={name} size={38} />
          <span className="min-w-0">
            <span className="block truncate font-medium">{name}</span>
            <span className="num block text-compact text-muted md:truncate">
              {leave || onClock(shift) || team || title}
            </span>
          </span>
        </span>
        <span className="num max-md:hidden">{status}</span>
        <Time of="In">{came}</Time>
        <Time of="Out" className={out ? '' : 'text-muted'}>
          {left}
        </Time>
        <Time of="Worked">{workedMin > 0 && durationText(workedMin)}</Time>
        {onOpen && <ChevronRight aria-hidden="true" className="size-4 text-faint max-md:hidden" />}
        <MetaLine
          className="num pl-[50px] md:hidden"
          items={[
            status,
            came && `In ${came}`,
            left && (out ? `Out ${out}` : left),
            workedMin > 0 && durationText(workedMin),
          ]}
        />
      </Pressable>
    </div>
  )
}

/** In its column, which those who can't see it hear as a word. */
const Time = ({ of, className, children }: { of: string; className?: string; children: ReactNode }) => (
  <span className={mergeClasses('num max-md:hidden', className)}>
    <span className="sr-only">{of} </span>
    {children || '—'}
  </span>
)

/**
 * Colour and dot depend on the status together with the basis, so the same status can look
 * different for set and weekly hours. The wording also depends on whether the day is today.
 */
function DayStatusLabel({ row, isToday }: { row: AttendanceDay; isToday: boolean }) {
  const { status, basis } = row
  return (
    <span className={mergeClasses('inline-flex items-center', dayStatusOf(status, basis).ink)}>
      <DayStatusDot status={status} basis={basis} />
      {dayText(row, isToday)}
    </span>
  )
}
