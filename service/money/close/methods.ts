/*
 * Ties each method name of the month close to a title, the right it needs, its arguments and the
 * function that does the work. The arguments in takes reach run in the same order after the call,
 * so both lists have to match. What prepare returns comes to run as call.prepared. Rules that
 * depend on records or on the content of an argument stay with the functions behind run: drafting
 * asks for RECORDS_MONEY here, and draftJournal asks for FINANCE as well if the journal is
 * adjusting.
 */
import { z } from 'zod'
import { monthStart, todayBd } from '../../../model/dates'
import { ACK_NOTES, JOURNAL_KINDS, type ManualJournalDraft } from '../../../model/money/close'
import type { CloseMethods } from '../../../model/money/close-methods'
import type { StatementDetails } from '../../../model/money/evidence'
import { FINANCE, RECORDS_MONEY, SEES_MONEY } from '../../../model/money/rights'
import { as, DAY, flag, id, MONTH, optional, reason } from '../../kernel/arguments'
import { MB, receiveFile } from '../../kernel/files/receive-file'
import { change, type MethodsOf, read } from '../../kernel/method'
import { AMOUNT, keysOf, PAPER, SIGNED } from '../arguments'
import { evidenceCounts } from '../papers/evidence-counts'
import { approve, askedEntries, decline } from './approvals'
import { booksChecks } from './books-checks'
import { acknowledge, askToReopen, prepareClose, reopenAlone, runClose, unlockMonth } from './close-month'
import { draftJournal } from './draft-journal'
import { evidenceMap, explainMonth, placeMonth, storeStatement } from './evidence'
import { missingPostings, postAgain } from './missing-postings'
import { closeMonth, closeMonths } from './seen-months'
import { weeklyChores } from './weekly-chores'

const month = as('month', MONTH)

/**
 * Checks the shape alone. An empty list of lines or sides that differ pass here and are refused by
 * draftJournal. The memo is trimmed before it is measured, so four spaces don't count as a text.
 */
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
}) satisfies z.ZodType<ManualJournalDraft>

/**
 * Both fields may be left out. Without closing_p no balance is noted, and without redacted the
 * title says nothing of hidden lines.
 */
const STATEMENT = z.object({
  closing_p: SIGNED.optional(),
  redacted: z.boolean().optional(),
}) satisfies z.ZodType<StatementDetails>

