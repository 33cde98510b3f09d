/*
 * Joins Tiptap's suggestion plugin to React state. The plugin reports the start, changes and end
 * of what is typed behind a brace, which set `open`; the offered items and the mark are worked out
 * from its query on each render. Keys go the other way: the plugin hands them to `latest`, which
 * holds the `press` of the last render, so one lasting extension works with the current items.
 */
import { Extension } from '@tiptap/react'
import { exitSuggestion, Suggestion, type SuggestionProps } from '@tiptap/suggestion'
import { useLayoutEffect, useRef, useState } from 'react'
import { type FieldMenuItem, matching } from './field-menu-items'

type OpenMenu = SuggestionProps<never, FieldMenuItem>

/** Opens at a typed brace and follows what is typed behind it. */
export function useFieldMenu(items: FieldMenuItem[]) {
  const [open, setOpen] = useState<OpenMenu>()
  const [place, setPlace] = useState(0)
  const offered = open ? matching(items, open.query) : []
  // Clamped for when the list shrinks: place 5 with two offered gives 1, with none offered 0.
  const marked = Math.max(0, Math.min(place, offered.length - 1))

  const press = (key: string) => {
    const steps: Record<string, number> = { ArrowDown: 1, ArrowUp: -1 }
    const step = steps[key]
    // Wraps at both ends: up from 0 of 3 is (0 - 1 + 3) % 3 = 2. With nothing offered, `|| 1`
    // avoids a remainder by zero, which is NaN.
    if (step) setPlace((marked + step + offered.length) % (offered.length || 1))
    const item = offered[marked]
    const takes = key === 'Enter' || key === 'Tab'
    if (takes && item) open?.command(item)
    // Enter and Tab count as handled even with no match, so the editor doesn't split the paragraph
    // at an unfinished brace.
    return Boolean(step) || takes
  }
  // the editor keeps the extension it began with
  const latest = useRef(press)
  useLayoutEffect(() => {
    latest.current = press
  })

  const [extension] = useState(() =>
    Extension.create({
      name: 'fieldMenu',
      addProseMirrorPlugins() {
        return [
          Suggestion<never, FieldMenuItem>({
            editor: this.editor,
            char: '{',
            allowedPrefixes: null,
            // The range covers the brace and the query, so the chip replaces both.
            command: ({ editor, range, props: { key } }) =>
              editor
                .chain()
                .focus()
                .insertContentAt(range, [
                  { type: 'field', attrs: { key } },
                  { type: 'text', text: ' ' },
                ])
                .run(),
            render: () => ({
              onStart(menu) {
                setPlace(0)
                setOpen(menu)
              },
              onUpdate: setOpen,
              onExit: () => setOpen(undefined),
              onKeyDown: ({ event }) => latest.current(event.key),
            }),
          }),
        ]
      },
    }),
  )
  const close = () => open && exitSuggestion(open.editor.view)
  return { extension, menu: { open, offered, marked, close } }
}

export type FieldMenu = ReturnType<typeof useFieldMenu>['menu']
