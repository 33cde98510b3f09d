/*
 * Declares the calls for products and prices, ad spend and commission, with the shape and limits
 * of what each accepts. Sellers may read prices and commission, whereas saving asks for a higher
 * role: owner for prices, admin for ad spend. Both saving calls write first and then answer with a
 * fresh read, so the screen shows what is stored and not what was sent.
 */
import { z } from 'zod'
import { WEEKDAY_ABBR } from '../../../model/dates'
import type { PriceMethods } from '../../../model/leads/methods'
import { BILLINGS, type PriceSettings } from '../../../model/leads/products'
import { IN_LEADS } from '../../../model/leads/rights'
import { as, DAY, DAY_OR_NONE, keysOf, MONTH } from '../../kernel/arguments'
import { change, type MethodsOf, read } from '../../kernel/method'
import { adSpend, saveAdSpend } from '../ads/ad-spend'
import { commissionReport } from './commission'
import { priceSettings } from './price-settings'
import { savePrices } from './save-prices'

const line = (longest: number) => z.string().trim().max(longest)
const PERCENT = z.number().min(0).max(100)
/**
 * Price and commission may be null, meaning not set, which differs from 0: commissionReport lists
 * sales without a price in its notes. They can't be left out, though, as nullable is not optional.
 */
const PRICES = z.object({
  products: z
    .array(
      z.object({
        ...{ id: z.string().max(40).optional(), name: line(60), group: line(60).optional() },
        ...{ price: z.number().min(0).max(1e10).nullable(), commission: PERCENT.nullable() },
        billing: keysOf(BILLINGS),
      }),
    )
    .max(60, 'You can add up to 60 products.'),
  ...{ vatRate: PERCENT, commissionMode: z.enum(['once', 'recurring']), rev: z.int().optional() },
  ...{ clawbackDays: z.int().min(0).max(3650), offDays: z.array(z.enum(WEEKDAY_ABBR)).max(7) },
}) satisfies z.ZodType<PriceSettings>
const SPEND = z.object({
  ...{ row: z.string().max(80).optional(), remove: z.literal(true).optional() },
  ...{ week: DAY, source: line(60).min(1), adform: line(200), spend: z.int().min(0).max(1e10) },
})

/**
 * For leads.commission the time is either two months or two days; commissionReport tells them
 * apart by its start.
 */
export const priceMethods: MethodsOf<PriceMethods> = {
  'leads.settings.get': read({
    title: 'See products and prices',
    may: IN_LEADS,
    takes: [],
    run: priceSettings,
  }),
  'leads.settings.save': change({
    title: 'Change products and prices',
    may: { role: 'owner', module: 'leads' },
    takes: [as('prices', PRICES)],
    // Reading back through priceSettings also fills in the days off of the company where the team
    // has none of its own.
    run(call, prices) {
      savePrices(call, prices)
      return priceSettings(call)
    },
  }),
  'leads.ads.list': read({
    title: 'See what was spent on ads',
    may: { role: 'member', module: 'leads' },
    takes: [as('from', DAY_OR_NONE), as('to', DAY_OR_NONE)],
    run: adSpend,
  }),
  'leads.ads.save': change({
    title: 'Note what was spent on ads',
    may: { role: 'admin', module: 'leads' },
    takes: [as('lines', z.array(SPEND).max(100))],
    run(call, lines) {
      saveAdSpend(call, lines)
      return adSpend(call, '', '')
    },
  }),
  'leads.commission': read({
    title: 'See commission',
    may: IN_LEADS,
    takes: [as('time', z.union([z.object({ from: MONTH, to: MONTH }), z.object({ from: DAY, to: DAY })]))],
    run: commissionReport,
  }),
}
