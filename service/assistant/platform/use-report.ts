/*
 * Answers an operator's question about a span of days with figures, rankings and latest events,
 * all read from the office's own database. The span is cut into whole months and single days; for
 * the rankings, full groups of ten days are merged as well, so that fewer sums are read.
 * `usedMost` ranks and totals in one query, `overDays` gives the course over time, and `latest`
 * lists single questions and failures by their time. Names are looked up apart from the figures,
 * so costs remain when a name is gone. Nothing is written here.
 */
import type { Role } from '../../../model/access'
import type { RecentQuestion } from '../../../model/assistant/settings'
import { addDays, dayBegins, daysBetween, daysOf, monthLater, todayBd } from '../../../model/dates'
import type { VexoOpsQuestion, VexoOpsReport } from '../../../model/operator/vexo'
import { monthsOf } from '../../../model/periods'
import type { OuterCall } from '../../kernel/outer-call'
import type { Database } from '../../kernel/store/database'
import { enginesOf } from '../engine/model/models'
import { modelUsageOf } from '../settings/model-usage'
import { LONGEST_BY_DAY, stretchesOf } from '../settings/usage'
import type { ModelSum } from '../settings/usage-records'
import { searchesIn, searchesOfMonth } from '../web-search/searches'
import { ceilingOfAll, vexoPlatform } from './platform'
import { inTenDays } from './ten-days'

/**
 * Holds for companies and for people separately. The totals are taken before this cut, so they
 * also include whoever isn't listed.
 */
const MOST_LISTED = 200
const MOST_RECENT = 50

/** How the assistant is used in all companies or in one, from what `noteUse` gathered: no company is opened. */
export function useReport({ office, now }: OuterCall, question: VexoOpsQuestion): VexoOpsReport {
  const { db } = office.accounts
  const { from, to } = question
  // Null stands for all companies; 0 and what isn't a number end up there too.
  const company = Number(question.company) || null
  const today = todayBd(now)
  const platform = vexoPlatform(office)
  const all = db.all<{ id: string; name: string }>(
    "SELECT CAST(company AS TEXT) AS id, row ->> '$.name' AS name FROM outline ORDER BY name COLLATE NOCASE",
  )
  const names = new Map(all.map(({ id, name }) => [id, name]))
  const nameOf = (company: number) => names.get(String(company)) ?? ''
  const periods = periodsOf(from, to, today)
  // Only here are ten days merged. `overDays` has to get the plain periods, as it makes a date of
  // each, and "2026-12-1" would become "2026-12-1-".
  const used = usedMost(db, inTenDays(periods), company)

  return {
    models: office.settings.models.map(({ id, name, provider }) => ({ id, name, provider: provider.name })),
    month: { ...used.month, searches: searchesIn(db, { from, to, company }) },
    thisMonth: { usd: ceilingOfAll(office, today.slice(0, 7)).spent, searches: searchesOfMonth(db, today) },
    searchesWeb: Boolean(office.settings.webSearch),
    all,
    days: overDays(db, daysBetween(from, to) > LONGEST_BY_DAY ? periods : daysOf(from, to), company),
    byModel: modelUsageOf({
      ...{ now, engines: enginesOf(office), inUse: platform.model },
      // Neither this nor the next query narrows by company: models are compared over all of them,
      // even when the question names one.
      ofMonth: month => db.all<ModelSum>('SELECT * FROM vexo_model WHERE month = ?', month),
      ofDays: (from, to) =>
        db.all(
          `SELECT day, model, SUM(usd) AS usd FROM vexo_model
           WHERE month >= ? AND day BETWEEN ? AND ? GROUP BY day, model`,
          ...[monthLater(from, -1), from, to],
        ),
    }),
    companies: used.companies.map(({ company, usd, questions, people, errors }) => ({
      ...{ id: String(company), name: nameOf(company), usd, calls: questions, people, errors },
    })),
    people: used.people.map(({ company, person, usd, questions, calls, input, output }) => ({
      ...{ id: person, ...whoIs(db, company, person), company: nameOf(company) },
      ...{ usd, questions, calls, tokens: input + output },
    })),
    ...latest(db, { from, to, company, nameOf }),
    platform,
  }
}

/** Whole months, and single days on either side of them. */
const periodsOf = (from: string, to: string, today: string) =>
  stretchesOf(from, to, today).flatMap(({ span, period }) =>
    span === 'day' ? daysOf(period.from, period.to) : monthsOf(period.from, period.to),
  )

const FIGURES = ['usd', 'questions', 'calls', 'input', 'output', 'fallbacks', 'errors'] as const
/**
 * `TOTAL` gives 0 where no row matches, while `SUM` would give null, so a span without any use
 * still has figures.
 */
