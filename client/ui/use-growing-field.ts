import { type RefObject, useLayoutEffect, useRef } from 'react'

/** As high as its text up to a limit of its style, where the browser doesn't see to that. */
export function useGrowingField(field: RefObject<HTMLTextAreaElement | null>, text: string) {
  const before = useRef('')
  useLayoutEffect(() => {
    const box = field.current
    const isLonger = text.length > before.current.length
    before.current = text
    if (!box || GROWS_ITSELF) return
    // measured afresh only when it may have to shrink, which makes the page lay itself out twice
    if (!isLonger) box.style.height = 'auto'
    if (!isLonger || box.scrollHeight > box.clientHeight) box.style.height = `${box.scrollHeight}px`
  }, [text, field])
}

const GROWS_ITSELF = typeof CSS !== 'undefined' && CSS.supports?.('field-sizing', 'content')
