/*
 * Defines the calls by which people sign in, found a company, sign out and move between companies.
 * Most entries check their arguments and hand over to a function elsewhere; the first step,
 * continueWith, is worked out here. It looks up the memberships of an address and either reminds
 * somebody who is joining or mails a code. The ticket it returns as asked comes back with that
 * code in auth.verify or auth.signup.verify. Joining links go out through mailJoinLinks, directly
 * for this cell and through the joinLinks question for the others.
 */
import { z } from 'zod'
import type { ContinueAnswer, ShellMethods } from '../../model/shell/methods'
import { announcementOn } from '../kernel/announcement'
import { as, email, id, mailedLine, optional, text } from '../kernel/arguments'
import type { ChangeCall } from '../kernel/call'
import { CANDIDATE_CODE } from '../kernel/candidates'
import { askCells, cellQuestion } from '../kernel/cells'
import { mailCode } from '../kernel/codes'
import { companyDetails } from '../kernel/company-details'
import { randomText } from '../kernel/ids'
import { trierOf } from '../kernel/known-devices'
import { mailFromUs } from '../kernel/mail-from-us'
import { change, type MethodsOf, outer } from '../kernel/method'
import type { OuterCall } from '../kernel/outer-call'
import { refuseAway } from '../kernel/refusal'
import { endSession } from '../kernel/sessions'
import { mailJoinLink } from '../people'
import { callerOf } from './caller-of'
import { BEGINNINGS, limitSender, limitStrangers, limitWrongCodes, uncountedWhileAway } from './limit-sender'
import {
  canEnter,
  companiesOpenTo,
  isOpenTo,
  type Membership,
  membershipsHere,
  membershipsOf,
  nameOf,
} from './memberships'
import {
  enterWhereWritten,
  finishSignUp,
  knownMemberships,
  proveNewAddress,
  signInWithCode,
  signInWithKey,
  switchCompany,
} from './sign-in'
import { signOutElsewhere } from './sign-out-others'
import { checkSignUp, isSignUpPaused, signUpMode } from './sign-up-mode'
import { welcomeOf } from './welcome'

/**
 * Trims before it measures, so spaces around the text don't count, and an empty text passes.
 */
const short = (longest: number) => z.string().trim().max(longest)
const FOUNDING = z.object({
  name: mailedLine(120, 'name').min(2),
  title: mailedLine(120, 'job title'),
  company: mailedLine(120, 'company’s name').min(2),
  size: short(20),
  heard: short(60),
  agreed: z.literal(true),
})

/**
 * Arguments go by position: where a method takes the device, it has to stand at the same place in
 * takes and in the parameters of run.
 */
const DEVICE = optional(text('device', 64))

/**
 * Picks the methods whose names start with "auth." out of ShellMethods, so the compiler notices
 * when one is missing from the object below.
 */
type AuthMethods = {
  [Name in keyof ShellMethods as Name extends `auth.${string}` ? Name : never]: ShellMethods[Name]
}

