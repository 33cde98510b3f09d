/*
 * Runs one table of splits through `splitSalary` and compares first the amounts of the lines, then
 * the totals. The second match is partial, so a row names just the result fields that matter to
 * it. Together the rows cover both directions, rounding, overruns, unfilled parts and empty input.
 */
import { expect, test } from 'vitest'
import type { PayBasis, PaySplit, SplitPart } from './framework'
import { splitSalary } from './split-salary'

const part = (code: SplitPart['code'], rule: SplitPart['rule'], value: number | null = null): SplitPart => ({
  code,
  label: code,
  rule,
  value,
})
const shares = [part('basic', 'pct_gross', 60), part('hra', 'pct_gross', 30), part('medical', 'remainder')]
/**
 * For 50,002 the basic is 50,002 / 1.5, rounded to 33,335, and half of that rounds to 16,668.
 * Together they are one taka too many, which the allowance gives back to end at 16,667.
 */
const balanced = [part('basic', 'balance'), part('hra', 'pct_basic', 50)]

test.each<[string, SplitPart[], number | null, PayBasis, number[], Partial<ReturnType<typeof splitSalary>>]>([
  [
    'shares of gross and the rest',
    shares,
    50_000,
    'gross',
    [30_000, 15_000, 5_000],
    { gross: 50_000, over: false },
  ],
  ['the same from the basic', shares, 30_000, 'basic', [30_000, 15_000, 5_000], { gross: 50_000 }],
  [
    'basic is what the others leave',
    [...balanced, part('conveyance', 'fixed', 2_000)],
    50_000,
    'gross',
    [32_000, 16_000, 2_000],
    { basic: 32_000, gross: 50_000 },
  ],
  ['a taka of rounding', balanced, 50_002, 'gross', [33_335, 16_667], { gross: 50_002, over: false }],
  [
    'a part still to be filled in',
    [...shares.slice(0, 2), part('medical', 'fixed')],
    50_000,
    'gross',
    [30_000, 15_000, 0],
    { gross: 50_000, over: false, missing: ['medical'] },
  ],
  [
    'a fixed part above the gross',
    [part('basic', 'balance'), part('conveyance', 'fixed', 60_000)],
    50_000,
    'gross',
    [0, 60_000],
    { gross: 60_000, over: true },
  ],
  [
    'shares above all of it',
    [part('basic', 'pct_gross', 60), part('hra', 'pct_gross', 50), part('other', 'remainder')],
    50_000,
    'gross',
    [30_000, 25_000, 0],
    { gross: 55_000, over: true },
  ],
  ['no basic', [part('hra', 'fixed', 5)], 50_000, 'gross', [], { basic: 0, gross: 50_000 }],
  ['nothing', shares, null, 'gross', [0, 0, 0], { gross: 0 }],
  ['less than nothing', shares, -5, 'gross', [0, 0, 0], { gross: 0 }],
])('%s', (_, components, amount, basis, amounts, expected) => {
  const split: PaySplit = { key: 'one', name: 'One', components, basicMinPct: 50, note: '' }
  const result = splitSalary(split, amount, basis)
  // This comparison is exact, so a missing, extra or moved line fails as well. In the row with an
  // unfilled part, the gap of 5,000 is far more than rounding explains and must not be added to
  // another line.
  expect(result.lines.map(line => line.amount)).toEqual(amounts)
  expect(result).toMatchObject(expected)
})
