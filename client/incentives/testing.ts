/*
 * Builds sample schemes and designer options for tests. What a test passes as "more" is spread
 * last and wins, but shallowly: a given audience replaces the whole default one.
 */
import { newRulePart } from '../../model/incentives/new-rule-part'
import {
  type DesignerOptions,
  emptyAudience,
  type IncentiveScheme,
  type SchemeBody,
} from '../../model/incentives/scheme'

/**
 * Used for both the rule part in aBody and the prices in OPTIONS, so a sample scheme and its
 * designer know the same plans.
 */
const PRODUCTS = [
  { plan: 'basic', label: 'Basic', commission: 10, monthly: 2000 },
  { plan: 'plus', label: 'Plus', commission: 12, monthly: 5000 },
]

/**
 * A function, so that callers get a fresh body and changing one can't leak into another test.
 */
export const aBody = (more: Partial<SchemeBody> = {}): SchemeBody => ({
  ...{ name: 'Bonus', template: 'flat_deal', audience: { ...emptyAudience, worksLeads: true } },
  ...{ parts: [newRulePart('flat_deal', '2026-12', PRODUCTS)], payout: 'monthly', summary: '', ...more },
})

/** Published in October, unless told otherwise. */
export const aScheme = (more: Partial<IncentiveScheme> = {}): IncentiveScheme => ({
  ...{ id: 's1', rev: 1, status: 'Active', version: 1, live: { version: 1, from: '2026-10' }, upcoming: [] },
  ...{ hasDraft: false, lockedMonths: [], data: aBody() },
  versions: [{ version: 1, from: '2026-10', by: 'Rahim Uddin', note: '', data: aBody() }],
  ...more,
})

/**
 * The place in the list decides the rest: Rafi, at 0, is in Support and the others in Sales; Karim
 * and Nadia, at 3 and 4, are off.
 */
export const OPTIONS: DesignerOptions = {
  ...{ thisMonth: '2026-12', prices: PRODUCTS, plans: ['basic', 'plus'] },
  people: ['Rafi', 'Salma', 'Tania', 'Karim', 'Nadia'].map((name, place) => ({
    ...{ id: name.toLowerCase(), name, fn: place ? 'Sales' : 'Support', team: 'North', role: 'member' },
    isOff: place > 2,
  })),
  ...{ functions: ['Sales', 'Finance'], teams: ['North'], roles: ['member', 'manager', 'admin', 'owner'] },
}
