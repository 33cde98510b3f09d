/*
 * Holds the gallery of ready-made schemes and turns a chosen one into a scheme body. A template
 * names one kind of rule; `newRulePart` fills that in for the given month and products, and the
 * template's own changes go on top. What the template doesn't say comes from the blank scheme.
 */
import { newRulePart } from './new-rule-part'
import type { RuleKind, RulePart } from './rules'
import { emptyAudience, type ProductPrice, type SchemeAudience, type SchemeBody } from './scheme'

interface SchemeTemplate {
  /**
   * Written into the scheme as its `template`. It needn't match the rule's kind: `milestone` and
   * `referral` both make a `per_event` rule.
   */
  id: string
  title: string
  desc: string
  /** whom it usually suits */
  who: string
  /** of the scheme that it makes */
  name: string
  /**
   * Only what differs from `emptyAudience`; the rest is filled in from there when the scheme is
   * made.
   */
  audience: Partial<SchemeAudience>
  rule: RuleKind
  /** where the rule begins otherwise than a new one */
  change?: Partial<RulePart>
}

/**
 * Shared by several templates; its fields are copied into a new audience for each scheme.
 */
const SELLERS = { worksLeads: true }

/** In the order of the gallery. */
export const SCHEME_TEMPLATES: SchemeTemplate[] = [
  {
    ...{ id: 'plan_rate', title: 'Commission by product', who: 'Sales', name: 'Sales commission' },
    desc: 'A % of every sale, set per product. Paid every month the customer pays (once for a one-off sale).',
    ...{ audience: SELLERS, rule: 'plan_rate' },
  },
  {
    ...{ id: 'target_bonus', title: 'Target bonus', who: 'Anyone', name: 'Monthly target bonus' },
    desc: 'A fixed bonus for reaching a monthly or quarterly target.',
    ...{ audience: SELLERS, rule: 'target_bonus' },
  },
  {
    ...{ id: 'tiered', title: 'Tiered accelerator', who: 'Sales', name: 'Accelerator' },
    desc: 'Earn more for every sale past the target. Rewards top performers.',
    ...{ audience: SELLERS, rule: 'tiered' },
  },
  {
    ...{ id: 'spif', title: 'Contest', who: 'Sales', name: "This month's contest" },
    desc: 'A short push with start and end dates, e.g. extra for every sale of one product this month.',
    ...{ audience: SELLERS, rule: 'spif' },
  },
  {
    ...{ id: 'flat_deal', title: 'Flat per deal', who: 'Sales', name: 'Bonus per new customer' },
    desc: 'A fixed amount for each new paying customer.',
    ...{ audience: SELLERS, rule: 'flat_deal' },
  },
  {
    ...{ id: 'kpi', title: 'KPI or quality bonus', who: 'Support, operations', name: 'Quality bonus' },
    desc: 'Paid on a score you enter each month: CSAT, quality, response time.',
    ...{ audience: { fns: ['Support'] }, rule: 'kpi' },
  },
  {
    ...{ id: 'milestone', title: 'Milestone bonus', who: 'Engineering', name: 'Milestone bonus' },
    desc: 'A set amount for each milestone or project delivered.',
    ...{ audience: { fns: ['Engineering'] }, rule: 'per_event' },
  },
  {
    ...{ id: 'pool', title: 'Team pool', who: 'Teams', name: 'Team pool' },
    desc: "One pot for the team, split equally or by each person's sales.",
    ...{ audience: SELLERS, rule: 'pool' },
  },
  {
    ...{ id: 'referral', title: 'Referral bonus', who: 'Everyone', name: 'Referral bonus' },
    desc: 'A reward for each person or customer someone refers.',
    ...{ audience: { everyone: true }, rule: 'per_event' },
    change: { label: 'Referral', name: 'Referral hired', amount: 5000 },
  },
  {
    ...{ id: 'one_off', title: 'Joining or retention bonus', who: 'Named people', name: 'Joining bonus' },
    desc: "A one-off amount, optionally only if they're still here on a date.",
    ...{ audience: {}, rule: 'one_off' },
  },
]

/** The scheme that a template begins with, or a blank one for an id that has none. */
export function makeTemplateScheme(id: string, month: string, products: ProductPrice[]): SchemeBody {
  // "blank" is no template's id, so it finds nothing here and leads to the blank scheme, as any
  // unknown id does.
  const template = SCHEME_TEMPLATES.find(one => one.id === id)
  if (!template) return { ...BLANK }
  const { name, audience, rule, change } = template
  // Later spreads win, so the order matters. For `referral`, the new rule starts as "Milestone
  // delivered" at 3000 taka, and `change` makes it "Referral hired" at 5000, with the label
  // "Referral"; its id and kind stay as `newRulePart` set them.
  return {
    ...{ ...BLANK, name, template: id, audience: { ...emptyAudience, ...audience } },
    parts: [{ ...newRulePart(rule, month, products), ...change } as RulePart],
  }
}

/**
 * Also the base under every template: payout and summary come from here, while name, template,
 * audience and parts are replaced.
 */
const BLANK: SchemeBody = {
  ...{ name: 'New scheme', template: 'blank', audience: emptyAudience },
  ...{ parts: [], payout: 'monthly', summary: '' },
}
