/*
 * Lists the payroll calls with the right each one takes, the checks on its arguments and the
 * function that does the work. Arguments pass the zod shapes first, and sheets, profiles and
 * answers are then turned from short field names into full ones, which `asSent` and its kin
 * reverse on the way out. Saves of sheets and profiles return a small constant from `run`, and
 * `answer` reads the fresh state afterwards unless the caller asked to be brief. Slow reading and
 * drawing goes into `prepare`, whose result `run` finds in `call.prepared`. Calls that hand out
 * whole TINs or account numbers leave a record of it.
 */
import { z } from 'zod'
import { monthYear } from '../../model/dates'
import type { PayrollMethods } from '../../model/payroll/methods'
import type { PayProfileDraft } from '../../model/payroll/pay-profile'
import { DOES_SALARIES, SEES_NUMBERS } from '../../model/payroll/rights'
import { BONUS_KINDS, type BonusKind, ofEachHead } from '../../model/payroll/salary-line'
import type { SheetLineDraft, SheetSave } from '../../model/payroll/salary-month'
import {
  asSent,
  inWords,
  monthAsSent,
  partAsSent,
  type Sent,
  type SentMonth,
  type SentProfiles,
  type SentSheet,
  yearAsSent,
} from '../../model/payroll/short-names'
import { TAX_GROUPS, type TaxGroup } from '../../model/payroll/tax-free'
import { benefitsOf, gradedPayOn } from '../grades'
import { as, day, EMAIL, flag, id, listOf, optional, reason } from '../kernel/arguments'
import type { ReadCall } from '../kernel/call'
import { change, danger, type MethodsOf, read } from '../kernel/method'
import { logDisclosure, People } from '../people'
import { filesToMake, makeEtdsFiles, oneEtdsFile } from './etds/make-files'
import { salarySheetPdf } from './etds/sheet-pdf'
import { bankFile, noteBankFile } from './months/bank-file'
import {
  approveMonth,
  askForApproval,
  classifyMonth,
  monthHistory,
  prepareApproval,
} from './months/decide-month'
import { paidMonths, paidPeople } from './months/paid-months'
import { provesPaid } from './months/paid-out'
import { owedAsDecided } from './months/pay-owed'
import { payYear } from './months/pay-year'
import { currentRun, note } from './months/runs'
import { moreOfSheet, salaryMonth, sheetSince } from './months/salary-month'
import { prepareSheet, saveMonth } from './months/save-month'
import { voidMonth } from './months/void-month'
import { wholeNumbers } from './profiles/numbers'
import { Profiles } from './profiles/profile-records'
import { saveProfiles, setCostDepartment, setStatus, tickPsr } from './profiles/save-profiles'
import { profilesSince, seenProfile, seenProfiles, usualPayOfAll } from './profiles/seen-profiles'

/**
 * Takes 2026-11 and refuses 2026-13 or 2026-1. Months in this fixed form also sort by date as
 * plain text.
 */
export const MONTH = z.string().regex(/^20\d\d-(0[1-9]|1[0-2])$/)
const month = as('month', MONTH)
const MARK = z.string().max(100)
const KNOWN = optional(as('known', MARK))
/** a place in a list */
const AFTER = as('after', z.string().regex(/^\d{1,6}$/))
/**
 * Whoever sets it gets the bare constant back and is spared the reading of the whole month or of
 * all profiles.
 */
const BRIEF = optional(flag('brief'))
const year = as('year', z.string().regex(/^20\d\d-\d\d$/))

const TEXT = z.string().max(200)
/**
 * An amount may come as a number or as the text somebody typed, with an empty field as an empty
 * text. This shape doesn't check that the text is a number.
 */
const TYPED = z.union([z.string().max(40), z.number()])
/**
 * Every head has to be there, if only as 0.
 */
const HEADS = z.object(ofEachHead(() => TYPED))
/**
 * Kinds may be missing but not made up: { fest: 3000 } passes, a kind that BONUS_KINDS doesn't
 * have is refused.
 */
