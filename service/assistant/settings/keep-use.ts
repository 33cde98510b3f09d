/*
 * Stores one use of the assistant and raises the running sums it belongs to, in the same call. A
 * person's sums stand under the day, the month and ever, each split by level; a model's stand
 * under month, UTC day and kind of use. Both go through the same adding step, which finds a sum by
 * an id built from its identifying fields and writes it back raised. The use itself is stored
 * last.
 */
import type { ChangeCall } from '../../kernel/call'
import type { Kind } from '../../kernel/store/kind'
import { type ModelSum, ModelSums, type UseSum, UseSums, Uses, type VexoUse } from './usage-records'

/** Keeps a use of the assistant, and adds it to what its person and its models came to. */
export function keepUse(call: ChangeCall, use: VexoUse) {
  const { personId, role, day, calls } = use
  // Whether the thread begins here is judged from the uses already stored, so this has to come
  // before the `add` at the end: afterwards the use would find itself and `threads` would stay 0.
  const figures = {
    usd: use.usd,
    questions: 1,
    threads: use.thread && !call.records(Uses).first({ thread: use.thread }) ? 1 : 0,
    errors: Number(use.failed),
    fallbacks: Number(calls.some(({ fallback }) => fallback)),
    input: total(calls, 'input'),
    output: total(calls, 'output'),
  }
  const month = day.slice(0, 7)
  for (const [span, period] of [['day', day] as const, ['month', month] as const, ['ever', ''] as const])
    addTo<UseSum>(call, UseSums, { span, period, personId, role }, figures)

  // With an empty `calls` no model's sum is touched, though the person's still are.
  for (const { of, figures } of modelFigures(use)) addTo<ModelSum>(call, ModelSums, of, figures)
  return call.records(Uses).add(use)
}

/** What each call of a model adds to what its model came to. */
export function modelFigures({ calls, failed, day, at, use }: VexoUse) {
  // One question counts for one model: the last whose call had no error. If `large` errors and
  // `small` then answers, `small` gets the question and `large` the error.
  const answering = failed ? undefined : calls.findLast(({ error }) => !error)
  return calls.map(one => {
    const { model, usd, input, output, cached, ms } = one
    // The month is cut from the Dhaka day and the day from the UTC moment, so a use at
    // 2026-11-30T19:00Z stands under month 2026-12 and day 2026-11-30.
    return {
      of: { month: day.slice(0, 7), day: at.slice(0, 10), model, use },
      figures: {
        ...{ usd, input, output, cached, ms, calls: 1 },
        questions: Number(one === answering),
        fallbacks: Number(Boolean(one.fallback)),
        errors: Number(Boolean(one.error)),
      },
    }
  })
}

const total = (calls: VexoUse['calls'], field: 'input' | 'output') =>
  calls.reduce((sum, one) => sum + one[field], 0)

/**
 * Picks the fields of a sum that are numbers; those left over say whose sum it is and make up its
 * id.
 */
type Figures<Sum> = { [Name in keyof Sum as Sum[Name] extends number ? Name : never]: number }

/** Adds figures to the one record of whatever they belong to. */
function addTo<Sum extends object>(
  call: ChangeCall,
  kind: Kind<Sum>,
  of: Omit<Sum, keyof Figures<Sum>>,
  figures: Figures<Sum>,
) {
  const id = idOfSum(of)
  // Nothing is there at the first use, and each figure then starts from 0.
  const before = call.records(kind).get(id) as Figures<Sum> | undefined
  const sums = Object.entries<number>(figures).map(([name, figure]) => [
    name,
    figure + (before?.[name as keyof Figures<Sum>] ?? 0),
  ])
  call.records(kind).put({ ...of, ...Object.fromEntries(sums), id })
}

/**
 * The order of the keys is part of the id: whoever writes the same sum must list them alike, or a
 * second record comes up beside the first.
 */
export const idOfSum = (of: object) => Object.values(of).join(' ')
