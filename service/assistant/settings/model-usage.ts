import type { ModelUsage, VexoEngine } from '../../../model/assistant/settings'
import { addDays, monthLater, todayBd } from '../../../model/dates'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import { enginesOf } from '../engine/models'
import { type ModelSum, ModelSums } from './usage-records'

/** What each model did this month; its chart goes by the days of UTC, 30 of them. */
export function modelUsage(call: ReadCall, inUse?: VexoEngine): ModelUsage {
  const today = todayBd(call.now)
  const now = call.records(ModelSums).find({ month: today.slice(0, 7) })
  const before = call.records(ModelSums).find({ month: monthLater(today, -1) })
  const utcToday = call.now.toISOString().slice(0, 10)
  const days = call.records(ModelSums).find({ day: { from: addDays(utcToday, -29), to: utcToday } })
  const offered = enginesOf(call.office.settings)
  const names = new Set([...(inUse ? [inUse.id] : []), ...[...now, ...before].map(({ model }) => model)])

  return {
    models: [...names].map(model => {
      const ofModel = (sums: ModelSum[], field: Figure) =>
        sumOf(
          sums.filter(sum => sum.model === model),
          sum => sum[field],
        )
      const figures = Object.fromEntries(FIGURES.map(field => [field, ofModel(now, field)]))
      const { ms, calls, ...rest } = figures as Record<Figure, number>
      const price = offered.find(({ id }) => id === model)?.price
      return {
        ...{ model, ...rest, calls, prevUsd: ofModel(before, 'usd'), inUse: model === inUse?.id },
        ms: calls ? ms / calls : 0,
        ...(price && { price }),
      }
    }),
    days: days.map(({ day, model, usd }) => ({ day, model, usd })),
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
