/*
 * Tests the VAT registers page, the wording of its deadlines and the editor for the lines of a
 * record. The page tests build a book, let a fake service answer with it and read the rendered
 * text. The editor is tested on its own, inside a small parent that keeps its lines.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import type { VatBook } from '../../../model/money/vat'
import { poisha } from '../../../model/poisha'
import { clearReadCache } from '../../core/read-cache'
import { fakeScreen, fakeService } from '../../core/testing'
import { standingOf } from './vat-deadline-strip'
import { type EditedLine, editedLine, VatLineEditor } from './vat-line-editor'
import { VatRegistersPage } from './vat-registers-page'

// Vitest hoists these mocks above the imports, so the page already gets them when it loads. They
// spare it the app's providers, and with access granted it goes straight to the month.
vi.mock('../../core/app-context', () => ({ useApp: () => ({ user: { role: 'owner', areas: {} }, go() {} }) }))
vi.mock('../../core/access', () => ({ hasMoneyAccess: () => true }))
vi.mock('../data/use-compliance', () => ({ useCompliance: () => ({ openTask() {} }) }))

// Today is 2026-04-15 in each case. The last two dated rows are the edge of the warning: 7 days
// left still warns, 8 days left doesn't.
test.each([
  ['2026-04-14', 'bad', 'Overdue by 1 day'],
  ['2026-04-15', 'warn', 'Due today'],
  ['2026-04-22', 'warn', '7 days left'],
  ['2026-04-23', 'neutral', '8 days left'],
  ['', 'neutral', 'No due date'],
])('a return that is due on “%s” is %s: %s', (due, tone, badge) => {
  expect(standingOf({ due, filed: false }, '2026-04-15')).toEqual({ tone, badge })
})

/**
 * An empty book of a registered company. The part replaces whole keys and isn't merged deeper, so
 * a test that passes a profile must give all of its fields.
 */
const bookOf = (part: Partial<VatBook>): VatBook => ({
  ...{ docs: [], registers: [], kind: 'mixed', exempt_under: '', unbooked: [], deadline: null },
  profile: { status: 'registered', kind: 'mixed', exemption: null, bin: '' },
  counts: { records: 0, missing: 0, flagged: 0, big: 0, ready: true },
  totals: { input_vat_p: poisha(0), output_vat_p: poisha(0) },
  ...part,
})

function showBook(book: VatBook) {
  // Must come before the render, or a book remembered from an earlier test could show up in place
  // of this one.
  clearReadCache()
  fakeScreen()
  fakeService(() => ({ ok: true, data: book }))
  render(<VatRegistersPage />)
}

test.each<[VatBook['profile']['status'], VatBook['registers'], string, boolean]>([
  [
    'none',
    [{ form: '6.1', title: '', title_bn: '', rows: 0 }],
    'Was registered in this month: Mushak 6.1',
    true,
  ],
  ['registered', [], 'The company wasn’t registered in this month, so it has no VAT registers.', false],
])(
  'a company that is %s today has the registers of a month as it stood then',
  async (status, registers, text, isKept) => {
    const book = bookOf({ registers, profile: { status, kind: 'mixed', exemption: null, bin: '' } })
    showBook(book)
    expect(await screen.findByText(text)).toBeTruthy()
    // The lists follow the registers of the month, not today's status: the company with status
    // none still has its purchases.
    expect(screen.queryByText('Purchases (Mushak-6.1)') !== null).toBe(isKept)
  },
)

test('what a trader bought and sold stands under the register that has both', async () => {
  showBook(bookOf({ kind: 'trader', registers: [{ form: '6.2.1', title: '', title_bn: '', rows: 0 }] }))
  expect(await screen.findByText('Purchases (Mushak-6.2.1)')).toBeTruthy()
  expect(screen.getByText('Sales (Mushak-6.2.1)')).toBeTruthy()
})

test('amounts are read as they are left, and stay with their line when one above it goes', async () => {
  const user = userEvent.setup()
  const told = vi.fn<(lines: EditedLine[]) => void>()
  render(<Editor onChange={told} />)
  const now = () => told.mock.lastCall?.[0] ?? []
  // Looked up anew each time and taken from the end, so it's the Dye line both before and after
  // the Yarn line above it is removed.
  const value = () => screen.getAllByRole<HTMLInputElement>('textbox', { name: 'Value (excl. VAT)' }).at(-1)
  // The Tab matters: the amount is read when the field is left, not while typing.
  const type = async (text: string) => {
    await user.clear(value() as HTMLInputElement)
    await user.type(value() as HTMLInputElement, `${text}{Tab}`)
  }
  await type('1,25,000.50')
  // 1,25,000.50 is 125,000.50 in lakh grouping, and times 100 that makes 12,500,050 poisha.
  expect(now()[1]?.value_p).toBe(12_500_050)
  // Text that can't be read raises an alert but doesn't replace the amount: the checks after the
  // removal still find 12,500,050 in the line.
  await type('a lot')
  expect(screen.getByRole('alert').textContent).toContain('is no amount')
  await user.click(screen.getAllByRole('button', { name: 'Remove this line' })[0] as HTMLElement)
  expect(now()).toMatchObject([{ description: 'Dye', value_p: 12_500_050, vat_p: 500 }])
  expect(value()?.value).toBe('1,25,000.50')
})

/**
 * The editor shows the lines it is given, so a parent has to feed each change back; otherwise a
 * removed line would stay on screen.
 */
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
