/*
 * Declares what can be asked of applications and done to them: who may call a method, which
 * arguments it takes and what runs. The schemas at the top set the bounds of those arguments, and
 * the work itself is left to the imported functions. Methods that change a single application
 * answer with its view, read again after the change, so that the caller sees the new state.
 * Reopening, withdrawing an offer and erasing first go through `allowed`, which goes by that same
 * view.
 */
import { z } from 'zod'
import { APPLICANT_SOURCES, APPLICATION_STATES } from '../../../model/hiring/application'
import {
  APPLICATION_ORDERS,
  type ApplicationFilter,
  type ApplicationMethods,
  type ApplicationsAsked,
  DECISIONS,
  type DecideOptions,
} from '../../../model/hiring/application-methods'
import { VERDICTS } from '../../../model/hiring/review'
import { IN_HIRING, RUNS_HIRING } from '../../../model/hiring/rights'
import { as, DAY, id, listOf, mailedLine, PAGE, reason, text } from '../../kernel/arguments'
import type { ChangeCall } from '../../kernel/call'
import { change, danger, type MethodsOf, read } from '../../kernel/method'
import { refuse } from '../../kernel/refusal'
import { applicationFile } from './application-file'
import { applicationCounts, applicationPage } from './application-list'
import { applicationView } from './application-view'
import { Applications } from './applications'
import { decide, turnDownMany } from './decide'
import { eraseApplicant } from './erase-applicant'
import { reopen } from './reopen'
import { saveReview } from './save-review'
import { withdrawOffer } from './withdraw-offer'

const ID = z.string().min(1).max(80)
/**
 * The range of `scoreOf`, which gives a share of a hundred.
 */
const SCORE = z.number().min(0).max(100)
/**
 * `Object.keys` is typed as plain strings; the cast keeps the verdicts' own names in the type that
 * the schema gives. The same goes for the states and sources below.
 */
const VERDICT = z.enum(Object.keys(VERDICTS) as (keyof typeof VERDICTS)[])
const STATE = z.enum(Object.keys(APPLICATION_STATES) as (keyof typeof APPLICATION_STATES)[])
/**
 * Every field may be left out. `status` takes `open` and `sent` besides the stored states, and
 * `mine` is either true or absent, while `held` can also be asked for as false. `satisfies` makes
 * the compiler complain when a field no longer fits `ApplicationFilter`.
 */
const FILTER = z.object({
  ...{ job: ID.optional(), link: ID.optional(), step: ID.optional(), reviewer: ID.optional() },
  source: z.enum(Object.keys(APPLICANT_SOURCES) as (keyof typeof APPLICANT_SOURCES)[]).optional(),
  ...{ device: z.string().max(40).optional(), stage: z.string().max(200).optional() },
  verdict: VERDICT.optional(),
  ...{ dow: z.int().min(0).max(6).optional(), hour: z.int().min(0).max(23).optional() },
  status: z.union([STATE, z.enum(['open', 'sent'])]).optional(),
  ...{ held: z.boolean().optional(), mine: z.literal(true).optional() },
  ...{ scoreMin: SCORE.optional(), scoreMax: SCORE.optional() },
  ...{ from: DAY.optional(), to: DAY.optional(), sentFrom: DAY.optional(), sentTo: DAY.optional() },
  q: z.string().trim().max(200).optional(),
}) satisfies z.ZodType<ApplicationFilter>
/**
 * Order is kept out of `FILTER`, as `hiring.apps.counts` takes the filter alone.
 */
const ASKED = FILTER.extend({
  sort: z.enum(APPLICATION_ORDERS).optional(),
  up: z.boolean().optional(),
}) satisfies z.ZodType<ApplicationsAsked>

/** Goes out in the company's name, and stays with the applicant. */
const MESSAGE = z.string().trim().max(500)
const OPTIONS = z.object({
  ...{ note: z.string().trim().max(500).optional(), message: MESSAGE.optional() },
  ...{ start: DAY.optional(), title: mailedLine(80, 'job title').optional(), silent: z.boolean().optional() },
  held: z.boolean().optional(),
}) satisfies z.ZodType<DecideOptions>

const application = id('application')

