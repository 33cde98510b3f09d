/*
 * Finishes three tasks by keyboard, in an order that meets each case of `passFocusOn`: a row that
 * moves up, a last row with only one before it, and a list that vanishes.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { useState } from 'react'
import { expect, test, vi } from 'vitest'
import { passFocusOn } from './pass-focus-on'

test('a list is worked off by keys: the row in the place of what is done has the focus, at last the page', async () => {
  const user = userEvent.setup()
  render(<Tasks />)
  const finish = async (task: string) => {
    screen.getByRole('button', { name: `Mark done: ${task}` }).focus()
    await user.keyboard('{Enter}')
  }
  // The focus moves on after the row is gone, hence the waiting. Only the first button of a row
  // has text, so a match also shows that the focus isn't on Mark done.
  const focused = (name: string) => vi.waitFor(() => expect(document.activeElement?.textContent).toBe(name))
  await finish('VAT return')
  await focused('Pay salaries')
  // This row was last: nothing takes its place, so the row before it gets the focus.
  await finish('Board meeting')
  await focused('Pay salaries')
  await finish('Pay salaries')
  expect(document.activeElement).toBe(screen.getByRole('main'))
})

function Tasks() {
  const [tasks, setTasks] = useState(['VAT return', 'Pay salaries', 'Board meeting'])
  return (
    <main tabIndex={-1}>
      {tasks.length > 0 && (
        <ul>
          {tasks.map(task => (
            <Task key={task} task={task} onDone={() => setTasks(tasks.filter(one => one !== task))} />
          ))}
        </ul>
      )}
    </main>
  )
}

const Task = ({ task, onDone }: { task: string; onDone(): void }) => (
  <li ref={passFocusOn}>
    <button type="button">{task}</button>
    <button type="button" aria-label={`Mark done: ${task}`} onClick={onDone} />
  </li>
)
