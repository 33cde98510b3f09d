/*
 * Drives the dialog as a user would, through checkboxes and the button, then looks at two ends:
 * the arguments that reached the fake service and the id handed to `onMade`. Owner and Admin can't
 * be added by the reader, Rafi and Karim can, and the third argument of `bootOf` says whether
 * groups may be started.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import { fakeScreen, fakeService } from '../../core/testing'
import { bootOf, somebody } from '../testing'
import { NewMessageDialog } from './new-message-dialog'

const people = [
  somebody('Owner', { addable: false }),
  somebody('Admin', { addable: false }),
  somebody('Rafi'),
  somebody('Karim'),
]
/**
 * Made anew before each test, so `sent` holds the calls of that test alone.
 */
let service: ReturnType<typeof fakeService>

beforeEach(() => {
  fakeScreen()
  service = fakeService(() => ({ ok: true, data: { id: 'made' } }))
})

/**
 * Matches only the start of the name, since a row's label goes on with a title or a reason.
 */
const tick = (name: string) => userEvent.click(screen.getByRole('checkbox', { name: new RegExp(`^${name}`) }))
const open = (groups: boolean) => {
  const onMade = vi.fn()
  render(<NewMessageDialog open boot={bootOf([], people, groups)} onClose={vi.fn()} onMade={onMade} />)
  return onMade
}

test('a group has one person at most whom its maker could not add', async () => {
  const onMade = open(true)
  await tick('Rafi')
  await tick('Owner')
  expect(screen.getByRole('checkbox', { name: /^Admin/ })).toHaveProperty('disabled', true)
  await tick('Karim')
  await userEvent.click(screen.getByRole('button', { name: 'Message 3 people' }))
  // Nested as calls, arguments of a call, then the one argument: the ids in the order of ticking.
  expect(service.sent.map(({ args }) => args)).toEqual([[['Rafi', 'Owner', 'Karim']]])
  expect(onMade).toHaveBeenCalledWith('made')
})

test('whoever may not start groups writes to one person', async () => {
  open(false)
  await tick('Rafi')
  // With a single pick this replaces Rafi instead of joining him.
  await tick('Admin')
  await userEvent.click(screen.getByRole('button', { name: 'Message' }))
  expect(service.sent.map(({ args }) => args)).toEqual([[['Admin']]])
})
