/*
 * Renders OwedBothWays on made-up balances and checks its sums, its labels and the tab a click
 * opens. Each test calls open, which fakes both service answers and returns the onTab spy.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import { clearReadCache } from '../../core/read-cache'
import { fakeScreen, fakeService } from '../../core/testing'
import { OwedBothWays } from './owed-both-ways'

// The animated number draws nothing here, so the net is read from data-rolls.
vi.mock('@number-flow/react', () => ({ default: () => null }))
beforeEach(() => {
  fakeScreen()
  // Both tests make the same calls with different directors, so no earlier answer may linger.
  clearReadCache()
})

/**
 * Amounts are given in taka and turned into poisha; the name doubles as the id.
 */
const row = (name: string, taka: number) => ({ party_id: name, name, net_p: taka * 100, last: '2026-12-01' })

function open(directors: ReturnType<typeof row>[]) {
  const answers: Record<string, unknown> = {
    // what a customer paid ahead isn't owed to us
    'acc.owed.get': {
      to_us: [row('Shapla', 1000), row('Jamuna', -400)],
      we_owe: [row('Meghna', -300), row('Titas', 50)],
    },
    'acc.director.get': { rows: directors, totals: {} },
  }
  fakeService(({ fn }) => ({ ok: true, data: answers[fn] }))
  const onTab = vi.fn()
  render(<OwedBothWays onTab={onTab} />)
  return onTab
}

test('sets what others owe against what the company owes suppliers and each director', async () => {
  const onTab = open([row('Ayesha', 900), row('Rafi', -200), row('Lipi', 500)])
  const net = (await screen.findByText('The company owes, net')).parentElement
  // 1,000 owed to us, less 300 to Meghna and 1,400 to directors, is -700, shown without its sign.
  expect(net?.querySelector('[data-rolls]')?.getAttribute('data-rolls')).toBe('৳700')
  expect(screen.getByRole('button', { name: /^Owed to us1 customer৳1,000$/ })).toBeTruthy()
  expect(screen.getByRole('button', { name: /^Due to directors2 directors৳1,400$/ })).toBeTruthy()
  // Rafi's balance is negative, so he gets no part.
  expect(screen.queryByRole('button', { name: /^Rafi/ })).toBeNull()
  await userEvent.click(screen.getByRole('button', { name: 'Lipi: ৳500' }))
  expect(onTab).toHaveBeenCalledWith('dir')
})

test('names nobody below a single director', async () => {
  open([row('Ayesha', 900)])
  await screen.findByRole('button', { name: /^Due to director1 director/ })
  // The bar still carries her name, but only as a title and aria-label, which a text query doesn't
  // look at.
  expect(screen.queryByText('Ayesha')).toBeNull()
})
