/*
 * Checks the message field and the welcome suggestions through what a person types, presses and
 * sees. The composer is rendered through show, with a mocked ask that tells what would be sent and
 * a wrapper that keeps the draft and the attached task. Before each test the device is reset to a
 * wide window with a mouse, and the service answers with one task, which the @ list finds.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Toaster } from 'sonner'
import { beforeEach, expect, test, vi } from 'vitest'
import type { VexoBoot, VexoTask } from '../../../model/assistant/conversation'
import { raise } from '../../core/app-events'
import { AuthContext, type AuthSession } from '../../core/auth'
import { fakeService, fakeVexo } from '../../core/testing'
import type { Vexo } from '../../core/vexo'
import { PanelWelcome } from './panel-welcome'
import { fakeDevice, VexoAround } from './testing'
import { VexoComposer } from './vexo-composer'

/**
 * A bare session, cast to AuthSession where it is used, so code that reads further fields of it
 * finds them undefined.
 */
const BOOT = { me: { role: 'admin', rules: { areas: {} } }, company: { plan: { modules: [] } } }

const ask = vi.fn<Vexo['ask']>()
const lease: VexoTask = { source: 'projects', id: 'i1', title: 'Sign the lease' }

beforeEach(() => {
  ask.mockReset()
  fakeDevice()
  // The answer is the same whatever is asked, so a documents search gets this item too. The key
  // OFF-7 tells the task's own row apart.
  fakeService(() => ({ ok: true, data: { items: [{ ...work, ...lease, key: 'OFF-7' }], waiting: [] } }))
})

// With a mouse Enter sends and Shift+Enter breaks the line; with fingers Enter breaks the line and
// Control+Enter sends.
test.each([
  { on: 'a computer', isTouch: false, keys: 'Hi{Enter}', sent: 'Hi' },
  { on: 'a computer', isTouch: false, keys: 'Hi{Shift>}{Enter}{/Shift}you{Enter}', sent: 'Hi\nyou' },
  { on: 'a phone', isTouch: true, keys: 'Hi{Enter}you{Control>}{Enter}{/Control}', sent: 'Hi\nyou' },
  { on: 'a computer, with blanks alone', isTouch: false, keys: '  {Enter}', sent: undefined },
])('$keys on $on', async ({ isTouch, keys, sent }) => {
  fakeDevice({ isTouch })
  show()
  await userEvent.type(field(), keys)
  // lastCall is undefined when ask was not called, which is what the case with blanks expects.
  expect(ask.mock.lastCall?.[0]).toBe(sent)
})

test.each<[string, string, Partial<Vexo>]>([
  [
    'it is being set up',
    'Vexo is being set up. It will be ready here soon.',
    { boot: boot({ ready: false }) },
  ],
  ['the month is used up', 'Used up.', { boot: boot({ blocked: 'Used up.' }) }],
  ['an answer is on its way', 'Stop', { running: true }],
])('nothing is sent while %s, by no key either', async (_, shown, parts) => {
  show(parts)
  await userEvent.type(field(), 'Hi{Enter}')
  expect(screen.getByText(shown)).toBeTruthy()
  expect(ask).not.toHaveBeenCalled()
  expect(field().value).toBe('Hi')
})

test('who asks about a record in a sheet can write once it has closed', async () => {
  const sheet = (state: string) => (
    <div role="dialog" data-state={state}>
      <button type="button">Ask Vexo</button>
    </div>
  )
  const { rerender } = render(sheet('open'))
  screen.getByRole('button').focus()
  show()
  raise('vkx:vexo-focus')
  rerender(sheet('closed'))
  // Gives a focus that comes too early the time to show itself: the closed sheet is still in the
  // document, and until it has gone the focus has to stay on its button.
  await new Promise(resolve => setTimeout(resolve, 300))
  expect(document.activeElement).toBe(screen.getByRole('button', { name: 'Ask Vexo' }))
  // Takes the sheet out of the document, after which the field has to get the focus without being
  // asked again.
  rerender(<p />)
  await waitFor(() => expect(document.activeElement).toBe(field()))
})

test('an @ brings a task along, which Enter picks before it sends', async () => {
  show()
  await userEvent.type(field(), 'See @lea')
  await screen.findByRole('option', { name: /^OFF-7 · Sign the lease/ })
  await userEvent.keyboard('{Enter}')
  expect(field().value).toBe('See ')
  expect(ask).not.toHaveBeenCalled()
  // With the text gone the task is sent alone, and the question is made from its title.
  await userEvent.clear(field())
  await userEvent.keyboard('{Enter}')
  expect(ask).toHaveBeenCalledWith('Help me get this done: Sign the lease', { task: lease })
  expect(screen.queryByRole('button', { name: 'Remove the task' })).toBeNull()
})

