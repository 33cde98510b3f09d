/*
 * Adds three kinds of decision to one new meeting and checks that each comes into view at its
 * start.
 */
import { expect, test } from './sign-in'

test('a decision added to a meeting is read from its start', async ({ page, signIn }) => {
  await signIn('ayesha', '/?go=compliance.secretarial')
  await page.getByRole('button', { name: 'New decision' }).click()
  const decisions = page.getByRole('region', { name: /^(Appointment|Allotment|Change) of / })
  for (const name of ['Appoint a director', 'Allot shares', 'Change bank signatories']) {
    await page.getByRole('button', { name: 'Add a decision' }).click()
    await page.getByRole('button', { name }).click()
    // The new decision is the last region, and its first expanded button stands for its start.
    await expect(decisions.last().getByRole('button', { expanded: true }).first()).toBeInViewport()
  }
})
