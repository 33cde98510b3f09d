/*
 * Floats a button next to text selected on the page and hands that text to the assistant when
 * pressed. Selection changes are read after a short rest through askableSelection, which also
 * gives the button's place. The listeners sit in the inner component, so nothing listens until
 * Vexo is ready.
 */
import { useEffect, useState } from 'react'
import { useVexo, useVexoReady } from '../../core/vexo'
import { VexoMark } from '../../ui/vexo-mark'
import { askableSelection, type Selected, titleOfText } from './selection'

/**
 * Milliseconds without a change before the selection is read; while somebody still drags, each
 * change starts the wait anew.
 */
const SETTLED = 180

/** Offers to ask about text that somebody selects on a page. */
export function SelectionAsk() {
  const isReady = useVexoReady()
  return isReady && <Offer />
}

function Offer() {
  const vexo = useVexo()
  const [selected, setSelected] = useSelected()
  if (!vexo || !selected) return null
  const { text, left, top } = selected

  function ask() {
    vexo?.attach({ source: 'screen', id: '', title: titleOfText(text), what: 'text on screen', text })
    // Emptying the selection leaves nothing for the next read to offer, and clearing the state
    // hides the button at once instead of after the rest.
    getSelection()?.removeAllRanges()
    setSelected(undefined)
  }
  return (
    <button
      type="button"
      data-no-ask=""
      // the selection stays while it's pressed
      onPointerDown={event => event.preventDefault()}
      onMouseDown={event => event.preventDefault()}
      onClick={ask}
      style={{ left, top }}
      className="vkx-pop fixed z-40 inline-flex h-8 items-center gap-1.5 whitespace-nowrap rounded-md border border-line bg-card px-2.5 font-medium text-compact text-violet-ink shadow-float hover:bg-violet-soft"
    >
      <VexoMark size={13} />
      Ask Vexo
    </button>
  )
}

function useSelected() {
  const [selected, setSelected] = useState<Selected>()
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout> | undefined
    const read = () => {
      clearTimeout(timer)
      timer = setTimeout(() => setSelected(askableSelection()), SETTLED)
    }
    const hide = () => setSelected(undefined)
    document.addEventListener('selectionchange', read)
    // Scroll events of inner boxes don't bubble, so capture is needed to hear them. The button is
    // fixed to the window and would otherwise stay behind while its text moves away.
    addEventListener('scroll', hide, { capture: true, passive: true })
    return () => {
      clearTimeout(timer)
      document.removeEventListener('selectionchange', read)
      removeEventListener('scroll', hide, { capture: true })
    }
  }, [])
  return [selected, setSelected] as const
}
