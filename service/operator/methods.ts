/*
 * Maps operator method names to a title, the parsers for the arguments and the function that
 * answers. Each entry written out here goes through forOperators, which has operatorOf refuse
 * other callers before run starts, so run can take an operator for granted. What the parsers in
 * takes yield reaches run after the call, in the same order, so the two have to change together.
 * The work is done in neighbouring modules, and overview joins several of their answers into one.
 */
import { z } from 'zod'
import {
  GATE_PLATFORM_NAMES,
  LONGEST_NOTE,
  type OperatorMethods,
  type OpsOverview,
  type SignupRulesTyped,
} from '../../model/operator/methods'
import { keptAnnouncement } from '../kernel/announcement'
import { as, DAY, DAY_OR_NONE, id, optional, text } from '../kernel/arguments'
import { mailMeter } from '../kernel/mail-count'
import type { MethodsOf } from '../kernel/method'
import { saveOperatorSettings } from '../kernel/operator-settings'
import type { OuterCall } from '../kernel/outer-call'
import { overrideGate } from '../kernel/releases'
import { countDisposable, signUpMode, signUpRules } from '../shell'
import { appGate } from './app-gate'
import { cellsOf, enterCell } from './cells'
import { changeState } from './change-state'
import { clientErrors } from './client-errors'
import { listCompanies } from './companies'
import { deleteWhole } from './delete-whole'
import { cancelDeletion, deletionRequests, eraseNow } from './deletions'
import { ownersOf, replaceFounder } from './founder'
import { forOperators } from './operator-method'
import { pushReach, pushStatus } from './push-status'
import { saveAnnouncement, saveSignUpRules } from './rules'
import { signUpStats } from './sign-ups'
import { vexoMethods } from './vexo-methods'

/**
 * One string with a line for each entry. The entries aren't checked here: “no domain” passes this
 * and is refused by saveSignUpRules.
 */
const lines = z.string().max(100_000)
/**
 * The four fields are required, so a save carries the whole set of rules even when one of them
 * changes. With satisfies, a schema that no longer fits the shared type fails to compile, while
 * RULES keeps its own precise type.
 */
const RULES = z.object({
  mode: z.enum(['open', 'approval', 'closed']),
  blockedDomains: lines,
  blockedEmails: lines,
  allowDomains: lines,
}) satisfies z.ZodType<SignupRulesTyped>

/**
 * Goes with min(1) alone, so it is what a limit of 0 is answered with.
 */
const LIMIT = 'Write how many emails your mail plan sends in a day.'
const company = id('company')
const note = text('note', LONGEST_NOTE)

/**
 * The spread comes last, so a name that vexoMethods also held would replace the entry above it.
 */
