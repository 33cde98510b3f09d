import { z } from 'zod'
import { monthStart, todayBd } from '../../../model/dates'
import { ACKS, JOURNAL_KINDS, type JournalDraft } from '../../../model/money/close'
import type { CloseMethods } from '../../../model/money/close-methods'
import type { StatementDetails } from '../../../model/money/evidence'
import { as, DAY, id, MONTH, reason } from '../../kernel/arguments'
import { MB, receiveFile } from '../../kernel/files/receive-file'
import { change, type MethodsOf, read } from '../../kernel/method'
import { AMOUNT, keysOf, PAPER, SIGNED } from '../arguments'
import { bookSalaries, unbookedSalaries } from '../ledger/book-salaries'
import { checkMoney, inMoney, withMoney } from '../rights'
import { approve, decline } from './approvals'
import { booksChecks } from './books-checks'
import { acknowledge, askToReopen, reopenAlone, runClose, unlockMonth } from './close-month'
import { draftJournal } from './draft-journal'
import { evidenceMap, explainMonth, placeMonth, storeStatement } from './evidence'
import { isClosed } from './month-records'
import { closeMonth, closeMonths } from './seen-months'
import { weeklyChores } from './weekly-chores'

const month = as('month', MONTH)

const JOURNAL = z.object({
  date: DAY,
  kind: keysOf(JOURNAL_KINDS),
  memo: z.string().trim().min(4, 'Say in a few words what it is for.').max(500),
  lines: z
    .array(
      z.object({
        party_id: z.string().max(80).optional(),
        ...{ account_id: z.string().max(20), dc: z.enum(['D', 'C']), amount_p: AMOUNT },
        text: z.string().trim().max(300),
      }),
    )
    .max(200),
}) satisfies z.ZodType<JournalDraft>

const STATEMENT = z.object({
  closing_p: SIGNED.optional(),
  redacted: z.boolean().optional(),
}) satisfies z.ZodType<StatementDetails>

export const closeMethods: MethodsOf<CloseMethods> = {
  'acc.close.list': read({
    title: 'See the months of the books',
    ...inMoney,
    takes: [],
    run: withMoney('view', closeMonths),
  }),
  'acc.close.get': read({
    title: 'See what a month needs before it closes',
    ...inMoney,
    takes: [month],
    run: withMoney('view', closeMonth),
  }),
  'acc.close.run': change({
    title: 'Close a month of the books',
    ...inMoney,
    takes: [month, as('mode', z.enum(['full', 'soft']))],
    run: withMoney('admin', runClose),
  }),
  'acc.close.ack': change({
    title: 'Carry something as it is for the close of a month',
    ...inMoney,
    takes: [month, as('kind', keysOf(ACKS)), reason('reason', 500)],
    run: withMoney('admin', acknowledge),
  }),
  'acc.period.unsoftClose': change({
    title: 'Unlock a month for staff',
    ...inMoney,
    takes: [month],
    run: withMoney('admin', unlockMonth),
  }),
  'acc.period.reopen': change({
    title: 'Open a closed month again',
    ...inMoney,
    takes: [month, reason('reason', 500)],
    run: withMoney('admin', reopenAlone),
  }),
  'acc.period.reopenRequest': change({
    title: 'Ask to open a closed month again',
    ...inMoney,
    takes: [month, reason('reason', 500)],
    run: withMoney('admin', askToReopen),
  }),
  'acc.period.reopenApprove': change({
    title: 'Approve opening a closed month again',
    ...inMoney,
    takes: [id('id')],
    run: withMoney('admin', (call, request) => approve(call, request, 'reopen')),
  }),
  'acc.period.reopenDecline': change({
    title: 'Keep a month closed that somebody wants to open',
    ...inMoney,
    takes: [id('id'), reason('reason', 300)],
    run: withMoney('admin', (call, request, why) => decline(call, request, 'reopen', why)),
  }),

  'acc.manual.draft': change({
    title: 'Write a journal',
    ...inMoney,
    takes: [as('journal', JOURNAL)],
    run: withMoney('lead', draftJournal),
  }),
  'acc.manual.approve': change({
    title: 'Approve a journal',
    ...inMoney,
    takes: [id('id')],
    run: withMoney('admin', (call, request) => approve(call, request, 'manual')),
  }),
  'acc.manual.decline': change({
    title: 'Decline a journal',
    ...inMoney,
    takes: [id('id'), reason('reason', 300)],
    run: withMoney('admin', (call, request, why) => decline(call, request, 'manual', why)),
  }),
  'acc.review.approve': change({
    title: 'Approve an entry for a closed month',
    ...inMoney,
    takes: [id('id')],
    run: withMoney('admin', (call, request) => approve(call, request, 'closed')),
  }),
  'acc.review.discard': change({
    title: 'Discard an entry for a closed month',
    ...inMoney,
    takes: [id('id'), reason('reason', 300)],
    run: withMoney('admin', (call, request, why) => decline(call, request, 'closed', why)),
  }),

  'acc.evidence.grid.get': read({
    title: 'See what proves the payments of each month',
    ...inMoney,
    takes: [],
    run: withMoney('view', evidenceMap),
  }),
  'acc.place.month.get': read({
    title: 'See which payments of a month need papers',
    ...inMoney,
    takes: [id('place'), month],
    run: withMoney('view', placeMonth),
  }),
  'acc.place.statement': change({
    title: 'Store the statement of an account',
    ...inMoney,
    takes: [id('place'), month, as('statement', PAPER), as('more', STATEMENT)],
    async prepare(call, [, , statement]) {
      checkMoney(call, 'lead')
      return 'b64' in statement ? receiveFile(call, statement, { most: 25 * MB }) : undefined
    },
    run: withMoney('lead', (call, place, month, statement, more) =>
      storeStatement(call, { place, month }, statement, call.prepared, more),
    ),
  }),
  'acc.place.ack': change({
    title: 'Explain why payments have no evidence',
    ...inMoney,
    takes: [id('place'), month, reason('reason', 500)],
    run: withMoney('admin', (call, place, month, why) => explainMonth(call, { place, month }, why)),
  }),

  'acc.monitors.run': read({
    title: 'Run the checks on the books',
    ...inMoney,
    takes: [],
    run(call) {
      checkMoney(call, 'admin')
      const today = todayBd(call.now)
      const results = booksChecks(call, { from: monthStart(today, -1), to: today })
      return { ok: results.every(({ ok }) => ok), results }
    },
  }),
  'acc.sync.summary': read({
    title: 'See what didn’t reach the books',
    ...inMoney,
    takes: [],
    run: withMoney('admin', call => {
      const months = unbookedSalaries(call)
      const closed = months.filter(one => isClosed(call, `${one}-01`))
      const why = closed.length ? 'The month is closed. Open it again in Month-end, then try again.' : ''
      return { items: months.length ? [{ source: 'salaries' as const, months, why }] : [] }
    }),
  }),
  'acc.sync.retry': change({
    title: 'Post again what didn’t reach the books',
    ...inMoney,
    takes: [],
    run: withMoney('admin', call => {
      const months = unbookedSalaries(call).filter(one => !isClosed(call, `${one}-01`))
      for (const one of months) bookSalaries.run(call, { month: one })
      return { n: months.length }
    }),
  }),
  'acc.weekly.get': read({
    title: 'See what to do in Money this week',
    ...inMoney,
    takes: [],
    run: withMoney('lead', weeklyChores),
  }),
}
