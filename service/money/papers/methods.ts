import { z } from 'zod'
import type { PaperMethods } from '../../../model/money/paper-methods'
import type { RecordLink } from '../../../model/money/papers'
import { as, id, reason } from '../../kernel/arguments'
import { MB, receiveFile } from '../../kernel/files/receive-file'
import { change, type MethodsOf, read } from '../../kernel/method'
import { PAPER } from '../arguments'
import { checkMoney, inMoney, withMoney } from '../rights'
import { askForPaper, missingPapers } from './missing-papers'
import { linkPaper, recordPapers, unlinkPaper } from './record-papers'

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
    ...inMoney,
    takes: [as('record', RECORD)],
    run: withMoney('view', recordPapers),
  }),
  'acc.docs.link': change({
    title: 'Add a paper to a record of the books',
    ...inMoney,
    takes: [as('record', RECORD), as('paper', PAPER)],
    async prepare(call, [, paper]) {
      checkMoney(call, 'lead')
      return 'b64' in paper ? receiveFile(call, paper, { most: 25 * MB }) : undefined
    },
    run: withMoney('lead', (call, record, paper) => linkPaper(call, record, paper, call.prepared)),
  }),
  'acc.docs.unlink': change({
    title: 'Take a paper off a record of the books',
    ...inMoney,
    takes: [as('record', RECORD), id('document'), reason('reason', 300)],
    run: withMoney('lead', unlinkPaper),
  }),
  'acc.docs.gaps.list': read({
    title: 'See which papers the books still need',
    ...inMoney,
    takes: [],
    run: withMoney('view', missingPapers),
  }),
  'acc.docs.ask': change({
    title: 'Ask colleagues for a paper that the books need',
    ...inMoney,
    takes: [as('record', RECORD), as('ask', ASK)],
    run: withMoney('lead', askForPaper),
  }),
}
