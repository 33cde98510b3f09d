/*
 * Finds the rate that a currency has on a day, shows the recent rates and stores those that people
 * set themselves. Own rates and the sheet's are kept apart and meet only when read, where an own
 * rate wins for exactly its day. The page of rates uses the same lookup for today's figures, so it
 * shows what an entry of today would get.
 */
import { addDays, todayBd } from '../../../model/dates'
import { groupBy } from '../../../model/group-by'
import {
  type FxRates,
  isRate,
  type OwnRate,
  type OwnRateCurrency,
  SHOWN_CURRENCIES,
} from '../../../model/money/rates'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import { everyone } from '../../people'
import { OwnRates, rateCheck, SheetRates } from './rate-records'

/**
 * The day is the one that the rate comes from, which for the sheet can be earlier than the day
 * asked for.
 */
interface Rate {
  rate: string
  on_date: string
  own: boolean
}

/** What a currency is worth on a day: somebody's own rate for it, else the sheet's newest by then. */
export function rateOn(call: ReadCall, cur: string, day: string): Rate | undefined {
  // Only the exact day matches, so an own rate doesn't carry over. One set for the 11th leaves the
  // 10th and the 12th to the sheet.
  const own = call.records(OwnRates).get(`${cur}:${day}`)
  if (own) return { rate: own.rate, on_date: day, own: true }
  // Weekends and other gaps are bridged by the newest row up to that day. Before the first row
  // there is none and the result is undefined. The ask counts, as it is the price at which the
  // bank sells.
  const sheet = call.records(SheetRates).first({ cur, on: { to: day } }, { by: 'on', down: true })
  return sheet && { rate: sheet.ask, on_date: sheet.on, own: false }
}

const DAYS_SHOWN = 30
/**
 * These are the twelve set most recently, whatever day they are for.
 */
const OWN_SHOWN = 12

export function rates(call: ReadCall): FxRates {
  const today = todayBd(call.now)
  const { nameOf } = everyone(call)
  const latest = call.records(SheetRates).first({}, { by: 'on', down: true })
  const { at, ok, note, failingSince } = rateCheck.get(call)
  const own = call.records(OwnRates).find({}, { by: 'at', down: true, limit: OWN_SHOWN })
  return {
    today,
    now: SHOWN_CURRENCIES.map(cur => {
      // The lookup returns only the rate, so the record is read again for what goes with it: who
      // set an own rate and why, or the sheet's bid. A currency without any rate still gets its
      // row, with empty texts.
      const found = rateOn(call, cur, today)
      const mine = found?.own ? call.records(OwnRates).get(`${cur}:${today}`) : undefined
      const sheet = found && !found.own ? call.records(SheetRates).get(`${cur}:${found.on_date}`) : undefined
      return {
        ...{ cur, rate: found?.rate ?? '', from: found?.own ? 'own' : 'bb', on_date: found?.on_date ?? '' },
        ...{ bid: sheet?.bid ?? '', by_name: mine ? nameOf(mine.by) : '', reason: mine?.reason ?? '' },
      }
    }),
    check: at ? { ok, at, note, latest_on: latest?.on ?? '', failing_since: failingSince } : null,
    has_sheet: Boolean(call.office.settings.rates),
    days: daysShown(call, today),
    own: own.map(({ cur, on, rate, reason, by }) => ({
      cur,
      on_date: on,
      rate,
      reason,
      by_name: nameOf(by),
    })),
  }
}

function daysShown(call: ReadCall, today: string) {
  const on = { from: addDays(today, -DAYS_SHOWN) }
  const sheets = groupBy(call.records(SheetRates).find({ on }), rate => rate.on)
  const own = groupBy(call.records(OwnRates).find({ on }, { by: 'at' }), rate => rate.on)
  // Days from both sources are joined, so one with only an own rate appears as well, and a day
  // with neither is left out. Written year first, the dates sort rightly as text, and reversing
  // puts the newest on top.
  return [...new Set([...sheets.keys(), ...own.keys()])]
    .sort()
    .reverse()
    .map(day => ({
      on_date: day,
      rates: Object.fromEntries((sheets.get(day) ?? []).map(({ cur, ask }) => [cur, ask])),
      own: Object.fromEntries((own.get(day) ?? []).map(({ cur, rate, reason }) => [cur, { rate, reason }])),
    }))
}

/** From now on it counts for that day; what is recorded keeps the rate it had. */
export function useOwnRate(
  call: ChangeCall,
  { cur, on_date, rate, reason }: Pick<OwnRate, 'on_date' | 'rate' | 'reason'> & { cur: OwnRateCurrency },
) {
  if (!isRate(rate)) refuse('Type the rate as a number, such as 122.50.')
  if (on_date > todayBd(call.now)) refuse('Pick today or an earlier day.')
  // Currency and day make the id, so setting a rate again for the same day replaces the one
  // before, together with its reason, its author and its time.
  call.records(OwnRates).put({
    ...{ id: `${cur}:${on_date}`, cur, on: on_date, rate, reason },
    ...{ by: call.me.id, at: call.now.toISOString() },
  })
}
