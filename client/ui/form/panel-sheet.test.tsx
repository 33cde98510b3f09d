import { fireEvent, render, screen, waitFor } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import type { TourStep } from '../tours'
import { PanelSheet } from './panel-sheet'

vi.mock('../backdrop/dither-halo', () => ({ DitherHalo: () => null }))

const onClose = vi.fn()
const clock = vi.spyOn(Date, 'now')
const showPanel = (steps: TourStep[]) =>
  render(
    <PanelSheet open onClose={onClose} title="VAT return" tour={{ title: 'A task', steps }}>
      <p>Due on the 15th</p>
    </PanelSheet>,
  )
const startTour = () => userEvent.click(screen.getByRole('button', { name: 'Tour: A task' }))
const tour = () => screen.queryByRole('dialog', { name: 'Tour: A task' })

beforeEach(() => {
  onClose.mockClear()
  vi.stubGlobal('CSS', { escape: String })
  vi.stubGlobal('matchMedia', () => ({ matches: false, addEventListener() {}, removeEventListener() {} }))
  vi.stubGlobal(
    'ResizeObserver',
    class {
      observe() {}
      disconnect() {}
    },
  )
})

test('what ends its tour leaves a panel open', async () => {
  showPanel([{ title: 'The task', body: 'All about it.' }])
  await startTour()
  await waitFor(() => expect(tour()).toBeTruthy())

  clock.mockReturnValue(10_000)
  await userEvent.keyboard('{Escape}')
  expect(tour()).toBeNull()
  clock.mockReturnValue(10_399)
  pressClose()
  expect(onClose).not.toHaveBeenCalled()
  clock.mockReturnValue(10_400)
  pressClose()
  expect(onClose).toHaveBeenCalledOnce()
})

test('a tour without anything to show never begins', async () => {
  showPanel([{ at: 'elsewhere', title: 'Elsewhere', body: 'Not here.' }])
  await startTour()
  pressClose()
  expect(onClose).toHaveBeenCalledOnce()
})

const pressClose = () => fireEvent.click(screen.getByRole('button', { name: 'Close' }))
