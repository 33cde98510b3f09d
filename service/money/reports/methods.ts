import { z } from 'zod'
import type { ReportMethods } from '../../../model/money/report-methods'
import { REPORTS, type ReportKind, type ReportParams } from '../../../model/money/reports'
import { EXPENSES_BY, type ExpensesBy, FRAMEWORKS, type Framework } from '../../../model/money/statements'
import { as, DAY } from '../../kernel/arguments'
import { change, type MethodsOf, read } from '../../kernel/method'
import { keysOf } from '../arguments'
import { checkMoney, withMoney } from '../rights'
import { report } from './report'
import { reportPdf, reportWorkbook } from './report-files'
import { statementSettings } from './statements/settings'

const inMoney = { area: 'accounting', may: 'guest' } as const

const KIND = keysOf<ReportKind>(REPORTS)
const PARAMS = z.object({
  ...{ from: DAY.optional(), to: DAY.optional() },
  compare: z.enum(['none', 'prior', 'year']).optional(),
  by: z.enum(['total', 'month']).optional(),
}) satisfies z.ZodType<ReportParams>

export const reportMethods: MethodsOf<ReportMethods> = {
  'acc.report.get': read({
    title: 'See a report',
    ...inMoney,
    takes: [as('kind', KIND), as('params', PARAMS)],
    run: withMoney('view', report),
  }),
  'acc.export.pdf': read({
    title: 'Download a report as PDF',
    ...inMoney,
    takes: [as('kind', KIND), as('params', PARAMS)],
    prepare(call, [kind, params]) {
      checkMoney(call, 'admin')
      return reportPdf(call, report(call, kind, params))
    },
    run: ({ prepared }) => prepared,
  }),
  'acc.export.report': read({
    title: 'Download a report as a spreadsheet',
    ...inMoney,
    takes: [as('kind', KIND), as('params', PARAMS)],
    run: withMoney('admin', (call, kind, params) => reportWorkbook(call, report(call, kind, params))),
  }),
  'acc.statements.settings': change({
    title: 'Choose how financial statements are drawn',
    ...inMoney,
    takes: [
      as(
        'change',
        z.object({
          framework: keysOf<Framework>(FRAMEWORKS).optional(),
          expenses_by: keysOf<ExpensesBy>(EXPENSES_BY).optional(),
        }),
      ),
    ],
    run: withMoney('admin', (call, settings) => statementSettings.save(call, settings)),
  }),
}
