/*
 * Binds the names of the bank calls, from importing a statement to sorting its lines, keeping
 * rules and expecting payments, to the functions that do the work. An entry gives a title, the
 * right it asks for, the parsers of its arguments and a `run`. Where a file has to be read or
 * descriptions have to be interpreted first, `prepare` awaits that and `run` finds the outcome in
 * `call.prepared`. The schemas ahead of the table limit the shape and size of what a caller sends;
 * whether an id exists or a change makes sense is left to the functions behind it.
 */
import { z } from 'zod'
import { AMOUNT_SIGNS, DATE_FORMATS, type StatementLayout } from '../../../model/money/bank-layout'
import type { BankMethods } from '../../../model/money/bank-methods'
import type { NewOpenItem } from '../../../model/money/bank-review'
import type { NewRule } from '../../../model/money/bank-rule'
import type { RowFix, StatementUpload } from '../../../model/money/bank-statement'
import { FINANCE, OWNS_MONEY, RECORDS_MONEY, SEES_MONEY } from '../../../model/money/rights'
import { as, DAY, day, file, flag, id, listOf, PAGE, reason, text } from '../../kernel/arguments'
import { contentOf, MB, receiveFile, sentContent } from '../../kernel/files/receive-file'
import { change, danger, type MethodsOf, read } from '../../kernel/method'
import { refuse } from '../../kernel/refusal'
import { AMOUNT, DECISION, SIGNED, VAT } from '../arguments'
import { undoTwin } from '../owners/book-shares'
import { decideLine } from './decide'
import { doneLines, leftOutLines } from './done-lines'
import { checkPlace, importStatement, previewStatement, readStatement } from './import-statement'
import { discardStatement, excludeRow, fixRow, statementImport, typeBalances } from './kept-aside'
import { letReadDescriptions, letReadPages, readingSettings } from './model-reading'
import { expectedPayments, expectPayment, seenItem, stopExpecting } from './open-items'
import { addPartyKey } from './party-keys'
import { linesToSort, reviewInbox, sortWays } from './review'
import { createRule, ruleHistory, saveRule, setRuleActive, setRuleAuto, sortingRules } from './rules'
import { keepReadings, readDescriptions } from './suggest-with-model'
import { statementProgress } from './take-in-lines'
import { excludeLine, putLineBack, undoLines } from './undo-lines'
import { uploadedStatements, withdrawStatement } from './uploads'

/**
 * Preview and upload share this limit. The refusal in the preview spells out "10 MB", so both have
 * to change together.
 */
const MOST = 10 * MB
const TITLE = z.string().max(300).optional()
/**
 * Columns are named by their titles in the file, not by position, and a title may be missing
 * because no statement needs all of them. `headerRow` may be 0, unlike ROW, which begins at 1.
 * `satisfies` makes the compiler complain when the schema and StatementLayout drift apart, yet
 * keeps the narrower type of the schema.
 */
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
  sign: z.enum(AMOUNT_SIGNS),
}) satisfies z.ZodType<StatementLayout>

/**
 * Both parts of `profile` are optional, so `profile: {}` passes; the PDF test uploads that way,
 * while a table is sent with the `spec` its preview guessed.
 */
const UPLOAD = z.object({
  place_id: z.string().min(1, 'Pick the account.').max(80),
  profile: z.object({ id: z.string().max(80).optional(), spec: LAYOUT.optional() }),
  replaces: z.string().max(80).optional(),
  ...{ catch_up: z.boolean().optional(), ai: z.boolean().optional() },
}) satisfies z.ZodType<StatementUpload>

/**
 * Rows are counted from 1 here, so 0 is refused before any function sees it.
 */
const ROW = z.number().int().min(1).max(100_000)
/**
 * The form that removes a row is tried first, and zod drops keys a form doesn't know: `{ n: 4,
 * remove: true, date: '…' }` arrives as `{ n: 4, remove: true }`. Without `remove`, the date, the
 * amount, the balance and the description all have to be there, and `insert: true` tells a new row
 * from a corrected one.
 */
const FIX = z.union([
  z.object({ n: ROW, remove: z.literal(true) }),
  z.object({
    ...{ n: ROW, insert: z.literal(true).optional(), date: DAY, amount_p: SIGNED, balance_p: SIGNED },
    description: z.string().trim().max(500),
  }),
]) as z.ZodType<RowFix>

/**
 * Limits the length and nothing else, so an empty string passes. Whether there is such an account
 * is for the function to check, as expectPayment does with `accountOf`.
 */
const ID = z.string().max(80)
/**
 * Create and save share this schema, so a rule can't be changed into a shape that couldn't have
 * been made. The name is trimmed before it is measured: 80 letters with spaces around them still
 * pass.
 */
