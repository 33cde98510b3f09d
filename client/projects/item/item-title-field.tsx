/*
 * Lets an item's title be edited in place, in a text area that grows with its text. Typing stays
 * in local state until the field loses focus, and Enter gets there by taking the focus away.
 */
import { useLayoutEffect, useRef, useState } from 'react'

/** Saves itself when somebody is done with it; too short a title is taken back. */
export function ItemTitleField({
  title,
  readOnly,
  onSave,
}: {
  title: string
  readOnly: boolean
  onSave(title: string): void
}) {
  const field = useRef<HTMLTextAreaElement>(null)
  // Holds the draft together with the title it was typed over.
  const [typed, setTyped] = useState({ text: title, of: title })
  // When the title changes from outside, the draft is dropped during render, before the old text
  // can be painted. It settles at once, as both titles then match.
  if (typed.of !== title) setTyped({ text: title, of: title })

  // biome-ignore lint/correctness/useExhaustiveDependencies: it is as high as its text
  useLayoutEffect(() => {
    if (!field.current) return
    // The height goes to 0 first because scrollHeight is never less than the current height, so
    // the field could grow but not shrink.
    field.current.style.height = '0'
    field.current.style.height = `${field.current.scrollHeight}px`
  }, [typed.text])

  const leave = () => {
    // Spaces at the ends don't count: " a " is one character and goes back to the old title.
    const text = typed.text.trim()
    if (text.length >= 2 && text !== title) onSave(text)
    else setTyped({ text: title, of: title })
  }
  return (
    <textarea
      ref={field}
      data-vexo-outside=""
      rows={1}
      aria-label="Title"
      data-hero-to=""
      readOnly={readOnly}
      maxLength={300}
      value={typed.text}
      onChange={event => setTyped({ text: event.target.value.replaceAll(/[\r\n]+/g, ' '), of: title })}
      onBlur={leave}
      onKeyDown={event => {
        // An Enter that confirms a word in an input method, as for Japanese, must not end the
        // editing.
        if (event.key !== 'Enter' || event.nativeEvent.isComposing) return
        event.preventDefault()
        event.currentTarget.blur()
      }}
      className="-mx-2 w-[calc(100%+16px)] resize-none overflow-hidden rounded-md bg-transparent px-2 py-1 font-semibold text-xl leading-snug tracking-[-0.01em] outline-none hover:not-read-only:bg-hover/60 focus:not-read-only:bg-hover/60"
    />
  )
}