export const authMethods: MethodsOf<AuthMethods> = {
  'auth.config': outer({
    title: 'See whether sign-up is open',
    takes: [],
    // Sign-up is offered only if the mode isn't closed and there is no pause. Both are returned
    // besides, so that the reason for a false can be told.
    run(call) {
      const mode = signUpMode(call.office)
      const paused = isSignUpPaused(call)
      return {
        signup: mode !== 'closed' && !paused,
        mode,
        paused,
        mails: Boolean(call.office.settings.smtp),
        announcement: announcementOn(call)?.text,
      }
    },
  }),
  'auth.welcome': outer({ title: 'Greet somebody hired', takes: [id('key')], run: welcomeOf }),
  'auth.continue': outer({
    title: 'Begin to sign in',
    takes: [email('email'), optional(as('to found a company', z.literal(true))), DEVICE],
    run: continueWith,
  }),
  'auth.verify': outer({
    title: 'Sign in with a mailed code',
    takes: [email('email'), text('code', 20), text('last company', 20), optional(text('ticket', 64)), DEVICE],
    // The sign-in is passed as a function, so that limitWrongCodes can refuse before the code is
    // looked at.
    run: (call, email, code, lastCompany, asked, device) =>
      limitWrongCodes(call, { email, device }, () => signInWithCode(call, email, code, lastCompany, asked)),
  }),
  'auth.signup.verify': outer({
    title: 'Prove a new address',
    takes: [email('email'), text('code', 20), optional(text('ticket', 64)), DEVICE],
    run: (call, email, code, asked, device) =>
      limitWrongCodes(call, { email, device }, () => proveNewAddress(call, email, code, asked)),
  }),
  'auth.signup.finish': outer({
    title: 'Found a company',
    takes: [id('ticket'), as('company', FOUNDING)],
    run: finishSignUp,
  }),
  'auth.signup.enter': outer({
    title: 'Enter the company that wrote one’s address down',
    takes: [id('ticket'), id('company')],
    run: enterWhereWritten,
  }),
  'auth.key': outer({ title: 'Sign in with a link', takes: [id('key')], run: signInWithKey }),
  'auth.out': change({
    title: 'Sign out',
    may: 'guest',
    takes: [],
    // Only a member's call ends a session here; for other callers it does nothing and still
    // succeeds.
    run(call) {
      if (call.caller.way === 'member') endSession(call, call.caller.session)
    },
  }),
  'auth.out.others': outer({ title: 'Sign out on all other devices', takes: [], run: signOutElsewhere }),
  'auth.companies': outer({
    title: 'See the companies one belongs to',
    takes: [],
    run(call) {
      const { person, company } = callerOf(call)
      return companiesOpenTo(call, person.email).map(membership => ({
        id: String(membership.number),
        name: nameOf(membership),
        role: membership.member.role,
        current: membership.number === company,
      }))
    },
  }),
  'auth.elsewhere': outer({
    title: 'See the companies one belongs to in other cells',
    takes: [],
    async run(call) {
      // Keeps only memberships with a cell, since those of this cell come from auth.companies.
      // isAway goes along because the list may then be incomplete.
      const { memberships, isAway } = await membershipsOf(call, callerOf(call).person.email)
      const open = memberships.filter(one => one.cell && isOpenTo(one))
      return {
        companies: open.map(({ number, name, member }) => ({ id: String(number), name, role: member.role })),
        isAway,
      }
    },
  }),
  'auth.switch': outer({
    title: 'Go to another company',
    takes: [id('company')],
    run: async (call, company) => ({ token: await switchCompany(call, company) }),
  }),
}

/** Finds out what an address means here, and mails the code it needs. */
async function continueWith(
  call: OuterCall,
  address: string,
  founds?: true,
  device?: string,
): Promise<ContinueAnswer> {
  const trier = trierOf(call, address, device)
  // Counts the attempt before the address is looked up, so asking about unknown addresses uses up
  // the same allowance.
  limitSender(call, BEGINNINGS, { most: 60, from: trier.from })
  // The key is built from the same BEGINNINGS and trier.from as the limit above; change both
  // together.
  const memberships = await uncountedWhileAway(
    call,
    `${BEGINNINGS} ${trier.from}`,
    knownMemberships(call, address),
  )
  const joining = memberships.filter(({ member, isClosed }) => member.joining && !isClosed)
  // One open membership outweighs any invitation: somebody who works at one company and is joining
  // another gets a sign-in code, not a reminder. Asking to found a company skips the reminder too.
  const isMember = memberships.some(isOpenTo)
  if (joining.length && !isMember && !founds) {
    // whoever was hired through Hiring fills in their details on the careers site, as they applied there
    if (!joining.some(({ hiredPage }) => hiredPage)) return remindJoiner(call, joining, address)
    // One membership with a hiredPage is enough to come here. The code has a purpose of its own
    // and is tied to the device, or to an empty ticket without one; no asked is returned.
    await mailCode(call, {
      ...{ purpose: CANDIDATE_CODE, email: address },
      where: 'Type it where you began to sign in.',
      asker: { ticket: device ?? '', ...trier },
    })
    return { mode: 'portal' }
  }
  // told that it's off once they typed the code: whoever left may found a company, whoever works there may not want to
  const isOff = memberships.some(({ member, isNew }) => member.switchedOff && !member.joining && !isNew)
  // Signing up is left for addresses with nothing to enter and no switched-off membership.
  // Somebody switched off gets "signin" even if there is no company they can enter.
  const mode = memberships.some(canEnter) || isOff ? 'signin' : 'signup'
  // Stands before the mailing, so that a refusal sends no code.
  if (mode === 'signup') await checkSignUp(call, address)
  // The same random text is kept with the mailed code and returned to the caller, which links the
  // later verification to this beginning.
  const asked = randomText(32)
  const mailIt = () =>
    mailCode(call, {
      asker: { ticket: asked, ...trier },
      purpose: 'sign-in',
      email: address,
      where: 'Type it where you began to sign in.',
    })
  // Only sign-ups pass through limitStrangers, which gets the mailing as a function and can thus
  // hold it back.
  await (mode === 'signup' ? limitStrangers(call, address, mailIt) : mailIt())
  return { mode, asked }
}

