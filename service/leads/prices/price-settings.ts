/*
 * Keeps the one record of products, prices and commission rules, and answers on which days the
 * sales team works. Reads go through priceSettings, which fills in the company's days off, and
 * salesDays builds on that.
 */
import { WEEKDAY_ABBR } from '../../../model/dates'
import type { PriceSettings } from '../../../model/leads/products'
import { IN_LEADS } from '../../../model/leads/rights'
import { isOpen } from '../../../model/time/leave'
import type { ReadCall } from '../../kernel/call'
import { seenWith } from '../../kernel/rights'
import { single } from '../../kernel/single'
import { kind } from '../../kernel/store/kind'
import { companyCalendar } from '../../time'

export const Prices = kind<PriceSettings & { hasOffDays: boolean }>('leads_prices', {
  area: 'leads',
  history: true,
  seenBy: seenWith(IN_LEADS),
})

const stored = single<PriceSettings & { hasOffDays: boolean }>(Prices, 'prices', {
  ...{ products: [], vatRate: 0, commissionMode: 'once', clawbackDays: 30, offDays: [], hasOffDays: false },
})

/** Until somebody says otherwise, the sales team rests when the company does. */
export function priceSettings(call: ReadCall): PriceSettings & { rev: number } {
  // hasOffDays is taken out here and not returned; it tells a team that chose no days off from one
  // that never chose.
  const { hasOffDays, ...settings } = stored.get(call)
  const closed = companyCalendar(call).weeklyOff.map(day => WEEKDAY_ABBR[day] as string)
  return { ...settings, offDays: hasOffDays ? settings.offDays : closed }
}

export const keepPrices = stored.save

/** Whether leads are called on a day; holidays are those of the company. */
export function salesDays(call: ReadCall) {
  const weeklyOff = priceSettings(call).offDays.map(day => WEEKDAY_ABBR.indexOf(day))
  // Holidays still come from the company, while its weekly rest and former weeks give way to the
  // team's own days.
  const calendar = { ...companyCalendar(call), weeklyOff, formerWeeks: [] }
  return (day: string) => isOpen(day, calendar)
}
