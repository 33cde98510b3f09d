import { type Editor, type Extensions, useEditor } from '@tiptap/react'
import { useEffect, useLayoutEffect, useRef, useState } from 'react'
import { type DocumentRules, editablePart } from '../../../model/rich/document-rules'
import { isSameText } from '../../../model/rich/merge-rich-docs'
import type { RichDoc } from '../../../model/rich/rich-doc'
import { withWordLists } from './word-lists'

interface SetUp {
  extensions: Extensions
  rules: DocumentRules
  /** the writing surface's name and look */
  label: string
  className: string
}

/**
 * An editor that hands out the whole document after each change, and takes another in place of its own. One that it
 * handed out itself leaves the cursor where it is.
 */
export function useDocumentEditor(value: RichDoc, onChange: (doc: RichDoc) => void, setUp: () => SetUp) {
  const [{ rules, ...options }] = useState(() => optionsFor(value, setUp()))
  const known = useRef(value)
  const editor: Editor = useEditor({
    ...options,
    onUpdate({ editor }) {
      known.current = editor.getJSON() as RichDoc
      onChange(known.current)
      // a panel asks before it closes on what was typed; pasting and the tools tell it nothing by themselves
      editor.view.dom.dispatchEvent(new InputEvent('input', { bubbles: true }))
    },
  })

  // what the editor adds by itself, such as a line to write on below a list, is no change
  useEffect(() => {
    if (!editor.isDestroyed) editor.view.dispatch(editor.state.tr.setMeta('preventUpdate', true))
  }, [editor])

  // before the next key is typed, which a late answer to the last one would take back
  useLayoutEffect(() => {
    if (value === known.current) return
    const isKnown = isSameText(value, known.current)
    known.current = value
    if (!isKnown) replaceWhatDiffers(editor, editablePart(value, rules))
  }, [editor, value, rules])
  return editor
}

/** The cursor stays where somebody writes, and Undo takes back only what they wrote themselves. */
function replaceWhatDiffers({ state, schema, view }: Editor, value: RichDoc) {
  const next = schema.nodeFromJSON(value)
  const from = state.doc.content.findDiffStart(next.content)
  const end = state.doc.content.findDiffEnd(next.content)
  if (from === null || !end) return
  // a letter that comes twice in a row can count for both ends
  const twice = Math.max(0, from - Math.min(end.a, end.b))
  const stretch = state.tr.replace(from, end.a + twice, next.slice(from, end.b + twice))
  // lists within lists can't always be joined in the middle
  const change = stretch.doc.eq(next)
    ? stretch
    : state.tr.replaceWith(0, state.doc.content.size, next.content)
  view.dispatch(change.setMeta('preventUpdate', true).setMeta('addToHistory', false))
}

const optionsFor = (value: RichDoc, { extensions, rules, label, className }: SetUp) => ({
  rules,
  extensions,
  content: editablePart(value, rules),
  editorProps: {
    transformPastedHTML: withWordLists,
    attributes: {
      class: className,
      role: 'textbox',
      'aria-multiline': 'true',
      'aria-label': label,
      spellcheck: 'true',
    },
  },
})
