/*
 * Checks that a person whose company doesn't open still has two ways on: moving to another company
 * and deleting their account. Both tests run against each screen in SCREENS, with a fake service
 * and a hand-made session in AuthContext. They go through the real buttons and menus, so
 * OutsideCompany is tested along with the screens it frames.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import type { Boot } from '../../../model/shell/boot'
import { AuthContext, type AuthSession } from '../../core/auth'
import { fakeScreen, fakeService } from '../../core/testing'
import { ClosedCompanyScreen } from './closed-company-screen'
import { ReviewWaitScreen } from './review-wait-screen'

/**
 * Each row gives the words for the test's name, the plan's state and the screen for it.
 * ClosedCompanyScreen comes twice because its texts depend on that state.
 */
const SCREENS = [
  ['waits for approval', 'pending', ReviewWaitScreen],
  ['is paused', 'suspended', ClosedCompanyScreen],
  ['is closed', 'closed', ClosedCompanyScreen],
] as const

test.each(SCREENS)(
  'whoever works somewhere else too gets there while a company %s',
  async (_, state, Screen) => {
    fakeScreen()
    const own = { id: '2', name: 'Rafi Traders', role: 'owner', current: true }
    const other = { id: '1', name: 'Karim Textiles', role: 'member', current: false }
    fakeService(({ fn, args }) => {
      if (fn === 'auth.companies') return { ok: true, data: [own, other] }
      // The answer spells out the call it came from, so the token shows both the function and the
      // company asked for: switching to company 1 gives "auth.switch 1".
      return { ok: true, data: { token: `${fn} ${args}` } }
    })
    const boot = {
      me: { role: 'owner', email: 'rafi@new.test' },
      company: { id: '2', name: 'Rafi Traders', otherCompanies: 1, plan: { modules: [], state } },
    } as unknown as Boot
    const switchTo = vi.fn()
    render(
      <AuthContext value={{ boot, switchTo } as unknown as AuthSession}>
        <Screen />
      </AuthContext>,
    )
    await userEvent.click(screen.getByRole('button', { name: 'Companies' }))
    await userEvent.click(await screen.findByRole('menuitem', { name: /Karim Textiles/ }))
    // The token arrives after the click has returned, so the calls are polled until they match.
    await expect.poll(() => switchTo.mock.calls).toEqual([['auth.switch 1']])
  },
)

test.each(SCREENS)(
  'people can delete their account while a company %s, also by its address',
  async (_, state, Screen) => {
    fakeScreen()
    fakeService(() => ({
      ok: true,
      data: {
        ...{ email: 'rafi@new.test', days: 30, soleOwner: true, pending: '' },
        writeTo: 'help@vexokx.test',
      },
    }))
    const boot = {
      me: { role: 'guest' },
      company: { name: 'Rafi Traders', plan: { state } },
    } as unknown as Boot
    // Rendered twice below with the same empty params, so a difference between the two can only
    // come from the address.
    const open = () =>
      render(
        <AuthContext value={{ boot, params: {} } as unknown as AuthSession}>
          <Screen />
        </AuthContext>,
      )
    // The rows share one window, and the row before may have left its query there.
    history.replaceState(null, '', '/')
    const { unmount } = open()
    await userEvent.click(screen.getByRole('button', { name: 'Delete my account' }))
    expect(await screen.findByLabelText(/Type DELETE/)).toBeTruthy()
    // The service says soleOwner, yet here the advice must be to write to support, not to name
    // another owner.
    expect(screen.queryByText(/Make someone else an owner/)).toBeNull()
    expect(screen.getByText(/Write to help@vexokx.test first/)).toBeTruthy()
    unmount()

    // The address outlives the unmounted screen, and that is what the second opening starts from.
    expect(location.search).toBe('?go=account.delete')
    open()
    expect(await screen.findByLabelText(/Type DELETE/)).toBeTruthy()
    // Opened straight at the form, "Back" has no earlier step of its own and must still lead to
    // the company's screen.
    await userEvent.click(screen.getByRole('button', { name: 'Back' }))
    expect(await screen.findByRole('heading', { name: /Rafi Traders/ })).toBeTruthy()
  },
)
