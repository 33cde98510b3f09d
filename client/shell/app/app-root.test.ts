/*
 * Checks when companyAhead starts its fetch: without a token only at the first input event, with
 * one at once. The fetch never settles, so only calls count.
 */
import { expect, test, vi } from 'vitest'
import { tokenStore } from '../../core/sign-in-storage'
import { companyAhead } from './app-root'

test('whoever is signed in has the company on its way at once, others once they type', () => {
  const fetch = vi.fn(() => new Promise<never>(() => {}))
  companyAhead(fetch)
  expect(fetch).not.toHaveBeenCalled()
  dispatchEvent(new Event('input'))
  expect(fetch).toHaveBeenCalledOnce()

  tokenStore.set('1.token')
  companyAhead(fetch)
  expect(fetch).toHaveBeenCalledTimes(2)
})
