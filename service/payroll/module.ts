/*
 * Joins what payroll offers into the one object that the rest of the program takes it by: methods,
 * record kinds, jobs, skills, answers to events and the undoing of an approval. The work itself is
 * handed on to imported functions. What is settled here is which tax rules may come in, who may
 * call the tax methods, and what somebody is told before an approved month is opened again. Rules
 * that are sent pass the schemas first, are then saved, and the answer is read after that.
 */
import { z } from 'zod'
import { monthYear } from '../../model/dates'
import type { PayrollMethods } from '../../model/payroll/methods'
import { DOES_SALARIES } from '../../model/payroll/rights'
import { fyOfMonth, type TaxRules } from '../../model/payroll/tax-rules'
import { as } from '../kernel/arguments'
import { change, type MethodsOf, read } from '../kernel/method'
import type { Module } from '../kernel/module'
import { checkRight } from '../kernel/rights'
import { everyone, People } from '../people'
import { documentMethods } from './document-methods'
import { paySeal } from './documents/brand'
import { Challans } from './documents/challan-records'
import { payKeptBack } from './documents/others-sign'
import { ownSlip } from './documents/own-slip'
import { slipJobs } from './documents/send-slips'
import { SentSlips } from './documents/sent-slips'
import { makeEtdsFiles, noteFilesOpened } from './etds/make-files'
import { askBooks, askBooksLater } from './months/ask-books'
import { followCommissionApart } from './months/commission-apart'
import { prepareReopening, reopenMonth } from './months/decide-month'
import { finalPay, owesPay } from './months/final-pay'
import { forgetSheet } from './months/first-save'
import { followIncentives } from './months/incentives-on-sheet'
import { History, Lines, Runs, UncountedSheets } from './months/month-records'
import { provesPaid } from './months/paid-out'
import { needRun } from './months/runs'
import { staysTakenOff } from './months/unsettled-days'
import { markVoid } from './months/void-month'
import { waits } from './months/waits'
import { erasePayNumbers, eraseProfile, keepNameOnPay } from './profiles/erase-profile'
import { forgottenNames } from './profiles/forgotten-names'
import { Profiles } from './profiles/profile-records'
import { providentFund } from './profiles/provident-fund'
import { addColleague } from './profiles/save-profiles'
import { staffIds } from './profiles/staff-ids'
import { nameTaxGroups } from './profiles/tax-free'
import { usualPayParts } from './profiles/usual-pay-parts'
import { isOwner } from './rights'
import { salaryMethods } from './salary-methods'
import { sample } from './sample'
import { Settings } from './settings'
import { advance } from './skills/advance-skill'
import { festivalBonus } from './skills/bonus-skill'
import { salaryDifference } from './skills/difference-skill'
import { keptBack } from './skills/kept-back-skill'
import { monthSkills } from './skills/month-skills'
import { ownLoan } from './skills/own-loan-skill'
import { peoplePaySkills } from './skills/people-pay-skills'
import { settlement } from './skills/settlement-skill'
import { slipSkills } from './skills/slip-skills'
import { taxRules } from './skills/tax-rules-skill'
import { waysPaid } from './skills/ways-paid-skill'
import { resetTaxRules, saveTaxRules, TaxRuleYears, taxRulesAnswer } from './tax-rules/tax-rules'

const member = { area: 'compliance', role: 'member' } as const

/**
 * The pattern alone would let 2026-99 through. So the first four digits are turned into that
 * year's July, and the text is taken only if fyOfMonth names that month's income year in the same
 * way. Each starting year thus has one spelling.
 */
const year = as(
  'year',
  z
    .string()
    .regex(/^20\d\d-\d\d$/)
    .refine(fy => fyOfMonth(`${fy.slice(0, 4)}-07`) === fy),
)
/**
 * An amount from 0 to 1e12. NaN and infinity are refused as well.
 */
const TAKA = z.number().min(0).max(1e12)
/**
 * A fraction, not a percentage: 10% is sent as 0.1, and 10 is refused.
 */
const SHARE = z.number().min(0).max(1)
/**
 * A slab is a pair of an amount, or null, and a share; there must be at least one and at most 12.
 * Keys that aren't named here are dropped from what is saved. With satisfies, the build fails once
 * the schema's result no longer fits TaxRules, so both have to be changed together.
 */
const RULES = z.object({
  fy: z.string(),
  from: z.string(),
  to: z.string(),
  thresholds: z.object({
    general: TAKA,
    womenSenior: TAKA,
    disabledThirdGender: TAKA,
    freedomFighter: TAKA,
  }),
  slabs: z
    .array(z.tuple([TAKA.nullable(), SHARE]))
    .min(1)
    .max(12),
  exemption: z.object({ fraction: SHARE, cap: TAKA }),
  rebate: z.object({ incomeRate: SHARE, investRate: SHARE, cap: TAKA }),
  minTax: z.object({ dhakaCtg: TAKA, otherCity: TAKA, elsewhere: TAKA }),
  sources: z.array(z.string().max(500)).max(20),
  unverified: z.array(z.string().max(60)).max(40),
  editedAt: z.string().max(40).optional(),
}) satisfies z.ZodType<TaxRules>

