/*
 * Draws the provider around a tiny shell and panel, with the service faked, and checks what a
 * person would notice: the shortcut, what is remembered for whom, the request for consent and an
 * answer arriving in pieces. The label of the input tells whether the assistant is open. Each test
 * starts with cleared storage and a signed-in person, and sets up its fake service before drawing,
 * as the provider may call it at once.
 */
import { act, cleanup, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { VexoConsent } from '../../../model/assistant/consent'
import { raise } from '../../core/app-events'
import { setToken, setViewAs } from '../../core/identity'
import { personalStorage } from '../../core/personal-storage'
import { fakeScreen, fakeService, fakeVexo } from '../../core/testing'
import { useVexo } from '../../core/vexo'
import { VexoProvider } from './vexo-provider'
import { OPEN_KEY } from './vexo-store'

const user = userEvent.setup()
const consent: VexoConsent = { status: 'none', providers: [{ id: 'google', name: 'Google', what: 'Gemini' }] }

beforeEach(() => {
  fakeScreen()
  localStorage.clear()
  setToken('ayesha')
})
afterEach(() => {
  cleanup()
  setToken('')
  vi.unstubAllGlobals()
})

/**
 * Counts the draws of a component that does not use the assistant itself, while the panel inside
 * it does.
 */
const drawShell = vi.fn()
function Shell() {
  drawShell()
  return <Panel />
}

function Panel() {
  const vexo = useVexo()
  if (!vexo) return 'none'
  return (
    <>
      <input aria-label={vexo.open ? 'open' : 'closed'} />
      <button type="button" onClick={() => vexo.ask('Who is off?')}>
        Ask
      </button>
      {vexo.msgs.at(-1)?.text}
    </>
  )
}

const page = { page: 'home', label: 'Home', params: {} }
const show = () =>
  render(
    <VexoProvider page={page}>
      <Shell />
    </VexoProvider>,
  )

test('⌘J opens and closes it from anywhere, also the next time', async () => {
  fakeService()
  show()
  // Puts the focus in a text field, so the shortcut is tried while somebody is typing.
  await user.click(screen.getByLabelText('closed'))
  await user.keyboard('{Control>}j{/Control}')
  screen.getByLabelText('open')
  expect(personalStorage.get(OPEN_KEY)).toBe('1')
  // With Shift or Alt held as well it is another shortcut, and the panel stays as it was.
  await user.keyboard('{Control>}{Shift>}j{/Shift}{/Control}{Control>}{Alt>}j{/Alt}{/Control}')
  screen.getByLabelText('open')
  // Drawing anew with the same storage stands for opening the app again.
  cleanup()
  show()
  screen.getByLabelText('open')
  // a document that was opened from an answer covers it
  const sheet = render(<div role="dialog">A document</div>)
  await user.keyboard('{Meta>}J{/Meta}')
  screen.getByLabelText('open')
  sheet.unmount()
  await user.keyboard('{Meta>}J{/Meta}')
  screen.getByLabelText('closed')
})

test('whoever signs in next finds it closed, also by a link that opens the app anew', async () => {
  fakeService()
  show()
  await user.keyboard('{Control>}j{/Control}')
  screen.getByLabelText('open')
  cleanup()
  // Whatever the change of person does to the storage, the first one's entries are put back, so
  // the panel must stay closed although they are there.
  const left = { ...localStorage }
  setToken('nila')
  Object.assign(localStorage, left)
  show()
  screen.getByLabelText('closed')
})

test('who looks as somebody else has no assistant', () => {
  const service = fakeService()
  setViewAs('karim')
  show()
  screen.getByText('none')
  // Not even the boot is asked for.
  expect(service.sent).toEqual([])
  setViewAs('')
})

test('who opens it is asked for consent, once', async () => {
  personalStorage.set(OPEN_KEY, '1')
  // Only the boot gets a real answer, with consent not yet given; other calls get null.
  fakeService(({ fn }) => ({ ok: true, data: fn === 'vexo.boot' ? { ...fakeVexo().boot, consent } : null }))
  show()
  await screen.findByRole('dialog', { name: 'Before Vexo helps' })
  expect(document.activeElement?.textContent).toBe('Allow')
  await user.keyboard('{Escape}')
  await waitFor(() => expect(screen.queryByRole('dialog')).toBeNull())
  // The first j closes the panel and the second opens it again, which must not bring the dialog
  // back.
  await user.keyboard('{Control>}jj{/Control}')
  screen.getByLabelText('open')
  expect(screen.queryByRole('dialog')).toBeNull()

  // given and withdrawn on another page: the next question asks
  act(() => raise('vkx:vexo-consent', { ...consent, status: 'allowed' }))
  act(() => raise('vkx:vexo-consent', consent))
  expect(screen.queryByRole('dialog')).toBeNull()
})

test('an answer is drawn as it comes, without the shell around it', async () => {
  // Three events in the form of a server-sent stream, each closed by a blank line. Calls that name
  // no function get this stream, the others the boot.
  const words = ['Karim ', 'and ', 'Moriom'].map(d => `data: ${JSON.stringify({ t: 'text', d })}\n\n`)
  fakeService(({ fn }) => (fn ? { ok: true, data: fakeVexo().boot } : new Response(words.join(''))))
  show()
  await waitFor(() => expect(drawShell).toHaveBeenCalled())
  // Forgets the draws made so far, so that only those caused by the answer would count.
  drawShell.mockClear()
  await user.click(screen.getByRole('button', { name: 'Ask' }))
  await screen.findByText('Karim and Moriom')
  expect(drawShell).not.toHaveBeenCalled()
})
