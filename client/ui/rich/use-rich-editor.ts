import { type Editor, useEditor } from '@tiptap/react'
import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { RICH_RULES } from '../../../model/rich/check-rich-doc'
import { editablePart } from '../../../model/rich/document-rules'
import type { RichDoc } from '../../../model/rich/rich-doc'
import { editorKit } from './editor-kit'
import type { TemplateField } from './fields/template-field'
import { pointAt } from './point-at'
import { withWordLists } from './word-lists'

export interface EditedText {
  value: RichDoc
  /** gets the whole text after each change */
  onChange(doc: RichDoc): void
  placeholder?: string
  /** the writing surface's name */
  label?: string
  /** how many pictures the text may hold */
  maxImages?: number
  /** where the cursor starts, in characters of text */
  caret?: number | undefined
  /** for texts that are filled in for each person */
  fields?: TemplateField[] | undefined
  onReady?(editor: Editor): void
}

export function useRichEditor(text: EditedText) {
  const { value, onChange, maxImages = 8 } = text
  const [setUp] = useState(() => setUpFor(text))
  const known = useRef(value)
  const editor = useEditor({
    ...setUp,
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
      editor.commands.setContent(editablePart(value, RICH_RULES), { emitUpdate: false })
  }, [editor, value])

  useEffect(() => {
    if (!editor.isDestroyed) editor.storage.image.most = maxImages
  }, [editor, maxImages])

  const begin = useEffectEvent((editor: Editor) => {
    text.onReady?.(editor)
    const point = text.caret === undefined ? undefined : pointAt(editor.state.doc, text.caret)
    if (point !== undefined)
      requestAnimationFrame(() => editor.commands.focus(point, { scrollIntoView: false }))
  })
  useEffect(() => {
    // one that waited for its place longer than a moment has given way to another
    if (!editor.isDestroyed) begin(editor)
  }, [editor])
  return editor
}

const setUpFor = ({ value, placeholder = 'Write here…', label = 'Description', fields }: EditedText) => ({
  extensions: editorKit({ placeholder, fields }),
  content: editablePart(value, RICH_RULES),
  editorProps: {
    transformPastedHTML: withWordLists,
    attributes: {
      class: 'rd rd-edit',
      role: 'textbox',
      'aria-multiline': 'true',
      'aria-label': label,
      spellcheck: 'true',
    },
  },
})
