import { monthEnd, monthStart, todayBd } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import { refuse } from '../../kernel/refusal'
import type { Database } from '../../kernel/store/database'
import { modelObstacle } from '../ask-model'
import { vexoPlatform } from '../platform/platform'

/** Only models search, in the name of whoever may ask them. */
export function checkMaySearch(call: ReadCall) {
  const obstacle = call.office.settings.webSearch
    ? modelObstacle(call)
    : 'No web search is connected to this service.'
  if (obstacle) refuse(obstacle, 'forbidden')
}

/**
 * Counts one more search, before it leaves; refuses where the person or all companies together had theirs.
 * Answers what takes it back, for one that found no service.
 */
export function countSearch({ office, company, me, now }: ReadCall) {
  const { db } = office.accounts
  const { monthly, perPersonDay } = vexoPlatform(office).research
  const of = [todayBd(now), company.number, me.id] as const
  db.transactionAhead(() => {
    const own = db.get<{ searches: number }>(
      'SELECT searches FROM vexo_search WHERE day = ? AND company = ? AND person = ?',
      ...of,
    )
    if ((own?.searches ?? 0) >= perPersonDay)
      refuse('You have used up your web searches for today.', 'forbidden')
    if (searchesOfMonth(db, of[0]) >= monthly)
      refuse('The web searches of this month are used up.', 'forbidden')
    db.run(
      `INSERT INTO vexo_search VALUES (?, ?, ?, 1) ON CONFLICT DO UPDATE SET searches = searches + 1`,
      ...of,
    )
  })
  return () =>
    db.transactionAhead(() =>
      db.run(
        'UPDATE vexo_search SET searches = searches - 1 WHERE day = ? AND company = ? AND person = ?',
        ...of,
      ),
    )
}

interface Span {
  from: string
  to: string
  /** of one company, or of all for none */
  company?: number | null
}

export const searchesIn = (db: Database, { from, to, company = null }: Span) =>
  db.get<{ searches: number }>(
    `SELECT COALESCE(SUM(searches), 0) AS searches FROM vexo_search
     WHERE day BETWEEN ? AND ? AND (? IS NULL OR company = ?)`,
    ...[from, to, company, company],
  )?.searches ?? 0

/** All companies together. */
export const searchesOfMonth = (db: Database, day: string) =>
  searchesIn(db, { from: monthStart(day), to: monthEnd(day) })
