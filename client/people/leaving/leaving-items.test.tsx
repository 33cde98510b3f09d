import { fireEvent, render, screen } from '@testing-library/react'
import { expect, test, vi } from 'vitest'
import { fakeScreen } from '../../core/testing'
import { LeavingItems } from './leaving-items'

const go = vi.fn()
vi.mock('../../core/app-context', () => ({ useApp: () => ({ go }) }))

test('work that somebody leaves behind is opened where it is given to others', () => {
  fakeScreen()
  const items = [{ key: 'projects', label: 'Hand over their work', done: false, auto: true, count: 3 }]
  render(<LeavingItems person="mita" first="Mita" items={items} disabled={false} onTick={vi.fn()} />)
  expect(screen.getByText(/^3 still with Mita.* in Projects › Items/)).toBeTruthy()
  fireEvent.click(screen.getByRole('button', { name: 'Open' }))
  expect(go).toHaveBeenCalledWith('projects.issues', { assignee: 'mita', show: 'open' })
})