const RULE = z.object({
  ...{ name: z.string().trim().max(80), dir: z.enum(['in', 'out']), account_id: ID, vat_bp: VAT },
  words: z.array(z.string().max(60)).max(12),
}) satisfies z.ZodType<NewRule>

/**
 * `expected_on` is a day or an empty string, so a payment can be expected without a date. A label
 * that is empty after trimming passes here and is refused by expectPayment, which wants two
 * characters.
 */
const ITEM = z.object({
  ...{ dir: z.enum(['in', 'out']), amount_p: AMOUNT, account_id: ID, vat_bp: VAT },
  ...{ label: z.string().trim().max(160), ref: z.string().trim().max(60) },
  expected_on: DAY.or(z.literal('')),
}) satisfies z.ZodType<NewOpenItem>

/**
 * `run` gets the call and then the parsed arguments in the order of `takes`. Functions such as
 * fixRow are passed as they are, so reordering `takes` means reordering their parameters too.
 */
export const bankMethods: MethodsOf<BankMethods> = {
  'acc.import.preview': read({
    title: 'See how a statement would be read',
    may: RECORDS_MONEY,
    takes: [file('file')],
    // Arguments come as one array here, while `run` gets them spread out. Size is checked before
    // anything is parsed: a file of exactly MOST bytes passes, and one of 7 bytes is refused as
    // empty just like one of 0.
    async prepare(call, [{ name, b64 }]) {
      const { bytes } = await sentContent(call, b64)
      if (bytes.length > MOST) refuse('That file is over 10 MB.')
      if (bytes.length < 8) refuse('This file is empty.')
      return previewStatement(call, bytes, name)
    },
    // The preview is complete once `prepare` ends, so nothing is left but to return it.
    run: call => call.prepared,
  }),
  'acc.import.upload': change({
    title: 'Import a statement',
    may: RECORDS_MONEY,
    takes: [as('upload', UPLOAD), file('file')],
    // The place is checked first, so a refusal there ends the call before the file is received.
    // Reading comes last because it needs the content and the name of the received file.
    async prepare(call, [upload, sent]) {
      checkPlace(call, upload.place_id)
      const received = await receiveFile(call, sent, { most: MOST })
      const content = await contentOf(call.company, received)
      return { received, read: await readStatement(call, content, received.name, upload) }
    },
    // Takes the file as `prepare` received and read it; the raw `file` argument, which would come
    // after `upload`, is left unused.
    run: (call, upload) => importStatement(call, upload, call.prepared.received, call.prepared.read),
  }),
  'acc.import.get': read({
    title: 'Open a statement',
    may: RECORDS_MONEY,
    takes: [id('id')],
    run: statementImport,
  }),
  'acc.import.progress': read({
    title: 'See how far a statement has come in',
    may: RECORDS_MONEY,
    takes: [id('id')],
    run: statementProgress,
  }),
  'acc.import.fixRow': change({
    title: 'Correct a row read from a PDF',
    may: RECORDS_MONEY,
    takes: [id('id'), as('fix', FIX)],
    run: fixRow,
  }),
  'acc.import.typed': change({
    title: 'Type the balances of a statement',
    may: RECORDS_MONEY,
    takes: [
      id('id'),
      as('balances', z.object({ opening_p: SIGNED.nullable(), closing_p: SIGNED.nullable() })),
    ],
    run: typeBalances,
  }),
  'acc.import.exclude': change({
    title: 'Leave a row of a statement out',
    may: FINANCE,
    takes: [
      id('id'),
      as(
        'left',
        z.object({ row: ROW, reason: z.string().trim().min(4, 'Say in a few words why.').max(300) }),
      ),
    ],
    run: excludeRow,
  }),
  'acc.import.discard': change({
    title: 'Discard a statement that is kept aside',
    may: RECORDS_MONEY,
    takes: [id('id')],
    run: discardStatement,
  }),
  'acc.import.list': read({
    title: 'See uploaded statements',
    may: RECORDS_MONEY,
    takes: [as('asked', z.object(PAGE))],
    run: uploadedStatements,
  }),
  'acc.import.withdraw': danger({
    title: 'Take a statement back',
    may: FINANCE,
    takes: [id('id'), reason('reason', 300)],
    run: withdrawStatement,
  }),

  'acc.review.inbox': read({
    title: 'See bank lines that wait to be sorted',
    may: RECORDS_MONEY,
    takes: [as('only', z.enum(['all', 'suggested', 'unsorted']))],
    run: reviewInbox,
  }),
  'acc.review.waiting': read({
    title: 'See what some days lack until their bank lines are sorted',
    may: SEES_MONEY,
    takes: [day('from'), day('to')],
    run: linesToSort,
  }),
  'acc.suggest.categorise': change({
    title: 'Let Vexo suggest what bank lines are',
    may: RECORDS_MONEY,
    takes: [listOf(id('ids'), 50)],
    // Reading may wait for a model, so it happens before `run`. An answer that can't be understood
    // fails the whole call, and keepReadings is then never reached.
    prepare: (call, [ids]) => readDescriptions(call, ids),
    run: call => keepReadings(call, call.prepared),
  }),
  'acc.bank.options': read({
    title: 'See what a bank line can be',
    may: RECORDS_MONEY,
    takes: [id('id')],
    run: sortWays,
  }),
  'acc.bank.decide': change({
    title: 'Sort a bank line',
    may: RECORDS_MONEY,
    takes: [
      id('id'),
      as('decision', DECISION),
      as('more', z.object({ new: z.boolean().optional(), always: z.boolean().optional() })),
    ],
    run: (call, line, decision, more) => decideLine(call, line, decision, more),
  }),
  'acc.bank.exclude': change({
    title: 'Leave a bank line out of the books',
    may: FINANCE,
    takes: [id('id'), reason('reason', 300)],
    run: excludeLine,
  }),
  'acc.bank.unexclude': change({
    title: 'Put a left-out bank line back in To review',
    may: FINANCE,
    takes: [id('id'), reason('reason', 300)],
    run: putLineBack,
  }),
  'acc.bank.list': read({
    title: 'See bank lines that were left out',
    may: SEES_MONEY,
    takes: [as('asked', z.object(PAGE))],
    run: leftOutLines,
  }),
  'acc.done.list': read({
    title: 'See how bank lines were sorted',
    may: SEES_MONEY,
    takes: [as('how', z.enum(['', 't1', 't2', 'rule', 'hand'])), as('asked', z.object(PAGE))],
    run: doneLines,
  }),
  'acc.done.undo': change({
    title: 'Undo how bank lines were sorted',
    may: RECORDS_MONEY,
    takes: [listOf(id('ids'), 500), reason('reason', 300)],
    run: undoLines,
  }),

  'acc.journal.undo': change({
    title: 'Undo a journal for shares that are counted twice',
    may: FINANCE,
    takes: [id('id'), reason('reason', 300)],
    run: undoTwin,
  }),

  'acc.ai.get': read({
    title: 'See what Vexo may read for the books',
    may: SEES_MONEY,
    takes: [],
    run: readingSettings,
  }),
  'acc.ai.set': change({
    title: 'Let Vexo read bank descriptions',
    may: OWNS_MONEY,
    takes: [flag('descriptions')],
    run: letReadDescriptions,
  }),
  'acc.ai.pages': change({
    title: 'Let Vexo read scanned statements',
    may: OWNS_MONEY,
    takes: [flag('pages')],
    run: letReadPages,
  }),

  'acc.rule.list': read({
    title: 'See sorting rules',
    may: SEES_MONEY,
    takes: [],
    run: call => ({ items: sortingRules(call) }),
  }),
  'acc.rule.get': read({
    title: 'See the history of a sorting rule',
    may: SEES_MONEY,
    takes: [id('id')],
    run: (call, rule) => ({ log: ruleHistory(call, rule) }),
  }),
  'acc.rule.create': change({
    title: 'Make a sorting rule',
    may: RECORDS_MONEY,
    takes: [as('rule', RULE)],
    run: createRule,
  }),
  'acc.rule.save': change({
    title: 'Change a sorting rule',
    may: RECORDS_MONEY,
    takes: [id('id'), as('rule', RULE)],
    run: saveRule,
  }),
  'acc.rule.pause': change({
    title: 'Pause or resume a sorting rule',
    may: RECORDS_MONEY,
    takes: [id('id'), flag('pause')],
    // The caller says whether to pause, the function wants to know whether the rule is active,
    // hence the `!`: `pause: true` becomes `false`.
    run: (call, rule, pause) => setRuleActive(call, rule, !pause),
  }),
  'acc.rule.autopost': change({
    title: 'Let a sorting rule record lines by itself',
    may: FINANCE,
    takes: [id('id'), flag('on')],
    run: setRuleAuto,
  }),

  'acc.openitems.list': read({
    title: 'See expected payments',
    may: SEES_MONEY,
    takes: [],
    // Open payments go out in the form of seenItem, whose `key` is what 'acc.openitem.cancel'
    // takes back.
    run: call => ({ items: expectedPayments(call).map(seenItem) }),
  }),
  'acc.openitem.add': change({
    title: 'Expect a payment',
    may: RECORDS_MONEY,
    takes: [as('item', ITEM)],
    run: expectPayment,
  }),
  'acc.openitem.cancel': change({
    title: 'Stop expecting a payment',
    may: RECORDS_MONEY,
    takes: [id('key')],
    run: stopExpecting,
  }),
  'acc.party.keyAdd': change({
    title: 'Add the account number of a contact',
    may: FINANCE,
    takes: [id('id'), text('number', 60)],
    run: addPartyKey,
  }),
}
