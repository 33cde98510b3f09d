/*
 * Shows an item's description for reading and swaps it for the editor on a click. A press is
 * sorted by where it lands: a picture opens the viewer, a link is left to itself, a checklist box
 * is ticked, and elsewhere the editor opens after a short wait with the caret at that place. The
 * text and its saving come from useDescription.
 */
import { type MouseEvent, useEffect, useRef, useState } from 'react'
import type { ItemDetail } from '../../../model/projects/item'
import { richDocToText } from '../../../model/rich/rich-doc-text'
import { Button } from '../../ui/button'
import { PictureViewer } from '../../ui/files/picture-viewer'
import { LazyRichEditor } from '../../ui/rich/lazy-rich-editor'
import { RichText } from '../../ui/rich/rich-text'
import { caretOffsetAt } from './caret-offset-at'
import { toggleChecklistItem } from './checklist'
import { useDescription } from './use-description'

interface ItemDescriptionProps {
  item: ItemDetail
  readOnly: boolean
  reload(): Promise<void>
}

/** A double click selects a word; only then is a single one known to be one. */
const OPEN_AFTER = 260

/**
 * Being defined once, it is the same ref callback on every render. React would call a new one each
 * time and pull the focus back to the button.
 */
const takeFocus = (button: HTMLElement | null) => button?.focus({ preventScroll: true })

/** Written where it is read: a click opens the editor at that place, and a box is ticked without it. */
export function ItemDescription({ item, readOnly, reload }: ItemDescriptionProps) {
  const { doc, write, flush, change } = useDescription(item, reload)
  // The editor is open while this holds a number. Place 0 counts as well, hence the comparison
  // with undefined.
  const [caret, setCaret] = useState<number>()
  const [pictures, setPictures] = useState<{ pics: { url: string; name: string }[]; at: number }>()
  const [isDone, setDone] = useState(false)
  const opening = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(opening.current), [])

  const press = (event: MouseEvent<HTMLDivElement>) => {
    const text = event.currentTarget
    const target = event.target as Element
    // The second press of a double click cancels the opening that the first one planned.
    clearTimeout(opening.current)
    // Comes before the readOnly check, so pictures open for those who can't edit too.
    if (target instanceof HTMLImageElement) {
      const all = [...text.querySelectorAll('img')]
      setPictures({
        pics: all.map(({ src, alt }) => ({ url: src, name: alt || 'Picture' })),
        at: all.indexOf(target),
      })
      return
    }
    if (readOnly || target.closest('a')) return
    if (target.matches('.rd-box')) {
      // The box is known only by its place among the boxes drawn, so toggleChecklistItem must
      // count them in the same order.
      void change(toggleChecklistItem(doc, [...text.querySelectorAll('.rd-box')].indexOf(target)))
      return
    }
    // More than one click in a row, or text already selected, means that somebody is selecting and
    // not about to write.
    if (event.detail > 1 || String(getSelection())) return
    const place = caretOffsetAt(text, event.clientX, event.clientY)
    opening.current = setTimeout(() => {
      if (!String(getSelection())) setCaret(place ?? 0)
    }, OPEN_AFTER)
  }

  if (caret !== undefined)
    return (
      // biome-ignore lint/a11y/noStaticElementInteractions: it notices when somebody leaves the editor within
      <div
        className="mt-4"
        onBlur={event => {
          // Focus that moves within the editor doesn't save, nor does a blur without a new target,
          // as when the window loses focus.
          if (event.relatedTarget && !event.currentTarget.contains(event.relatedTarget)) void flush()
        }}
      >
        <LazyRichEditor
          height={200}
          value={doc}
          onChange={write}
          label="Description"
          placeholder="What needs doing, why, and what “done” looks like. Use a checklist for steps."
          caret={caret}
        />
        <div className="mt-2 flex items-center justify-between text-muted text-xs">
          Saves as you go
          <Button
            size="sm"
            variant="outline"
            onClick={() => {
              setCaret(undefined)
              setDone(true)
              void flush()
            }}
          >
            Done
          </Button>
        </div>
      </div>
    )
  // A document without text may still hold something else, such as a picture, so only paragraphs
  // count as empty.
  if (!richDocToText(doc) && !doc.content?.some(({ type }) => type !== 'paragraph'))
    return readOnly ? null : (
      <button
        type="button"
        onClick={() => setCaret(0)}
        className="mt-3 w-full rounded-md py-2 text-left text-muted text-sm hover:text-foreground"
      >
        Add a description, a checklist or a picture…
      </button>
    )
  return (
    <>
      {/* the editor is reached by its button as well */}
      <RichText doc={doc} className="vkx-checks mt-4 cursor-text text-sm" onClick={press} />
      {!readOnly && (
        <button
          type="button"
          // who wrote by keyboard goes on from here
          ref={isDone ? takeFocus : undefined}
          onClick={() => setCaret(0)}
          className="mt-1 rounded-sm text-muted text-xs opacity-0 hover:text-foreground focus-visible:opacity-100 coarse:opacity-100"
        >
          Edit the description
        </button>
      )}
      {pictures && <PictureViewer {...pictures} onClose={() => setPictures(undefined)} />}
    </>
  )
}
