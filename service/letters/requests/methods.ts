/*
 * Declares the calls about requests for letters: who may make each, what it takes, and which
 * function of `requests.ts` does the work. The entries in `takes` stand in the order of that
 * function's parameters after `call`, so the two must change together.
 */
import { z } from 'zod'
import type { LetterRequestMethods } from '../../../model/letters/request-methods'
import { LONGEST_REQUEST_NOTE } from '../../../model/letters/requests'
import { as, id, PAGE, reason, text } from '../../kernel/arguments'
import { change, type MethodsOf, read } from '../../kernel/method'
import { area } from '../rights'
import {
  askForLetter,
  cancelRequest,
  declineRequest,
  ownRequests,
  requestableLetters,
  settledRequests,
} from './requests'

/**
 * Only sizes are limited here. Which keys count is settled in `askForLetter`, which drops those
 * that the letter doesn't ask for.
 */
const ANSWERS = z.record(z.string().max(40), z.string().max(2000))

export const requestMethods: MethodsOf<LetterRequestMethods> = {
  'docs.requests': read({
    may: { area, role: 'admin' },
    title: 'See what became of requests for letters',
    takes: [as('page', z.object(PAGE))],
    run: settledRequests,
  }),
  'docs.request.decline': change({
    may: { area, role: 'admin' },
    title: 'Decline a request for a letter',
    takes: [id('request'), reason('reason')],
    run: declineRequest,
  }),
  'docs.request.mine': read({
    may: 'member',
    title: 'See the letters one asked for',
    takes: [],
    // One answer holds both what they asked for and what they may ask for.
    run: call => ({ requests: ownRequests(call), can: requestableLetters(call) }),
  }),
  'docs.request.ask': change({
    may: 'member',
    title: 'Ask for a letter',
    takes: [id('letter'), as('answers', ANSWERS), text('note', LONGEST_REQUEST_NOTE)],
    run: askForLetter,
  }),
  'docs.request.cancel': change({
    may: 'member',
    title: 'Take back a request for a letter',
    takes: [id('request')],
    run: cancelRequest,
  }),
}
