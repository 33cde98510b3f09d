import { z } from 'zod'
import type { ContinueAnswer, ShellMethods } from '../../model/shell/methods'
import { as, EMAIL, email, id, text } from '../kernel/arguments'
import { makeCode } from '../kernel/codes'
import { deliver } from '../kernel/mail'
import { change, type MethodsOf, outer } from '../kernel/method'
import type { OuterCall } from '../kernel/outer-call'
import { refuse } from '../kernel/refusal'
import { endSession } from '../kernel/sessions'
import { callerOf } from './caller-of'
import {
  canEnter,
  enter,
  finishSignUp,
  membershipsOf,
  nameOf,
  proveNewAddress,
  signInWithCode,
  signInWithKey,
} from './sign-in'

const short = (longest: number) => z.string().trim().max(longest)
const FOUNDING = z.object({
  name: short(120).min(2),
  title: short(120),
  company: short(120).min(2),
  size: short(20),
  heard: short(60),
  agreed: z.literal(true),
})

type AuthMethods = {
  [Name in keyof ShellMethods as Name extends `auth.${string}` ? Name : never]: ShellMethods[Name]
}

export const authMethods: MethodsOf<AuthMethods> = {
  'auth.config': outer({
    title: 'See whether sign-up is open',
    takes: [],
    run: () => ({ signup: true, mode: 'open', paused: false }),
  }),
  'auth.continue': outer({
    title: 'Begin to sign in',
    takes: [as('email', EMAIL)],
    run: (call, address) => continueWith(call, address),
  }),
  'auth.verify': outer({
    title: 'Sign in with a mailed code',
    takes: [email('email'), text('code', 20), text('last company', 20)],
    run: signInWithCode,
  }),
  'auth.signup.verify': outer({
    title: 'Prove a new address',
    takes: [email('email'), text('code', 20)],
    run: proveNewAddress,
  }),
  'auth.signup.finish': outer({
    title: 'Found a company',
    takes: [id('ticket'), as('company', FOUNDING)],
    run: finishSignUp,
  }),
  'auth.key': outer({ title: 'Sign in with a link', takes: [id('key')], run: signInWithKey }),
  'auth.out': change({
    title: 'Sign out',
    may: 'guest',
    takes: [],
    run(call) {
      if (call.caller.way === 'member') endSession(call, call.caller.session)
    },
  }),
  'auth.companies': outer({
    title: 'See the companies one belongs to',
    takes: [],
    run(call) {
      const { person, company } = callerOf(call)
      return membershipsOf(call, person.email)
        .filter(canEnter)
        .map(membership => ({
          id: String(membership.number),
          name: nameOf(membership),
          role: membership.member.role,
          current: membership.number === company,
        }))
    },
  }),
  'auth.switch': outer({
    title: 'Go to another company',
    takes: [id('company')],
    run: (call, company) => ({ token: enter(call, Number(company), callerOf(call).person.email) }),
  }),
}

/** Finds out what an address means here, and mails the code it needs. */
async function continueWith(call: OuterCall, address: string): Promise<ContinueAnswer> {
  const { accounts, settings } = call.office
  if (!accounts.allows(`continue ${call.sender.ip}`, 60, { minutes: 10 }, call.now))
    refuse('Too many tries from here. Wait a few minutes.', 'wait')
  const memberships = membershipsOf(call, address)
  const mode = memberships.some(canEnter) ? 'signin' : 'signup'
  const code = makeCode(accounts, 'sign-in', address, call.now)
  await deliver(settings, {
    to: address,
    subject: `${code} is your VexoKX code`,
    lines: [`Your code is ${code}`, 'Type it where you began to sign in. It works for 10 minutes.'],
    foot: 'If you did not ask for it, you can ignore this email.',
  }).catch(() => refuse("The email couldn't be sent. Check the address, or try again in a minute."))
  return { mode }
}
