/*
 * Runs the invite page against a faked service to check what survives a remount and what a joiner
 * is told. Each test picks the step it lands on through the `Joiner` it answers with. Tokens
 * differ between the cases because typed values and the place reached are kept per token.
 */
import { fireEvent, render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import type { Joiner } from '../../../../model/people/joining'
import { fakeScreen, fakeService } from '../../../core/testing'
import { JoinInvite } from './join-invite'

/**
 * Without consent the steps open at the greeting. The cast lets the record leave out fields these
 * tests don't need.
 */
const JOINER = {
  step: 0,
  consent: false,
  data: { s0: false, s1: false, s2: false, s3: false },
  company: { name: 'Meghna Trading' },
  saved: {},
  has: {},
} as Joiner

// The name is typed but never saved to the service, so the second render can only have it from
// what was kept on the device.
test('what was typed is there again after the phone dropped the page', async () => {
  fakeScreen()
  fakeService(() => ({ ok: true, data: JOINER }))
  const first = render(<JoinInvite token="1.abc" />)
  fireEvent.click(await screen.findByRole('checkbox'))
  fireEvent.click(screen.getByRole('button', { name: 'Agree and start' }))
  fireEvent.change(screen.getByLabelText("Father's name"), { target: { value: 'Karim Khan' } })
  first.unmount()

  const second = render(<JoinInvite token="1.abc" />)
  expect(await screen.findByLabelText<HTMLInputElement>("Father's name")).toHaveProperty(
    'value',
    'Karim Khan',
  )
  // Otherwise two pages would stand in the document and the last query could match the wrong one.
  second.unmount()

  // Another invite on the same device starts at the greeting and not in the first one's form.
  render(<JoinInvite token="1.other" />)
  expect(await screen.findByText('Welcome aboard')).toBeTruthy()
})

// With the first two steps saved it opens at pay. The legal name is known by then, yet the
// holder's field has to stay empty and ask for a name.
test('whose account their pay goes to is for them to say', async () => {
  fakeScreen()
  const data = { ...JOINER.data, s0: true, s1: true }
  const saved = { legalName: 'Rafi Khan' }
  fakeService(() => ({ ok: true, data: { ...JOINER, step: 2, consent: true, data, saved } }))
  render(<JoinInvite token="1.pay" />)
  const holder = await screen.findByLabelText<HTMLInputElement>(/^Account holder's name/)
  expect(holder.value).toBe('')
  expect(screen.getByText("Add the account holder's name.")).toBeTruthy()
})

test.each([
  [true, /^We sent a 6-digit code to rafi@meghna.test/],
  [false, /^There is a 6-digit code for rafi@meghna.test.* no mail server yet/],
])('a joiner reads that their code was sent only where emails leave: %s', async (mails, text) => {
  fakeScreen()
  const data = { s0: true, s1: true, s2: true, s3: false }
  const saved = { legalName: 'Rafi Khan' }
  // Step 3 without a contract leads to the sign step with its emailed code.
  const joiner = { ...JOINER, step: 3, consent: true, data, saved, email: 'rafi@meghna.test', mails }
  // Only the request for a code gets an address back; any other call is answered with the joiner.
  fakeService(({ fn }) => ({ ok: true, data: fn === 'join.code' ? { to: joiner.email } : joiner }))
  // Gives "1.true" and "1.false", so the second case doesn't find the code step left by the first.
  const page = render(<JoinInvite token={`1.${mails}`} />)
  fireEvent.click(await screen.findByRole('checkbox'))
  fireEvent.change(screen.getByRole('textbox'), { target: { value: 'Rafi Khan' } })
  fireEvent.click(screen.getByRole('button', { name: 'Email me a signing code' }))
  await screen.findByLabelText('6-digit code')
  expect(screen.getByText('rafi@meghna.test').parentElement?.textContent).toMatch(text)
  page.unmount()
  // back from the mail, on a phone that dropped the page
  render(<JoinInvite token={`1.${mails}`} />)
  expect(await screen.findByLabelText('6-digit code')).toBeTruthy()
  expect(screen.getByText('Signing as Rafi Khan')).toBeTruthy()
})
