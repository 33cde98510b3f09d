import { type Editor, type Extensions, useEditor } from '@tiptap/react'
import { useLayoutEffect, useRef, useState } from 'react'
import { type DocumentRules, editablePart } from '../../../model/rich/document-rules'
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
    },
  })

  // before the next key is typed, which a late answer to the last one would take back
  useLayoutEffect(() => {
    if (value === known.current) return
    known.current = value
    if (JSON.stringify(value) !== JSON.stringify(editor.getJSON()))
      editor.commands.setContent(editablePart(value, rules), { emitUpdate: false })
  }, [editor, value, rules])
  return editor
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
