/*
 * Ties each review method's name to its title, the role it takes, the checks on its arguments and
 * the function that answers. What takes lists is what run receives after the call, in the same
 * order. Reads are answered from the views, changes are handed to the functions that act on a
 * review. Only the list asks for a manager; the rest are open to members, because the person under
 * review has to read and reply as well.
 */
import { z } from 'zod'
import {
  ACTIVE_REVIEWS,
  DISMISS_REASONS,
  type DismissCode,
  type ReviewMethods,
} from '../../../model/time/reviews'
import { as, id, optional, PAGE, person, text } from '../../kernel/arguments'
import { change, type MethodsOf, read } from '../../kernel/method'
import { checkAnswersFor, seesTimeOf } from '../rights'
import { mayWarn } from '../warnings/warnings'
import { askAboutReview, dismissReview, explainReview, recordReview, reopenReview } from './act-on-review'
import { Reviews } from './review-records'
import { recordEntry, reviewsFor, reviewView } from './review-views'

const area = 'time'
const STATUS = z.enum(['open', 'asked', 'replied', 'dismissed', 'recorded'])
/**
 * Spaces at the ends are cut before the length is measured, so blanks alone never make up the
 * least number of characters.
 */
const words = (name: string, least: number, most: number) => as(name, z.string().trim().min(least).max(most))
const SEEN = optional(as('revision seen', z.int()))
/**
 * Object.keys is typed as plain strings, hence the cast. A code added to DISMISS_REASONS is
 * accepted here without further change.
 */
const CODE = z.enum(Object.keys(DISMISS_REASONS) as [DismissCode])

export const reviewMethods: MethodsOf<ReviewMethods> = {
  'time.reviews.list': read({
    title: 'List check-in reviews',
    may: { area, role: 'manager' },
    takes: [as('filter', z.object({ status: z.array(STATUS).optional(), ...PAGE }))],
    // Without a filter only the active reviews are listed. The status is taken out, so what is
    // passed on as asked is the paging.
    run: (call, { status = ACTIVE_REVIEWS, ...asked }) => reviewsFor(call, status, asked),
  }),
  'time.reviews.get': read({
    title: 'Open a check-in review',
    may: { area, role: 'member' },
    takes: [id('review')],
    run: (call, review) => reviewView(call, call.seen(Reviews).need(review)),
  }),
  'time.reviews.ask': change({
    title: 'Ask about a check-in',
    may: { area, role: 'member' },
    takes: [id('review'), words('question', 4, 500)],
    run: askAboutReview,
  }),
  'time.reviews.reply': change({
    title: 'Explain a check-in',
    may: { area, role: 'member' },
    takes: [id('review'), words('explanation', 2, 1000)],
    run: explainReview,
  }),
  'time.reviews.dismiss': change({
    title: 'Dismiss a check-in review',
    may: { area, role: 'member' },
    takes: [id('review'), as('reason', CODE), text('note', 300), SEEN],
    run: dismissReview,
  }),
  'time.reviews.record': change({
    title: "Add a check-in to somebody's record",
    may: { area, role: 'member' },
    takes: [id('review'), text('note', 500), SEEN],
    run: recordReview,
  }),
  'time.reviews.reopen': change({
    title: 'Reopen a check-in review',
    may: { area, role: 'member' },
    takes: [id('review')],
    run: reopenReview,
  }),
  'time.reviews.record_for': read({
    title: "See somebody's attendance record",
    may: { area, role: 'member' },
    takes: [person('person')],
    run(call, personId) {
      // Either right will do: checkAnswersFor is asked only about somebody whose time the caller
      // doesn't see. It has to come before the records are read.
      if (!seesTimeOf(call, personId)) checkAnswersFor(call, personId)
      const items = call.records(Reviews).find({ personId, status: 'recorded' }, { by: 'day', down: true })
      return {
        items: items.map(review => recordEntry(call, review)),
        canWarn: mayWarn(call, personId),
        why: '',
      }
    },
  }),
}
