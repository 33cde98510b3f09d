/*
 * Tells what each model cost and did this month, set against last month's cost, with a chart of
 * daily cost and a split by kind of use. Reading the store is kept apart from the reckoning:
 * `modelUsage` hands over two ways of finding sums, and `modelUsageOf` works on whatever they
 * return. Months are those of Dhaka, while the chart goes by UTC days, so around midnight the two
 * can lie in different months.
 */
import type { ModelUsage, VexoEngine } from '../../../model/assistant/settings'
import { addDays, monthLater, todayBd } from '../../../model/dates'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { enginesOf } from '../engine/model/models'
import { type ModelSum, ModelSums } from './usage-records'

/** What each model did this month for the company. */
export function modelUsage(call: ReadCall, inUse?: VexoEngine) {
  const sums = call.records(ModelSums)
  return modelUsageOf({
    ...{ now: call.now, engines: enginesOf(call.office), inUse: inUse?.id },
    ofMonth: month => sums.find({ month }),
    ofDays: (from, to) => sums.find({ day: { from, to } }),
  })
}

interface Sums {
  now: Date
  engines: VexoEngine[]
  inUse: string | undefined
  ofMonth(month: string): ModelSum[]
  ofDays(from: string, to: string): Pick<ModelSum, 'day' | 'model' | 'usd'>[]
}

/** The chart goes by the days of UTC, 30 of them. */
export function modelUsageOf({ now: at, engines, inUse, ofMonth, ofDays }: Sums): ModelUsage {
  // At 2026-11-30T19:00Z this is 2026-12-01, so the table is of December while the chart still
  // ends on 30 November.
  const today = todayBd(at)
  const now = ofMonth(today.slice(0, 7))
  const before = ofMonth(monthLater(today, -1))
  const utcToday = at.toISOString().slice(0, 10)
  // The model in use comes first and is listed even with nothing used yet, its figures then being
  // 0. A model that was used last month only is kept too, for its `prevUsd`.
  const names = new Set([...(inUse ? [inUse] : []), ...[...now, ...before].map(({ model }) => model)])

  return {
    models: [...names].map(model => {
      const ofModel = (sums: ModelSum[], field: Figure) =>
        sumOf(
          sums.filter(sum => sum.model === model),
          sum => sum[field],
        )
      const figures = Object.fromEntries(FIGURES.map(field => [field, ofModel(now, field)]))
      // `ms` is taken out since the sum is over all calls, and what is returned is the mean of a
      // call: 3000 ms in 2 calls gives 1500, and no calls give 0.
      const { ms, calls, ...rest } = figures as Record<Figure, number>
      // A model that is no longer among the engines has no price, and the field is then left out.
      const price = engines.find(({ id }) => id === model)?.price
      return {
        ...{ model, ...rest, calls, prevUsd: ofModel(before, 'usd'), inUse: model === inUse },
        ms: calls ? ms / calls : 0,
        ...(price && { price }),
      }
    }),
    days: ofDays(addDays(utcToday, -29), utcToday).map(({ day, model, usd }) => ({ day, model, usd })),
    kinds: now.map(({ model, use, usd }) => ({ model, kind: use, usd })),
  }
}

const FIGURES = [
  'usd',
  'questions',
  'calls',
  'input',
  'output',
  'cached',
  'ms',
  'fallbacks',
  'errors',
] as const
type Figure = (typeof FIGURES)[number]
