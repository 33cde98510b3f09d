/*
 * Checks where the focus lands once the element that had it is removed. The listeners and observer
 * from watchFocus stay on the document after the first test, and the second relies on them, so it
 * can't run alone.
 */
import { expect, test, vi } from 'vitest'
import { watchFocus } from './watch-focus'

const focused = () => document.activeElement?.textContent
const show = (view: string) => {
  document.body.innerHTML = `<main tabindex="-1">${view}</main>`
}

test('the focus goes on at the heading of what took the place of a view, unless somebody took it', async () => {
  watchFocus()
  show('<h1>Salary</h1><button>January</button>')
  document.querySelector('button')?.focus()
  show('<h1>January 2027</h1><button>Approve</button>')
  await vi.waitFor(() => expect(focused()).toBe('January 2027'))

  document.querySelector('button')?.focus()
  show('<h1>Salary</h1><button>February</button>')
  document.querySelector('button')?.focus()
  // Outlasts the 100 ms before a lost focus is moved, so that an unwanted move would show here.
  await new Promise(resolve => setTimeout(resolve, 150))
  expect(focused()).toBe('February')
})

test('of a part that goes, the heading of its section has it', async () => {
  show('<h1>Home</h1><section><h2>Notices</h2><p><button>Got it</button></p></section>')
  document.querySelector('button')?.focus()
  document.querySelector('p')?.remove()
  await vi.waitFor(() => expect(focused()).toBe('Notices'))
})
