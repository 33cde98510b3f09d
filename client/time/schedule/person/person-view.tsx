/*
 * Draws the page of a single person, who is row 0 of the index: a card with the switcher, period
 * tabs, totals and leave balances, then one calendar for each month the index covers, then a list
 * of what is coming up. It holds no state of its own. Choosing another person, period or cell goes
 * out through the callbacks, and the result returns as a new index or a changed quarter flag.
 */
import { CalendarDays } from 'lucide-react'
import { durationText } from '../../../../model/durations'
import { toTenth } from '../../../../model/numbers'
import type { ScheduleIndex } from '../../../../model/time/schedule-index'
import { daysText } from '../../../../model/words'
import { colorVar } from '../../../core/palette'
import { Card, MetaLine, Section } from '../../../ui/layout'
import { Tabs } from '../../../ui/tabs'
import { LeaveDot, MarkIcon } from '../marks'
import { comingUp } from './coming-up'
import { PersonMonthCalendar } from './person-month-calendar'
import { PersonSwitch } from './person-switch'
import { personTotals } from './person-totals'

interface PersonViewProps {
  index: ScheduleIndex
  quarter: boolean
  onQuarter(quarter: boolean): void
  onOpenCell(row: number, date: string): void
  onPick(person: string): void
}

/** One person over a month or a quarter. */
export function PersonView({ index, quarter, onQuarter, onOpenCell, onPick }: PersonViewProps) {
  const { rows, pats, days, opts, bal = [] } = index.data
  const [person] = rows
  // Without a pick list from the data, the person shown becomes the only choice, which
  // PersonSwitch draws as plain text. With neither a list nor a person the array is empty, and the
  // card below leaves the switcher out.
  const pick = opts.pick ?? (person ? [[person.id, person.name, '', person.title] as const] : [])
  // This return has to come before the code below, which reads person's fields freely. The
  // switcher gets an empty id here, so no choice is marked as current.
  if (!person)
    return (
      <Card className="grid justify-items-center gap-4 px-6 py-12 text-center">
        <p className="text-muted">Pick someone to see their month.</p>
        {pick.length > 0 && <PersonSwitch pick={pick} person="" onPick={onPick} />}
      </Card>
    )
  // The first seven characters of a day are its month: 2025-03-31 and 2025-04-01 give 2025-03 and
  // 2025-04. The Set drops repeats but keeps the order of days, so the calendars follow that
  // order, and more than one month makes them compact.
  const months = [...new Set(days.map(({ d }) => d.slice(0, 7)))]
  // pat is a position in pats, so it is compared with undefined: a plain truth test would lose the
  // pattern at position 0.
  const pattern =
    person.pat === undefined ? '' : `${pats[person.pat]?.name}${person.src ? ` (${person.src})` : ''}`
  // A null left means there is no remainder to show, so that kind gets no bar, while a left of 0
  // stays in the list. The bar is the share still left: 15 left and 5 taken give 15 / 20, or 75%.
  // When both are 0 the divisor falls back to 1, which gives 0% instead of NaN.
  const balances = bal.filter(({ left }) => left !== null)
  const coming = comingUp(index)
  return (
    <>
      <Card className="mb-6 grid gap-5 p-5">
        <div className="flex flex-wrap items-center gap-x-6 gap-y-3">
          <PersonSwitch large pick={pick} person={person.id} onPick={onPick} />
          <Tabs
            id="sched-person-period"
            label="Period"
            className="sm:ml-auto"
            tabs={[
              { id: 'month', label: 'Month' },
              { id: 'quarter', label: 'Quarter' },
            ]}
            value={quarter ? 'quarter' : 'month'}
            onChange={period => onQuarter(period === 'quarter')}
          />
        </div>
        <MetaLine
          items={[person.title, pattern, person.weekMin > 0 && `${durationText(person.weekMin)} a week`]}
        />
        {person.scope === 'full' && <Totals index={index} />}
        {balances.length > 0 && (
          <div>
            <h2 className="mb-2 font-medium text-compact text-muted">Leave left this year</h2>
            <ul className="grid gap-x-6 gap-y-3 sm:grid-cols-3">
              {balances.map(({ name, color, left, taken }) => (
                <li key={name} className="num text-compact">
                  <span className="flex justify-between gap-2">
                    <span className="truncate">{name}</span>
                    <strong className="font-semibold">{daysText(left ?? 0)} left</strong>
                  </span>
                  <span className="mt-1.5 block h-1.5 overflow-hidden rounded-full bg-surface">
                    <span
                      className="block h-full rounded-full"
                      style={{
                        width: `${((left ?? 0) / ((left ?? 0) + taken || 1)) * 100}%`,
                        background: colorVar(color),
                      }}
                    />
                  </span>
                  <span className="mt-1 block text-muted text-xs">{toTenth(taken)} taken</span>
                </li>
              ))}
            </ul>
          </div>
        )}
      </Card>
      {months.map(month => (
        <PersonMonthCalendar
          key={month}
          index={index}
          month={month}
          compact={months.length > 1}
          onOpenCell={onOpenCell}
        />
      ))}
      {coming.length > 0 && (
        <Section title="Coming up">
          <Card>
            <ul>
              {coming.map(({ text, icon }) => (
                <li
                  key={text}
                  className="num flex items-center gap-3 border-line border-t px-4 py-2.5 text-sm first:border-t-0"
                >
                  <span className="grid w-4 place-items-center">
                    {icon === 'holiday' ? (
                      <CalendarDays className="size-4 text-muted" aria-hidden="true" />
                    ) : 'mark' in icon ? (
                      <MarkIcon kind={icon.mark} size={16} />
                    ) : (
                      <LeaveDot color={icon.leave} pending={icon.pending} size={10} />
                    )}
                  </span>
                  {text}
                </li>
              ))}
            </ul>
          </Card>
        </Section>
      )}
    </>
  )
}

/**
 * Number tiles over the same index as the calendars. PersonView draws them only when the person's
 * scope is 'full'.
 */
function Totals({ index }: { index: ScheduleIndex }) {
  const { worked, onTime, late, absent, wm, em, leave } = personTotals(index)
  const { attendanceOn } = index.data
  // With attendance off, the leave tile is the only one left. Two spreads are used so that leave
  // sits between the day counts and the hours. Zero worked minutes show a dash, and an empty note
  // is not drawn. Labels double as React keys, so they must differ from each other. Only a count
  // of exactly 1 takes the singular, so half a day reads "Days of leave".
  const tiles: [value: string | number, label: string, note?: string][] = [
    ...(attendanceOn
      ? ([
          [worked, 'Days worked'],
          [onTime, 'On time'],
          [late, late === 1 ? 'Late' : 'Lates'],
          [absent, 'Absent'],
        ] satisfies [number, string][])
      : []),
    [toTenth(leave), leave === 1 ? 'Day of leave' : 'Days of leave'],
    ...(attendanceOn
      ? ([
          [wm ? durationText(wm) : '–', 'Hours worked', em ? `of ${durationText(em)} so far` : ''],
        ] satisfies [string, string, string][])
      : []),
  ]
  return (
    <dl className="flex flex-wrap gap-x-8 gap-y-4">
      {tiles.map(([value, label, note]) => (
        <div key={label} className="num flex flex-col-reverse justify-end">
          <dt className="text-compact text-muted">
            {label}
            {note && <span className="block text-xs">{note}</span>}
          </dt>
          <dd className="font-semibold text-xl">{value}</dd>
        </div>
      ))}
    </dl>
  )
}
