import { z } from 'zod'
import type { PaperMethods } from '../../../model/money/paper-methods'
import type { RecordLink } from '../../../model/money/papers'
import { RECORDS_MONEY, SEES_MONEY } from '../../../model/money/rights'
import { as, id, reason } from '../../kernel/arguments'
import { MB, receiveFile } from '../../kernel/files/receive-file'
import { change, type MethodsOf, read } from '../../kernel/method'
import { PAPER } from '../arguments'
import { askForPaper, missingPapers } from './missing-papers'
import { linkPaper, recordPapers, unlinkPaper } from './record-papers'
import { refuseLink } from './refused-links'
import { suggestedLinks } from './suggested-links'

const RECORD = z
  .string()
  .max(200)
  .regex(/^acc_\w+:./) as unknown as z.ZodType<RecordLink>

const ASK = z.object({
  people: z.array(z.string().max(80)).min(1).max(100),
  note: z.string().trim().max(600),
})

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
  'acc.docs.links.list': read({
    title: 'See which documents probably prove a payment',
    may: RECORDS_MONEY,
    takes: [],
    run: suggestedLinks,
  }),
  'acc.docs.link.reject': change({
    title: 'Say that a document proves something else',
    may: RECORDS_MONEY,
    takes: [as('record', RECORD), id('document')],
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