/**
 * Those who are still joining can't sign in yet: they wait, or get their joining link again. Anybody may ask about an
 * address, so only the mail names the company.
 */
async function remindJoiner(call: OuterCall, joining: Membership[], email: string): Promise<ContinueAnswer> {
  // A single membership that is waiting settles the answer, and no links are mailed then, not even
  // for another invitation.
  if (joining.some(({ member }) => member.joining === 'waiting'))
    return {
      mode: 'waiting',
      line: 'The company you are joining has your details. You get an email as soon as they approve you.',
    }
  mailJoinLinks(call, email)
  // Other cells are asked only if one of the memberships lies there. The links of this cell are
  // already mailed when refuseAway is reached, so a new try counts against their limits again.
  if (joining.some(({ cell }) => cell) && (await askCells(call, joinLinks, { email })).isAway) refuseAway()
  return {
    mode: 'invite',
    line: 'You are invited to join a company. Open the email we sent you, and go on from there.',
  }
}

/**
 * Runs the same mailJoinLinks in the cell that is asked, so each cell looks up its own memberships
 * and applies the limits there.
 */
export const joinLinks = cellQuestion({
  name: 'join links',
  takes: z.object({ email: z.string() }),
  answer: (call, { email }) => mailJoinLinks(call, email),
})

/** Whoever knows the address of somebody who is joining can ask as well; the links that came before still open. */
function mailJoinLinks(call: OuterCall, email: string) {
  const { accounts } = call.office
  for (const { number, member, isPaused } of membershipsHere(call, email)) {
    // The minutes are part of the key, so the hour and the day are counted apart: at most 3 mails
    // in 60 minutes and 10 in 1440. A fourth within the hour fails the first check and doesn't
    // reach the daily one. Whoever isn't joining is skipped before anything is counted, and a mail
    // over the limit is left out without an error.
    const allows = (most: number, minutes: number) =>
      accounts.allows(`join link ${number} ${member.email} ${minutes}`, most, { minutes }, call.now)
    if (!member.joining || !allows(3, 60) || !allows(10, 1440)) continue
    // Both kinds of mail have used up the limits by now, so a paused company can't be made to send
    // more of them.
    call.enter(
      number,
      inside => (isPaused ? mailPaused(inside, member.email) : mailJoinLink(inside, member.id)),
      { way: 'visitor' },
    )
  }
}

/** Its own mails leave only once it's open again, when their links may have ended. */
function mailPaused(call: ChangeCall, email: string) {
  // Carries no link. Beginning to sign in again after the pause leads back to mailJoinLinks, which
  // then sends a new one.
  const { name } = companyDetails(call)
  mailFromUs(call, email, {
    subject: `VexoKX is paused for ${name}`,
    lines: [
      `You are invited to join ${name}, and your invitation stays. Nobody can join while VexoKX is paused there.`,
      'Sign in with this email address another day: you get a new link as soon as the company is open again.',
    ],
  })
}
