import type { Role } from '../../../model/access'
import type { RecentQuestion } from '../../../model/assistant/settings'
import { addDays, dayBegins, daysBetween, daysOf, monthLater, todayBd } from '../../../model/dates'
import { sumOf } from '../../../model/numbers'
import type { VexoOpsQuestion, VexoOpsReport } from '../../../model/operator/vexo'
import { monthsOf } from '../../../model/periods'
import type { OuterCall } from '../../kernel/outer-call'
import { enginesOf } from '../engine/models'
import { modelUsageOf } from '../settings/model-usage'
import { LONGEST_BY_DAY, stretchesOf } from '../settings/usage'
import type { ModelSum } from '../settings/usage-records'
import { ceilingOfAll, vexoPlatform } from './platform'

const MOST_LISTED = 200
const MOST_RECENT = 50

/** How the assistant is used in all companies or in one, from what `noteUse` gathered: no company is opened. */
export function useReport({ office, now }: OuterCall, question: VexoOpsQuestion): VexoOpsReport {
  const { db } = office.accounts
  const { from, to } = question
  const company = Number(question.company) || null
  const today = todayBd(now)
  const platform = vexoPlatform(office)
  const all = db.all<{ id: string; name: string }>(
    "SELECT CAST(company AS TEXT) AS id, row ->> '$.name' AS name FROM outline ORDER BY name COLLATE NOCASE",
  )
  const names = new Map(all.map(({ id, name }) => [id, name]))
  const nameOf = (company: number) => names.get(String(company)) ?? ''
  const periods = periodsOf(from, to, today)
  const used = db.all<Used>(
    `SELECT company, COUNT(DISTINCT person) AS people, ${SUMS} FROM vexo_sum
     WHERE ${AMONG} GROUP BY company ORDER BY usd DESC, questions DESC`,
    ...[JSON.stringify(periods), company],
  )
  const total = (field: keyof Used) => sumOf(used, row => row[field])
  const shownDays = daysBetween(from, to) > LONGEST_BY_DAY ? periods : daysOf(from, to)
  const span = [company, dayBegins(from), dayBegins(addDays(to, 1)), MOST_RECENT]

  return {
    models: office.settings.models.map(({ id, name, provider }) => ({ id, name, provider: provider.name })),
    month: {
      ...{ usd: total('usd'), questions: total('questions'), calls: total('calls') },
      ...{ companies: used.length, people: total('people'), input: total('input'), output: total('output') },
      ...{ fallbacks: total('fallbacks'), errors: total('errors') },
    },
    thisMonth: { usd: ceilingOfAll(office, today.slice(0, 7)).spent },
    all,
    days: db.all(
      `SELECT substr(period || '-01', 1, 10) AS day, SUM(usd) AS usd, SUM(questions) AS calls, SUM(errors) AS errors
       FROM ${company ? 'vexo_sum' : 'vexo_total'} WHERE ${company ? AMONG : IN_PERIODS} GROUP BY period ORDER BY period`,
      ...[JSON.stringify(shownDays), ...(company ? [company] : [])],
    ),
    byModel: modelUsageOf({
      ...{ now, engines: enginesOf(office), inUse: platform.model },
      ofMonth: month => db.all<ModelSum>('SELECT * FROM vexo_model WHERE month = ?', month),
      ofDays: (from, to) =>
        db.all(
          'SELECT day, model, SUM(usd) AS usd FROM vexo_model WHERE month >= ? AND day BETWEEN ? AND ? GROUP BY day, model',
          ...[monthLater(from, -1), from, to],
        ),
    }),
    companies: used.slice(0, MOST_LISTED).map(({ company, usd, questions, people, errors }) => ({
      ...{ id: String(company), name: nameOf(company), usd, calls: questions, people, errors },
    })),
    people: db
      .all<Person>(
        `SELECT most.*, name, role FROM (
           SELECT company, person, ${SUMS} FROM vexo_sum WHERE ${AMONG}
           GROUP BY company, person ORDER BY usd DESC, questions DESC LIMIT ${MOST_LISTED}
         ) AS most LEFT JOIN vexo_person USING (company, person)`,
        ...[JSON.stringify(periods), company],
      )
      .map(({ company, person, name, role, usd, questions, calls, input, output }) => ({
        ...{ id: person, name: name || ERASED, company: nameOf(company), role },
        ...{ usd, questions, calls, tokens: input + output },
      })),
    recent: db
      .all<Omit<RecentQuestion, 'company'> & { company: number }>(
        `SELECT id, at, name, company, kind, usd, calls, ms
         FROM vexo_question LEFT JOIN vexo_person USING (company, person)
         WHERE company = COALESCE(?, company) AND at >= ? AND at < ? ORDER BY at DESC LIMIT ?`,
        ...span,
      )
      .map(row => ({ ...row, name: row.name || ERASED, company: nameOf(row.company) })),
    errors: db
      .all<{ at: string; company: number; model: string; kind: string; error: string }>(
        `SELECT at, company, model, kind, error FROM vexo_failure
         WHERE company = COALESCE(?, company) AND at >= ? AND at < ? ORDER BY at DESC LIMIT ?`,
        ...span,
      )
      .map(row => ({ ...row, company: nameOf(row.company) })),
    platform,
  }
}

const ERASED = 'Former colleague'

const FIGURES = ['usd', 'questions', 'calls', 'input', 'output', 'fallbacks', 'errors'] as const
const SUMS = FIGURES.map(name => `SUM(${name}) AS ${name}`).join(', ')
const IN_PERIODS = 'period IN (SELECT value FROM json_each(?))'
const AMONG = `${IN_PERIODS} AND company = COALESCE(?, company)`

type Figures = Record<(typeof FIGURES)[number], number>
type Used = Figures & { company: number; people: number }
type Person = Figures & { company: number; person: string; name: string | null; role: Role }

/** Whole months, and single days on either side of them. */
const periodsOf = (from: string, to: string, today: string) =>
  stretchesOf(from, to, today).flatMap(({ span, period }) =>
    span === 'day' ? daysOf(period.from, period.to) : monthsOf(period.from, period.to),
  )
