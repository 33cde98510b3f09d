/*
 * Ties each incentive method name to a title, the right it asks for, the parsers of its arguments
 * and the function that does the work. `takes` is positional: its parsers stand in the order in
 * which `run` receives their values after `call`. Where a method alters something that a page
 * shows, its `run` often makes the change first and then returns that page's view, read anew with
 * the same `call`. The rights in `may` are coarse; a finer rule can sit in the function behind, as
 * in `askAbout`, which turns away questions about another person's statement.
 */
import { z } from 'zod'
import type { IncentiveMethods } from '../../model/incentives/methods'
import { IN_INCENTIVES, RUNS_INCENTIVES, SEES_STATEMENTS } from '../../model/incentives/rights'
import { as, flag, id, optional, person, reason, text } from '../kernel/arguments'
import { change, danger, type MethodsOf, read } from '../kernel/method'
import { ANSWER, BODY, ENTRY, INPUTS, month, monthOrNone } from './arguments'
import { eligibility, switchEarner } from './earners/eligibility'
import { incentivesHome } from './home'
import { answerQuestion, askAbout } from './questions/ask'
import { listQuestions } from './questions/list-questions'
import {
  carryOn,
  deleteScheme,
  discardDraft,
  publishScheme,
  saveDraft,
  stopScheme,
} from './schemes/change-scheme'
import { commissionRates } from './schemes/commission-rates'
import { designerOptions, schemeView } from './schemes/scheme-view'
import { simulate } from './schemes/simulate'
import { isOwner, runsIncentives } from './sight'
import { approveMonth, reopenMonth } from './statements/approve-month'
import { monthView } from './statements/month-view'
import { markPaid, payWithSalary, takeBackPaid } from './statements/pay-month'
import { recordEntry, removeEntry } from './statements/record-entry'
import { statementView } from './statements/statement-view'

/**
 * Keeps whatever else RUNS_INCENTIVES asks for and sets the role to owner. The spread has to come
 * first, or a `role` inside it would win over this one. `as const` keeps the role the literal
 * 'owner' instead of any string.
 */
const OWNERS = { ...RUNS_INCENTIVES, role: 'owner' } as const
const note = text('note', 200)
/** of the scheme as it was read */
const rev = as('rev', z.number().int().optional())

/**
 * Callers use these keys as plain strings: the sample runs 'inc.scheme.save' and others, and the
 * module's `meetings` name 'inc.scheme.get' and 'inc.statement'. A renamed key has to be renamed
 * there too.
 */
