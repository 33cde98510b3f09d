/*
 * Plays the page that asks about a call, from the first tap to the saved result, against a fake
 * service that records what it is sent. Each test opens the page with replies set by method name,
 * answers by tapping, then checks the recorded arguments, the toasts or the opened windows.
 * Answers outlive an unmounted page; two of the tests rely on that and open the page a second time
 * to find them again.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { type Action, toast } from 'sonner'
import { beforeEach, expect, test, vi } from 'vitest'
import type { RpcEnvelope } from '../../../model/rpc'
import { type AppContext, AppCtx } from '../../core/app-context'
import { fakeScreen, fakeService, type Reply } from '../../core/testing'
import { TooltipProvider } from '../../ui/tooltip'
import { aBoot, aLead } from '../testing'
import { rememberSent } from '../words/last-sent'
import { AfterCallPage } from './after-call-page'

const user = userEvent.setup()
/**
 * Waits for the element before clicking, because the next question is drawn only once the last
 * answer is taken in.
 */
const tap = async (name: string | RegExp, role = 'radio') =>
  user.click(await screen.findByRole(role, { name }))

const SAVED = { ok: true, data: { undo: 'call', k: 1, written: [{ k: 'Next try', v: 'Tomorrow' }] } } as const

/** Older methods travel as one, with their name before what they take. */
const nameOf = ({ fn, args }: RpcEnvelope) => (fn === 'legacy' ? `legacy:${args[0]}` : fn)

/**
 * A reply given for a method wins over the stock data, and a method with neither gets a success
 * with null, so a test names only the calls it is about.
 */
function openPage(replies: Record<string, Reply>, lead = aLead()) {
  const data: Record<string, unknown> = { 'legacy:apiBoot': aBoot([lead]), 'leads.lead.get': lead }
  const service = fakeService(sent => replies[nameOf(sent)] ?? { ok: true, data: data[nameOf(sent)] ?? null })
  const { unmount } = render(
    <AppCtx
      value={
        { back: vi.fn(), go: vi.fn(), route: { page: 'leads.log', params: {} } } as unknown as AppContext
      }
    >
      <TooltipProvider>
        <AfterCallPage page="leads.log" params={{ id: lead.id }} />
      </TooltipProvider>
    </AppCtx>,
  )
  return {
    ...{ service, unmount },
    // Drops the first argument, which for a legacy call is its name: ['apiLogCall', 'l1', {…}]
    // becomes ['l1', {…}].
    argsOf: (name: string) =>
      service.sent.filter(sent => nameOf(sent) === name).map(({ args }) => args.slice(1)),
  }
}

// `open` becomes a fresh spy for each test, so the tests count windows from zero instead of
// opening them.
beforeEach(() => {
  fakeScreen()
  vi.stubGlobal('open', vi.fn())
  localStorage.clear()
  sessionStorage.clear()
})

test('an unanswered call takes three taps; taken back, it is there to be changed, and nobody is written to twice', async () => {
  const { argsOf } = openPage({ 'legacy:apiLogCall': SAVED })
  await tap(/^Didn’t reach them/)
  await tap(/^No answer/)
  await tap('Save: next try is automatic', 'button')
  await screen.findByText('Saved')
  // Matches only part of the record, as startedAt follows the clock, but the list must still hold
  // exactly one call.
  expect(argsOf('legacy:apiLogCall')).toMatchObject([
    ['l1', { reached: 'no', outcome: 'na', whatsapp: true, profile: {} }],
  ])
  expect(open).toHaveBeenCalledOnce()

  await tap('Undo this save', 'button')
  await tap('Save: next try is automatic', 'button')
  expect(argsOf('legacy:apiUndo')).toEqual([['call']])
  // Still one: saving the same call again after the undo opens no second window.
  expect(open).toHaveBeenCalledOnce()
})

test('a call that was not saved comes back as it was told', async () => {
  const told = vi.spyOn(toast, 'error')
  const { unmount } = openPage({
    'legacy:apiLogCall': { ok: false, code: 'stale', error: 'Tania is closed.' },
  })
  rememberSent(aLead(), 'missed', 'wa')
  await tap(/^We talked/)
  await tap(/^Interested/)
  await tap(/^Book the meeting/)
  await user.type(screen.getByLabelText('Anything to remember?'), 'Likes blue')
  await tap('Save only', 'button')
  expect(await screen.findByDisplayValue('Likes blue')).toBeTruthy()
  expect(told).toHaveBeenCalledWith('Not saved: Tania’s call. Tania is closed.')
  // and so it does after a look at something else
  unmount()
  openPage({})
  expect(await screen.findByDisplayValue('Likes blue')).toBeTruthy()
})

test('who went on to the next call while one wasn’t saved can open it as it was told, and save it once', async () => {
  const told = vi.spyOn(toast, 'error')
  const first = openPage({ 'legacy:apiLogCall': new Error('No network') })
  await tap(/^We talked/)
  await tap(/^Not interested/)
  await tap('Not now, ask again later', 'button')
  await user.type(screen.getByLabelText('Anything to remember?'), 'Likes blue')
  await tap('Save and ask again in 1 month', 'button')
  first.unmount()
  const offered = () =>
    told.mock.calls.flatMap(([, options]) => (options?.action as Action | undefined) ?? [])
  // An empty list gives false here, so the wait goes on until a toast offers an action, for ten
  // seconds at most.
  const [open] = await vi.waitUntil(() => offered().length > 0 && offered(), { timeout: 10_000 })
  open?.onClick({} as never)

  const again = openPage({ 'legacy:apiLogCall': SAVED })
  expect(await screen.findByDisplayValue('Likes blue')).toBeTruthy()
  await tap('Save and ask again in 1 month', 'button')
  await screen.findByText('Saved')
  const keys = [first, again].flatMap(({ service }) =>
    service.sent.filter(sent => nameOf(sent) === 'legacy:apiLogCall').map(({ idem }) => idem),
  )
  // Three sends over both pages share one idem value, which is what marks them as the same call.
  expect([keys.length, new Set(keys).size]).toEqual([3, 1])
})
