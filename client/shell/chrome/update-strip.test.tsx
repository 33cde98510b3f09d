/*
 * Walks one strip through a failed run and then through hiding, in a single test whose steps build
 * on each other.
 */
import { act, cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { afterEach, expect, test, vi } from 'vitest'
import { offerUpdate } from '../entry/update-offer'
import { UpdateStrip } from './update-strip'

afterEach(cleanup)

test('an update runs once at a time, and says when it fails; hidden, it waits for the next version', async () => {
  let fail = (_: Error) => {}
  // Each call puts its own `reject` into `fail`, so the update stays unfinished until the test
  // makes it fail, and the second click falls within the first run.
  const run = vi.fn(() => new Promise<undefined>((_, reject) => (fail = reject)))
  const offer = (version: string) => act(() => offerUpdate({ kind: 'apk', version, act: run }))
  render(<UpdateStrip />)
  offer('2.4.1')
  const button = screen.getByRole<HTMLButtonElement>('button', { name: 'Update' })
  await userEvent.click(button)
  await userEvent.click(button)
  expect(run).toHaveBeenCalledOnce()
  await act(async () => fail(new Error('No browser')))
  expect(screen.getByRole('status').textContent).toBe("That didn't start. Try again in a moment.")

  await userEvent.click(screen.getByRole('button', { name: 'Hide until the next update' }))
  // The same kind and version give the same identity, `apk:2.4.1`, so the strip stays away; 2.4.2
  // makes another one.
  offer('2.4.1')
  expect(screen.queryByRole('region')).toBeNull()
  offer('2.4.2')
  expect(screen.getByRole('region', { name: 'Update' }).textContent).toContain('Version 2.4.2 is ready')
})
