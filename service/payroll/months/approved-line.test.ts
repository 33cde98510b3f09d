/*
 * Runs the preparation of an approval on its own, changes the month after it, then checks that the
 * outdated approval is refused and a fresh one pays by the changed line.
 */
import { expect, test } from 'vitest'
import { lineOf, openPayingCompany, preparing, sheetOf } from '../testing'
import { prepareApproval } from './decide-month'

const MONTH = '2026-10'

test('an approval that a later change overtook fixes nothing: the month is paid as it is approved in the end', async () => {
  const company = await openPayingCompany()
  const { ayesha } = company.ids
  await company.save(MONTH)
  const seen = await company.load(MONTH)
  await prepareApproval(preparing(company, ayesha), MONTH, seen.run?.seq ?? 0)
  const open = await company.load(MONTH)
  // Nets worked out ahead must not show while the month is still open.
  expect(open.lines.map(({ net }) => net)).toEqual(seen.lines.map(() => undefined))

  const line = { ...lineOf(open, 'Rafi'), loan: 2000 }
  await company.as('farhana').rpc('legacy:apiPaySave', MONTH, { ...sheetOf(open), lines: [line] })
  // Still carries the seq loaded before the save above, hence the conflict.
  const late = company.as('ayesha').rpc('payroll.approve', MONTH, seen.run?.seq ?? 0)
  await expect(late).rejects.toMatchObject({ code: 'conflict' })
  await company.approve(MONTH)
  const { lines } = await company.load(MONTH)
  // Rafi's net must come from the line saved with the 2,000 loan, not from the earlier
  // preparation.
  expect([lineOf({ ...open, lines }, 'Rafi').net, lineOf({ ...open, lines }, 'Lipi').net]).toEqual([
    40_000, 42_000,
  ])
  company.close()
})