export const methods: MethodsOf<OperatorMethods> = {
  'ops.overview': forOperators({ title: 'See the companies on this service', takes: [], run: overview }),
  'ops.cell.enter': forOperators({ title: 'Go to another cell', takes: [text('cell', 60)], run: enterCell }),
  'ops.signups': forOperators({
    title: 'See how sign-ups are going',
    takes: [as('span', z.object({ from: DAY, to: DAY }))],
    run: ({ office }, span) => signUpStats(office, span),
  }),
  'ops.company.approve': forOperators({
    title: 'Approve a company',
    takes: [company],
    // The word names the step, and changeState decides whether the company's present status allows
    // it: approving company 2 a second time, for instance, ends in a conflict.
    run: (call, id) => changeState(call, id, 'approve'),
  }),
  'ops.company.reject': forOperators({
    title: 'Reject a company',
    takes: [company, note],
    run: (call, id, note) => changeState(call, id, 'reject', note),
  }),
  'ops.company.suspend': forOperators({
    title: 'Pause a company',
    takes: [company, note],
    run: (call, id, note) => changeState(call, id, 'suspend', note),
  }),
  'ops.company.reactivate': forOperators({
    title: 'Switch a company back on',
    takes: [company],
    run: (call, id) => changeState(call, id, 'reactivate'),
  }),
  'ops.company.delete': forOperators({
    title: 'Delete a company with everything in it',
    takes: [company, as('typed name', z.string().max(200))],
    run: deleteWhole,
  }),
  'ops.company.owners': forOperators({
    title: 'See the owners of a company',
    takes: [company],
    run: ownersOf,
  }),
  'ops.company.founder': forOperators({
    title: 'Make another owner the founder',
    takes: [company, id('owner'), as('reason', z.string().trim().min(4).max(300))],
    run: replaceFounder,
  }),
  'ops.signup.save': forOperators({
    title: 'Change who can sign up',
    takes: [as('rules', RULES)],
    run: ({ office }, rules) => saveSignUpRules(office, rules),
  }),
  'ops.mail.save': forOperators({
    title: 'Change the email limit',
    // a limit of nothing would read as if no mail could leave; 0 is for “never pause” alone
    takes: [
      as('limits', z.object({ limit: z.int().min(1, LIMIT).max(10_000_000), pauseAt: z.int().min(0) })),
    ],
    run: ({ office }, mail) => saveOperatorSettings(office, { mail }),
  }),
  'ops.announce.save': forOperators({
    title: 'Tell every company something',
    takes: [
      as(
        'announcement',
        z.object({
          text: z.string().trim().max(200),
          link: z.union([
            z.literal(''),
            z.url({ protocol: /^https?$/, error: 'Write the whole link, with https://.' }),
          ]),
          until: DAY_OR_NONE,
        }),
      ),
    ],
    announces: true,
    run: saveAnnouncement,
  }),
  'ops.push': forOperators({
    title: 'See whom messages reach',
    takes: [optional(company)],
    run: (call, id) => (id ? pushReach(call, id) : pushStatus(call)),
  }),
  'ops.deletions': forOperators({
    title: 'See who asked to have their account deleted',
    takes: [],
    run: ({ office }) => deletionRequests(office),
  }),
  'ops.deletions.cancel': forOperators({
    title: 'Stop the deletion of an account',
    takes: [id('request'), as('reason', z.string().trim().min(3).max(400))],
    run: cancelDeletion,
  }),
  'ops.deletions.erase': forOperators({
    title: 'Erase an account before its day',
    takes: [id('request'), optional(text('reason', 400))],
    run: eraseNow,
  }),
  'ops.appgate.get': forOperators({ title: 'See which app builds may call', takes: [], run: appGate }),
  'ops.appgate.save': forOperators({
    title: 'Change which app builds may call',
    takes: [
      as(
        'change',
        z.union([
          z.object({
            platform: z.enum(GATE_PLATFORM_NAMES),
            min: z.int().min(0).max(999_999_999).nullable(),
          }),
          z.object({ web: z.boolean() }),
        ]),
      ),
    ],
    // One of two shapes arrives, and the union tries the platform one first. As z.object drops
    // unknown keys, an input with platform, min and web loses web there, so looking for web tells
    // the shapes apart.
    run(call, change) {
      const { data } = call.office.settings
      // The platform becomes the key: { platform: 'ios', min: 120 } turns into { ios: 120 }. A min
      // of null takes the operators' word back, and the release's own minimum counts again.
      overrideGate(data, 'web' in change ? change : { [change.platform]: change.min })
      // Read after the change, so the answer shows what is now in force: a min of 900 comes back
      // as 125 if that is the latest build.
      return appGate(call)
    },
  }),
  'ops.clientErrors': forOperators({
    title: 'See what the app reported',
    takes: [],
    run: ({ office, now }) => clientErrors(office, now),
  }),
  ...vexoMethods,
}

function overview({ office, now }: OuterCall): OpsOverview {
  // This is the announcement as kept, not as shown: once its last day is over, boot leaves it out
  // but it still appears here. Only three fields are passed on, so nothing else that is kept with
  // them gets into the answer.
  const { text, link, until } = keptAnnouncement(office)
  return {
    ...cellsOf(office),
    companies: listCompanies(office),
    signupMode: signUpMode(office),
    signupEnv: office.settings.allowSignUp,
    mail: mailMeter(office, now),
    rules: signUpRules(office),
    disposable: countDisposable(),
    announcement: { text, link, until },
  }
}
