import { z } from 'zod'
import type { ReportMethods } from '../../../model/money/report-methods'
import { REPORTS, type ReportKind, type ReportParams } from '../../../model/money/reports'
import { EXPENSES_BY, type ExpensesBy, FRAMEWORKS, type Framework } from '../../../model/money/statements'
import { as, DAY, id, orNull, reason } from '../../kernel/arguments'
import { change, danger, type MethodsOf, read } from '../../kernel/method'
import { keysOf } from '../arguments'
import { checkMoney, withMoney } from '../rights'
import { folderMethods } from './folders/methods'
import { packMethods } from './packs/methods'
import { report } from './report'
import { reportPdf, reportWorkbook } from './report-files'
import { statementSettings } from './statements/settings'
import {
  approveStatements,
  publishVersion,
  renewVersion,
  shownVersion,
  versionsOf,
  withdrawVersion,
} from './versions'

const inMoney = { area: 'accounting', may: 'guest' } as const

const KIND = keysOf<ReportKind>(REPORTS)
const PARAMS = z.object({
  ...{ from: DAY.optional(), to: DAY.optional() },
  compare: z.enum(['none', 'prior', 'year']).optional(),
  by: z.enum(['total', 'month']).optional(),
}) satisfies z.ZodType<ReportParams>

export const reportMethods: MethodsOf<ReportMethods> = {
  ...packMethods,
  ...folderMethods,
  'acc.report.get': read({
    title: 'See a report',
    ...inMoney,
    takes: [as('kind', KIND), as('params', PARAMS)],
    run: withMoney('view', report),
  }),
  'acc.export.pdf': read({
    title: 'Download a report as PDF',
    ...inMoney,
    takes: [as('kind', KIND), as('params', PARAMS), orNull(id('version'))],
    prepare(call, asked) {
      checkMoney(call, 'admin')
      return reportPdf(call, ...asked)
    },
    run: ({ prepared }) => prepared,
  }),
  'acc.export.report': read({
    title: 'Download a report as a spreadsheet',
    ...inMoney,
    takes: [as('kind', KIND), as('params', PARAMS), orNull(id('version'))],
    run: withMoney('admin', reportWorkbook),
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

  'acc.snapshot.list': read({
    title: 'See saved versions of a report',
    ...inMoney,
    takes: [as('kind', KIND)],
    run: withMoney('view', (call, kind) => ({ items: versionsOf(call, kind) })),
  }),
  'acc.snapshot.get': read({
    title: 'Open a saved version of a report',
    ...inMoney,
    takes: [id('id')],
    run: withMoney('view', shownVersion),
  }),
  'acc.snapshot.publish': change({
    title: 'Save a version of a report',
    ...inMoney,
    takes: [as('kind', KIND), as('params', PARAMS)],
    run: withMoney('admin', (call, kind, params) => ({
      provisional: Boolean(publishVersion(call, kind, params).report.stamp),
    })),
  }),
  'acc.snapshot.regenerate': change({
    title: 'Update a saved version with new figures',
    ...inMoney,
    takes: [id('id')],
    run: withMoney('admin', renewVersion),
  }),
  'acc.snapshot.void': change({
    title: 'Withdraw a saved version',
    ...inMoney,
    takes: [id('id'), reason('reason', 300)],
    run: withMoney('admin', withdrawVersion),
  }),
  'acc.statements.final': danger({
    title: 'Mark financial statements final',
    ...inMoney,
    takes: [id('id')],
    run: withMoney('admin', approveStatements),
  }),
}
