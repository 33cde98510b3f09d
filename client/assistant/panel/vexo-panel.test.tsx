/*
 * Renders the whole panel around a faked vexo and a faked device, and checks its width, its fit
 * above a phone's keyboard, the list of past conversations and what a screen reader is told. The
 * open helper takes the parts of vexo a test wants to differ. The helpers at the end are used
 * inside test bodies alone, whereas reply, step and ask must stand above the table that calls them
 * while the module loads.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Toaster } from 'sonner'
import { beforeEach, expect, test, vi } from 'vitest'
import type { VexoMessage, VexoReply } from '../../../model/assistant/conversation'
import { fakeService, fakeVexo } from '../../core/testing'
import type { Vexo } from '../../core/vexo'
import { pending } from '../../ui/pending-changes'
import { aConfirm } from '../conversation/testing'
import { fakeDevice, VexoAround } from './testing'
import { VexoPanel } from './vexo-panel'

// The chosen width is kept in localStorage, so one test's width would carry over into the next
// without this.
beforeEach(() => {
  localStorage.clear()
  fakeDevice()
})

test('the panel is as wide as somebody left it, where the window has the room', () => {
  // More than the window can give, so each number below shows a limit at work and not the wish
  // itself.
  localStorage.setItem('vkx-vexo-w', '1000')
  open()
  const resizeTo = (width: number) =>
    act(() => {
      vi.stubGlobal('innerWidth', width)
      dispatchEvent(new Event('resize'))
    })
  const now = () => Number(edge().getAttribute('aria-valuenow'))
  expect(now()).toBe(660)
  // At 1060 and 1061 the page keeps 620 px. The same count would allow 980 here, but the panel
  // stops at 860.
  resizeTo(1600)
  expect(now()).toBe(860)
  resizeTo(1060)
  expect(now()).toBe(440)
  // At 440 there is too little to gain for a button; one pixel more brings it back.
  expect(screen.queryByRole('button', { name: /^Make Vexo/ })).toBeNull()
  resizeTo(1061)
  fireEvent.click(screen.getByRole('button', { name: 'Make Vexo narrower' }))
  expect(now()).toBe(400)
  // Wider goes as far as the window lets it, here 441, where the next test gets 640.
  fireEvent.click(screen.getByRole('button', { name: 'Make Vexo wider' }))
  expect(now()).toBe(441)
})

test('cards in the corner of the page keep clear of the panel, as wide as it is', () => {
  const { unmount } = open()
  // Reads the property from the root element, where the panel sets it for the rest of the page.
  const kept = () => document.documentElement.style.getPropertyValue('--beside-page')
  expect(kept()).toBe('400px')
  fireEvent.click(screen.getByRole('button', { name: 'Make Vexo wider' }))
  expect(kept()).toBe('640px')
  unmount()
  // An unset property reads as an empty string, so this shows that closing the panel gives the
  // room back.
  expect(kept()).toBe('')
})

// The panel starts at 400. An arrow moves its edge by 24, with Shift by 80, and left means wider
// because the page is on that side. Home and End go to the limits 340 and 660, and Enter returns
// to 400.
test.each([
  { keys: '{Shift>}{ArrowLeft}{/Shift}', width: 480 },
  { keys: '{ArrowRight}', width: 376 },
  { keys: '{Home}', width: 340 },
  { keys: '{End}', width: 660 },
  { keys: '{End}{Enter}', width: 400 },
])('its edge moves by keys: $keys', async ({ keys, width }) => {
  open()
  edge().focus()
  await userEvent.keyboard(keys)
  expect(edge().getAttribute('aria-valuenow')).toBe(String(width))
  // The width is stored after keys as well, not just after dragging.
  expect(localStorage.getItem('vkx-vexo-w')).toBe(String(width))
})

test('on a small screen the panel closes before the settings open', async () => {
  fakeDevice({ width: 390 })
  const setOpen = vi.fn()
  // The check sits inside the callback because the order matters: at this moment the panel must
  // already have been told to close.
  const onSettings = vi.fn(() => expect(setOpen).toHaveBeenCalledWith(false))
  open({ setOpen, boot: { ...boot, canSettings: true } }, onSettings)
  fireEvent.click(await screen.findByRole('button', { name: 'Vexo settings' }))
  expect(onSettings).toHaveBeenCalled()
})

test('on a phone the panel fits above the keyboard, wherever that has moved the page', async () => {
  fakeDevice({ width: 390 })
  // A bare EventTarget with the three numbers is enough, since the panel reads them and listens
  // for changes.
  const viewport = Object.assign(new EventTarget(), { height: 800, offsetTop: 0, scale: 1 })
  vi.stubGlobal('visualViewport', viewport)
  vi.stubGlobal('innerHeight', 800)
  open()
  const { style } = await screen.findByRole('dialog', { name: 'Vexo' })
  const after = async (change: Partial<typeof viewport>) => {
    // Object.assign returns the viewport itself, so the event goes out from the object that was
    // just changed.
    Object.assign(viewport, change).dispatchEvent(new Event('resize'))
    // The new place is applied with a frame, so the styles are read after one has passed.
    await act(() => new Promise(requestAnimationFrame))
    return [style.top, style.height]
  }
  // Both numbers are rounded to whole pixels: 335.6 becomes 336 and 464.4 becomes 464.
  expect(await after({ height: 464.4, offsetTop: 335.6 })).toEqual(['336px', '464px'])
  // Somebody who zooms in also shrinks the viewport, and that must not move the panel.
  expect(await after({ scale: 2 })).toEqual(['', ''])
  // Losing 100 of 800 px is not taken for a keyboard, so the panel keeps its usual place.
  expect(await after({ scale: 1, height: 700, offsetTop: 0 })).toEqual(['', ''])
})

test('a conversation gets another name, and a failure to keep it is told', async () => {
  const service = fakeService()
  const refreshBoot = vi.fn()
  open({ refreshBoot })
  const rename = async (keys: string) => {
    // Each conversation has such a button; the first belongs to the one with id 1.
    fireEvent.click(screen.getAllByRole('button', { name: 'Rename conversation' })[0] as HTMLElement)
    await userEvent.clear(screen.getByRole('textbox', { name: 'Conversation name' }))
    await userEvent.keyboard(keys)
  }
  await userEvent.click(screen.getByRole('button', { name: 'Past conversations' }))
  // A name of mere spaces and a name left with Escape both keep the old one, and neither reaches
  // the service.
  await rename('   {Enter}')
  await rename('Never mind{Escape}')
  expect(screen.getByRole('button', { name: 'Leave in May' })).toBeTruthy()
  expect(service.sent).toEqual([])

  // Forgets earlier calls, so that the count below belongs to this rename.
  refreshBoot.mockClear()
  await rename(' Eid plans {Enter}')
  await waitFor(() => expect(refreshBoot).toHaveBeenCalledTimes(1))
  // The spaces around the name are gone before it is sent.
  expect(service.sent).toMatchObject([{ fn: 'vexo.thread.rename', args: ['1', 'Eid plans'] }])

  // From here on the service refuses, and its own words have to appear on the page.
  service.reply = () => ({ ok: false, code: 'server', error: 'The name was not saved.' })
  await rename('Other{Enter}')
  expect(await screen.findByText('The name was not saved.')).toBeTruthy()
})

test('a deleted conversation goes at once, and for good unless somebody presses Undo', async () => {
  const removeThread = vi.fn(async () => {})
  open({ removeThread })
  await userEvent.click(screen.getByRole('button', { name: 'Past conversations' }))
  const row = () => screen.queryByRole('button', { name: 'Leave in May' })
  const remove = () =>
    fireEvent.click(screen.getAllByRole('button', { name: 'Delete conversation' })[0] as HTMLElement)
  remove()
  // The row is gone although nothing has been sent yet.
  expect(row()).toBeNull()
  fireEvent.click(await screen.findByRole('button', { name: 'Undo', hidden: true }))
  expect(row()).toBeTruthy()
  // Undo has to take the waiting removal out too, or it would still be sent later.
  expect(pending.size).toBe(0)
  remove()
  // Sends what waits by hand, so the test needn't sit out the time for Undo.
  for (const send of pending) await act(async () => void send())
  expect(removeThread.mock.calls).toEqual([['1']])
})

test('the list of conversations stays until the chosen one is there', async () => {
  // Holds the resolve function of the second load, so the test decides when the conversation
  // arrives.
  let arrive = () => {}
  const loadThread = vi
    .fn<Vexo['loadThread']>()
    .mockRejectedValueOnce(new Error('The line is gone.'))
    .mockImplementation(() => new Promise(resolve => (arrive = resolve)))
  open({ loadThread })
  await userEvent.click(screen.getByRole('button', { name: 'Past conversations' }))
  const row = () => screen.queryByRole<HTMLButtonElement>('button', { name: 'Leave in May' })
  await userEvent.click(row() as HTMLElement)
  expect(await screen.findByText('The line is gone.')).toBeTruthy()

  await userEvent.click(row() as HTMLElement)
  // While it loads the row can't be chosen again.
  expect(row()?.disabled).toBe(true)
  await act(async () => arrive())
  await waitFor(() => expect(row()).toBeNull())
})

/**
 * A reply that has just begun, with nothing in it; the parts given come last and win.
 */
