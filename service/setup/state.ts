/*
 * Turns stored setup answers and the company's own details into what the guided setup shows.
 * onboardState first finds which sections the caller may answer, then has stepsOf work through
 * STEPS once and derives openness and progress from that one result. The state of a step comes
 * from stateOf, which combines the kept answer with what the step itself can detect.
 * answeredModules judges the same steps, but by their answers and without a look at the stored
 * open flags.
 */
import { outranks } from '../../model/access'
import type { CompanyOnPaper } from '../../model/company/details'
import { COMPANY_LABELS } from '../../model/compliance/company-details'
import { BUSINESS_TYPES, LICENCE_ISSUERS, YEAR_END_LABELS } from '../../model/compliance/setup'
import { todayBd } from '../../model/dates'
import { FINANCE } from '../../model/money/rights'
import { percentOf } from '../../model/numbers'
import {
  isLeftForLater,
  type OnboardState,
  SETUP_PARTS,
  SETUP_SECTIONS,
  type SetupModule,
  type SetupSection,
  type SetupSectionId,
  type SetupStep,
} from '../../model/setup/setup'
import { knownAnswers, mayAnswer, setupAnswers } from '../compliance'
import type { ReadCall } from '../kernel/call'
import { companyDetails, vatStanding } from '../kernel/company-details'
import { hasRight } from '../kernel/rights'
import { companyOnPaper } from '../letters'
import { keptAnswer, keptData, setup } from './answers'
import { basicsSteps } from './basics-steps'
import { companyFile } from './company-file'
import { complianceSteps } from './compliance-steps'
import { documentsSteps } from './documents-steps'
import { moneySteps } from './money-steps'
import type { Step } from './step'

/**
 * The order within each list is the order in which stepsOf returns the steps. The Record type
 * demands a list for each section id.
 */
export const STEPS: Record<SetupSectionId, Step[]> = {
  basics: basicsSteps,
  money: moneySteps,
  compliance: complianceSteps,
  documents: documentsSteps,
}

/** How far the company's setup is. Whoever only waits for it is told no more than that. */
export function onboardState(call: ReadCall): OnboardState {
  // Sections outside this list still report openness and progress, but with empty steps. If the
  // list is empty, the company's fields and file are left out as well.
  const answerable = SETUP_SECTIONS.filter(section => mayAnswerIn(call, section))
  const isAsked = answerable.length > 0
  const { open } = setup.get(call)
  // whoever works where all is open has nothing to do with the questions
  const isOver = !isAsked && SETUP_PARTS.every(part => open[part])
  // With NO_STEPS, basics counts as open, because every() on an empty list is true.
  const steps = isOver ? NO_STEPS : stepsOf(call)
  // An entry in open serves twice: as a flag, and as the text handed out in why. Basics has no
  // such entry and opens by its answers. The other parts count the basics in their progress: with
  // 4 of 4 basics and 2 of 6 money steps answered, money reports 6 out of 10.
  const section = (id: SetupSectionId): SetupSection => ({
    open: id === 'basics' ? isAnswered(steps.basics) : Boolean(open[id]),
    progress: progressOf(id === 'basics' ? steps.basics : [...steps.basics, ...steps[id]]),
    why: (id !== 'basics' && open[id]) || '',
    steps: answerable.includes(id) ? steps[id] : [],
  })
  return {
    sections: {
      basics: section('basics'),
      money: section('money'),
      compliance: section('compliance'),
      documents: section('documents'),
    },
    company: { name: companyDetails(call).name, fields: isAsked ? fieldsOf(call) : {} },
    options: {
      legal_forms: BUSINESS_TYPES,
      year_ends: Object.keys(YEAR_END_LABELS),
      licence_from: LICENCE_ISSUERS,
    },
    today: todayBd(call.now),
    can: { answer: answerable, open_anyway: call.me.role === 'owner' },
    file: isAsked ? companyFile(call) : [],
  }
}

const NO_STEPS: ReturnType<typeof stepsOf> = { basics: [], money: [], compliance: [], documents: [] }

/** Each part of the product also asks for what its own settings take. */
export function mayAnswerIn(call: ReadCall, section: SetupSectionId) {
  // The role is checked before the right of the section, so a right alone isn't enough below
  // admin. A section not named here falls through to the docs right.
  if (!outranks(call.me.role, 'admin')) return false
  if (section === 'money') return hasRight(call, FINANCE)
  if (section === 'compliance') return mayAnswer(call)
  return section === 'basics' || hasRight(call, { area: 'docs' })
}

