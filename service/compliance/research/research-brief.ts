/*
 * Builds the text that an outside assistant gets to research what the company should file or apply
 * for. The text is put together from the setup answers, the profile, the obligations in place and
 * the dismissed suggestions, then closes with the shape that the answer should have. The company's
 * own registration numbers are taken out last, from the finished text, so that they go wherever
 * they stood.
 */
import type { ResearchFocus } from '../../../model/compliance/suggestion'
import { todayBd } from '../../../model/dates'
import type { ReadCall } from '../../kernel/call'
import { companyFacts } from '../company-facts'
import { rulesOf } from '../rules/rules'
import { settings, setupAnswers } from '../settings'
import { Suggestions } from './research-records'

/**
 * Each phrase goes between "Look for " and a full stop, so it has to stay a fragment without its
 * own ending.
 */
const FOCUS: Record<ResearchFocus, string> = {
  all: 'filings it may have missed, opportunities (grants, exemptions, incentives), and changes in the law that touch it',
  opps: 'opportunities only: grants, exemptions, incentives and registrations that bring money or save it',
  watch: 'changes in the law only: acts, rules, SROs and circulars of the last 12 months that touch it',
}

/** What an outside assistant is asked to look for. */
export function researchBrief(call: ReadCall, focus: ResearchFocus) {
  const answers = setupAnswers(call)
  const { profile } = settings.get(call)
  // The note says why one was turned down and is put in brackets; an empty note adds nothing, so
  // the line is then just "- title".
  const dismissed = call
    .records(Suggestions)
    .find({ st: 'Dismissed' })
    .map(({ title, note }) => `- ${title}${note && ` (${note})`}`)
  const brief = [
    `Research what a company in Bangladesh should be doing as of ${todayBd(call.now)}. Look for ${FOCUS[focus]}. Search the web, and use official sources: NBR, RJSC, BIDA, Bangladesh Bank, the ministries, the gazette.`,
    `The company: ${[
      answers?.type,
      answers?.incorporated && `incorporated ${answers.incorporated.slice(0, 4)}`,
      answers && `${answers.employees} employees`,
      answers?.vat ? 'registered for VAT' : 'not registered for VAT',
    ]
      .filter(Boolean)
      .join(', ')}.${profile && `\n${profile}`}`,
    `It tracks these already, so leave them out:\n${rulesOf(call)
      .map(({ t }) => `- ${t}`)
      .join('\n')}`,
    ...(dismissed.length ? [`It doesn't want these:\n${dismissed.join('\n')}`] : []),
    `Answer with one JSON block, a list of at most 12 findings, each with these fields (texts unless said otherwise; leave out what you don't know):\n${FIELDS}`,
    'Only findings that you opened an official source for. Be exact about dates and who qualifies.',
  ].join('\n\n')
  // This has to stay the last step: the profile, obligation names and dismissal notes are free
  // text, and only the joined brief holds all of them.
  return withoutNumbers(call, brief)
}

const NUMBERS = ['reg', 'tin', 'bin', 'tradeLicence', 'startupNo'] as const

/** Also where somebody wrote one into a text of their own: the screen promises that none is handed out. */
function withoutNumbers(call: ReadCall, brief: string) {
  const facts = companyFacts(call)
  // Very short values are passed over. An empty one above all: replacing '' would put "…" between
  // all characters of the brief.
  const known = NUMBERS.map(number => facts[number]).filter(number => number.length > 3)
  return known.reduce((text, number) => text.replaceAll(number, '…'), brief)
}

const FIELDS = [
  'title',
  'kind: "Opportunity", "Obligation", "Law change" or "Correction"',
  'category',
  'impact and confidence: numbers from 1 to 5',
  'authority',
  'repeats: "Once", "Monthly", "Quarterly", "Half-yearly" or "Yearly"',
  'due_rule: "M+1 D15" (by the 15th of the next month; Q and H for quarters and halves), or "Y 06-30"',
  'deadline: YYYY-MM-DD, and deadline_why',
  'effective and what_changed, for a law change',
  'why, gain, if_ignored, eligibility, caveats, cost, effort',
  'sources: list of {url, title}',
  'steps: list of {t: title, d: what happens, u: official link}',
  'docs: list of papers to keep',
]
  .map(field => `- ${field}`)
  .join('\n')