export const closeMethods: MethodsOf<CloseMethods> = {
  'acc.close.list': read({
    title: 'See the months of the books',
    may: SEES_MONEY,
    takes: [],
    run: closeMonths,
  }),
  'acc.close.get': read({
    title: 'See what a month needs before it closes',
    may: SEES_MONEY,
    takes: [month],
    run: closeMonth,
  }),
  'acc.close.run': change({
    title: 'Close a month of the books',
    may: FINANCE,
    takes: [month, as('mode', z.enum(['full', 'soft']))],
    // The result is handed to runClose as its last argument. The weekly job calls runClose without
    // it for a soft close, so that argument has to stay optional.
    prepare: (call, [of, mode]) => prepareClose(call, of, mode),
    run: (call, of, mode) => runClose(call, of, mode, call.prepared),
  }),
  'acc.close.ack': change({
    title: 'Carry something as it is for the close of a month',
    may: FINANCE,
    takes: [month, as('kind', keysOf(ACK_NOTES)), reason('reason', 500)],
    run: acknowledge,
  }),
  'acc.period.unsoftClose': change({
    title: 'Unlock a month for staff',
    may: FINANCE,
    takes: [month],
    run: unlockMonth,
  }),
  'acc.period.reopen': change({
    title: 'Open a closed month again',
    may: FINANCE,
    takes: [month, reason('reason', 500)],
    run: reopenAlone,
  }),
  'acc.period.reopenRequest': change({
    title: 'Ask to open a closed month again',
    may: FINANCE,
    takes: [month, reason('reason', 500)],
    run: askToReopen,
  }),
  'acc.period.reopenApprove': change({
    title: 'Approve opening a closed month again',
    may: FINANCE,
    takes: [id('id')],
    // Reopenings, journals and entries for closed months share approve and decline. The word
    // passed here says which of the three the method is for, so it has to agree with the method's
    // name.
    run: (call, request) => approve(call, request, 'reopen'),
  }),
  'acc.period.reopenDecline': change({
    title: 'Keep a month closed that somebody wants to open',
    may: FINANCE,
    takes: [id('id'), reason('reason', 300)],
    run: (call, request, why) => decline(call, request, 'reopen', why),
  }),

  'acc.manual.draft': change({
    title: 'Write a journal',
    may: RECORDS_MONEY,
    takes: [as('journal', JOURNAL)],
    run: draftJournal,
  }),
  'acc.asked.list': read({
    title: 'See which entries wait for approval',
    may: SEES_MONEY,
    takes: [],
    run: askedEntries,
  }),
  'acc.manual.approve': change({
    title: 'Approve a journal',
    may: FINANCE,
    takes: [id('id')],
    run: (call, request) => approve(call, request, 'manual'),
  }),
  'acc.manual.decline': change({
    title: 'Decline a journal',
    may: FINANCE,
    takes: [id('id'), reason('reason', 300)],
    run: (call, request, why) => decline(call, request, 'manual', why),
  }),
  'acc.review.approve': change({
    title: 'Approve an entry for a closed month',
    may: FINANCE,
    takes: [id('id')],
    run: (call, request) => approve(call, request, 'closed'),
  }),
  'acc.review.discard': change({
    title: 'Discard an entry for a closed month',
    may: FINANCE,
    takes: [id('id'), reason('reason', 300)],
    run: (call, request, why) => decline(call, request, 'closed', why),
  }),

  'acc.evidence.summary': read({
    title: 'See how far papers prove the books',
    may: SEES_MONEY,
    takes: [optional(flag('matches'))],
    run: evidenceCounts,
  }),
  'acc.evidence.grid.get': read({
    title: 'See what proves the payments of each month',
    may: SEES_MONEY,
    takes: [],
    run: evidenceMap,
  }),
  'acc.place.month.get': read({
    title: 'See which payments of a month need papers',
    may: SEES_MONEY,
    takes: [id('place'), month],
    run: placeMonth,
  }),
  'acc.place.statement': change({
    title: 'Store the statement of an account',
    may: RECORDS_MONEY,
    takes: [id('place'), month, as('statement', PAPER), as('more', STATEMENT)],
    // Only a statement that brings its content as b64 is received here, up to 25 MB. For any other
    // paper the result is undefined, and storeStatement works from the paper itself.
    async prepare(call, [, , statement]) {
      return 'b64' in statement ? receiveFile(call, statement, { most: 25 * MB }) : undefined
    },
    // Place and month arrive as two arguments and are joined into one object, because
    // storeStatement and explainMonth take them together.
    run: (call, place, month, statement, more) =>
      storeStatement(call, { place, month }, statement, call.prepared, more),
  }),
  'acc.place.ack': change({
    title: 'Explain why payments have no evidence',
    may: FINANCE,
    takes: [id('place'), month, reason('reason', 500)],
    run: (call, place, month, why) => explainMonth(call, { place, month }, why),
  }),

  'acc.monitors.run': read({
    title: 'Run the checks on the books',
    may: FINANCE,
    takes: [],
    // Looks at the whole month before and the running one: on 10 March, from 1 February to 10
    // March. A single failed check makes ok false, while the results still list them all.
    run(call) {
      const today = todayBd(call.now)
      const results = booksChecks(call, { from: monthStart(today, -1), to: today })
      return { ok: results.every(({ ok }) => ok), results }
    },
  }),
  'acc.sync.summary': read({
    title: 'See what didn’t reach the books',
    may: FINANCE,
    takes: [],
    run: call => ({ items: missingPostings(call) }),
  }),
  'acc.sync.retry': change({
    title: 'Post again what didn’t reach the books',
    may: FINANCE,
    takes: [],
    // Counts what got booked, not what was tried. Salaries of closed months are skipped, and
    // commission months still unbooked afterwards are taken off: 2 salary months, 3 commission
    // months of which 1 remains, and 1 issue of shares give 2 + 3 - 1 + 1 = 5.
    run: call => ({ n: postAgain(call) }),
  }),
  'acc.weekly.get': read({
    title: 'See what to do in Money this week',
    may: RECORDS_MONEY,
    takes: [],
    run: weeklyChores,
  }),
}
