/*
 * Checks that a page whose read fails still shows the control that chooses what to read, so that
 * somebody can pick another period or filter. Each row of the table names the service method to
 * fail, the page to render and a pattern for the control's name. One test body runs them all: it
 * fakes the service, renders the page, waits for the error and then searches the buttons and
 * radios.
 */
import { cleanup, render, screen } from '@testing-library/react'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { type AppContext, AppCtx } from './core/app-context'
import { clearReadCache } from './core/read-cache'
import { fakeScreen, fakeService } from './core/testing'
import { IncentivesHome } from './incentives/home/incentives-home'
import { AdSpendPage } from './leads/ads/ad-spend-page'
import { BankReviewPage } from './money/bank/bank-review-page'
import { InvoicesPage } from './money/invoices/invoices-page'
import { SentList } from './notices/sent/sent-list'
import { TooltipProvider } from './ui/tooltip'

beforeEach(() => {
  clearReadCache()
  fakeScreen()
})
afterEach(cleanup)

const STANDING = { any: false, can: { record: false } }
const params = { page: '', params: {} }

test.each([
  ['leads.ads.list', <AdSpendPage key="ads" />, /^Weeks/],
  ['inc.home', <IncentivesHome key="incentives" {...params} />, /month/i],
  ['acc.review.inbox', <BankReviewPage key="review" />, /^Suggested/],
  ['acc.invoices.list', <InvoicesPage key="invoices" {...params} />, /^Owed/],
  ['notices.sent', <SentList key="notices" summary={undefined} onNew={() => {}} />, /^Show/],
])('where %s fails, what was chosen can still be changed', async (method, page, control) => {
  fakeService(({ fn }) => {
    if (fn === method) return { ok: false, code: 'error', error: 'It takes too long.' }
    // The other methods succeed with null, so the error on the page can come from the named method
    // alone.
    return { ok: true, data: fn === 'acc.invoices.overview' ? STANDING : null }
  })
  const user = { id: 'ayesha', role: 'owner', rules: { areas: {}, deny: [] } }
  const app = { user, role: 'owner', go() {}, back() {}, allows: () => true }
  render(
    <AppCtx value={app as unknown as AppContext}>
      <TooltipProvider>{page}</TooltipProvider>
    </AppCtx>,
  )
  // The wait comes first because the controls matter as they are after the failure, not while
  // loading.
  await screen.findByText('It takes too long.')
  const controls = [...screen.queryAllByRole('button'), ...screen.queryAllByRole('radio')]
  const names = controls.map(one => one.getAttribute('aria-label') || one.textContent)
  expect(names).toContainEqual(expect.stringMatching(control))
})
