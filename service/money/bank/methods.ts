import { z } from 'zod'
import { AMOUNT_SIGNS, DATE_FORMATS, type StatementLayout } from '../../../model/money/bank-layout'
import type { BankMethods } from '../../../model/money/bank-methods'
import type { RowFix, StatementUpload } from '../../../model/money/bank-statement'
import { as, DAY, file, id, PAGE, reason } from '../../kernel/arguments'
import { contentOf, MB, receiveFile, sentContent } from '../../kernel/files/receive-file'
import { change, danger, type MethodsOf, read } from '../../kernel/method'
import { refuse } from '../../kernel/refusal'
import { SIGNED } from '../arguments'
import { checkMoney, withMoney } from '../rights'
import { checkPlace, importStatement, previewStatement, readStatement } from './import-statement'
import { discardStatement, excludeRow, fixRow, statementImport, typeBalances } from './kept-aside'
import { uploadedStatements, withdrawStatement } from './uploads'

const inMoney = { area: 'accounting', may: 'guest' } as const

const MOST = 10 * MB
const TITLE = z.string().max(300).optional()
const LAYOUT = z.object({
  name: z.string().trim().max(80),
  headerRow: z.number().int().min(0).max(50_000),
  columns: z.object({
    description: z.array(z.string().max(300)).max(5).optional(),
    ...{
      date: TITLE,
      ref: TITLE,
      signed: TITLE,
      money_out: TITLE,
      money_in: TITLE,
      drcr: TITLE,
      running: TITLE,
    },
  }),
  dateFormat: z.enum(DATE_FORMATS),
  sign: z.enum(Object.keys(AMOUNT_SIGNS) as [keyof typeof AMOUNT_SIGNS]),
}) satisfies z.ZodType<StatementLayout>

const UPLOAD = z.object({
  place_id: z.string().min(1, 'Pick the account.').max(80),
  profile: z.object({ id: z.string().max(80).optional(), spec: LAYOUT.optional() }),
  replaces: z.string().max(80).optional(),
}) satisfies z.ZodType<StatementUpload>

const ROW = z.number().int().min(1).max(100_000)
const FIX = z.union([
  z.object({ n: ROW, remove: z.literal(true) }),
  z.object({
    ...{ n: ROW, insert: z.literal(true).optional(), date: DAY, amount_p: SIGNED, balance_p: SIGNED },
    description: z.string().trim().max(500),
  }),
]) as z.ZodType<RowFix>

export const bankMethods: MethodsOf<BankMethods> = {
  'acc.import.preview': read({
    title: 'See how a statement would be read',
    ...inMoney,
    takes: [file('file')],
    async prepare(call, [{ name, b64 }]) {
      checkMoney(call, 'lead')
      const { bytes } = await sentContent(call, b64)
      if (bytes.length > MOST) refuse('That file is over 10 MB.')
      if (bytes.length < 8) refuse('This file is empty.')
      return previewStatement(call, bytes, name)
    },
    run: withMoney('lead', call => call.prepared),
  }),
  'acc.import.upload': change({
    title: 'Import a statement',
    ...inMoney,
    takes: [as('upload', UPLOAD), file('file')],
    async prepare(call, [{ place_id, profile }, sent]) {
      checkMoney(call, 'lead')
      checkPlace(call, place_id)
      const received = await receiveFile(call, sent, { most: MOST })
      const content = await contentOf(call.company, received)
      return { received, read: await readStatement(call, content, received.name, profile) }
    },
    run: withMoney('lead', (call, upload) =>
      importStatement(call, upload, call.prepared.received, call.prepared.read),
    ),
  }),
  'acc.import.get': read({
    title: 'Open a statement',
    ...inMoney,
    takes: [id('id')],
    run: withMoney('lead', statementImport),
  }),
  'acc.import.fixRow': change({
    title: 'Correct a row read from a PDF',
    ...inMoney,
    takes: [id('id'), as('fix', FIX)],
    run: withMoney('lead', fixRow),
  }),
  'acc.import.typed': change({
    title: 'Type the balances of a statement',
    ...inMoney,
    takes: [
      id('id'),
      as('balances', z.object({ opening_p: SIGNED.nullable(), closing_p: SIGNED.nullable() })),
    ],
    run: withMoney('lead', typeBalances),
  }),
  'acc.import.exclude': change({
    title: 'Leave a row of a statement out',
    ...inMoney,
    takes: [
      id('id'),
      as(
        'left',
        z.object({ row: ROW, reason: z.string().trim().min(4, 'Say in a few words why.').max(300) }),
      ),
    ],
    run: withMoney('admin', excludeRow),
  }),
  'acc.import.discard': change({
    title: 'Discard a statement that is kept aside',
    ...inMoney,
    takes: [id('id')],
    run: withMoney('lead', discardStatement),
  }),
  'acc.import.list': read({
    title: 'See uploaded statements',
    ...inMoney,
    takes: [as('asked', z.object(PAGE))],
    run: withMoney('lead', uploadedStatements),
  }),
  'acc.import.withdraw': danger({
    title: 'Take a statement back',
    ...inMoney,
    takes: [id('id'), reason('reason', 300)],
    run: withMoney('admin', withdrawStatement),
  }),
}