/**
 * `run` gets the call and then the arguments in the order of `takes`, so the two have to be
 * changed together.
 */
export const applicationMethods: MethodsOf<ApplicationMethods> = {
  'hiring.apps': read({
    title: 'See applications',
    may: IN_HIRING,
    takes: [as('filter', ASKED.extend(PAGE))],
    run: applicationPage,
  }),
  'hiring.apps.counts': read({
    title: 'Count applications',
    may: IN_HIRING,
    takes: [as('filter', FILTER)],
    run: applicationCounts,
  }),
  'hiring.apps.file': read({
    title: 'Download applications',
    may: IN_HIRING,
    takes: [as('filter', ASKED), as('format', z.enum(['csv', 'pdf']))],
    // The file is made here, where the arguments come as one array and not one by one as in `run`,
    // which only hands over the result.
    prepare: (call, [asked, format]) => applicationFile(call, asked, format),
    run: ({ prepared }) => prepared,
  }),
  'hiring.app.get': read({
    title: 'Read an application',
    may: IN_HIRING,
    takes: [application],
    run: applicationView,
  }),
  'hiring.review.save': change({
    title: 'Score an application',
    may: IN_HIRING,
    takes: [
      application,
      as('scores', z.record(ID, z.int().min(1).max(5))),
      as('verdict', VERDICT),
      text('note', 1000),
      text('step', 80),
    ],
    run(call, id, scores, verdict, note, step) {
      saveReview(call, id, { scores, verdict, note, step })
      return applicationView(call, id)
    },
  }),
  'hiring.decide': danger({
    title: 'Hire an applicant, turn them down, or set them aside',
    may: IN_HIRING,
    takes: [application, as('decision', z.enum(DECISIONS)), as('options', OPTIONS)],
    run(call, id, decision, options) {
      decide(call, id, decision, options)
      return applicationView(call, id)
    },
  }),
  'hiring.bulkReject': danger({
    title: 'Turn several applicants down',
    may: IN_HIRING,
    takes: [listOf(application), text('note'), as('message', MESSAGE)],
    run: turnDownMany,
  }),
  'hiring.reopen': change({
    title: 'Bring an application back to review',
    may: IN_HIRING,
    takes: [application, reason('reason', 400)],
    run(call, id, why) {
      // `allowed` is evaluated before `reopen` is entered, so the check comes ahead of any change.
      reopen(call, allowed(call, id, 'reopen'), why)
      return applicationView(call, id)
    },
  }),
  'hiring.offer.withdraw': danger({
    title: 'Withdraw an offer',
    may: RUNS_HIRING,
    takes: [application, reason('reason', 400)],
    run(call, id, why) {
      // Checked and fetched before the offer is withdrawn; the `personId` of this record goes
      // along in the answer as `joiner.pid`, beside the view.
      const applicant = allowed(call, id, 'withdrawOffer')
      withdrawOffer(call, applicant, why)
      return { ...applicationView(call, id), joiner: { pid: applicant.personId } }
    },
  }),
  'hiring.app.erase': danger({
    title: 'Remove an applicant’s personal data',
    may: RUNS_HIRING,
    takes: [application, reason('reason', 400)],
    run(call, id, why) {
      // The reason outlasts the erasure: `eraseApplicant` writes it into the event that it notes
      // once the personal data is gone. It should therefore not name the applicant.
      eraseApplicant(call, allowed(call, id, 'erase'), why)
      // There is still something to view, as erasing blanks the fields of the record and leaves
      // the record itself in place.
      return applicationView(call, id)
    },
  }),
}

/** The page offers each step where it can be taken; meanwhile somebody else may have taken one. */
function allowed(call: ChangeCall, id: string, step: 'reopen' | 'withdrawOffer' | 'erase') {
  // Asks the view afresh and not what the caller saw, so that one rule decides both what is
  // offered and what is done. `step` has to be a key of the view's `may`.
  if (!applicationView(call, id).may[step])
    refuse(
      'This can’t be done with the application as it stands. Open it again to see how it is now.',
      'stale',
    )
  // The stored record and not the view, as this is what `reopen`, `withdrawOffer` and
  // `eraseApplicant` are given.
  return call.records(Applications).need(id)
}
