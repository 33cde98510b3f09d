/*
 * Holds `PayDocPanel` to two rules: a document loaded for one month isn't shown or mailed as
 * another's, and a challan just typed is saved before the mail goes out. `fakeService` answers the
 * panel's calls, and the tests type into its fields and watch the Email button.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react'
import { beforeEach, expect, test, vi } from 'vitest'
import type { PayDocOrder } from '../../../model/payroll/pay-documents'
import { AppCtx } from '../../core/app-context'
import { fakeFonts, fakeScreen, fakeService, type Reply } from '../../core/testing'
import { PayDocPanel } from './pay-doc-panel'

// One line of text stands for the drawn pages, enough to see whether a paper is shown. That is why
// `paper` can be an empty object in the replies.
vi.mock('../../ui/paper/paper-pages', () => ({ PaperPages: () => <p>The paper</p> }))

beforeEach(() => {
  fakeScreen()
  fakeFonts()
})

test('the slip of one month can’t be read or sent as that of another', async () => {
  const slip = { per: '2026-10', to: 'rafi@padma.example', deposits: [], sent: [], draft: false, paper: {} }
  // One month for each case: answered, left without an answer, and refused.
  const replies: Record<string, Reply> = {
    '2026-10': { ok: true, data: slip },
    '2026-11': 'silence',
    '2026-12': { ok: false, code: 'error', error: 'December isn’t saved yet.' } as Reply,
  }
  // The document call carries an order as its second argument; a call without one is answered with
  // the signers.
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
  // Without this wait, the later checks that the paper is gone would also pass on a panel that had
  // not loaded yet.
  await screen.findByText('The paper')
  await screen.findByText('Checked by Ayesha (MD) and authorised by Ayesha (MD), on the letterhead.')
  // Searched for afresh each time, because the button's text changes with the address.
  const send = () => screen.getByRole<HTMLButtonElement>('button', { name: /^Email/ })
  expect(send().disabled).toBe(false)
  // Nothing is awaited inside the loop: the old paper has to go at once, not when the next answer
  // comes.
  for (const month of ['2026-11', '2026-12']) {
    fireEvent.change(screen.getByLabelText('Month'), { target: { value: month } })
    fireEvent.blur(screen.getByLabelText('Month'))
    expect(screen.queryByText('The paper')).toBeNull()
    expect(send().disabled).toBe(true)
  }
  await screen.findByText(/December isn’t saved yet/)
})

test('a challan that was just typed is saved before the certificate goes out', async () => {
  // Plays the server's memory: the save writes into it and the next document reads from it.
  const recorded = { no: '', date: '' }
  // Keeps the calls in the order they came, for the comparison at the end.
  const called: string[] = []
  fakeService(({ args: [method, asked] }) => {
    called.push(String(method))
    if (method === 'apiPayChallanSave') {
      const [{ no, date }] = asked as [typeof recorded]
      Object.assign(recorded, { no, date })
    }
    if (method !== 'apiPayDoc') return { ok: true, data: { to: 'rafi@padma.example' } }
    const deposits = [{ m: '2026-10', tax: 500, ...recorded }]
    // The document is a draft for want of deposits until a number was recorded.
    const draft = recorded.no ? false : 'deposits'
    return {
      ok: true,
      data: { per: '2026-07', to: 'rafi@padma.example', deposits, sent: [], draft, paper: {} },
    }
  })
  const request = { kind: 'cert', id: 'EMP-1', name: 'Rafi', per: '2026-07', paid: '', date: '2026-12-01' }
  render(
    <AppCtx value={{ role: 'member' } as never}>
      <PayDocPanel request={{ ...request, seal: true, to: '', pur: '' } as never} open onClose={() => {}} />
    </AppCtx>,
  )
  const send = () => screen.getByRole<HTMLButtonElement>('button', { name: /^Email/ })
  const type = async (label: RegExp, value: string) => {
    fireEvent.change(await screen.findByLabelText(label), { target: { value } })
    fireEvent.blur(screen.getByLabelText(label))
  }
  await type(/^Challan number/, '2627-001')
  // A number without its date is not enough to send.
  expect(send().disabled).toBe(true)
  await type(/^Challan date/, '12 Nov 2026')
  fireEvent.click(send())
  await waitFor(() => expect(called).toContain('apiPaySend'))
  // Also shows that the date typed as "12 Nov 2026" is stored as 2026-11-12.
  expect(recorded).toEqual({ no: '2627-001', date: '2026-11-12' })
  // `indexOf` gives -1 for a call that was not made, which would pass here; the check above rules
  // that out.
  expect(called.indexOf('apiPayChallanSave')).toBeLessThan(called.indexOf('apiPaySend'))
})
