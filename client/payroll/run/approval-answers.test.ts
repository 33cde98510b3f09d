/*
 * Runs the answer functions on one small month: first answers are made from the run and its lines,
 * then changed, judged and turned into what is sent. Run and lines are shared by the tests, which
 * copy them where they need something else.
 */
import { expect, test } from 'vitest'
import type { PayrollRun, RunBlocker } from '../../../model/payroll/payroll-run'
import { incomeIn } from '../../../model/payroll/salary-line'
import type { SheetLine } from '../../../model/payroll/salary-month'
import { blankSalaryLine } from '../salary/working-line'
import {
  answersToSend,
  firstApprovalAnswers,
  judgeAnswers,
  restOfBonusesAs,
  taxChange,
} from './approval-answers'

/**
 * Lays the given amounts over those of a blank line, so what a test leaves out stays blank.
 */
const line = (id: string, a: Partial<SheetLine['amounts']>, bs: SheetLine['bonusSplit'] = {}): SheetLine => {
  const empty = blankSalaryLine()
  return { ...empty, id, amounts: { ...empty.amounts, ...a }, bonusSplit: bs }
}
const asks = (kind: RunBlocker['kind'], emp: string): RunBlocker => ({ kind, emp, name: emp })
/**
 * Lipi is asked twice: two open questions, but one entry in what is sent.
 */
const run = {
  fundsKind: '',
  blockers: [asks('bonus', 'Rafi'), asks('bonus', 'Lipi'), asks('funds', 'Lipi'), asks('dept', 'Nila')],
} as unknown as PayrollRun
const lines = new Map(
  [
    line('Rafi', { bonus: 10_000 }, { comm: 4000 }),
    line('Lipi', { bonus: 5000, pf: 2000 }),
    line('Nila', {}),
  ].map(one => [one.id, one]),
)

test('the month of a festival is answered at once, around what was said before', () => {
  const first = firstApprovalAnswers(run, lines)
  // Rafi has 10,000 - 4000 = 6000 unsaid and Lipi 5000; with the fund and the department that
  // makes four.
  expect(judgeAnswers(run, first, lines)).toEqual({ open: 4, isWrong: false })
  const bonus = restOfBonusesAs('fest', run, first, lines)
  const answers = { ...first, bonus, gratuity: { Lipi: '500' }, dept: { Nila: 'sales' } }
  expect(judgeAnswers(run, answers, lines)).toEqual({ open: 0, isWrong: false })
  expect(answersToSend(run, answers)).toEqual([
    { id: 'Rafi', bonusSplit: { comm: 4000, fest: 6000 } },
    { id: 'Lipi', bonusSplit: { fest: 5000 }, fundSplit: { gf: 500 } },
    { id: 'Nila', dept: 'sales' },
  ])
})

test.each([
  ['more than the bonus', { bonus: { Rafi: { fest: '10,001' } } }],
  ['more than the contribution', { gratuity: { Lipi: '2001' } }],
  ['no amount', { gratuity: { Lipi: 'half' } }],
])('an answer that is %s can’t be sent', (_what, wrong) => {
  // Rafi's typed parts replace his split, so 10,000 - 10,001 leaves -1. The contribution is 2000,
  // which 2001 exceeds.
  expect(judgeAnswers(run, { ...firstApprovalAnswers(run, lines), ...wrong }, lines).isWrong).toBe(true)
})

test('what turns out to be an advance isn’t taxed yet, but for what was withheld by hand', () => {
  const suggest = (line: SheetLine) => incomeIn(line) / 10
  const sheet = new Map(lines).set('Lipi', { ...line('Lipi', { bonus: 5000 }), tax: 500 })
  const answers = {
    ...firstApprovalAnswers(run, sheet),
    bonus: { Rafi: { adv: '10,000' }, Lipi: { adv: '3,000' } },
  }
  // Lipi's tax equals the suggestion of 500, so it follows to 200 once 3000 is an advance. Rafi's
  // differs from his suggestion and adds nothing.
  expect(taxChange(run, answers, sheet, suggest)).toBe(-300)
})
