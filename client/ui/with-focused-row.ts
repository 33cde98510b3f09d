import { defaultRangeExtractor, type Range } from '@tanstack/react-virtual'

/**
 * Which rows of a long list are drawn: also the one that has the focus, however far others scroll by. Whoever reads on
 * with a screen reader would be sent away from the list when it goes.
 */
export const withFocusedRow = (list: { current: Element | null }) => (range: Range) => {
  const near = defaultRangeExtractor(range)
  const row = document.activeElement?.closest<HTMLElement>('[data-index]')
  const focused = row && list.current?.contains(row) ? Number(row.dataset.index) : -1
  if (focused < 0 || focused >= range.count || near.includes(focused)) return near
  return [...near, focused].sort((one, other) => one - other)
}