test('Escape closes the list until more is typed', async () => {
  show()
  await userEvent.type(field(), '@')
  await screen.findByRole('option')
  await userEvent.keyboard('{Escape}')
  expect(screen.queryByRole('listbox')).toBeNull()
  await userEvent.keyboard('s')
  expect(screen.getByRole('listbox')).toBeTruthy()
  await userEvent.keyboard('{Escape}{Backspace}s')
  expect(screen.getByRole('listbox')).toBeTruthy()
})

test('what was taken along to be asked about is asked about', async () => {
  // Here about turns the question from getting the thing done into asking about it, and what names
  // the kind of thing in place of its title.
  const task = { ...lease, what: 'item', about: true }
  show({ attached: task })
  await userEvent.click(screen.getByRole('button', { name: 'Send' }))
  expect(ask).toHaveBeenCalledWith('What should I know or do about this item?', { task })
})

test.each<[string, Partial<Vexo>]>([
  ['Send', { draft: 'Hi' }],
  ['Stop', { running: true }],
  ['Remove the task', { attached: lease }],
])('who presses %s with a key can write on', async (name, parts) => {
  show(parts)
  // The button holds the focus when it is pressed, so the last check shows that the composer moves
  // it to the field.
  screen.getByRole('button', { name }).focus()
  await userEvent.keyboard('{Enter}')
  expect(document.activeElement).toBe(field())
})

test('people are told when most of their month is used', () => {
  const used = (cap: number, pct: number) => {
    const { unmount } = show({ boot: boot({ allowance: { cap, pct } }) })
    const text = screen.queryByText(/of your Vexo allowance/)?.textContent
    unmount()
    return text
  }
  // With a cap of 0 even 90% says nothing; with a cap of 5, 69% is still quiet and the note starts
  // at 70%.
  expect([used(0, 90), used(5, 69)]).toEqual([undefined, undefined])
  expect(used(5, 70)).toBe("You've used 70% of your Vexo allowance this month.")
})

test('how much it may approve is a choice only where there is one', async () => {
  // Rejects, so that the end of the test can see the refusal told while the choices are still
  // open.
  const setApproval = vi.fn(async () => Promise.reject(new Error('Not while you view as somebody else.')))
  const approval = { auto: 'ask', max: 'all' } as const
  const choice = () => screen.queryByRole('button', { name: 'Approvals: Ask before acting' })
  // There is no choice where max is ask already, nor where the assistant is in ask mode.
  for (const none of [boot({ approval: { auto: 'ask', max: 'ask' } }), boot({ approval, mode: 'ask' })]) {
    const { unmount } = show({ boot: none })
    expect(choice()).toBeNull()
    unmount()
  }
  show({ boot: boot({ approval }), setApproval })
  fireEvent.click(choice() as HTMLElement)
  fireEvent.click(screen.getByRole('button', { name: /^Approve everything/ }))
  expect(setApproval).toHaveBeenCalledWith('all')
  expect(await screen.findByText('Not while you view as somebody else.')).toBeTruthy()
  expect(screen.getByText('What Vexo may approve by itself')).toBeTruthy()
})

// Up to two suggestions are compared, in their order. Where the assistant may act, the page's
// record comes before the prompts; in ask mode it drops out, and until the assistant is ready
// there are no buttons at all.
test.each<[string, Partial<Vexo>, string[]]>([
  [
    'a document',
    { page: { page: 'documents.hub', label: 'Documents', params: { id: 'd1' } } },
    ['Help me with this document', 'Sort everything waiting in To sort'],
  ],
  [
    'a document, where it only answers',
    {
      page: { page: 'documents.hub', label: 'Documents', params: { id: 'd1' } },
      boot: boot({ mode: 'ask' }),
    },
    ['Which documents expire in the next 60 days?', 'Find our latest trade licence'],
  ],
  [
    'a page without any of its own',
    { page: { page: 'chat', label: 'Chat', params: {} } },
    ['What needs my attention today?', 'Summarise this week across the company'],
  ],
  ['a page, while it is being set up', { boot: boot({ ready: false }) }, []],
])('suggestions on %s', (_, parts, first) => {
  render(
    <AuthContext value={{ boot: BOOT } as unknown as AuthSession}>
      <VexoAround parts={parts}>
        <PanelWelcome />
      </VexoAround>
    </AuthContext>,
  )
  const offered = screen.queryAllByRole('button').map(({ textContent }) => textContent)
  expect(offered.slice(0, 2)).toEqual(first)
})

/**
 * The empty due and status are left out of a picked task, so that it equals lease when ask is
 * checked.
 */
const work = { due: '', when: '', status: '', page: 'projects.issue', params: {} }
const field = () => screen.getByRole<HTMLTextAreaElement>('textbox', { name: 'Message Vexo' })

function boot(parts: Partial<VexoBoot>) {
  return { ...(fakeVexo().boot as VexoBoot), ...parts }
}

/**
 * The parts come after ask, so a case may replace it. The Toaster lets a refusal be found on the
 * screen.
 */
const show = (parts: Partial<Vexo> = {}) =>
  render(
    <VexoAround parts={{ ask, ...parts }}>
      <VexoComposer />
      <Toaster />
    </VexoAround>,
  )
