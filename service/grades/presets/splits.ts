/*
 * Builds the parts of a pay split, and the split that presets can share. Its shares of 60, 25 and
 * 10 percent leave 5 percent of gross for conveyance: 2,000 of 40,000.
 */
import { type PaySplit, SPLIT_PART_CODES, type SplitPart } from '../../../model/grades/framework'

export const part = (
  code: SplitPart['code'],
  rule: SplitPart['rule'],
  value: number | null = null,
): SplitPart => ({ code, label: SPLIT_PART_CODES[code], rule, value })

/** What most companies do who write no split of their own. */
export const standardSplit: PaySplit = {
  key: 'standard',
  name: 'Standard',
  components: [
    part('basic', 'pct_gross', 60),
    part('hra', 'pct_gross', 25),
    part('medical', 'pct_gross', 10),
    part('conveyance', 'remainder'),
  ],
  basicMinPct: 50,
  note: 'Basic is 60 percent of gross. Change the shares to those in your contracts.',
}
