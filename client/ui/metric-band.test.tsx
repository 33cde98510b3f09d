/*
 * Renders a band of four cells, one of each kind, and checks the text they show and that a cell
 * with an action can be pressed.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { MetricBand } from './metric-band'

// The mock puts prefix, value and suffix out as plain text, so `textContent` can be compared
// whole.
vi.mock('@number-flow/react', () => ({
  default: ({ value, prefix, suffix }: { value: number; prefix: string; suffix: string }) =>
    `${prefix}${value}${suffix}`,
}))
test('figures, amounts and shares, each written its own way', async () => {
  const open = vi.fn()
  render(
    <MetricBand
      cells={[
        { label: 'Orders', value: 41.6 },
        { label: 'Profit', money: -123456.7 },
        { label: 'On time', value: 93.26, suffix: '%', info: 'Within ten minutes', to: open },
        { label: 'Returns' },
      ]}
    />,
  )
  const values = ['Orders', 'Profit', 'On time', 'Returns'].map(
    label => screen.getByText(label).closest('.bg-card')?.querySelector('.num')?.textContent,
  )
  // 93.26 becomes 93.3 by way of Math.round(932.6) / 10; a cell with neither `value` nor `money`
  // shows a dash.
  expect(values).toEqual(['42', '−৳123457', '93.3%', '–'])
  await userEvent.click(screen.getByRole('button', { name: /On time/ }))
  expect(open).toHaveBeenCalled()
})
