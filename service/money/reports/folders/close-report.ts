/*
 * Collects the written reasons behind the closing of months into one table for printing. reasonsOf
 * gathers them from three kinds of records and brings them to one shape, and closeReport turns ids
 * into names and moments into days. The months should come in order, since the heading takes the
 * first and the last as its range.
 */
import { dayOfMoment, monthYear } from '../../../../model/dates'
import { ACK_NOTES, CLOSE_EVENT_LABELS } from '../../../../model/money/close'
import type { ReadCall } from '../../../kernel/call'
import { everyone } from '../../../people'
import { MonthAcks, MonthEvents } from '../../close/month-records'
import { evidenceIn, PlaceMonths } from '../../close/place-months'
import { Places } from '../../places/place-records'
import type { Printed } from '../printed-files'

interface Reason {
  month: string
  what: string
  why: string
  by: string
  at: string
}

/** What was explained, carried or opened again in these months, and why. */
export function closeReport(call: ReadCall, months: string[]): Printed {
  const { nameOf } = everyone(call)
  const reasons = months.flatMap(month => reasonsOf(call, month))
  return {
    title: 'Close report',
    about: [`${monthYear(months[0] ?? '')} to ${monthYear(months.at(-1) ?? '')}`],
    name: 'Close report',
    tables: [
      {
        title: 'Reasons',
        ...(!reasons.length && { paras: ['Nothing was explained, carried or reopened.'] }),
        columns: ['Month', 'What', 'Why', 'Who', 'When'],
        rows: reasons.map(({ month, what, why, by, at }) => ({
          cells: [monthYear(month), what, why, by ? nameOf(by) : 'VexoKX', dayOfMoment(at)],
          ...{ strong: false, level: 0 },
        })),
      },
    ],
  }
}

function reasonsOf(call: ReadCall, month: string): Reason[] {
  const squareOf = evidenceIn(call, [month])
  // A place's explanation is listed only if its evidence for the month comes out as explained; in
  // another state it is left out, whatever text the record holds.
  const explained = call
    .records(PlaceMonths)
    .find({ month })
    .filter(({ place }) => squareOf(place, month).s === 'explained')
  // Within a month the reasons are grouped by kind of record, not sorted by time. Events without a
  // reason are left out, while acknowledgements are listed without that test.
  return [
    ...explained.map(({ place, explained: why, by, at }) => ({
      ...{ month, why, by, at },
      what: `Payments without evidence: ${call.records(Places).need(place).name}`,
    })),
    ...call
      .records(MonthAcks)
      .find({ month })
      .map(({ kind, reason: why, by, at }) => ({ month, what: ACK_NOTES[kind], why, by, at })),
    ...call
      .records(MonthEvents)
      .find({ month })
      .filter(({ reason }) => reason)
      .map(({ kind, reason: why, by, at }) => ({ month, what: CLOSE_EVENT_LABELS[kind], why, by, at })),
  ]
}
