/*
 * Tests a list that loads page by page, with `usePages` and `MoreRows` working together. A
 * replaced IntersectionObserver lets `scroll` report that the end of the list is near, which makes
 * it ask for the next page. The pages hold consecutive numbers, so what is shown tells which were
 * loaded. Steps that load run inside `settle`, so that promises and renders are done before
 * anything is checked.
 */
import { act, render, screen } from '@testing-library/react'
import { beforeEach, expect, test, vi } from 'vitest'
import type { Page, PageAsked } from '../../model/page'
import { usePages } from '../core/use-pages'
import { MoreRows } from './more-rows'

/** Brings the end of the list into view. */
let scroll = () => {}

beforeEach(() => {
  vi.stubGlobal(
    'IntersectionObserver',
    class {
      constructor(see: (entries: { isIntersecting: boolean }[]) => void) {
        // The observer made last takes over, so `scroll` speaks for the newest end of the list.
        scroll = () => see([{ isIntersecting: true }])
      }
      observe() {}
      disconnect() {}
    },
  )
})

/**
 * `void` drops what the work returns, so a promise that stays open doesn't hold up the test.
 */
const settle = (work: () => unknown) => act(async () => void work())
const shown = () => screen.queryAllByRole('listitem').map(({ textContent }) => textContent)

function Numbers({ load, from }: { load(asked: PageAsked): Promise<Page<number>>; from: number }) {
  const { items = [], reload, ...rest } = usePages(load, from)
  return (
    <>
      <ul>
        {items.map(number => (
          <li key={number}>{number}</li>
        ))}
      </ul>
      <MoreRows {...rest} />
      <button type="button" onClick={reload}>
        Reload
      </button>
    </>
  )
}

/** Two numbers a page, up to five of them. */
const numbersFrom =
  (from: number) =>
  async ({ after, limit = 2 }: PageAsked): Promise<Page<number>> => {
    // `after` is the `next` of the page before. From 0 the pages are 0 and 1 with next "2", 2 and
    // 3 with next "4", then 4 alone without `next`, which ends the list.
    const begin = Number(after ?? from)
    const end = Math.min(begin + limit, from + 5)
    const items = Array.from({ length: end - begin }, (_, index) => begin + index)
    return { items, next: end < from + 5 ? String(end) : undefined }
  }

test('a list grows as it is scrolled, says what failed, and starts anew for another question', async () => {
  const load = vi.fn(numbersFrom(0))
  const { rerender } = render(<Numbers load={load} from={0} />)
  await settle(() => {})
  expect(shown()).toEqual(['0', '1'])

  // Fails just once: the press on "Try again" brings 2 and 3, and the scroll after it brings 4.
  load.mockRejectedValueOnce(new Error('The line dropped.'))
  await settle(scroll)
  expect(screen.getByRole('status').textContent).toContain('The line dropped.')
  await settle(() => screen.getByRole('button', { name: 'Try again' }).click())
  await settle(scroll)
  expect(shown()).toEqual(['0', '1', '2', '3', '4'])
  expect(screen.queryByRole('status')).toBeNull()
  await settle(() => screen.getByRole('button', { name: 'Reload' }).click())
  expect(shown()).toEqual(['0', '1', '2', '3', '4'])

  rerender(<Numbers load={numbersFrom(10)} from={10} />)
  await settle(() => {})
  expect(shown()).toEqual(['10', '11'])
})

test('what was read anew while a page was on its way is not mixed with it', async () => {
  let answer = (_page: Page<number>) => {}
  const load = vi.fn(numbersFrom(0))
  render(<Numbers load={load} from={0} />)
  await settle(() => {})
  // This page stays on its way until `answer` is called, after the reload.
  load.mockImplementationOnce(() => new Promise(resolve => (answer = resolve)))
  await settle(scroll)
  load.mockResolvedValueOnce({ items: [7, 8], next: '9' })
  await settle(() => screen.getByRole('button', { name: 'Reload' }).click())
  // The late page continues the list from before the reload; if it were added, 2 and 3 would
  // follow 7 and 8.
  await settle(() => answer({ items: [2, 3], next: '4' }))
  expect(shown()).toEqual(['7', '8'])
})
