/*
 * Declares the calls on reports: seeing one, exporting it, choosing how statements are drawn, and
 * saving, renewing, withdrawing or finalising versions. Arguments are checked by the schemas here
 * before a handler gets them, and the work is done in the modules it hands over to. Seeing reports
 * and versions takes a wider right than exporting or changing anything.
 */
import { z } from 'zod'
import type { ReportMethods } from '../../../model/money/report-methods'
import { REPORTS, type ReportKind, type ReportParams } from '../../../model/money/reports'
import { FINANCE, SEES_MONEY } from '../../../model/money/rights'
import { EXPENSES_BY, type ExpensesBy, FRAMEWORKS, type Framework } from '../../../model/money/statements'
import { as, DAY, id, orNull, reason } from '../../kernel/arguments'
import { change, danger, type MethodsOf, read } from '../../kernel/method'
import { keysOf } from '../arguments'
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

/**
 * Taken from the keys of the list of reports, so a report added there is accepted here as well.
 */
const KIND = keysOf<ReportKind>(REPORTS)
/**
 * Each part may be left out. The check against the report's own type fails to compile if the two
 * stop fitting together.
 */
const PARAMS = z.object({
  ...{ from: DAY.optional(), to: DAY.optional() },
  compare: z.enum(['none', 'prior', 'year']).optional(),
  by: z.enum(['total', 'month']).optional(),
}) satisfies z.ZodType<ReportParams>

/**
 * The calls on packs and folders are spread in first, so a call of the same name further down
 * would replace theirs.
 */
export const reportMethods: MethodsOf<ReportMethods> = {
  ...packMethods,
  ...folderMethods,
  'acc.report.get': read({
    title: 'See a report',
    may: SEES_MONEY,
    takes: [as('kind', KIND), as('params', PARAMS)],
    run: report,
  }),
  'acc.export.pdf': read({
    title: 'Download a report as PDF',
    may: FINANCE,
    takes: [as('kind', KIND), as('params', PARAMS), orNull(id('version'))],
    // Drawing the PDF is done in this earlier step, with the same checked arguments that run would
    // get.
    prepare(call, asked) {
      return reportPdf(call, ...asked)
    },
    // Nothing is left but to hand over what the step before made.
    run: ({ prepared }) => prepared,
  }),
  'acc.export.report': read({
    title: 'Download a report as a spreadsheet',
    may: FINANCE,
    takes: [as('kind', KIND), as('params', PARAMS), orNull(id('version'))],
    run: reportWorkbook,
  }),
  'acc.statements.settings': change({
    title: 'Choose how financial statements are drawn',
    may: FINANCE,
    takes: [
      as(
        'change',
        z.object({
          framework: keysOf<Framework>(FRAMEWORKS).optional(),
          expenses_by: keysOf<ExpensesBy>(EXPENSES_BY).optional(),
        }),
      ),
    ],
    run: (call, settings) => statementSettings.save(call, settings),
  }),

  'acc.snapshot.list': read({
    title: 'See saved versions of a report',
    may: SEES_MONEY,
    takes: [as('kind', KIND)],
    // Wrapped in an object, as the other lists are, with the versions under items.
    run: (call, kind) => ({ items: versionsOf(call, kind) }),
  }),
  'acc.snapshot.get': read({
    title: 'Open a saved version of a report',
    may: SEES_MONEY,
    takes: [id('id')],
    run: shownVersion,
  }),
  'acc.snapshot.publish': change({
    title: 'Save a version of a report',
    may: FINANCE,
    takes: [as('kind', KIND), as('params', PARAMS)],
    // Answers only whether the saved report bears a stamp, which marks it provisional, and not
    // with the report itself.
    run: (call, kind, params) => ({
      provisional: Boolean(publishVersion(call, kind, params).report.stamp),
    }),
  }),
  'acc.snapshot.regenerate': change({
    title: 'Update a saved version with new figures',
    may: FINANCE,
    takes: [id('id')],
    run: renewVersion,
  }),
  'acc.snapshot.void': change({
    title: 'Withdraw a saved version',
    may: FINANCE,
    takes: [id('id'), reason('reason', 300)],
    run: withdrawVersion,
  }),
  'acc.statements.final': danger({
    title: 'Mark financial statements final',
    may: FINANCE,
    takes: [id('id')],
    run: approveStatements,
  }),
}
