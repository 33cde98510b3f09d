/*
 * Checks that asking for a receipt opens the file chooser at once, while another way of recording
 * money leaves it alone.
 */
import { act, render } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { AppCtx } from '../../core/app-context'
import { fakeScreen, fakeService } from '../../core/testing'
import { MoneyPlus } from './money-plus'
import { openMoneyEntry } from './open-money-entry'

test('a receipt is asked for within the press, as Safari opens no camera later', () => {
  fakeScreen()
  fakeService()
  render(
    <AppCtx value={{ route: { page: 'money.home' } } as never}>
      <MoneyPlus />
    </AppCtx>,
  )
  // Spying on the prototype catches the hidden input without having to find it.
  const choose = vi.spyOn(HTMLInputElement.prototype, 'click')
  // Both checks sit inside act, before it flushes pending updates, so a click made later from an
  // effect would fail.
  act(() => {
    openMoneyEntry({ mode: 'out' })
    expect(choose).not.toHaveBeenCalled()
    openMoneyEntry({ mode: 'snap' })
    expect(choose).toHaveBeenCalledOnce()
  })
})
