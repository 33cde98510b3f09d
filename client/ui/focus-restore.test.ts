/*
 * Checks where focus lands after items leave a list, with fake timers driving the checks that run
 * 50 ms apart. Each test starts from a fresh page of three items below a section heading. One key
 * holds a quote, which would break a selector built from it unescaped.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { afterDialogsClose, focusAfterRemove, focusByKey, focusPage } from './focus-restore'

const focused = () => document.activeElement?.id
const remove = (id: string) => {
  focusAfterRemove(id)
  document.getElementById(id)?.parentElement?.remove()
}

beforeEach(() => {
  vi.useFakeTimers()
  document.body.innerHTML = `<main tabindex="-1"><h1 id="page">Leads</h1><section><h2 id="section">Notes</h2><ul>${[
    'a"1',
    'b',
    'c',
  ]
    .map(id => `<li data-item><button id='${id}' data-focus='${id}'></button></li>`)
    .join('')}</ul></section></main>`
})
afterEach(() => vi.useRealTimers())

test('focus follows a removed item to its neighbour, and after the last to the heading', () => {
  for (const [gone, next] of [
    ['a"1', 'b'],
    ['c', 'b'],
    ['b', 'section'],
  ] as const) {
    // Once the first is gone, c stands at place 1; after it goes that place is empty, so b at
    // place 0 gets the focus. When b goes too, only the heading is left.
    remove(gone)
    vi.advanceTimersByTime(50)
    expect(focused()).toBe(next)
    // Puts focus back on the body; otherwise the next round would take it for a person who went
    // elsewhere.
    document.getElementById(next)?.blur()
  }
})

test('focus goes to the heading also when the list goes with its last item', () => {
  focusAfterRemove('c')
  document.querySelector('ul')?.remove()
  vi.advanceTimersByTime(50)
  expect(focused()).toBe('section')
})

test('it waits for the dialog that removed the item, and leaves focus that went elsewhere alone', () => {
  const dialog = openDialog()
  remove('b')
  vi.advanceTimersByTime(1000)
  expect(focused()).toBe('')
  dialog.remove()
  // Focus on main still counts as nowhere, so the waiting move goes ahead.
  focusPage()
  vi.advanceTimersByTime(50)
  expect(focused()).toBe('c')

  focusByKey('a"1')
  expect(focused()).toBe('c')
  document.getElementById('c')?.blur()
  focusByKey('a"1')
  expect(focused()).toBe('a"1')
})

test('no dialog is waited for longer than two seconds; a quick look beside the page is none', () => {
  const then = vi.fn()
  const dialog = openDialog()
  afterDialogsClose(then)
  vi.advanceTimersByTime(1999)
  expect(then).not.toHaveBeenCalled()
  // 40 checks of 50 ms make 2000 ms, after which the callback runs though the dialog is still
  // open.
  vi.advanceTimersByTime(1)
  expect(then).toHaveBeenCalledOnce()

  dialog.dataset.peekPanel = ''
  afterDialogsClose(then)
  expect(then).toHaveBeenCalledTimes(2)
})

function openDialog() {
  const dialog = document.createElement('div')
  dialog.role = 'dialog'
  dialog.dataset.state = 'open'
  document.body.append(dialog)
  return dialog
}