/**
 * Builds all four sections whoever calls; callers that pass steps on have to check mayAnswerIn
 * themselves, as onboardState does.
 */
export const stepsOf = (call: ReadCall): Record<SetupSectionId, SetupStep[]> => ({
  basics: sectionSteps(call, 'basics'),
  money: sectionSteps(call, 'money'),
  compliance: sectionSteps(call, 'compliance'),
  documents: sectionSteps(call, 'documents'),
})

const sectionSteps = (call: ReadCall, section: SetupSectionId): SetupStep[] =>
  STEPS[section].map(step => {
    const kept = keptData(call, section, step.id)
    const state = stateOf(call, section, step)
    return {
      id: step.id,
      required: step.isNeeded,
      ...(state && { state }),
      data: step.data ? step.data(call, kept) : kept,
    }
  })

/** What was left for later, or wasn't there, may have come about elsewhere. */
function stateOf(call: ReadCall, section: SetupSectionId, step: Step): SetupStep['state'] {
  const state = keptAnswer(call, section, step.id)?.state
  // An answer of "na" gives way only where the step has mayCome: with isKnown true it turns into
  // "done", without mayCome it stays "na". A settled answer isn't checked against isKnown at all.
  const isOpen = !state || isLeftForLater({ state }) || (state === 'na' && step.mayCome)
  return isOpen && step.isKnown?.(call) ? 'done' : state
}

/**
 * Any state will do, "later" included, and optional steps don't hold a part back.
 */
const isAnswered = (steps: SetupStep[]) => steps.every(({ required, state }) => state || !required)

/**
 * Optional steps count here, so progress can be short of full while isAnswered holds: two required
 * steps answered and an optional one untouched make 2 of 3.
 */
const progressOf = (steps: SetupStep[]) => percentOf(steps.filter(({ state }) => state).length, steps.length)

/** The parts of the product for which nothing is left to answer. */
export function answeredModules(call: ReadCall): SetupModule[] {
  // Unanswered basics hold back each part, even one whose own steps are complete.
  const { basics, ...steps } = stepsOf(call)
  return isAnswered(basics) ? SETUP_PARTS.filter(module => isAnswered(steps[module])) : []
}

const PRINTED = [
  ...(['legalForm', 'reg', 'incorporated', 'yearEnd', 'tin', 'bin', 'vatFrom', 'vatDivision'] as const),
  ...(['tradeLicenceFrom', 'tradeLicence', 'tradeLicenceTo', 'startupNo'] as const),
  ...(['auditor', 'taxPractitioner'] as const),
] satisfies (keyof CompanyOnPaper)[]

/** What the company said of itself so far, wherever that was. */
function fieldsOf(call: ReadCall): OnboardState['company']['fields'] {
  const { vat, papers = {} } = companyDetails(call)
  const { address, phone, email, website, legalName } = companyOnPaper(call)
  // Where both have the same key, setupAnswers wins.
  const said = { ...knownAnswers(call), ...setupAnswers(call) }
  const { employees, salaries, rent, suppliers, vatReturns } = said
  // False and unknown differ here: salaries false becomes "No" and stays, while undefined becomes
  // an empty text that the last line drops. Zero employees are dropped too.
  const fields = {
    ...Object.fromEntries(PRINTED.map(detail => [COMPANY_LABELS[detail], papers[detail]])),
    'Company name': legalName,
    'Registered office': address,
    Phone: phone,
    Email: email,
    Website: website,
    'VAT registered': vat && yesOrNo(vatStanding(call) === 'registered'),
    'VAT status': vat && VAT_WORDS[vatStanding(call)],
    'VAT returns': vatReturns && (vatReturns === 'monthly' ? 'Monthly' : 'Quarterly'),
    Employees: employees ? String(employees) : '',
    'Pays salaries': salaries === undefined ? '' : yesOrNo(salaries),
    'Pays rent': rent === undefined ? '' : yesOrNo(rent),
    'Pays suppliers': suppliers === undefined ? '' : yesOrNo(suppliers),
  }
  return Object.fromEntries(Object.entries(fields).flatMap(([label, text]) => (text ? [[label, text]] : [])))
}

const yesOrNo = (isSo: boolean) => (isSo ? 'Yes' : 'No')

/**
 * An enlisted company thus reads "No" under VAT registered and "Turnover tax" under VAT status.
 */
const VAT_WORDS = {
  registered: 'Registered for VAT',
  enlisted: 'Turnover tax',
  none: 'Not registered for VAT',
}
