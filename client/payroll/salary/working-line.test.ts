/*
 * Pins down how a working line reacts to typing, splitting and pasting, and what of it is sent.
 * The functions return a new line instead of changing the one they get, so one line can serve
 * several expectations. With a tenth of the basic as the suggestion, the expected taxes can be
 * worked out by eye.
 */
import { expect, test } from 'vitest'
import { parsePastedRows } from './paste/parse-pasted-rows'
import { pastedInto } from './paste/paste-rows-sheet'
import { blankSalaryLine, lineDraft, splitInto, typedInto, withSuggestedTax } from './working-line'

/** A tenth of the basic. */
const suggest = (line: { amounts: { basic: string | number } }) => Number(line.amounts.basic) / 10

test('the tax follows what somebody is paid until it is typed', () => {
  const line = withSuggestedTax(blankSalaryLine(), suggest)
  const raised = typedInto(line, 'basic', '5000', suggest)
  expect(raised.tax).toBe(500)
  const typed = typedInto(raised, 'tax', '300', suggest)
  // Typing the tax set `auto` to false, so a basic of 9000 doesn't bring 900; the 300 stays the
  // string that was typed.
  expect(typedInto(typed, 'basic', '9000', suggest).tax).toBe('300')
  expect(typedInto(raised, 'loan', '700', suggest).tax).toBe(500)
  // an advance isn't taxed with the month that pays it
  const ofAdvance = (one: typeof line) => Number(one.bonusSplit.adv)
  // The suggestion is asked with the new split already in the line, so it sees the 500; with
  // `auto` off it isn't asked at all.
  expect(splitInto(line, 'adv', '500', ofAdvance).tax).toBe(500)
  expect(splitInto({ ...line, auto: false }, 'adv', '500', ofAdvance).tax).toBe(line.tax)
})

test('what a bonus and a contribution were said to be is forgotten once it no longer fits', () => {
  const said = { ...blankSalaryLine(), bonusSplit: { fest: 4000 }, fundSplit: { gf: 500 } }
  const line = { ...said, amounts: { ...said.amounts, bonus: 5000, pf: 1000 } }
  // 6000 still holds the 4000 said to be festival bonus, with 2000 left unsplit.
  expect(typedInto(line, 'bonus', '6000', suggest)).toMatchObject({
    bonusSplit: { fest: 4000 },
    fundSplit: { gf: 500 },
  })
  // 3000 − 4000 is below zero, so the split is emptied.
  expect(typedInto(line, 'bonus', '3000', suggest).bonusSplit).toEqual({})
  // Typing into `pf` drops its split whatever the new amount is.
  expect(typedInto(line, 'pf', '400', suggest).fundSplit).toBeUndefined()
})

test('all that somebody typed is sent', () => {
  const typed = {
    name: 'Rafi',
    tin: '123412341234',
    tax: '50',
    comment: 'Late',
    threshold: '500000',
    invested: '1000',
    employeePf: '20',
  }
  const line = {
    ...blankSalaryLine(),
    ...typed,
    loan: '30',
    start: '2026-09',
    bonusSplit: { fest: '10', comm: '' },
    fundSplit: { gf: 5 },
  }
  // Amounts in the bonus split go out as numbers, so '10' becomes 10, while the other fields keep
  // their typed strings.
  expect(lineDraft({ ...line, amounts: { ...line.amounts, basic: '900' } })).toMatchObject({
    ...typed,
    ...{
      loan: '30',
      start: '2026-09',
      bonusSplit: { fest: 10 },
      fundSplit: { gf: 5 },
      amounts: { basic: '900' },
    },
  })
})

test('a pasted row says what somebody is paid; what it has no column for stays', () => {
  const line = {
    ...blankSalaryLine(),
    id: 'EMP-1',
    name: 'Rafi',
    tin: '•••• 1234',
    loan: 700,
    bonusSplit: { fest: 5000 },
  }
  const known = { ...line, amounts: { ...line.amounts, bonus: '5,000' } }
  const row = {
    name: 'Rafi',
    tin: '',
    amounts: { ...line.amounts, basic: '900', bonus: '5000' },
    tax: '50',
    comment: 'Paid',
  }
  // The empty TIN in the row leaves the masked one alone, and '5,000' and '5000' are the same
  // bonus, so its split still fits.
  expect(pastedInto(known, row, suggest)).toMatchObject({
    ...{ id: 'EMP-1', tin: '•••• 1234', loan: 700, bonusSplit: { fest: 5000 }, tax: '50', isChanged: true },
    amounts: { basic: '900' },
  })
  // Here the row's bonus is 0, which can't hold the 5000.
  expect(pastedInto(known, { ...row, amounts: line.amounts }, suggest).bonusSplit).toEqual({})
})

test('a bonus that is pasted without the columns behind it takes nobody’s rent away', () => {
  const line = {
    ...blankSalaryLine(),
    amounts: { ...blankSalaryLine().amounts, basic: 6000, hra: 3000 },
    auto: true,
  }
  const [row] = parsePastedRows('Rafi\t\t7000\t7000').rows
  const pasted = row && pastedInto(line, row, suggest)
  // The tax is a tenth of the pasted basic of 7000, as the line still follows the suggestion.
  expect(pasted).toMatchObject({ amounts: { basic: '7000', bonus: '7000', hra: 3000 }, tax: 700, auto: true })
})
