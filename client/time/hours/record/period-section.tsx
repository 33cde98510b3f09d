/*
 * Shows the chosen period of a loaded record: three figure tiles from its totals, a table of its
 * days in reverse of the order they arrive in, and a sheet for taking time off one of them. The
 * deducted state ties the table to the sheet: a row's button stores that day, the sheet opens on
 * it, and closing clears it. The figures are never adjusted here; when the sheet is done it calls
 * onChanged, and the caller brings in a new record.
 */
import { ClockArrowDown } from 'lucide-react'
import { useState } from 'react'
import { shortDay } from '../../../../model/dates'
import type { PersonRecord } from '../../../../model/time/hours'
import { onClock } from '../../../core/own-clock'
import { FigureTile } from '../../../ui/figure-tile'
import { mergeClasses } from '../../../ui/merge-classes'
import { ScrollRegion } from '../../../ui/scroll-region'
import { ICON_BUTTON } from '../../../ui/toolbar'
import { dayStatusOf } from '../../day-status'
import { DayStatusDot } from '../../day-status-dot'
import { DeductSheet } from '../../deductions/deduct-sheet'
import { Deducted } from '../../deductions/deducted'
import { HOW_COUNTED, hoursText, isOftenLate, measureLines, percentText } from '../hours-words'
import { RecordPart } from './record-part'

/** Day by day, with what can be taken off. */
export function PeriodSection({ record, onChanged }: { record: PersonRecord; onChanged(): Promise<void> }) {
  // canDeduct adds a seventh column, and the header and the rows must both test it or the cells
  // stop lining up with their headings. Within that column the button appears just on days with a
  // check-out and some worked time left, since there is nothing to deduct from otherwise. The row
  // for an empty period spans 7: the six named headings plus this one.
  const { period, person, canDeduct } = record
  // Holds the d of the day whose sheet is open, with the empty string meaning closed. It has to
  // stay above the early return, because React needs the same hooks to run on every render, with
  // or without a period. In the tiles below, a null rate reaches percentText as null but becomes 0
  // for pct, so the bar is empty while the text can still tell "no rate" from a rate of 0.
  const [deducted, setDeducted] = useState('')
  if (!period) return null
  const { totals, days } = period
  const lines = measureLines(totals)
  return (
    <RecordPart title="This period">
      <div className="grid grid-cols-2 gap-3 max-sm:*:last:col-span-2 sm:grid-cols-3">
        <FigureTile
          label="On time"
          line={totals.came || totals.weeklyPeople ? lines.onTime : 'No set start time'}
          value={percentText(totals.punctuality)}
          pct={totals.punctuality ?? 0}
          warn={isOftenLate(totals.punctuality)}
          info={HOW_COUNTED.onTime}
        />
        <FigureTile
          label="Attendance"
          line={totals.sched || totals.weeklyPeople ? lines.attendance : 'No set working days'}
          value={percentText(totals.attendanceRate)}
          pct={totals.attendanceRate ?? 0}
          info={HOW_COUNTED.attendance}
        />
        <FigureTile
          label="Hours worked"
          line={
            totals.expectedMin
              ? `of ${hoursText(totals.expectedMin)} expected so far`
              : 'nothing expected yet'
          }
          value={hoursText(totals.workedMin)}
          pct={totals.hoursPct ?? 0}
        />
      </div>
      <ScrollRegion aria-label="Day by day" className="mt-3 max-h-[420px] rounded-lg border border-line">
        <table className="num w-full text-sm">
          <thead className="sticky top-0 z-10 bg-card text-compact text-muted">
            <tr>
              {['Day', 'Status', 'In', 'Out', 'Break', 'Worked'].map(head => (
                <th key={head} scope="col" className="px-3 py-2 text-left font-medium">
                  {head}
                </th>
              ))}
              {canDeduct && (
                <th scope="col">
                  <span className="sr-only">Deduct time</span>
                </th>
              )}
            </tr>
          </thead>
          <tbody>
            {!days.length && (
              <tr>
                <td colSpan={7} className="px-3 py-4 text-muted">
                  No days in this period yet.
                </td>
              </tr>
            )}
            {days.toReversed().map(day => {
              // Label and ink depend on the basis as well as the status, so both are passed here
              // and to the dot beside the label. The Worked cell further down has three cases:
              // worked minutes print as hours, none worked but some deducted prints "0h", and
              // neither prints a dash. A day with workedMin 0 and deductedMin 30 therefore reads
              // "0h" next to its deduction, instead of looking like a day without any entry.
              const { label, ink } = dayStatusOf(day.status, day.basis)
              // These statuses mute the whole row so that the days with something to read stand
              // out. Under the date, leave takes the place of a review text when a day has both.
              const isQuiet = ['off', 'holiday', 'none', 'upcoming'].includes(day.status)
              return (
                <tr key={day.d} className={mergeClasses('border-line border-t', isQuiet && 'text-muted')}>
                  <td className="whitespace-nowrap px-3 py-2">
                    {shortDay(day.d, true)}
                    <span className="block text-compact text-muted">{day.leave || day.review}</span>
                  </td>
                  <td className={mergeClasses('whitespace-nowrap px-3', ink)}>
                    <DayStatusDot status={day.status} basis={day.basis} />
                    {label}
                    {day.lateMin > 0 && <span className="text-muted"> +{hoursText(day.lateMin)}</span>}
                  </td>
                  <td className="px-3">{onClock(day.in) || '—'}</td>
                  <td className="px-3">{onClock(day.out) || '—'}</td>
                  <td className="px-3">{day.breakMin ? hoursText(day.breakMin) : '—'}</td>
                  <td className="px-3">
                    {day.workedMin ? hoursText(day.workedMin) : day.deductedMin ? '0h' : '–'}{' '}
                    <Deducted min={day.deductedMin} why={day.deductWhy} />
                  </td>
                  {canDeduct && (
                    <td className="pr-1">
                      {day.out && day.workedMin > 0 && (
                        <button
                          type="button"
                          title="Deduct time"
                          aria-label={`Deduct time on ${shortDay(day.d, true)}`}
                          onClick={() => setDeducted(day.d)}
                          className={ICON_BUTTON}
                        >
                          <ClockArrowDown aria-hidden="true" />
                        </button>
                      )}
                    </td>
                  )}
                </tr>
              )
            })}
          </tbody>
        </table>
      </ScrollRegion>
      <DeductSheet
        open={Boolean(deducted)}
        personId={person.id}
        day={deducted}
        onClose={() => setDeducted('')}
        onDone={() => void onChanged()}
      />
    </RecordPart>
  )
}