const SUMS = FIGURES.map(name => `TOTAL(${name}) AS ${name}`).join(', ')
/**
 * The periods go in as one JSON array, so the statement stays the same however many there are.
 */
const IN_PERIODS = 'period IN (SELECT value FROM json_each(?))'
/** Of one company, or of all for none: only the bare column is found by its index. */
const isOf = (company: number | null) => (company ? 'company = ?' : '? IS NULL')
const MOST_FIRST = `ORDER BY usd DESC, questions DESC LIMIT ${MOST_LISTED}`

type Used = Record<(typeof FIGURES)[number] | 'people' | 'company', number> & { of: string; person: string }

/** Who spent most, and all together. In one go, as each look at ten thousand companies takes its time. */
function usedMost(db: Database, periods: string[], company: number | null) {
  // The sums per person are made once and read three times. Parts of a union are matched by
  // position, so each must list its columns in the same order; a part with its own order and limit
  // has to be wrapped in a select. The last part has no grouping and so yields exactly one row,
  // even when nobody asked.
  const rows = db.all<Used>(
    `WITH used AS MATERIALIZED (
       SELECT company, person, ${SUMS} FROM vexo_sum WHERE ${IN_PERIODS} AND ${isOf(company)} GROUP BY company, person
     )
     SELECT * FROM (SELECT 'person' AS of, company, person, 1 AS people, ${FIGURES.join(', ')} FROM used ${MOST_FIRST})
     UNION ALL SELECT * FROM (SELECT 'company', company, '', COUNT(*), ${SUMS} FROM used GROUP BY company ${MOST_FIRST})
     UNION ALL SELECT 'all', COUNT(DISTINCT company), '', COUNT(*), ${SUMS} FROM used`,
    ...[JSON.stringify(periods), company],
  )
  // Takes off the row of totals, which has to be the last. Its `company` is no number of a company
  // but how many there were: two people of one company give `people` 2 and `companies` 1.
  const { of: _of, person: _person, company: companies, ...month } = rows.pop() as Used
  return {
    month: { ...month, companies },
    companies: rows.filter(({ of }) => of === 'company'),
    people: rows.filter(({ of }) => of === 'person'),
  }
}

/**
 * Months and days may be mixed: "2026-12" becomes 2026-12-01, while "2026-12-05" stays as it is
 * once cut to ten characters. For all companies `vexo_total` is read, which spares adding up
 * everybody in `vexo_sum`.
 */
const overDays = (db: Database, periods: string[], company: number | null) =>
  db.all<VexoOpsReport['days'][number]>(
    `SELECT substr(period || '-01', 1, 10) AS day, SUM(usd) AS usd, SUM(questions) AS calls, SUM(errors) AS errors
     FROM ${company ? 'vexo_sum' : 'vexo_total'} WHERE ${IN_PERIODS} ${company ? `AND ${isOf(company)}` : ''}
     GROUP BY period ORDER BY period`,
    ...[JSON.stringify(periods), ...(company ? [company] : [])],
  )

function whoIs(db: Database, company: number, person: string) {
  const known = db.get<{ name: string; role: Role }>(
    'SELECT name, role FROM vexo_person WHERE company = ? AND person = ?',
    ...[company, person],
  )
  // The figures outlive the person's row, so a missing one is expected here and no error.
  return { name: known?.name || ERASED, role: known?.role ?? 'member' }
}

const ERASED = 'Former colleague'

interface Span {
  from: string
  to: string
  company: number | null
  nameOf(company: number): string
}

/** Who asked last, never what; and which calls of models failed. */
function latest(db: Database, { from, to, company, nameOf }: Span) {
  const within = `WHERE ${isOf(company)} AND at >= ? AND at < ? ORDER BY at DESC LIMIT ${MOST_RECENT}`
  // `to` is included in full: for 31 December, everything before 1 January begins. The company is
  // passed even when null, as `isOf` has a placeholder in both cases.
  const span = [company, dayBegins(from), dayBegins(addDays(to, 1))]
  const asked = db.all<Omit<RecentQuestion, 'name'> & { company: number; person: string }>(
    `SELECT id, at, company, person, kind, usd, calls, ms FROM vexo_question ${within}`,
    ...span,
  )
  const failed = db.all<Omit<VexoOpsReport['errors'][number], 'company'> & { company: number }>(
    `SELECT at, company, model, kind, error FROM vexo_failure ${within}`,
    ...span,
  )
  // The person's id is taken out and the company's number replaced by its name, so neither leaves
  // with the rows.
  return {
    recent: asked.map(({ company, person, ...row }) => ({
      ...{ ...row, name: whoIs(db, company, person).name, company: nameOf(company) },
    })),
    errors: failed.map(row => ({ ...row, company: nameOf(row.company) })),
  }
}
