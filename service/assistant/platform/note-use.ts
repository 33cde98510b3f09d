import { addDays, dayBegins, todayBd } from '../../../model/dates'
import { sumOf } from '../../../model/numbers'
import type { ReadCall } from '../../kernel/call'
import type { Database } from '../../kernel/store/database'
import type { Rec } from '../../kernel/store/kind'
import { everyone } from '../../people'
import { modelFigures } from '../settings/keep-use'
import { Uses, type VexoUse } from '../settings/usage-records'
import { tenDaysOf } from './ten-days'

/** Questions and failures are listed for as many days; their sums stay. */
const LISTED_DAYS = 14
/** Everybody's saves wait while so many are written. */
const AT_ONCE = 50

/**
 * Adds what a company used since it was last looked at to the figures over all companies, without what anybody asked. They lie
 * in `accounts.db`, so that looking at them opens no company.
 */
export function noteUse(call: ReadCall) {
  while (noteSome(call));
}

/** Whether there is more. What was noted stands in the same write as the figures, so that nothing counts twice. */
function noteSome(call: ReadCall) {
  const { db } = call.office.accounts
  const company = call.company.number
  const lastNoted = () =>
    db.get<{ seq: number }>('SELECT seq FROM vexo_noted WHERE company = ?', company)?.seq ?? 0
  const [last, written] = [lastNoted(), call.company.lastWrite(Uses)]
  const { items, next } = call
    .records(Uses)
    .page({ where: { seq: { from: last + 1 } }, by: 'seq', limit: AT_ONCE })
  const newest = items.at(-1)
  if (!newest) return false
  const { nameOf } = everyone(call)
  const listedFrom = dayBegins(addDays(todayBd(call.now), -LISTED_DAYS))
  return db.transactionAhead(() => {
    // another process did so meanwhile, or somebody was erased
    if (lastNoted() !== last || call.company.lastWrite(Uses) !== written) return true
    // one that was written again, as when somebody is erased, was counted before
    for (const use of items.filter(({ rev }) => rev === 1)) {
      addSums(db, company, use)
      for (const one of modelFigures(use)) add(db, 'vexo_model', one.of, one.figures)
      if (use.at >= listedFrom) list(db, company, use)
    }
    for (const { personId, role } of new Map(items.map(use => [use.personId, use])).values())
      db.run(
        'INSERT OR REPLACE INTO vexo_person VALUES (?, ?, ?, ?)',
        ...[company, personId, nameOf(personId) ?? '', role],
      )
    for (const table of ['vexo_question', 'vexo_failure'])
      db.run(`DELETE FROM ${table} WHERE at < ?`, listedFrom)
    db.run('INSERT OR REPLACE INTO vexo_noted VALUES (?, ?)', company, newest.seq)
    return Boolean(next)
  })
}

function addSums(db: Database, company: number, { day, personId, usd, calls }: VexoUse) {
  const errors = calls.filter(({ error }) => error).length
  const figures = {
    ...{ usd, questions: 1, calls: calls.length },
    input: sumOf(calls, ({ input }) => input),
    output: sumOf(calls, ({ output }) => output),
    ...{ fallbacks: Number(calls.some(({ fallback }) => fallback)), errors },
  }
  for (const period of [day, tenDaysOf(day), day.slice(0, 7)]) {
    add(db, 'vexo_sum', { period, company, person: personId }, figures)
    add(db, 'vexo_total', { period }, { usd, questions: 1, errors })
  }
}

function list(db: Database, company: number, { id, personId, at, use, usd, calls, ms }: Rec<VexoUse>) {
  db.run(
    'INSERT OR REPLACE INTO vexo_question VALUES (?, ?, ?, ?, ?, ?, ?, ?)',
    ...[id, company, personId, at, use, usd, Math.max(1, calls.length), ms],
  )
  for (const { error, model, why = '' } of calls)
    if (error) db.run('INSERT INTO vexo_failure VALUES (?, ?, ?, ?, ?)', at, company, model, use, why)
}

/** Adds figures to the one row of whatever they belong to. */
function add(
  db: Database,
  table: string,
  of: Record<string, string | number>,
  figures: Record<string, number>,
) {
  const names = Object.keys(figures)
  const columns = [...Object.keys(of), ...names]
  db.run(
    `INSERT INTO ${table} (${columns.join(', ')}) VALUES (${columns.map(() => '?').join(', ')})
     ON CONFLICT DO UPDATE SET ${names.map(name => `${name} = ${name} + excluded.${name}`).join(', ')}`,
    ...Object.values(of),
    ...Object.values(figures),
  )
}
