/*
 * Turns the names of the service's methods into typed functions for the careers pages, and turns
 * errors into text for a reader.
 */
import type { CareersMethods } from '../../model/careers/methods'
import type { AnswerOf, ArgsOf } from '../../model/rpc'
import { rpcWithToken } from '../core/rpc'
import { candToken } from './cand-token'

/**
 * The name settles the types of the arguments and of the answer. The token is read when the
 * function is called and not when it is made, so signing in or out counts from the next call on.
 */
const call =
  <Name extends keyof CareersMethods>(fn: Name) =>
  (...args: ArgsOf<Name>): Promise<AnswerOf<Name>> =>
    rpcWithToken(candToken.get(), fn, ...args)

/** What candidates ask of the service: each call goes out once, with their token. */
export const candApi = {
  config: call('cand.config'),
  careers: call('cand.careers'),
  job: call('cand.job'),
  start: call('cand.auth.start'),
  verify: call('cand.auth.verify'),
  out: call('cand.auth.out'),
  me: call('cand.me'),
  profile: call('cand.profile'),
  apply: call('cand.apply'),
  app: call('cand.app'),
  saveForm: call('cand.form.save'),
  part: call('cand.part'),
  upload: call('cand.upload'),
  startStep: call('cand.step.start'),
  answer: call('cand.answer'),
  flag: call('cand.flag'),
  finish: call('cand.finish'),
  submit: call('cand.submit'),
  withdraw: call('cand.withdraw'),
  join: call('cand.join'),
  enter: call('cand.enter'),
  answerCall: call('cand.call.rsvp'),
  wishOtherTime: call('cand.interview.wish'),
  callFile: call('cand.call.ics'),
  confirmByLink: call('cand.rsvp.link'),
}

/**
 * An Error's own message is shown as it stands; anything else that was thrown gets the general
 * sentence.
 */
export const siteErrorText = (error: unknown) =>
  error instanceof Error ? error.message : 'Something went wrong. Try again.'
