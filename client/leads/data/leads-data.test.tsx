/*
 * Tests that a change to a lead outlives the page that made it and can still be taken back from
 * there. `useLeads` is rendered twice, each time in a provider of its own.
 */
import { act, renderHook, waitFor } from '@testing-library/react'
import type { ReactNode } from 'react'
import { expect, test } from 'vitest'
import { type AppContext, AppCtx } from '../../core/app-context'
import { fakeService } from '../../core/testing'
import { aBoot, aLead } from '../testing'
import { LeadsData, useLeads } from './leads-data'

/**
 * Only the route is filled in; the cast hides that the rest of the context is missing.
 */
const app = { route: { page: 'leads.today', params: {} } } as unknown as AppContext
const Page = ({ children }: { children: ReactNode }) => (
  <AppCtx value={app}>
    <LeadsData>{children}</LeadsData>
  </AppCtx>
)

async function openPage() {
  const page = renderHook(useLeads, { wrapper: Page })
  await waitFor(() => expect(page.result.current).toBeTruthy())
  return page
}

test('a change that is refused goes back, also on the page that somebody went on to', async () => {
  fakeService(() => ({ ok: true, data: aBoot([aLead({ owner: 'rafi' })]) }))
  const first = await openPage()
  const { patch } = first.result.current
  act(() => patch('l1', { owner: '' }))
  first.unmount()

  const { result } = await openPage()
  const owner = () => result.current.leads[0]?.owner
  expect(owner()).toBe('')
  // Plays the refusal: the `patch` of the closed page puts the old owner back, and the open page
  // has to show it.
  act(() => patch('l1', { owner: 'rafi' }))
  expect(owner()).toBe('rafi')
})