export const methods: MethodsOf<IncentiveMethods> = {
  'inc.home': read({
    title: 'See incentives',
    may: IN_INCENTIVES,
    takes: [monthOrNone],
    run: incentivesHome,
  }),
  'inc.eligibility': read({
    title: 'See who can earn incentives',
    may: RUNS_INCENTIVES,
    takes: [],
    run: eligibility,
  }),
  'inc.eligibility.set': change({
    title: 'Switch incentives on or off for somebody',
    may: OWNERS,
    takes: [person('name'), flag('on'), month('from'), note],
    // The list is read after the switch, so the answer already holds the new state. Swapping the
    // two lines would return the old one.
    run(call, who, on, from, why) {
      switchEarner(call, who, on, from, why)
      return eligibility(call)
    },
  }),

  'inc.schemes': read({
    title: 'See what incentive schemes are designed from',
    may: IN_INCENTIVES,
    takes: [],
    run(call) {
      // The right asked for above is IN_INCENTIVES, not RUNS_INCENTIVES, so the designer's options
      // need this check of their own. Without it, everybody who may open the page would receive
      // them.
      const canEdit = runsIncentives(call)
      // When `canEdit` is false, the spread adds nothing and the `options` key is absent, not
      // empty. Callers have to expect that, as the sample does with `options?.prices`.
      return { canEdit, canPublish: isOwner(call), ...(canEdit && { options: designerOptions(call) }) }
    },
  }),
  'inc.rates': read({
    title: 'See what incentive schemes pay on each product',
    may: RUNS_INCENTIVES,
    takes: [],
    run: commissionRates,
  }),
  'inc.scheme.get': read({
    title: 'See an incentive scheme',
    may: RUNS_INCENTIVES,
    takes: [id('scheme')],
    run: schemeView,
  }),
  'inc.scheme.save': change({
    title: 'Save the draft of an incentive scheme',
    may: RUNS_INCENTIVES,
    takes: [text('scheme', 80), BODY, rev],
    run(call, scheme, body, seen) {
      const saved = saveDraft(call, scheme, body, seen)
      // The id matters most for a first save, which passes an empty scheme id and learns the new
      // one here. The rev can be sent back as `seen` with the next save.
      return { id: saved.id, rev: saved.rev }
    },
  }),
  'inc.scheme.discard': change({
    title: 'Throw away the unpublished changes of an incentive scheme',
    may: RUNS_INCENTIVES,
    takes: [id('scheme')],
    run: discardDraft,
  }),
  'inc.scheme.delete': danger({
    title: 'Delete the draft of an incentive scheme',
    may: RUNS_INCENTIVES,
    takes: [id('scheme')],
    run: deleteScheme,
  }),
  'inc.scheme.publish': danger({
    title: 'Publish an incentive scheme',
    may: OWNERS,
    takes: [id('scheme'), month('from'), text('note', 500), rev, optional(flag('switchesOn'))],
    // `seen` and `switchesOn` may both be missing, as in the sample's call. Arguments go by
    // position, so whoever sends `switchesOn` must still fill the place of the rev before it.
    run(call, scheme, from, why, seen, switchesOn) {
      publishScheme(call, scheme, { from, note: why, rev: seen, switchesOn })
    },
  }),
  'inc.scheme.retire': danger({
    title: 'Stop an incentive scheme',
    may: OWNERS,
    takes: [id('scheme'), month('from')],
    run: stopScheme,
  }),
  'inc.scheme.unretire': change({
    title: 'Carry on with an incentive scheme',
    may: OWNERS,
    takes: [id('scheme')],
    run: carryOn,
  }),
  'inc.simulate': read({
    title: 'Try an incentive scheme',
    may: RUNS_INCENTIVES,
    takes: [text('scheme', 80), BODY, INPUTS, monthOrNone],
    run: simulate,
  }),

  'inc.statements': read({
    title: 'See the incentive statements of a month',
    may: SEES_STATEMENTS,
    takes: [month()],
    run: monthView,
  }),
  'inc.approve': danger({
    title: 'Approve a month of incentives',
    may: OWNERS,
    takes: [month(), optional(as('total', z.number()))],
    // `total` is optional and reaches `approveMonth` as undefined when it is left out, as the
    // sample does.
    run(call, which, total) {
      approveMonth(call, which, total)
      return monthView(call, which)
    },
  }),
  'inc.reopen': danger({
    title: 'Open an approved month of incentives again',
    may: OWNERS,
    takes: [month(), reason('reason')],
    run(call, which, why) {
      reopenMonth(call, which, why)
      return monthView(call, which)
    },
  }),
  'inc.paid': danger({
    title: 'Mark somebody’s incentives paid',
    may: OWNERS,
    takes: [month(), person('name'), text('reference', 100)],
    // Approval covers a whole month, but payment is marked for one person at a time. The view that
    // comes back is still that of the whole month.
    run(call, which, who, reference) {
      markPaid(call, which, who, reference)
      return monthView(call, which)
    },
  }),
  'inc.unpaid': danger({
    title: 'Take back that somebody’s incentives are paid',
    may: OWNERS,
    takes: [month(), person('name'), reason('reason')],
    // Asks for a reason where `inc.paid` asks for a reference. It works on the same pair of month
    // and person.
    run(call, which, who, why) {
      takeBackPaid(call, which, who, why)
      return monthView(call, which)
    },
  }),
  'inc.payWithSalary': danger({
    title: 'Choose whether a month of incentives is paid with its salaries',
    may: OWNERS,
    takes: [month(), flag('on')],
    // One method serves both directions: `on` carries the choice, so false takes it back.
    run(call, which, on) {
      payWithSalary(call, which, on)
      return monthView(call, which)
    },
  }),
  'inc.statement': read({
    title: 'See an incentive statement',
    may: IN_INCENTIVES,
    takes: [month(), id('name')],
    run: statementView,
  }),
  'inc.entry.save': change({
    title: 'Record a score, an event or a correction of incentives',
    may: IN_INCENTIVES,
    takes: [ENTRY],
    run(call, entry) {
      recordEntry(call, entry)
      // The entry names its own month and person, so the statement returned is that of the person
      // it is about, who need not be the caller.
      return statementView(call, entry.month, entry.name)
    },
  }),
  'inc.entry.remove': change({
    title: 'Remove a score or an event of incentives',
    may: IN_INCENTIVES,
    takes: [id('entry')],
    run(call, entry) {
      // Only the entry's id comes in, so `removeEntry` has to hand back whose statement and which
      // month to show. The new name `which` avoids hiding the `month` parser imported above.
      const { month: which, person: who } = removeEntry(call, entry)
      return statementView(call, which, who)
    },
  }),
  'inc.dispute.raise': change({
    title: 'Ask about one’s incentive statement',
    may: IN_INCENTIVES,
    takes: [month(), id('name'), text('line', 1000), text('question', 5000)],
    run(call, which, who, line, question) {
      // `who` is passed on as it came, because `askAbout` itself compares it with the caller. An
      // empty `line` stands for the whole statement.
      askAbout(call, { month: which, person: who, line, question })
      return statementView(call, which, who)
    },
  }),
  'inc.disputes': read({
    title: 'See questions about incentive statements',
    may: SEES_STATEMENTS,
    takes: [as('status', z.enum(['open', 'answered', 'all']))],
    run: listQuestions,
  }),
  'inc.dispute.resolve': change({
    title: 'Answer a question about an incentive statement',
    may: OWNERS,
    takes: [id('question'), ANSWER],
    run: answerQuestion,
  }),
}