const reply = (parts: Partial<VexoReply>): VexoMessage => ({
  ...{ who: 'vexo', id: 'r', text: '', plan: [], acts: [], confirms: [], steps: [] },
  ...{ done: false, started: 0, phase: 'think', ...parts },
})
const step = { id: 's', label: 'Read the leave', kind: 'read' } as const
const ask = { id: 'ask', questions: [{ question: 'Which day?', options: [] }] }

// The first column is what must be heard. A yes is asked for just while a card waits, and a
// question is read out until it has answers, even an empty list of them.
test.each<[string, VexoMessage[]]>([
  ['', []],
  ['', [{ who: 'person', id: 'p', text: 'Hi', page: 'Home' }]],
  ['Vexo is working.', [reply({})]],
  ['Read the leave: working', [reply({ steps: [{ ...step, state: 'run' }] })]],
  ['Read the leave: waiting for your yes', [reply({ steps: [{ ...step, state: 'wait' }] })]],
  ['Vexo has finished.', [reply({ done: true })]],
  ['Vexo has finished. Vexo needs your yes.', [reply({ done: true, confirms: ['done', 'waiting'] })]],
  ['Vexo has finished.', [reply({ done: true, confirms: ['done'] })]],
  ['Vexo has finished. Vexo asked: Which day?', [reply({ done: true, ask })]],
  ['Vexo has finished.', [reply({ done: true, ask: { ...ask, answered: [] } })]],
  ['Vexo stopped: No connection.', [reply({ done: true, error: 'No connection.' })]],
])('a screen reader hears “%s”', (heard, msgs) => {
  open({ msgs, confirms: { done: aConfirm('done', { state: 'done' }), waiting: aConfirm('waiting') } })
  // The panel may hold more than one status, so the text has to be among them.
  expect(screen.getAllByRole('status').map(({ textContent }) => textContent)).toContain(heard)
})

/**
 * The second conversation has no title, so the list also has to cope with one.
 */
const boot = {
  ...(fakeVexo().boot as NonNullable<Vexo['boot']>),
  threads: [
    { id: '1', title: 'Leave in May' },
    { id: '2', title: '' },
  ],
}
const edge = () => screen.getByRole('separator', { name: 'Resize Vexo' })

const open = (parts: Partial<Vexo> = {}, onSettings = () => {}) =>
  render(
    <VexoAround parts={{ open: true, boot, ...parts }}>
      <VexoPanel onShow={() => {}} onSettings={onSettings} />
      <Toaster />
    </VexoAround>,
  )
