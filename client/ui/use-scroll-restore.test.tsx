/*
 * Scrolls one place, leaves it, and checks where another place and then the first one start.
 */
import { render } from '@testing-library/react'
import { useRef } from 'react'
import { expect, test } from 'vitest'
import { PagePart } from './entry-key'
import { useScrollRestore } from './use-scroll-restore'

test('what a page shows in place of itself starts at its own top', () => {
  const list = show('')
  list.scroller.scrollTop = 900
  // A position is stored only on a scroll event, so one is sent by hand.
  list.scroller.dispatchEvent(new Event('scroll'))
  list.unmount()

  const part = show('one of them')
  // The part has a key of its own with nothing stored, hence 0.
  expect(part.scroller.scrollTop).toBe(0)
  part.unmount()
  expect(show('').scroller.scrollTop).toBe(900)
})

function show(part: string) {
  const { unmount, container } = render(
    <PagePart value={part}>
      <Scroller />
    </PagePart>,
  )
  return { unmount, scroller: container.firstElementChild as HTMLElement }
}

function Scroller() {
  const ref = useRef<HTMLDivElement>(null)
  useScrollRestore(ref)
  return <div ref={ref} />
}
