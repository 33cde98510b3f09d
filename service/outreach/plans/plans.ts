/*
 * Stores outreach plans without their id and rev, shown to whoever has the outreach right, with
 * their history kept.
 */
import type { OutreachPlan } from '../../../model/outreach/plan'
import { IN_OUTREACH } from '../../../model/outreach/rights'
import { seenWith } from '../../kernel/rights'
import { kind } from '../../kernel/store/kind'

export type StoredPlan = Omit<OutreachPlan, 'id' | 'rev'>

export const Plans = kind<StoredPlan>('outreach_plan', {
  area: 'outreach',
  seenBy: seenWith(IN_OUTREACH),
  history: true,
})
