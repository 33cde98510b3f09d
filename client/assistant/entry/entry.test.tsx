/*
 * Checks the ways into the assistant and back out to the pages: which buttons show for what is
 * known of it, the offer beside selected text, and the bridge that tells pages of changes or opens
 * one on request. The components are rendered within a fake Vexo context that overrides just the
 * values a test is about. Timers, stubbed globals and spies are put back after each test, so that
 * none leaks into the next.
 */
import { act, cleanup, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { toast } from 'sonner'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { type AppContext, AppCtx } from '../../core/app-context'
import { raise, useAppEvent } from '../../core/app-events'
import { fakeScreen, fakeVexo } from '../../core/testing'
import { type Vexo, VexoContext, type VexoLiveEvent } from '../../core/vexo'
import { AskVexoButton } from '../../ui/ask-vexo-button'
import { TooltipProvider } from '../../ui/tooltip'
import { askableSelection, titleOfText } from './selection'
import { SelectionAsk } from './selection-ask'
import { VexoButton } from './vexo-button'
import { VexoLiveBridge } from './vexo-live-bridge'

beforeEach(() => fakeScreen())
afterEach(() => {
  cleanup()
  vi.useRealTimers()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

const boot = fakeVexo().boot as NonNullable<Vexo['boot']>
const person = { source: 'people', id: '3', title: 'Karim', what: 'person' }

// The number counts both buttons together. VexoButton doesn't look at `blocked` and shows for
// whoever may change settings, so in the rows with a 1 it is the one that is left. With no boot
// known it holds its place with an empty span, which is no button.
test.each([
  ['it can act', boot, 2],
  ['it only answers', { ...boot, mode: 'ask' as const }, 2],
  ['it is being set up, for an owner', { ...boot, ready: false, canSettings: true }, 1],
  ['it is being set up', { ...boot, ready: false }, 0],
  ['it is blocked', { ...boot, blocked: 'The allowance is used up.' }, 1],
  ['it is off', { ...boot, mode: 'off' as const }, 0],
  ['nothing is known yet', undefined, 0],
])('its buttons while %s', (_, known, buttons) => {
  render(
    <TooltipProvider>
      <VexoContext value={fakeVexo({ boot: known })}>
        <VexoButton />
        <AskVexoButton item={person} compact />
      </VexoContext>
    </TooltipProvider>,
  )
  expect(screen.queryAllByRole('button')).toHaveLength(buttons)
})

test('the button shows that the panel is on its way', async () => {
  const { container } = render(
    <TooltipProvider>
      <VexoContext value={fakeVexo({ boot, open: true })}>
        <VexoButton />
      </VexoContext>
    </TooltipProvider>,
  )
  expect(container.querySelector('[data-state=think]')).toBeTruthy()
  // The mark thinks until loadPanel has settled, and that is the real import here, hence the long
  // timeout.
  await waitFor(() => expect(container.querySelector('[data-state=idle]')).toBeTruthy(), { timeout: 10_000 })
})

test('selected text is taken along, and only from the page itself', async () => {
  const attach = vi.fn()
  // A rectangle with neither width nor height would count as nothing to ask about. This one puts
  // the offer at left 84 (100 + 40 - 56) and top 260 (300 - 40), given a window wide enough.
  const place = { left: 100, top: 300, bottom: 320, width: 80, height: 20 } as DOMRect
  Range.prototype.getBoundingClientRect = () => place
  render(
    <VexoContext value={fakeVexo({ attach })}>
      <p>Karim is on leave</p>
      <p data-no-ask="">Not for asking</p>
      <p>ab</p>
      <SelectionAsk />
    </VexoContext>,
  )
  const select = async (text: string) => {
    getSelection()?.selectAllChildren(screen.getByText(text))
    document.dispatchEvent(new Event('selectionchange'))
    // The selection is read only after it has rested for 180 ms.
    await act(() => new Promise(resolve => setTimeout(resolve, 200)))
    return screen.queryByRole('button', { name: 'Ask Vexo' })
  }
  // Two letters are one short of the least that may be asked about.
  expect(await select('ab')).toBeNull()
  expect(await select('Not for asking')).toBeNull()
  await userEvent.click((await select('Karim is on leave')) as HTMLElement)
  expect(attach).toHaveBeenCalledWith({
    source: 'screen',
    id: '',
    title: '“Karim is on leave”',
    what: 'text on screen',
    text: 'Karim is on leave',
  })
  // Asking takes away the offer and the selection itself, else the next read would offer the same
  // text again.
  expect(screen.queryByRole('button')).toBeNull()
  expect(askableSelection()).toBeUndefined()
})

// Exactly 70 letters stay whole. Anything longer is cut to 68 and gets the ellipsis, 69 characters
// between the quotes.
test.each([
  [70, 70, ''],
  [80, 68, '…'],
])('text of %i letters is titled with %i of them', (length, shown, rest) => {
  expect(titleOfText('a'.repeat(length))).toBe(`“${'a'.repeat(shown)}${rest}”`)
})

interface OpenPageProps {
  refreshed(): void
  changed(areas: string[]): void
}

/**
 * Plays a page that is open: it hears both app events, passes them to the spies and draws nothing.
 */
function OpenPage({ refreshed, changed }: OpenPageProps) {
  useAppEvent('vkx:refresh', refreshed)
  useAppEvent('vkx:changed', ({ areas }) => changed(areas))
  return null
}

/**
 * Renders the bridge with spies around it. `areas` is what the open page shows, whatever its
 * address, and `allowed` answers for every page.
 */
function showBridge(areas: string[], allowed = true) {
  let tell = (_: VexoLiveEvent) => {}
  const go = vi.fn()
  const setOpen = vi.fn()
  const refreshed = vi.fn()
  const changed = vi.fn()
  // Keeps the bridge's listener, so that a test can send live events itself.
  const onLive: Vexo['onLive'] = hear => {
    tell = hear
    return () => {}
  }
  render(
    <AppCtx value={{ go, allows: () => allowed } as unknown as AppContext}>
      <VexoContext value={fakeVexo({ onLive, setOpen })}>
        <OpenPage refreshed={refreshed} changed={changed} />
        <VexoLiveBridge areasOf={() => areas} />
      </VexoContext>
    </AppCtx>,
  )
  // Only 'act' names the module and 'acted' carries just the id, so both are needed, in this
  // order, to find the area.
  const did = (id: string, module: string, ok = true) => {
    tell({ t: 'act', id, module, label: '', page: 'home', params: {} })
    tell({ t: 'acted', id, ok })
  }
  return { tell: (event: VexoLiveEvent) => tell(event), did, go, setOpen, refreshed, changed }
}

test('pages hear once of what was changed in a burst, and the open one shows it', () => {
  vi.useFakeTimers()
  const bridge = showBridge(['people'])
  // 'core' is mapped to 'people' and the failed third adds nothing, so one announcement with one
  // area is left. 600 ms outlasts the 500 ms of gathering, which starts anew with each change.
  bridge.did('1', 'people')
  bridge.did('2', 'core')
  bridge.did('3', 'projects', false)
  vi.advanceTimersByTime(600)
  expect(bridge.changed.mock.calls).toEqual([[['people']]])
  expect(bridge.refreshed).toHaveBeenCalledOnce()

  // 'payroll' becomes 'compliance' and a refresh stands for 'documents'. The open page shows only
  // 'people', so it isn't refreshed a second time.
  bridge.did('4', 'payroll')
  bridge.tell({ t: 'refresh' })
  vi.advanceTimersByTime(600)
  expect(bridge.changed.mock.lastCall).toEqual([['compliance', 'documents']])
  expect(bridge.refreshed).toHaveBeenCalledOnce()
})

// The panel closes below a width of 1024, where 390 falls and 1280 doesn't.
test.each([
  [1280, 0],
  [390, 1],
])('at a width of %i a page that is shown closes the panel %i times', (width, times) => {
  vi.stubGlobal('innerWidth', width)
  const { go, setOpen } = showBridge([])
  // The target inside `show` wins over the outer page, so 'time' is not where it goes.
  raise('vexo:show', { page: 'time', params: {}, show: { page: 'time.leave', params: { id: '3' } } })
  expect(go).toHaveBeenCalledWith('time.leave', { id: '3' })
  expect(setOpen).toHaveBeenCalledTimes(times)
})

test('a page that somebody may not open says so', () => {
  const told = vi.spyOn(toast, 'error')
  const { go } = showBridge([], false)
  raise('vexo:show', { page: 'money', params: {} })
  expect(told).toHaveBeenCalledWith("You can't open that page.")
  expect(go).not.toHaveBeenCalled()
})