const PARTS = z.partialRecord(z.enum(Object.keys(BONUS_KINDS) as [BonusKind, ...BonusKind[]]), TYPED)
const FUNDS = z.object({ gf: z.number().min(0).max(1e10) })
const JOINED = z.union([z.literal(''), MONTH])
/**
 * What a profile and a line of a sheet have in common, so that both hold to the same limits.
 */
const PERSON = {
  ...{ id: TEXT, name: TEXT, tin: TEXT, a: HEADS, cm: TEXT, thr: TYPED, inv: TYPED, start: JOINED },
  ...{ pfe: TYPED, loan: TYPED },
}
/**
 * The cast hides this shape from the type checker. A field added to SheetLineDraft has to be added
 * here by hand, or zod drops it from the line without an error.
 */
const LINE = z.object({
  ...PERSON,
  ...{ tax: TYPED, bs: PARTS, fs: FUNDS.optional(), rev: z.number() },
  sealed: z.string().max(100_000).optional(),
}) as unknown as z.ZodType<Sent<SheetLineDraft>>
/**
 * Lines left out stay as they are; `off` names those to remove, with the rev their sender saw. Run
 * 0 is for a month without a saved sheet, and `make` asks for the tax files as well.
 */
const SHEET = z.object({
  run: z.number().int().min(0),
  lines: z.array(LINE).max(20_000),
  off: z.array(z.object({ id: TEXT, rev: z.number() })).max(20_000),
  make: z.boolean(),
  filledAt: z.iso.datetime().optional(),
  daysKnownIn: z.number().int().min(0).optional(),
}) satisfies z.ZodType<SentSheet>
/** One at most: what lies in a list of them would all be mailed. */
const ADDRESS = TEXT.refine(
  typed => !typed.trim() || EMAIL.safeParse(typed).success,
  'Write an email address, like name@example.com.',
)
/**
 * `satisfies` keeps the exact shape and lets the compiler complain when it no longer fits the
 * draft, unlike the cast for lines.
 */
const PROFILE = z.object({
  ...PERSON,
  ...{
    person: TEXT,
    etds: z.boolean(),
    st: z.enum(['Active', 'Left']),
    email: ADDRESS,
    desig: TEXT,
    sid: TEXT,
  },
  ...{ bank: TEXT, acct: TEXT, rev: z.number().optional(), seen: HEADS.optional() },
  taxGroup: z.enum([...Object.keys(TAX_GROUPS), 'own'] as [TaxGroup, 'own']).optional(),
}) satisfies z.ZodType<Sent<PayProfileDraft>>
const SHARE = z.object({ dept: TEXT, bp: z.number().int() })
/**
 * Everything but the id is optional, so one answer may be about a bonus and another about a
 * department. Bonus parts have to be real numbers from 0 up, where a sheet also takes them as
 * text.
 */
const ANSWER = z.object({
  id: TEXT,
  person: TEXT.optional(),
  bs: z
    .partialRecord(z.enum(Object.keys(BONUS_KINDS) as [BonusKind, ...BonusKind[]]), z.number().min(0))
    .optional(),
  fs: FUNDS.optional(),
  dept: TEXT.optional(),
})

/** A sheet or profiles of thousands are read for the answer alone, not kept for a second try. */
const SAVED: SentMonth = { fy: '', hist: {}, lines: [], emps: [], files: [], saved: true, depts: [] }
/**
 * Shared by all calls that save profiles, so nobody may write into it. `answer` puts a new object
 * in its place.
 */
const CHANGED: SentProfiles = { emps: [] }

/**
 * Without a mark it gives all profiles, with one those that changed since, and `after` says where
 * to read on.
 */
function profilesNow(call: ReadCall, known?: string, after?: string): SentProfiles {
  const read = () => (known === undefined ? { emps: seenProfiles(call) } : profilesSince(call, known, after))
  // One snapshot for the whole read, so that a save in the middle can't mix old profiles with new
  // ones.
  const { emps, ...answer } = call.company.db.snapshot(read)
  return { ...answer, emps: emps.map(asSent) }
}

