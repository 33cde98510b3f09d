/*
 * Defines the first questions, about the company itself, its tax, its contact details and its
 * work. Values that pass a step's zod shape go through save to Compliance and Money, and only what
 * has no place there is returned to be kept. Reading back goes to those same places, so the setup
 * shows what they hold now and not what was once typed here.
 */
import { z } from 'zod'
import { VAT_DATES } from '../../model/company/details'
import { BUSINESS_TYPES, YEAR_END_LABELS } from '../../model/compliance/setup'
import { SELLS } from '../../model/money/setup'
import {
  type ContactAnswer,
  type IdentityAnswer,
  type TaxAnswer,
  VAT_ANSWERS,
  type WorkAnswer,
} from '../../model/setup/setup'
import { changePapers, changePays, changeVatStanding, setupAnswers } from '../compliance'
import { DAY_OR_NONE, keysOf, type ShapeOf } from '../kernel/arguments'
import type { ReadCall } from '../kernel/call'
import { companyDetails, vatStanding } from '../kernel/company-details'
import { refuse } from '../kernel/refusal'
import { companyOnPaper } from '../letters'
import { booksSoFar, planBooks } from '../money'
import { datedDetail, step } from './step'

/**
 * Trims before it measures, so spaces at the ends don't count, and a field of nothing but spaces
 * is a blank, which passes unless min is added.
 */
const line = (longest: number) => z.string().trim().max(longest)

/**
 * The kind of business and the year end are plain text here, because save also accepts the value
 * kept before, which a fixed list couldn't know.
 */
const IDENTITY = z.object({
  legal_name: line(160).min(1, 'Write the company’s name.'),
  legal_form: line(80),
  reg_no: line(60),
  incorporated: DAY_OR_NONE,
  year_end: line(40),
} satisfies ShapeOf<IdentityAnswer>)

const TAX = z.object({
  tin: z.string().regex(/^\d{0,12}$/, 'An e-TIN has 12 digits.'),
  vat: z.enum(VAT_ANSWERS),
  bin: line(20),
  vat_from: DAY_OR_NONE,
  vat_date: z.enum(VAT_DATES).optional(),
} satisfies ShapeOf<TaxAnswer>)

const CONTACT = z.object({
  office: line(300),
  phone: line(60),
  email: line(254),
  website: line(200),
} satisfies ShapeOf<ContactAnswer>)

const WORK = z.object({
  sells: z.array(keysOf(SELLS)).min(1, 'Say what the company sells.').max(4),
  employees: z.number().int().min(0).max(9_999_999),
  salaries: z.boolean(),
  rent: z.boolean(),
  suppliers: z.boolean(),
} satisfies ShapeOf<WorkAnswer>)

/** What every part of the product asks first. */
export const basicsSteps = [
  step({
    id: 'identity',
    isNeeded: true,
    answers: ['done'],
    takes: IDENTITY,
    save(call, { legal_name, legal_form, reg_no, incorporated, year_end }) {
      const { legalForm, yearEnd, incorporated: before } = companyDetails(call).papers ?? {}
      checkOffered(legal_form, [...BUSINESS_TYPES, legalForm], 'Pick the kind of business.')
      checkOffered(year_end, [...Object.keys(YEAR_END_LABELS), yearEnd], 'Pick when the financial year ends.')
      changePapers(call, {
        ...{ legalName: legal_name, legalForm: legal_form, reg: reg_no, yearEnd: year_end },
        incorporated: datedDetail(incorporated, before),
      })
      return undefined
    },
    isKnown: call => Boolean(companyDetails(call).papers?.legalForm),
  }),
  step({
    id: 'tax',
    isNeeded: true,
    answers: ['done'],
    takes: TAX,
    save(call, { tin, vat, bin, vat_from, vat_date: vatDate }) {
      const isRegistered = vat === 'registered'
      const vatFrom = datedDetail(vat_from, companyDetails(call).papers?.vatFrom)
      // Spreading false adds no keys, so bin and vatFrom are passed on only for a registered
      // company, even if the form sent them with another answer.
      changePapers(call, { tin, ...(isRegistered && { bin, vatFrom }) }, { vatDate })
      // Both 'applied' and 'not_registered' become 'none' here. That is why the answer itself is
      // returned below: it alone still tells the two apart.
      changeVatStanding(call, isRegistered || vat === 'enlisted' ? vat : 'none')
      return { vat }
    },
    data: (call, { vat }) => (companyDetails(call).vat ? { vat: vatAnswer(call, vat) } : {}),
    isKnown: call => Boolean(companyDetails(call).vat),
  }),
  step({
    id: 'contact',
    isNeeded: false,
    answers: ['done', 'later'],
    takes: CONTACT,
    // What remains after office is phone, email and website, which the papers hold under the same
    // names.
    save(call, { office, ...papers }) {
      changePapers(call, { address: office, ...papers })
      return undefined
    },
    isKnown: call => Boolean(companyOnPaper(call).address),
  }),
  step({
    id: 'work',
    isNeeded: true,
    answers: ['done'],
    takes: WORK,
    save(call, { sells, ...pays }) {
      changePays(call, pays)
      planBooks(call, { sells })
      return undefined
    },
    data(call) {
      const { sells } = booksSoFar(call)
      return sells.length ? { sells } : {}
    },
    // The answer is split between Money and Compliance, so it counts as known only when both have
    // their half.
    isKnown: call => booksSoFar(call).isOn && Boolean(setupAnswers(call)),
  }),
]

/** An earlier answer may be one that isn't offered any more. */
function checkOffered(value: string, offered: (string | undefined)[], sentence: string) {
  // With nothing kept before, the list ends in undefined, which equals no string, so only the
  // offered values pass.
  if (!offered.includes(value)) refuse(sentence)
}

/** The VAT office knows nothing of an application before it has decided. */
function vatAnswer(call: ReadCall, said: TaxAnswer['vat'] | undefined): TaxAnswer['vat'] {
  const standing = vatStanding(call)
  if (standing !== 'none') return standing
  // The kept answer counts only if it was 'applied'. Someone who said 'registered' and whose
  // standing is 'none' by now gets 'not_registered'.
  return said === 'applied' ? said : 'not_registered'
}
