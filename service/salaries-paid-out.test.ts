/*
 * Follows salaries from approval to payment and checks what the assistant says at each stage, both
 * through a skill and in answer to a typed question. The first test moves one month from approved
 * to partly and then fully paid in the books; the second asks what money is left after the
 * salaries. The steps build on each other, so their order matters.
 */
import { expect, test } from 'vitest'
import { fromTaka } from '../model/poisha'
import { addPlace, openBooks } from './money/testing'
import { openPayingCompany } from './payroll/testing'
import { runVexo, trySkill } from './testing'

test('what is paid by the books is no longer to pay out, and what is open is told of its own month', async () => {
  const company = await openPayingCompany()
  const standing = async (month?: string) =>
    (await trySkill(company, 'ayesha', 'salary_month', { month }))?.text ?? ''
  const asked = async () =>
    (await runVexo(company, 'ayesha', 'Did we pay the salaries of October?')).reply.text
  const approve = async (month: string) => {
    await company.save(month)
    await company.approve(month)
    await company.pass({ minutes: 1 })
  }
  // The books aren't open yet, so the answers may tell of the approval but not of any payment.
  await approve('2026-10')
  expect(await standing('2026-10')).toMatch(/by the sheet .* Whether it was paid out, the books tell: ask /)
  expect(await asked()).toMatch(/^Whether .* \*\*paid out, I can’t see\*\*/)
  await openBooks(company)
  await company.pass({ minutes: 1 })
  expect(await standing('2026-10')).toContain('**to pay out**')
  expect(await asked()).toMatch(/^By the books, .* \*\*not paid out yet\*\*, though they are approved/)

  const place_id = await addPlace(company)
  // The net total of the approved sheet is what the books have to show as paid.
  const { net = 0 } = (await company.load('2026-10')).run?.totals ?? {}
  const pay = (amount: number) =>
    company
      .as('ayesha')
      .rpc('acc.quick.post', 'salary', { place_id, amount_p: fromTaka(amount) }, '2026-11-05', { ref: '' })
  // Paying all but 1,000 leaves exactly the remainder that both answers must name; the second
  // payment of 1,000 closes it.
  await pay(net - 1000)
  expect(await standing('2026-10')).toContain('**৳1,000** of it still to pay out')
  expect(await asked()).toMatch(/paid out \*\*in part\*\*: ৳1,000 is still to pay/)
  await pay(1000)
  expect(await standing('2026-10')).toContain('**paid out** by the books')
  expect(await asked()).toMatch(/^By the books, the salaries of October 2026 are \*\*paid out\*\*/)
  await approve('2026-11')
  await approve('2026-12')
  // Without a month, both open months are told, December before November.
  expect(await standing()).toMatch(
    /December 2026 are approved.*\n.*to pay out.*\n.*November 2026 are approved/,
  )
  company.close()
})

test('what is left after the salaries counts one month at a time, and first the one that is due', async () => {
  const company = await openPayingCompany()
  await openBooks(company)
  const left = async () =>
    (await runVexo(company, 'ayesha', 'how much is left after the salaries?')).reply.text
  // The `\1` demands the same amount twice: what is missing equals the whole salary sum, so
  // nothing is there to set against it.
  expect(await left()).toMatch(
    /^\*\*৳([\d,]+)\*\* is missing for the salaries of November 2026: .* come to ৳\1 before tax\. They aren’t approved yet\. .* those of December 2026 as well\.$/,
  )
  await company.save('2026-11')
  await company.approve('2026-11')
  // Once November is approved the answer moves on to December, and the lookahead makes sure that
  // November isn't mentioned again on that line.
  expect(await left()).toMatch(/^\S+ is missing for the salaries of December 2026(?!.*November)/)
  company.close()
})
