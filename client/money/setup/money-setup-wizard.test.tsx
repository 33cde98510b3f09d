/*
 * Walks the setup wizard to its last step for three incorporation dates and checks which start
 * dates it offers and what it sends when the user picks none.
 */
import { cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, expect, test } from 'vitest'
import type { SetupState } from '../../../model/money/setup'
import { fakeScreen, fakeService } from '../../core/testing'
import { MoneySetupWizard } from './money-setup-wizard'

beforeEach(() => fakeScreen())
afterEach(cleanup)

// Today is 2026-12-24 and years begin in July. A company of 2015-03-10 has three different starts.
// For 2025-09-01 the second year is also the current one, so two remain. For 2026-09-01 the first
// year still runs, so there is no choice.
test.each([
  ['2015-03-10', ['10 Mar 2015', '1 Jul 2015', '1 Jul 2026'], '2026-07-01'],
  ['2025-09-01', ['1 Sep 2025', '1 Jul 2026'], '2026-07-01'],
  ['2026-09-01', [], '2026-09-01'],
])(
  'the books of a company of %s start with this financial year, unless it chooses an earlier one',
  async (incorporated, offered, starts) => {
    const service = fakeService(() => ({ ok: true, data: { books_from: starts } }))
    const setup = {
      vat: 'not_registered',
      incorporated,
      sells: [],
      start: 'catchup',
    } as unknown as SetupState
    render(<MoneySetupWizard today="2026-12-24" setup={setup} />)
    for (const _ of ['sells', 'start']) await userEvent.click(screen.getByText('Next'))
    // queryAllByRole gives an empty list where getAllByRole would throw, which the third case
    // needs.
    const choices = screen.queryAllByRole('radio', { name: /^From / }).map(({ textContent }) => textContent)
    expect(choices.map(text => /\d+ \w+ \d{4}/.exec(text ?? '')?.[0])).toEqual(offered)
    await userEvent.click(screen.getByText('Switch Money on'))
    expect(service.sent.at(-1)).toMatchObject({
      fn: 'acc.setup.switchOn',
      args: [{ first_from: incorporated, books_from: starts }],
    })
  },
)
