/*
 * Checks what the checklist offers for work that has to be handed over: a way to the right page, a
 * hint whom to ask when that page isn't allowed, and a hand-over on the spot. The app context and
 * the people are mocked for the whole file; the last test also fakes the service.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { fakeScreen, fakeService } from '../../core/testing'
import { LeavingItems } from './leaving-items'

const go = vi.fn()
// Vitest moves vi.mock above the imports. This works with go because it's read only when a
// component calls useApp, after go was set.
vi.mock('../../core/app-context', () => ({
  // Every page is allowed but the leads, which the second test relies on.
  useApp: () => ({ go, allows: (page: string) => page !== 'leads.list' }),
}))

const MITA = { person: 'mita', first: 'Mita', disabled: false, onTick: vi.fn() }
// The id has to match the one the fake service returns as a taker, or Kamal couldn't be found by
// name in the list.
vi.mock('../use-people', () => ({
  usePeople: () => ({ boot: { team: [{ id: 'kamal', name: 'Kamal Hossain' }] }, reload: async () => {} }),
}))

test('work that somebody leaves behind is opened where it is given to others', () => {
  fakeScreen()
  const items = [{ key: 'projects', label: 'Hand over their work', done: false, auto: true, count: 3 }]
  render(<LeavingItems {...MITA} items={items} onPassed={vi.fn()} />)
  expect(screen.getByText(/^3 still with Mita.* in Projects › Items/)).toBeTruthy()
  fireEvent.click(screen.getByRole('button', { name: 'Open' }))
  // The page opens already narrowed to Mita's open items.
  expect(go).toHaveBeenCalledWith('projects.issues', { assignee: 'mita', show: 'open' })
})

test('who may not open the leads of somebody who leaves reads whom to ask', () => {
  fakeScreen()
  const items = [{ key: 'leads', label: 'Hand over their leads', done: false, auto: true, count: 5 }]
  const { container } = render(<LeavingItems {...MITA} items={items} onPassed={vi.fn()} />)
  expect(container.textContent).toContain('5 still with Mita. Ask an owner to give them to someone else')
  // The one button left is the round tick; "Open" isn't drawn for a page that isn't allowed.
  expect(container.querySelectorAll('button')).toHaveLength(1)
})

test('the checklist shows at once that a team was handed over', async () => {
  fakeScreen()
  // The test DOM has no scrollIntoView, so an empty one stands in.
  Element.prototype.scrollIntoView = () => {}
  const checklist = { items: [] }
  // Asking for takers gets the list of ids; any other call gets the checklist.
  fakeService(({ fn }) => ({ ok: true, data: fn.endsWith('takers') ? ['kamal'] : checklist }))
  const onPassed = vi.fn()
  // passes is what brings up "Choose" instead of "Open".
  const team = { key: 'team', label: 'Team', done: false, auto: true, count: 3, passes: true as const }
  render(<LeavingItems {...MITA} items={[team]} onPassed={onPassed} />)
  fireEvent.click(screen.getByRole('button', { name: 'Choose' }))
  fireEvent.click(await screen.findByText('Choose a person'))
  fireEvent.click(await screen.findByText('Kamal Hossain'))
  // hidden: true also finds the button when it's hidden from the accessibility tree.
  fireEvent.click(screen.getByRole('button', { name: 'Hand over', hidden: true }))
  await waitFor(() => expect(onPassed).toHaveBeenCalledWith(checklist))
})
