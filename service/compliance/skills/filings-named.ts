import type { ComplianceBoot } from '../../../model/compliance/boot'
import { type ComplianceTask, isBehind } from '../../../model/compliance/task'
import { joinNames } from '../../../model/names'
import { writtenSo } from '../../assistant'
import { someForm } from '../../kernel/skill'

type Rule = ComplianceBoot['rules'][number]

interface Sort {
  name: string
  called: string
  has(task: ComplianceTask, rule: Rule | undefined, today: string): boolean
}

const isTo =
  (office: RegExp): Sort['has'] =>
  (_, rule) =>
    office.test(rule?.auth ?? '')

const TAXES: Sort[] = [
  { name: 'VAT', called: 'vat|mushak|ভ্যাট|মূসক', has: ({ t }) => /\bVAT\b/.test(t) },
  {
    name: 'tax kept back',
    called: 'tds|withholding(?: tax)?|টিডিএস|উৎসে কর',
    has: ({ t }) => /withholding|salary tax|tax deducted|(?<!VAT )held back/i.test(t),
  },
]
// it is held for the members; an office asks once it was missed
const isMissedMeeting = (task: ComplianceTask, today: string) =>
  /general meeting/i.test(task.t) && isBehind(task, today)

const OFFICES: Sort[] = [
  {
    name: 'RJSC',
    called: 'rjsc',
    has: (task, rule, today) => isMissedMeeting(task, today) || /RJSC/.test(rule?.auth ?? ''),
  },
  {
    name: 'the labour office',
    called: 'dife|labou?r (?:office|department|inspection|inspector)|লেবার অফিস',
    has: isTo(/labour/i),
  },
  { name: 'the fire service', called: 'fire service|ফায়ার সার্ভিস', has: isTo(/Fire Service/) },
  { name: 'the city corporation', called: 'city corporation|সিটি কর্পোরেশন', has: isTo(/City corporation/) },
]

/** Whom some obligations are to, and who is no office */
const NO_OFFICE = /^(?:Employees|Members|Board of directors|Insurer|Bank|Auditor|Safety committee)?$/
const GOVERNMENT: Sort = {
  name: 'the government',
  called: 'government|govt|sh?[ao]rkari?|সরকারি?',
  // each return that was missed is owed to an office
  has: (task, rule, today) =>
    task.backlog || isMissedMeeting(task, today) || !NO_OFFICE.test(rule?.auth ?? ''),
}

const ALL = [...TAXES, ...OFFICES, GOVERNMENT]
const CALLED = ALL.map(({ called }) => called).join('|')

/** "Which VAT and TDS deadlines are coming?", "are we late with any government filing?" */
export const someSorts = someForm(
  'only where they name kinds of tax or the office that it is for, such as “VAT and TDS” or “government”',
  writtenSo(
    `(?<![\\p{L}\\p{M}])(?:${CALLED})(?:(?:(?: ?e?r| ?এর|ের)? (?:and|or|ar|o|&|আর|ও|এবং) |, ?| ?/ ?)(?:${CALLED}))*(?![\\p{L}\\p{M}])`,
  ),
)

/** Those that are for what was named, and how to say so; without a name, all. */
export function filingsNamed({ rules, today }: ComplianceBoot, said = '') {
  const named = ALL.filter(({ called }) => writtenSo(`(?:${called})`).test(said))
  // all of those are for the government
  const exact = named.length > 1 ? named.filter(sort => sort !== GOVERNMENT) : named
  const ruleOf = new Map(rules.map(rule => [rule.id, rule]))
  return {
    label: exact.length ? ` for ${joinNames(exact.map(({ name }) => name))}` : '',
    has: (task: ComplianceTask) =>
      !exact.length || exact.some(({ has }) => has(task, ruleOf.get(task.rid), today)),
  }
}
