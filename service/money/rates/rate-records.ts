import { single } from '../../kernel/single'
import { kind } from '../../kernel/store/kind'

/** What the central bank's sheet says a currency was worth on a day; the id is both. */
export const SheetRates = kind<{ cur: string; on: string; ask: string; bid: string }>('acc_sheet_rate', {
  area: 'money',
  columns: ['cur', 'on'],
  indexes: [['cur', 'on'], ['on']],
})

/** A rate that somebody uses for a day in place of the sheet's. */
export const OwnRates = kind<{
  cur: string
  on: string
  rate: string
  reason: string
  by: string
  at: string
}>('acc_own_rate', {
  area: 'money',
  history: true,
  columns: ['cur', 'on', 'at'],
  indexes: [['cur', 'on'], ['on'], ['at']],
})

interface RateCheck {
  at: string
  ok: boolean
  note: string
  failingSince: string
}

export const RateChecks = kind<RateCheck>('acc_rate_check', { area: 'money' })
export const rateCheck = single<RateCheck>(RateChecks, 'last', {
  at: '',
  ok: true,
  note: '',
  failingSince: '',
})
