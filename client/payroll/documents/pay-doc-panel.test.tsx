import { fireEvent, render, screen } from '@testing-library/react'
import { beforeEach, expect, test, vi } from 'vitest'
import type { PayDocOrder } from '../../../model/payroll/pay-documents'
import { AppCtx } from '../../core/app-context'
import { fakeFonts, fakeScreen, fakeService, type Reply } from '../../core/testing'
import { PayDocPanel } from './pay-doc-panel'

vi.mock('../../ui/paper/paper-pages', () => ({ PaperPages: () => <p>The paper</p> }))

beforeEach(() => {
  fakeScreen()
  fakeFonts()
})

test('the slip of one month can’t be read or sent as that of another', async () => {
  const slip = { per: '2026-10', to: 'rafi@padma.example', deposits: [], sent: [], draft: false, paper: {} }
  const replies: Record<string, Reply> = {
    '2026-10': { ok: true, data: slip },
    '2026-11': 'silence',
    '2026-12': { ok: false, code: 'error', error: 'December isn’t saved yet.' } as Reply,
  }
  fakeService(({ args }) => {
    const order = args[1] as PayDocOrder | undefined
    return order
      ? (replies[order.per] ?? 'silence')
      : { ok: true, data: { signers: { a: { name: 'Ayesha', role: 'MD' }, b: { name: '', role: '' } } } }
  })
  const request = { kind: 'slip', id: 'EMP-1', name: 'Rafi', per: '2026-10', paid: '', date: '2026-12-01' }
  render(
    <AppCtx value={{ role: 'member' } as never}>
      <PayDocPanel request={{ ...request, seal: true, to: '', pur: '' } as never} open onClose={() => {}} />
    </AppCtx>,
  )
  await screen.findByText('The paper')
  await screen.findByText('Checked by Ayesha (MD) and authorised by Ayesha (MD), on the letterhead.')
  const send = () => screen.getByRole<HTMLButtonElement>('button', { name: /^Email/ })
  expect(send().disabled).toBe(false)
  for (const month of ['2026-11', '2026-12']) {
    fireEvent.change(screen.getByLabelText('Month'), { target: { value: month } })
    fireEvent.blur(screen.getByLabelText('Month'))
    expect(screen.queryByText('The paper')).toBeNull()
    expect(send().disabled).toBe(true)
  }
  await screen.findByText(/December isn’t saved yet/)
})
