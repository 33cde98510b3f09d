/*
 * Renders the approvals page over mocked contexts and a fake service, then clicks through the Show
 * choices and compares the level 2 headings in page order. The mocks make the reader an owner who
 * also manages time, so the page offers the choice between time and money. Two registered modules
 * bring one money list and one that is neither money nor built in, which shows where such a list
 * falls.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { registerModules } from '../../core/registered-modules'
import { fakeScreen, fakeService } from '../../core/testing'
import { ApprovalsPage } from './approvals-page'

const me = { role: 'owner', rules: { areas: {} } }
vi.mock('../../core/app-context', () => ({ useApp: () => ({ user: me, allows: () => true }) }))
vi.mock('../../core/auth', () => ({ useAuth: () => ({ boot: { me, undo: {} } }) }))
vi.mock('../use-time-boot', () => ({ useTime: () => ({ boot: { canManage: true }, reload: vi.fn() }) }))

test('Show leaves what concerns time, or money, and undo requests stand among all', async () => {
  fakeScreen()
  const list = (title: string) => ({ at: 1, title, load: async () => () => <li /> })
  registerModules([
    { name: 'money', pages: {}, waits: { 'money.approval': list('Money') } },
    { name: 'notices', pages: {}, waits: { 'notices.approval': list('Notices to approve') } },
  ])
  // Calls other than the two named get one waiting item, so both module lists show while the time
  // lists stay empty.
  fakeService(({ fn }) => ({
    ok: true,
    data:
      fn === 'time.approvals'
        ? { leave: [], fixes: [], homes: [] }
        : fn === 'undo.list'
          ? { items: [], owner: true }
          : { items: [{ id: 'a', record: {} }], total: 1 },
  }))
  render(<ApprovalsPage />)
  // Waits for headings that load late before reading them, then strips the count: "Money 1"
  // becomes "Money".
  const shown = async (choice: string) => {
    await userEvent.click(screen.getByRole('radio', { name: choice }))
    await screen.findByRole('heading', { name: choice === 'Money' ? /^Money/ : /^Notices/ })
    if (choice !== 'Money') await screen.findByRole('heading', { name: /^Leave/ })
    return screen
      .getAllByRole('heading', { level: 2 })
      .map(({ textContent }) => textContent?.replace(/ 1$/, ''))
  }
  // The trailing space is the one between title and badge; a count of 0 leaves no digit after it.
  const time = ['Leave ', 'Attendance fixes ']
  expect(await shown('Time')).toEqual([...time, 'Notices to approve'])
  expect(await shown('Money')).toEqual(['Money'])
  expect(await shown('All')).toEqual(['Undo requests', ...time, 'Money', 'Notices to approve'])
})
