/*
 * Tests the AI apps' screens against a fake service, from the consent screen to the company's
 * limits, the waiting actions and the cards. Most tests render a component, act as a user would
 * and then compare what is shown with what the service was sent. The helper open and the two
 * sample objects give full answers, of which each case overrides just the fields it is about.
 * Tests that set the clock put it back at their end, and the one that sets an ask host takes it
 * away again.
 */
import { render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import type { AiConsentRequest, AiOverview } from '../../model/ai-apps/methods'
import { type AppContext, AppCtx } from '../core/app-context'
import { AuthContext, type AuthSession } from '../core/auth'
import { keepConnectQuery, pendingConnect } from '../core/connect-handoff'
import { clearReadCache } from '../core/read-cache'
import { fakeScreen, fakeService } from '../core/testing'
import { setAskHost } from '../ui/ask'
import { AiAppCards } from './ai-app-cards'
import { CompanyLimits } from './company-limits'
import { ConnectScreen } from './consent/connect-screen'
import { sinceText } from './since-text'
import { WaitingActions } from './waiting/waiting-actions'

// Cached reads, the session's storage and the address would otherwise carry over from one test to
// the next, and the consent tests change the address.
beforeEach(() => {
  fakeScreen()
  clearReadCache()
  sessionStorage.clear()
  history.replaceState(null, '', '/')
})

/**
 * A request that may be granted in full: it asks to write, the company allows it and nothing
 * blocks it. The client calls itself 'Anything' while app is 'Claude', so a test can tell which of
 * the two names a screen uses.
 */
const request = {
  ...{ app: 'Claude', clientName: 'Anything', loopback: false, host: 'claude.ai' },
  ...{ writes: true, asked: 'write', company: 'Meghna', blocked: '' },
  me: { name: 'Rafi', role: 'member' },
} as const

/** The screen as an app's request finds it; `sent` are the answers that the service got. */
async function open(given: Partial<AiConsentRequest>) {
  // Calls other than 'ai.consent.get' get a redirect to '#back', which changes the hash and
  // doesn't leave the test's page.
  const service = fakeService(({ fn }) => ({
    ok: true,
    data: fn === 'ai.consent.get' ? { ...request, ...given } : { redirect: '#back' },
  }))
  render(
    <AuthContext value={{ signOut() {} } as unknown as AuthSession}>
      <ConnectScreen query="client_id=a&client_id=b+c" />
    </AuthContext>,
  )
  // The screen has no heading of level 1 while it checks the request, so this waits until the
  // answer is drawn.
  await screen.findByRole('heading', { level: 1 })
  // Handed out as a function because the answers are sent later: each call filters what the
  // service has got by then.
  return () => service.sent.filter(({ fn }) => fn === 'ai.consent.answer').map(({ args }) => args)
}

// Each row gives the changed fields, the name on screen, a text that must show and the access that
// is sent. Nobody touches a radio, so the last column is also what the screen picks by itself.
test.each([
  ['what it asked for', {}, 'Claude', 'Recommended', 'write'],
  ['no more than it asked for', { asked: 'read' }, 'Claude', 'Claude only asked to read.', 'read'],
  ['no more than the company allows', { writes: false }, 'Claude', 'Meghna lets AI apps read only.', 'read'],
  [
    'what a local app asks, with a warning',
    { loopback: true },
    '“Anything”',
    /VexoKX can't check that/,
    'write',
  ],
] as const)('an app is allowed %s', async (_what, given, name, told, access) => {
  const sent = await open(given)
  screen.getByRole('heading', { name: `${name} wants to work in VexoKX as you` })
  screen.getByText(told)
  await userEvent.click(screen.getByRole('button', { name: 'Allow and go back' }))
  await screen.findByText(`${name} is connected`)
  // The query 'client_id=a&client_id=b+c' arrives as 'b c': the last of two equal keys wins, and a
  // plus is decoded as a space.
  expect(sent()).toEqual([[{ client_id: 'b c' }, access]])
  // The connected message shows before the way back is taken, so this waits up to three seconds
  // instead of the library's usual one.
  await waitFor(() => expect(location.hash).toBe('#back'), { timeout: 3000 })
})

test('whoever may not connect can only go back', async () => {
  const sent = await open({ blocked: 'Your company has switched AI apps off.' })
  expect(screen.queryByRole('radio')).toBeNull()
  await userEvent.click(screen.getByRole('button', { name: 'Back to Claude' }))
  await vi.waitFor(() => expect(location.hash).toBe('#back'))
  // Going back is itself an answer: the service is told 'deny'.
  expect(sent()[0]?.[1]).toBe('deny')
})

test('a request outlasts a sign-in, for ten minutes', () => {
  history.replaceState(null, '', '/connect?state=1')
  keepConnectQuery()
  history.replaceState(null, '', '/')
  expect(pendingConnect()).toBe('state=1')
  // 601 seconds is one second past the ten minutes, the nearest whole second that must have
  // expired.
  vi.setSystemTime(Date.now() + 601_000)
  expect(pendingConnect()).toBeUndefined()
  vi.useRealTimers()
})

/**
 * An owner's view with one own connection, two of others for Claude and one for Gemini. The cards'
 * test reads these numbers back from the status texts.
 */
const overview: AiOverview = {
  ...{ access: 'everyone', writes: true, owner: true, company: 'Meghna', blocked: '', url: '', waiting: [] },
  connections: [
    {
      id: '1',
      app: 'Claude',
      person: 'Ayesha',
      access: 'read',
      connected: '',
      lastUsed: '',
      calls: 0,
      mine: true,
    },
  ],
  others: { claude: 2, gemini: 1 },
}

// The last row has a count of zero for others, so nobody would lose anything and the change is
// saved without a question.
test.each([
  ['No one', {}, 'Switch off AI apps for everyone?'],
  ['Managers and up', {}, 'Managers and up only?'],
  ['Managers and up', { others: { claude: 0 } }, undefined],
])('“%s” is asked about only where somebody loses a connection', async (level, given, question) => {
  const asked: string[] = []
  // push returns the new length, which is truthy, so the whole gives false: the title is noted and
  // the question is answered with no.
  setAskHost(async ({ title }) => Boolean(asked.push(title)) && false)
  const service = fakeService()
  render(<CompanyLimits overview={{ ...overview, ...given }} onSaved={async () => {}} />)
  await userEvent.click(screen.getByRole('radio', { name: level }))
  // Where a question is expected the no must keep the save from being sent, hence 0; without a
  // question exactly one call goes out.
  await vi.waitFor(() => expect([asked[0], service.sent.length]).toEqual([question, question ? 0 : 1]))
  setAskHost(undefined)
})

test.each([
  ['an owner', { writes: false, owner: true }, /switch on “Allow changes”/],
  ['anybody else', { writes: false, owner: false }, /An owner can allow changes/],
  ['whoever may approve it', { writes: true }, /Approve only if you asked/],
])('what an app asks for tells %s what they can do about it', (_who, given, text) => {
  const waiting = [{ id: '1', app: 'Claude', title: 'Write to Lipi', shown: [] }]
  render(<WaitingActions overview={{ ...overview, ...given, waiting }} onAnswered={async () => {}} />)
  screen.getByText(text)
  screen.getByRole('button', { name: /^Decline/ })
  // Declining is possible in all three cases, approving just where changes are allowed.
  expect(Boolean(screen.queryByRole('button', { name: /^Approve/ }))).toBe(given.writes)
})

test('each app’s card says who is connected, and only those that are found show', async () => {
  fakeService(() => ({ ok: true, data: overview }))
  const onShown = vi.fn()
  const cards = (typed: string) => (
    <AppCtx value={{ go() {} } as unknown as AppContext}>
      <AiAppCards typed={typed} onShown={onShown} />
    </AppCtx>
  )
  // The capitals and the trailing space check that the typed text is trimmed and lowercased before
  // it is compared.
  const { rerender } = render(cards('MCP '))
  await screen.findByText("You're connected · 2 others")
  screen.getByText('1 other')
  screen.getByText('Coming soon')
  // 'MCP' is among the words that all cards share, so all five are counted.
  expect(onShown).toHaveBeenLastCalledWith(5)
  rerender(cards('gemini'))
  expect(screen.getAllByRole('button')).toHaveLength(1)
  rerender(cards('invoice'))
  // No card is drawn here, yet the parent must still hear of it.
  expect(onShown).toHaveBeenLastCalledWith(0)
})

// Measured from 10:00:00: 50 seconds is still 'just now', 90 seconds rounds up to 2 minutes, and
// after eight days the date stands in place of a distance.
test.each([
  ['', 'never'],
  ['2026-12-01T09:59:10Z', 'just now'],
  ['2026-12-01T09:58:30Z', '2 min ago'],
  ['2026-11-28T10:00:00Z', '3 d ago'],
  ['2026-11-23T10:00:00Z', '23 Nov 2026'],
])('%s was %s', (moment, text) => {
  vi.setSystemTime('2026-12-01T10:00:00Z')
  expect(sinceText(moment)).toBe(text)
  vi.useRealTimers()
})
