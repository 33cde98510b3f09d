/*
 * Walks through a whole account deletion against a fake service, from the warning to the receipt
 * and the final sign-out. Its main concern is that refused calls don't throw the reader out while
 * the receipt is on screen.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { type AppContext, AppCtx } from '../../core/app-context'
import { AuthContext, type AuthSession } from '../../core/auth'
import { setToken } from '../../core/identity'
import { onAuthExpired, rpc } from '../../core/rpc'
import { fakeService } from '../../core/testing'
import { DeleteAccountPage } from './delete-account-page'

test('whoever deletes their account reads the receipt, though their session is over', async () => {
  setToken('rafi')
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }))
  const service = fakeService()
  // Everything except the two deletion calls is refused with the code auth, as for a session that
  // has ended. The info has no heirs, so no founder has to be chosen.
  service.reply = ({ fn }) =>
    fn === 'account.delete.info'
      ? { ok: true, data: { email: 'rafi@meghna.test', days: 30, soleOwner: true, pending: '' } }
      : fn === 'account.delete.request'
        ? { ok: true, data: { due: '2027-01-05' } }
        : { ok: false, code: 'auth', error: 'Please sign in.' }
  const expired = vi.fn()
  onAuthExpired(expired)
  const signOut = vi.fn()
  const { unmount } = render(
    <AuthContext value={{ signOut } as unknown as AuthSession}>
      <AppCtx value={{} as AppContext}>
        <DeleteAccountPage />
      </AppCtx>
    </AuthContext>,
  )
  expect(await screen.findByText("You're your company's only owner.")).toBeTruthy()
  const send = screen.getByRole('button', { name: 'Delete my account' }) as HTMLButtonElement
  await userEvent.type(screen.getByLabelText(/Type DELETE/), 'delet')
  expect(send.disabled).toBe(true)
  // Completes the field to "delete ", which counts despite its lower case and trailing space.
  await userEvent.type(screen.getByLabelText(/Type DELETE/), 'e ')
  await userEvent.click(send)

  expect(await screen.findByText('5 January 2027')).toBeTruthy()
  // The word travels exactly as typed, and no founder key is sent.
  expect(service.sent.at(-1)?.args).toEqual([{ confirm: 'delete ', reason: '' }])
  // This call is refused, yet the expiry handler must stay quiet as long as the page is mounted.
  await rpc('badges.summary').catch(() => {})
  expect(expired).not.toHaveBeenCalled()
  await userEvent.click(screen.getByRole('button', { name: 'Close' }))
  expect(signOut).toHaveBeenCalled()

  // Once the page is gone, the same refusal has to reach the handler again.
  unmount()
  await rpc('badges.summary').catch(() => {})
  expect(expired).toHaveBeenCalled()
})
