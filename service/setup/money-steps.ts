/*
 * Asks how the books begin and what is still to be brought into them, and compares that with
 * booksSoFar, which tells what Money holds already. The plan can be made before Money is on, but
 * beginning with cash has to wait for it. Invoices, statements and the accountant can't be
 * answered with 'done' at all: they are put off, waved away, or known from Money.
 */
import { z } from 'zod'
import { VAT_KIND_LABELS } from '../../model/money/vat'
import { BOOKS_STARTS, type StartAnswer, type SupplyAnswer } from '../../model/setup/setup'
import { changePapers } from '../compliance'
import { DAY, keysOf, type ShapeOf } from '../kernel/arguments'
import { refuse } from '../kernel/refusal'
import { beginWithCash, booksSoFar, planBooks, startAtZero } from '../money'
import { step } from './step'

const START = z.object({ how: z.enum(BOOKS_STARTS) } satisfies ShapeOf<StartAnswer>)
/** The day the company began, where nobody had said it before. */
const BEGUN = z.object({ incorporated: DAY.optional() })
const SUPPLY = z.object({ kind: keysOf(VAT_KIND_LABELS) } satisfies ShapeOf<SupplyAnswer>)

/** The books themselves are set up by Money's own methods; here it is noted how far that is. */
export const moneySteps = [
  step({
    id: 'start',
    isNeeded: true,
    answers: ['done'],
    takes: START,
    save(call, { how }) {
      // 'not_sure' is kept as the answer but plans nothing, so a start planned earlier stays.
      if (how !== 'not_sure') planBooks(call, { start: how })
      return { how }
    },
    data(call, kept) {
      const { isOn, start } = booksSoFar(call)
      // What was answered here wins over the books, even 'not_sure'. Only books that were switched
      // on without this question fill in their own start.
      return isOn && !kept.how ? { how: start } : kept
    },
    isKnown: call => booksSoFar(call).isOn,
  }),
  step({
    id: 'books',
    isNeeded: true,
    answers: ['done'],
    takes: BEGUN,
    save(call, { incorporated }) {
      if (!booksSoFar(call).isOn) refuse('An owner switches Money on first.')
      beginWithCash(call)
      // Without a date nothing is passed on, so a company that gave it earlier keeps it.
      if (incorporated) changePapers(call, { incorporated })
      return undefined
    },
    isKnown: call => booksSoFar(call).isOn,
  }),
  step({ id: 'places', isNeeded: true, answers: ['done'], isKnown: call => booksSoFar(call).hasPlaces }),
  step({
    id: 'opening',
    isNeeded: true,
    answers: ['done', 'na', 'later'],
    save(call) {
      // Only 'done' comes through here, so the question can still be put off while no balance is
      // entered.
      if (!booksSoFar(call).hasOpening) refuse('Enter at least one balance first.')
      return undefined
    },
    heed(call, state) {
      if (state === 'na' && booksSoFar(call).startsWithMoney)
        refuse(
          'Balances are entered already. If the company did start at zero, choose “Enter the balances” and set each of them to 0 first.',
        )
      startAtZero(call, state === 'na')
    },
    isKnown: call => booksSoFar(call).startsWithMoney,
    mayCome: true,
  }),
  step({
    id: 'tax',
    isNeeded: true,
    answers: ['done', 'na', 'later'],
    takes: SUPPLY,
    data(call) {
      // Read from Money and not from the kept answer, so a kind that is changed there shows up
      // here. Without one the form starts empty.
      const { supplies } = booksSoFar(call)
      return supplies ? { kind: supplies } : {}
    },
    isKnown: call => Boolean(booksSoFar(call).supplies),
  }),
  step({
    id: 'invoices',
    isNeeded: true,
    answers: ['later', 'na'],
    isKnown: call => booksSoFar(call).hasInvoices,
    mayCome: true,
  }),
  step({
    id: 'statements',
    isNeeded: true,
    answers: ['later', 'na'],
    isKnown: call => booksSoFar(call).hasStatements,
    mayCome: true,
  }),
  step({
    id: 'accountant',
    isNeeded: true,
    answers: ['later', 'na'],
    isKnown: call => booksSoFar(call).hasAccountant,
    mayCome: true,
  }),
]
