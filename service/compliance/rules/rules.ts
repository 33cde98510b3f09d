import type { ComplianceGuide } from '../../../model/compliance/guide'
import type { ComplianceRule } from '../../../model/compliance/rule'
import type { ReadCall } from '../../kernel/call'
import { Details, vatSince, vatStanding } from '../../kernel/company-details'
import { keptWhile } from '../../kernel/kept-while'
import { refuseUnseen } from '../../kernel/refusal'
import { kind } from '../../kernel/store/kind'
import { companyFacts } from '../company-facts'
import { OBLIGATIONS } from '../library/library'
import type { CompanyAnswers, Obligation } from '../library/obligation'
import { datesFor } from '../library/schedule'
import { Settings, settings, setupAnswers } from '../settings'

export interface Rule extends ComplianceRule {
  guide: ComplianceGuide
  /** the company's own, not one of the library */
  isOwn: boolean
}

/** What a company changed about an obligation of the library, or all of one that is its own. */
export type KeptRule = Partial<Omit<Rule, 'id' | 'ns' | 'needs' | 'isOwn'>>

export const Rules = kind<KeptRule>('compliance_rule', { area: 'compliance', history: true })

/** All obligations, as they are for this company: those that somebody switched by hand stay as they are. */
export const rulesOf = keptWhile([Rules, Settings, Details], call => {
  const answers = setupAnswers(call)
  const facts = { ...companyFacts(call), vatFrom: vatSince(call) }
  const company = answers && {
    ...answers,
    facts,
    turns: settings.get(call).turns,
    isEnlisted: vatStanding(call) === 'enlisted',
  }
  const kept = new Map(
    call
      .records(Rules)
      .find()
      .map(({ id, rev: _rev, seq: _seq, ...rule }) => [id, rule]),
  )
  const known = OBLIGATIONS.map(one =>
    ruleFrom(one.id, asKept(fromLibrary(one, company), kept.get(one.id)), false),
  )
  const ids = new Set(known.map(({ id }) => id))
  const own = [...kept]
    .filter(([id]) => !ids.has(id))
    .map(([id, rule]) => ruleFrom(id, { ...NEW, ...rule }, true))
  return [...known, ...own]
})

export const ruleOf = (call: ReadCall, id: string) => rulesOf(call).find(rule => rule.id === id)

export const needRule = (call: ReadCall, id: string) => ruleOf(call, id) ?? refuseUnseen()

export const FIRST_REMINDERS = '7, 3, 1, 0'

const NEW: Omit<Rule, 'id' | 'ns' | 'needs' | 'isOwn'> = {
  t: '',
  cat: 'Other',
  auth: '',
  rep: 'When it happens',
  rule: '',
  opens: '',
  shift: 'Next working day',
  remind: FIRST_REMINDERS,
  owner: '',
  law: '',
  miss: '',
  on: true,
  guide: { summary: '', needs: [], before: [], steps: [], links: [], docs: [], notes: '' },
}

/** Also what no longer applies may be owed for the time when it did. */
export const isOwed = ({ on, times }: Rule) => on || Boolean(times?.length)

function fromLibrary(one: Obligation, company: CompanyAnswers | undefined) {
  const {
    id: _id,
    asks: _asks,
    appliesTo,
    ofYear: _ofYear,
    rule,
    since: _since,
    times: _times,
    ...about
  } = one
  const on = company !== undefined && appliesTo(company)
  const dates = company ? datesFor(one, company) : { rule: typeof rule === 'string' ? rule : '' }
  return { ...NEW, ...about, ...dates, on }
}

/** What somebody switched, or gave a day of their own, has it for all time. */
function asKept(rule: ReturnType<typeof fromLibrary>, kept: KeptRule = {}) {
  return {
    ...rule,
    ...kept,
    ...(kept.on !== undefined && { times: undefined }),
    ...(kept.rule !== undefined && { before: undefined }),
  }
}

const ruleFrom = (id: string, rule: typeof NEW, isOwn: boolean): Rule => ({
  ...rule,
  id,
  isOwn,
  needs: rule.guide.needs,
  ns: rule.guide.steps.length,
})
