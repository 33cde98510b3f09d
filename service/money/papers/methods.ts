/*
 * Binds the calls about papers in Money to the functions that answer them, each with the right it
 * needs and the shape of its arguments. What `takes` lists is handed on in that order to `prepare`
 * and `run`. Slow work such as receiving or reading a file belongs in `prepare`, and `run` finds
 * its result in `call.prepared`.
 */
import { z } from 'zod'
import { ACCESS_OF_DOCUMENTS } from '../../../model/documents/hub'
import type { PaperMethods } from '../../../model/money/paper-methods'
import { isDrafted, PAPER_USES, type PaperUse, type RecordLink } from '../../../model/money/papers'
import { RECORDS_MONEY, SEES_MONEY } from '../../../model/money/rights'
import { contentsOf, noteRead, seenDocument } from '../../documents'
import { as, id, listOf, MONTH, optional, reason, text } from '../../kernel/arguments'
import { MB, receiveFile } from '../../kernel/files/receive-file'
import { change, type MethodsOf, read } from '../../kernel/method'
import { ID, keysOf, PAPER } from '../arguments'
import { landedPapers } from './landed-papers'
import { askForPaper, missingPapers } from './missing-papers'
import { paperInMoney } from './paper-in-money'
import { paperRoute } from './paper-route'
import { readPaper } from './read-paper'
import { linkPaper, recordPapers, unlinkPaper } from './record-papers'
import { refuseLink } from './refused-links'
import { suggestedLinks } from './suggested-links'
import { usePaper } from './use-paper'

/**
 * Checks the form only: `acc_journal:x` passes, `acc_journal:` doesn't. Whether the kind is known
 * and the record exists is left to the function that gets it.
 */
const RECORD = z
  .string()
  .max(200)
  .regex(/^acc_\w+:./) as unknown as z.ZodType<RecordLink>

/**
 * Only `as` is required. Which of the ids a use needs isn't checked here, so `usePaper` can't
 * count on any of them.
 */
const USE = z.object({
  as: keysOf<PaperUse>(PAPER_USES),
  month: MONTH.optional(),
  ...{ place_id: ID.optional(), journal_id: ID.optional() },
  ...{ invoice_id: ID.optional(), instrument_id: ID.optional() },
  read: z.boolean().optional(),
})

/**
 * The note must be sent but may be empty; spaces around it are cut before its length is measured.
 * At least one person has to be named.
 */
const ASK = z.object({
  people: z.array(z.string().max(80)).min(1).max(100),
  note: z.string().trim().max(600),
})

/**
 * The keys must match those of `PaperMethods`, which also gives the arguments and results their
 * types.
 */
export const paperMethods: MethodsOf<PaperMethods> = {
  'acc.docs.list': read({
    title: 'See the papers of a record of the books',
    may: SEES_MONEY,
    takes: [as('record', RECORD)],
    run: recordPapers,
  }),
  'acc.docs.link': change({
    title: 'Add a paper to a record of the books',
    may: RECORDS_MONEY,
    takes: [as('record', RECORD), as('paper', PAPER)],
    async prepare(call, [, paper]) {
      // A paper with `b64` brings its content along and is received first, up to 25 MB. Any other
      // form has no file to receive, so `linkPaper` gets undefined as its last argument.
      return 'b64' in paper ? receiveFile(call, paper, { most: 25 * MB }) : undefined
    },
    run: (call, record, paper) => linkPaper(call, record, paper, call.prepared),
  }),
  'acc.docs.unlink': change({
    title: 'Take a paper off a record of the books',
    may: RECORDS_MONEY,
    takes: [as('record', RECORD), id('document'), reason('reason', 300)],
    run: unlinkPaper,
  }),
  'acc.docs.facts.get': read({
    title: 'See what Money knows of a document',
    may: SEES_MONEY,
    takes: [id('document')],
    run: paperInMoney,
  }),
  'acc.docs.route.get': read({
    title: 'See what a document can be used as in Money',
    may: RECORDS_MONEY,
    takes: [id('document')],
    run: paperRoute,
  }),
  'acc.docs.use': change({
    title: 'Use a document in Money',
    may: RECORDS_MONEY,
    takes: [id('document'), as('use', USE)],
    async prepare(call, [document, { as, read }]) {
      // The document is read only if the caller asked for it and the use is one that gets drafted;
      // otherwise `usePaper` has to do without a reading.
      return read && isDrafted(as) ? readPaper(call, document) : undefined
    },
    run: (call, document, use) => usePaper(call, document, use, call.prepared),
  }),
  'acc.docs.analyse': change({
    title: 'Read a document for Money',
    may: RECORDS_MONEY,
    takes: [id('document')],
    // The id goes through `seenDocument` before the contents are fetched, so keep that order: the
    // lookup is made on behalf of the caller.
    prepare: (call, [document]) => contentsOf(call, seenDocument(call, document).id),
    run: (call, document) => noteRead(call, document, call.prepared),
  }),
  'acc.docs.landed': read({
    title: 'See where uploads went',
    may: { area: ACCESS_OF_DOCUMENTS, role: 'member' },
    takes: [listOf(id('documents'), 50)],
    run: landedPapers,
  }),
  'acc.docs.links.list': read({
    title: 'See which documents probably prove a payment',
    may: RECORDS_MONEY,
    takes: [],
    run: suggestedLinks,
  }),
  'acc.docs.link.reject': change({
    title: 'Say that a document proves something else',
    may: RECORDS_MONEY,
    takes: [as('record', RECORD), id('document'), optional(text('reason', 300))],
    run: refuseLink,
  }),
  'acc.docs.gaps.list': read({
    title: 'See which papers the books still need',
    may: SEES_MONEY,
    takes: [],
    run: missingPapers,
  }),
  'acc.docs.ask': change({
    title: 'Ask colleagues for a paper that the books need',
    may: RECORDS_MONEY,
    takes: [as('record', RECORD), as('ask', ASK)],
    run: askForPaper,
  }),
}
