import { type RefObject, useLayoutEffect } from 'react'

/** Days that are too wide for their box open at today, marked as the current date, instead of at the first of them. */
export function useTodayInView(box: RefObject<HTMLElement | null>, from?: string) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: each period opens anew
  useLayoutEffect(() => {
    if (!box.current) return
    const { clientWidth } = box.current
    const column = box.current.querySelector<HTMLElement>('[aria-current=date]')
    const isHidden = column && column.offsetLeft + column.offsetWidth > clientWidth
    box.current.scrollLeft = isHidden ? column.offsetLeft - clientWidth / 2 : 0
  }, [from])
}
