import { z } from 'zod'
import { PACKS, type PackKind, type PackMethods, type PackParams } from '../../../../model/money/packs'
import { as, DAY } from '../../../kernel/arguments'
import { type MethodsOf, read } from '../../../kernel/method'
import { keysOf } from '../../arguments'
import { checkMoney, withMoney } from '../../rights'
import { printedPdf, printedWorkbook } from '../printed-files'
import { reportPack } from './pack'
import { printedPack } from './pack-files'

const inMoney = { area: 'accounting', may: 'guest' } as const

const KIND = keysOf<PackKind>(PACKS)
const PARAMS = z.object({ from: DAY.optional(), to: DAY.optional() }) satisfies z.ZodType<PackParams>

export const packMethods: MethodsOf<PackMethods> = {
  'acc.pack.get': read({
    title: 'See a report pack',
    ...inMoney,
    takes: [as('kind', KIND), as('params', PARAMS)],
    run: withMoney('view', reportPack),
  }),
  'acc.pack.pdf': read({
    title: 'Download a report pack as PDF',
    ...inMoney,
    takes: [as('kind', KIND), as('params', PARAMS)],
    prepare(call, asked) {
      checkMoney(call, 'admin')
      return printedPdf(call, printedPack(call, ...asked))
    },
    run: ({ prepared }) => prepared,
  }),
  'acc.pack.xlsx': read({
    title: 'Download a report pack as a spreadsheet',
    ...inMoney,
    takes: [as('kind', KIND), as('params', PARAMS)],
    run: withMoney('admin', (call, kind, params) => printedWorkbook(printedPack(call, kind, params))),
  }),
}