/**
 * Without a mark the whole month is read and `inParts` has no effect, since it goes to sheetSince
 * alone. An empty text counts as a mark, because the test is for undefined.
 */
const monthNow = (call: ReadCall, month: string, known?: string, inParts?: boolean) =>
  monthAsSent(known === undefined ? salaryMonth(call, month) : sheetSince(call, month, known, inParts))

/**
 * Short names occur in the lines only; the rest of the sheet passes as it came.
 */
const sheetInWords = (sheet: SentSheet): SheetSave => ({ ...sheet, lines: sheet.lines.map(inWords) })

/**
 * The names spelled out here decide what the table below must hold. A new call needs its name here
 * as well as an entry there, and the compiler reports whichever is missing.
 */
type SalaryMethod =
  | 'grades.payroll'
  | `legacy:apiPay${'Load' | 'Save' | 'Year' | 'EmpSave' | 'EmpStatus' | 'Psr' | 'Reveal' | 'Etds'}`
  | `payroll.${'lines.page' | `paid.${'summary' | 'list'}` | `profiles${'' | '.get' | '.summary'}` | 'bank.file' | 'requestApproval' | 'classify' | 'approve' | 'void' | 'history' | 'costDept' | 'sheet.pdf'}`

export const salaryMethods: MethodsOf<Pick<PayrollMethods, SalaryMethod>> = {
  'legacy:apiPayLoad': read({
    title: 'Open a month’s salaries',
    may: DOES_SALARIES,
    takes: [month, KNOWN, optional(flag('inParts'))],
    run: monthNow,
  }),
  'payroll.lines.page': read({
    title: 'Read on in a month’s salaries',
    may: DOES_SALARIES,
    takes: [month, AFTER],
    run: (call, of, after) => partAsSent(moreOfSheet(call, of, after)),
  }),
  'payroll.profiles': read({
    title: 'See who is paid, and what they usually earn',
    may: DOES_SALARIES,
    takes: [KNOWN, optional(AFTER)],
    run: profilesNow,
  }),
  'payroll.profiles.get': read({
    title: 'See what somebody usually earns',
    may: DOES_SALARIES,
    takes: [id('profile')],
    // Length of service is added only if the person has a start date. A profile that belongs to
    // nobody in People gets none, since the lookup then falls back to an empty record.
    run(call, id) {
      const profile = call.records(Profiles).need(id)
      const { startDate: start, status = '', lastDay } = call.records(People).get(profile.person) ?? {}
      // Holds the last day itself and not a yes or no, so it can be passed on below. A last day on
      // record is left out while the status is neither Leaving nor Left.
      const leaves = ['Leaving', 'Left'].includes(status) && lastDay
      // Compared with false because a missing answer doesn't mean that gratuity is off.
      const isOff = benefitsOf(call)(profile.person).gratuity === false
      return asSent({
        ...{ ...seenProfile(call, profile), owed: owedAsDecided(call, profile) },
        ...(start && { served: { start, isOff, ...(leaves && { lastDay: leaves }) } }),
      })
    },
  }),
  'payroll.profiles.summary': read({
    title: 'See what all usually earn together',
    may: DOES_SALARIES,
    takes: [],
    run: usualPayOfAll,
  }),
  'legacy:apiPaySave': change({
    title: 'Save a month’s salaries',
    may: DOES_SALARIES,
    takes: [month, as('sheet', SHEET), BRIEF],
    takesRows: true,
    // Files can be made ahead only for a sheet that this save won't change: a run is there, and
    // neither lines nor removals came with it. Otherwise `run` makes them from what it has just
    // saved.
    async prepare(call, [of, sheet]) {
      const run = currentRun(call, of)
      const isAsSaved = run && !sheet.lines.length && !sheet.off.length
      return {
        ...(await prepareSheet(call, of, sheetInWords(sheet))),
        files: sheet.make && isAsSaved ? filesToMake(call, run) : undefined,
      }
    },
    // Once written, just the lines without an id are kept. Of lines with the ids a, b and an empty
    // one, the last alone remains; before that the sheet is kept whole.
    keeps: ([of, sheet, brief], { written }) => [
      of,
      written ? { ...sheet, lines: sheet.lines.filter(({ id }) => !id) } : sheet,
      brief,
    ],
    run: (call, of, sheet) => {
      // The files are taken out first, as saveMonth gets nothing but what prepareSheet found.
      const { files, ...prepared } = call.prepared
      const run = saveMonth(call, of, sheetInWords(sheet), prepared)
      if (!sheet.make) return SAVED
      // What was prepared counts only if it belongs to the run's latest change. If the sheet moved
      // on in between, the list is made again from the run as it now is.
      const { made } = files?.of === run.changedIn ? files : filesToMake(call, run)
      // The caller learns at once what will be made, while the making itself is left to later work
      // for this month.
      call.later(makeEtdsFiles, { month: of }, { key: of })
      note(call, run, 'files')
      return { ...SAVED, made }
    },
    // The month is laid over the constant and replaces its empty fields, while `made` stays
    // because it was there before. With `brief` the month isn't read at all.
    answer: async (call, saved, [of, , brief]) =>
      brief ? saved : call.company.db.snapshot(() => ({ ...saved, ...monthNow(call, of) })),
  }),
  'legacy:apiPayYear': read({
    title: 'See what was paid in an income year',
    may: DOES_SALARIES,
    takes: [month, optional(id('profile')), optional(listOf(month, 12)), BRIEF],
    // The income year is named by its first month, as in 2026-07. It can be narrowed to one
    // profile and to at most 12 months.
    run: (call, july, profile, only, brief) => yearAsSent(payYear(call, july, { profile, only, brief })),
  }),
  'payroll.paid.summary': read({
    title: 'See what months of salaries came to',
    may: DOES_SALARIES,
    takes: [listOf(month, 12)],
    run: paidMonths,
  }),
  'payroll.paid.list': read({
    title: 'See what everybody was paid in some months',
    may: DOES_SALARIES,
    takes: [listOf(month, 12), AFTER],
    // The place in the list arrives as text of up to six digits, and paidPeople counts with a
    // number.
    run: (call, months, after) => paidPeople(call, months, Number(after)),
  }),
  'payroll.requestApproval': change({
    title: 'Ask for a month’s salaries to be approved',
    may: DOES_SALARIES,
    takes: [month],
    run: askForApproval,
  }),
  'payroll.classify': change({
    title: 'Say what bonuses and contributions were',
    may: DOES_SALARIES,
    takes: [
      month,
      listOf(as('answers', ANSWER), 20_000),
      as('fund', z.enum(['pf', 'gf', ''])),
      as('seq', z.number()),
    ],
    takesRows: true,
    // The answers alone have short names; seq goes along so that answers to an older sheet can be
    // told apart.
    run: (call, of, answers, fund, seq) =>
      classifyMonth(call, of, { answers: answers.map(inWords), fund, seq }),
  }),
  'payroll.approve': danger({
    title: 'Approve a month’s salaries',
    may: DOES_SALARIES,
    takes: [month, as('seq', z.number())],
    // Gets the seq that the approver saw, the same that approveMonth receives afterwards.
    prepare: (call, [of, seq]) => prepareApproval(call, of, seq),
    run: approveMonth,
  }),
  'payroll.void': danger({
    title: 'Void a month’s salaries',
    may: DOES_SALARIES,
    takes: [month, reason('reason'), optional(flag('paid out'))],
    // years of payments are read where nobody saves
    prepare: async (call, [of]) => provesPaid(call, of),
    run: voidMonth,
  }),
  'payroll.history': read({
    title: 'See what happened to a month’s salaries',
    may: DOES_SALARIES,
    takes: [month],
    run: monthHistory,
  }),

  'legacy:apiPayEmpSave': change({
    title: 'Save pay profiles',
    may: DOES_SALARIES,
    takes: [listOf(as('profiles', PROFILE), 20_000), BRIEF],
    takesRows: true,
    // Returns the constant and not the profiles, which may be thousands. They are read again in
    // `answer`.
    run: (call, profiles) => {
      saveProfiles(call, profiles.map(inWords))
      return CHANGED
    },
    answer: async (call, changed, [, brief]) => (brief ? changed : profilesNow(call)),
  }),
  'legacy:apiPayEmpStatus': change({
    title: 'Say that somebody is no longer paid',
    may: DOES_SALARIES,
    takes: [id('profile'), flag('left'), BRIEF],
    run: (call, profile, left) => {
      setStatus(call, profile, left)
      return CHANGED
    },
    // Skips the profile and the flag to reach `brief`, which is found by its place. An argument
    // put before it in `takes` has to be skipped here too.
    answer: async (call, changed, [, , brief]) => (brief ? changed : profilesNow(call)),
  }),
  'payroll.costDept': change({
    title: 'Say which department bears somebody’s pay',
    may: DOES_SALARIES,
    takes: [
      id('profile'),
      as('choice', z.object({ dept: TEXT, split: z.array(SHARE).max(10).optional() })),
      BRIEF,
    ],
    // The choice holds a department and, if several bear the pay, up to ten shares of it.
    run: (call, profile, choice) => {
      setCostDepartment(call, profile, choice)
      return CHANGED
    },
    answer: async (call, changed, [, , brief]) => (brief ? changed : profilesNow(call)),
  }),
  'legacy:apiPayPsr': change({
    title: 'Tick a proof of tax return',
    may: DOES_SALARIES,
    takes: [id('profile'), year, flag('on'), BRIEF],
    run: (call, profile, of, on) => {
      tickPsr(call, profile, of, on)
      return CHANGED
    },
    // Three arguments come before `brief` here, one more than in the two calls above.
    answer: async (call, changed, [, , , brief]) => (brief ? changed : profilesNow(call)),
  }),
  'legacy:apiPayReveal': danger({
    title: 'See somebody’s TIN and account number',
    may: DOES_SALARIES,
    takes: [id('profile'), reason('reason')],
    // The record is written before the numbers are handed out, with the reason as given. It names
    // the person, or the profile where that belongs to nobody in People.
    run: (call, profile, why) => {
      const stored = call.records(Profiles).need(profile)
      logDisclosure(call, stored.person || profile, 'TIN and account number', why)
      return asSent(wholeNumbers(call, stored))
    },
  }),
  'grades.payroll': read({
    title: 'See what somebody’s grade pays',
    may: DOES_SALARIES,
    takes: [id('profile'), day('day')],
    // Grades go by person, so the profile is looked up first to learn whose it is.
    run: (call, profile, on) => gradedPayOn(call, call.records(Profiles).need(profile).person, on),
  }),
  'legacy:apiPayEtds': read({
    title: 'Download somebody’s eTDS file',
    may: SEES_NUMBERS,
    takes: [id('profile'), month],
    run: oneEtdsFile,
    // The file holds the whole TIN, so downloading it is recorded like a reveal, with the month in
    // place of a typed reason.
    mark(call, profile, month) {
      const { person } = call.records(Profiles).need(profile)
      logDisclosure(call, person || profile, 'TIN', `eTDS file, ${monthYear(month)}`)
    },
    markViewAs: true,
  }),
  'payroll.bank.file': read({
    title: 'Download what the bank is to pay',
    may: SEES_NUMBERS,
    takes: [month],
    // The file and the list of what it showed come from one snapshot, so the note made in `mark`
    // fits the file that was handed out.
    prepare: async (call, [of]) => call.company.db.snapshot(() => bankFile(call, of)),
    run: ({ prepared }) => prepared.file,
    // Notes what `prepare` found and doesn't read again, as the month may have changed since.
    mark: (call, of) => noteBankFile(call, of, call.prepared.shown),
    markViewAs: true,
  }),
  'payroll.sheet.pdf': read({
    title: 'Print a month’s salary sheet',
    may: DOES_SALARIES,
    takes: [month],
    // The PDF is finished here, and `run` has nothing left to do but hand it over.
    prepare: (call, [of]) => salarySheetPdf(call, of),
    run: ({ prepared }) => prepared,
  }),
}