/**
 * The type picks the methods whose names begin with payroll.tds. out of PayrollMethods, so a name
 * misspelt here doesn't compile. Looking takes a member of compliance; saving and resetting take
 * the right to do salaries.
 */
const taxMethods: MethodsOf<Pick<PayrollMethods, `payroll.tds.${string}` & keyof PayrollMethods>> = {
  'payroll.tds.rules': read({
    title: 'See the income tax rules for salaries',
    may: member,
    takes: [],
    run: taxRulesAnswer,
  }),
  'payroll.tds.rules.save': change({
    title: "Change an income year's tax rules for salaries",
    may: DOES_SALARIES,
    takes: [year, as('rules', RULES)],
    // Answers with what the reading method gives, so the caller has the rules as they stand after
    // the change without asking again.
    run(call, fy, rules) {
      saveTaxRules(call, fy, rules)
      return taxRulesAnswer(call)
    },
  }),
  'payroll.tds.rules.reset': change({
    title: "Go back to an income year's built-in tax rules",
    may: DOES_SALARIES,
    takes: [year],
    run(call, fy) {
      resetTaxRules(call, fy)
      return taxRulesAnswer(call)
    },
  }),
}

/**
 * A name that stood in two of these would be taken from the later one without a word.
 */
const methods: MethodsOf<PayrollMethods> = { ...taxMethods, ...salaryMethods, ...documentMethods }

export const payroll: Module = {
  name: 'payroll',
  methods,
  kinds: [TaxRuleYears, Settings, Profiles, Runs, Lines, UncountedSheets, History, Challans, SentSlips],
  jobs: [askBooks, makeEtdsFiles, forgetSheet, markVoid, ...slipJobs],
  waits,
  skills: [
    ...[...monthSkills, ...peoplePaySkills, ...slipSkills],
    ...[advance, festivalBonus, keptBack, ownLoan, salaryDifference, settlement, taxRules, waysPaid],
  ],
  sample,
  notifies: {
    documents: {
      'payroll.slip': { label: 'Your pay slip is here' },
      'payroll.withdrawn': { label: 'A pay document of yours is withdrawn' },
    },
    review: {
      'payroll.asked': {
        label: 'Somebody asks you to approve salaries',
        may: DOES_SALARIES,
      },
    },
  },
  // For any other role the key is missing altogether, not empty.
  boot: call => (call.me.role === 'member' ? { paySlip: ownSlip(call) } : {}),
  // The same function answers person.added, person.joined and person.back further down. It can
  // therefore meet one person more than once and has to bear that.
  begin(call) {
    for (const person of everyone(call).list) addColleague(call, person)
  },
  catchUp: { 'payroll.taxFree': nameTaxGroups },
  on: {
    'incentives.withSalary': (call, { month }) => followIncentives(call, month),
    'incentives.reopened': (call, { month }) => followIncentives(call, month),
    'incentives.paid': followCommissionApart,
    'incentives.unpaid': followCommissionApart,
    'person.added': (call, { person }) => addColleague(call, call.records(People).need(person)),
    'person.joined': (call, { person }) => addColleague(call, call.records(People).need(person)),
    'money.paidsalaries': askBooksLater,
    'person.back': (call, { person }) => addColleague(call, call.records(People).need(person)),
    'payroll.filesOpened': (call, { document }) => noteFilesOpened(call, document),
    'person.erased': (call, { person }) => eraseProfile(call, person),
    'person.forgetting': (call, { person }) => keepNameOnPay(call, person),
    'person.settled': (call, { person }) => erasePayNumbers(call, person),
  },
  payParts: usualPayParts,
  providentFund,
  staffIds,
  forgottenNames,
  paySeal,
  payKeptBack,
  staysTakenOff,
  dues: finalPay,
  owes: owesPay,
  undo: {
    'payroll.approval': {
      // Only tells what would happen and changes nothing. An owner may do it at once, while others
      // with the right have to ask. A month that isn't approved still gets its plan, with the
      // reason why it can't be undone; otherwise the key blocked is left out.
      plan(call, month) {
        checkRight(call, DOES_SALARIES)
        const run = needRun(call, month)
        return {
          area: 'payroll',
          can: isOwner(call) ? 'now' : 'ask',
          title: `the approval of ${monthYear(month)}`,
          will: [
            'Open the month again, so that its lines can be changed',
            'Ask for it to be approved once more',
          ],
          stays: ['Pay slips and eTDS files that went out already', 'What the history tells of it'],
          ...(run.status !== 'approved' && { blocked: 'This month isn’t approved.' }),
        }
      },
      // The question is put only where the records don't prove already that the pay has gone out.
      asks: (call, month) => (provesPaid(call, month) ? undefined : 'Has this pay gone out?'),
      prepare: prepareReopening,
      run: reopenMonth,
    },
  },
}
