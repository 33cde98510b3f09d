import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import { poisha } from '../../../model/poisha'
import { standingOf } from './vat-deadline-strip'
import { type EditedLine, editedLine, VatLineEditor } from './vat-line-editor'

test.each([
  ['2026-04-14', 'bad', 'Overdue by 1 day'],
  ['2026-04-15', 'warn', 'Due today'],
  ['2026-04-22', 'warn', '7 days left'],
  ['2026-04-23', 'neutral', '8 days left'],
  ['', 'neutral', 'No due date'],
])('a return that is due on “%s” is %s: %s', (due, tone, badge) => {
  expect(standingOf({ due, filed: false }, '2026-04-15')).toEqual({ tone, badge })
})

test('amounts are read as they are left, and stay with their line when one above it goes', async () => {
  const user = userEvent.setup()
  const told = vi.fn<(lines: EditedLine[]) => void>()
  render(<Editor onChange={told} />)
  const now = () => told.mock.lastCall?.[0] ?? []
  const value = () => screen.getAllByRole<HTMLInputElement>('textbox', { name: 'Value (excl. VAT)' }).at(-1)
  const type = async (text: string) => {
    await user.clear(value() as HTMLInputElement)
    await user.type(value() as HTMLInputElement, `${text}{Tab}`)
  }
  await type('1,25,000.50')
  expect(now()[1]?.value_p).toBe(12_500_050)
  await type('a lot')
  expect(screen.getByRole('alert').textContent).toContain('is no amount')
  await user.click(screen.getAllByRole('button', { name: 'Remove this line' })[0] as HTMLElement)
  expect(now()).toMatchObject([{ description: 'Dye', value_p: 12_500_050, vat_p: 500 }])
  expect(value()?.value).toBe('1,25,000.50')
})

function Editor({ onChange }: { onChange(lines: EditedLine[]): void }) {
  const [lines, setLines] = useState(() => [
    editedLine({ description: 'Yarn' }),
    editedLine({ description: 'Dye', vat_p: poisha(500) }),
  ])
  const change = (next: EditedLine[]) => {
    setLines(next)
    onChange(next)
  }
  return <VatLineEditor lines={lines} onChange={change} goods />
}
