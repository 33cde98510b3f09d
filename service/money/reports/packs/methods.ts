/*
 * Offers report packs as three read methods: one returns the pack as data, the others give the
 * same pack as a PDF or a spreadsheet. All three take a kind from the keys of PACKS and optional
 * day bounds. Seeing a pack takes SEES_MONEY, while both downloads take FINANCE.
 */
import { z } from 'zod'
import { PACKS, type PackKind, type PackMethods, type PackParams } from '../../../../model/money/packs'
import { FINANCE, SEES_MONEY } from '../../../../model/money/rights'
import { as, DAY } from '../../../kernel/arguments'
import { type MethodsOf, read } from '../../../kernel/method'
import { keysOf } from '../../arguments'
import { printedPdf, printedWorkbook } from '../printed-files'
import { reportPack } from './pack'
import { printedPack } from './pack-files'

const KIND = keysOf<PackKind>(PACKS)
const PARAMS = z.object({ from: DAY.optional(), to: DAY.optional() }) satisfies z.ZodType<PackParams>

export const packMethods: MethodsOf<PackMethods> = {
  'acc.pack.get': read({
    title: 'See a report pack',
    may: SEES_MONEY,
    takes: [as('kind', KIND), as('params', PARAMS)],
    run: reportPack,
  }),
  'acc.pack.pdf': read({
    title: 'Download a report pack as PDF',
    may: FINANCE,
    takes: [as('kind', KIND), as('params', PARAMS)],
    // Drawing a PDF is asynchronous, so it happens here and run merely hands over the result; the
    // workbook is built synchronously and needs no such step.
    prepare(call, asked) {
      return printedPdf(call, printedPack(call, ...asked))
    },
    run: ({ prepared }) => prepared,
  }),
  'acc.pack.xlsx': read({
    title: 'Download a report pack as a spreadsheet',
    may: FINANCE,
    takes: [as('kind', KIND), as('params', PARAMS)],
    run: (call, kind, params) => printedWorkbook(printedPack(call, kind, params)),
  }),
}
