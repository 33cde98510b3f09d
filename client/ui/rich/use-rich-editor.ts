import type { Editor } from '@tiptap/react'
import { useEffect, useEffectEvent } from 'react'
import { RICH_RULES } from '../../../model/rich/check-rich-doc'
import type { RichDoc } from '../../../model/rich/rich-doc'
import { editorKit } from './editor-kit'
import type { TemplateField } from './fields/template-field'
import { pointAt } from './point-at'
import { useDocumentEditor } from './use-document-editor'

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

export function useRichEditor({
  value,
  onChange,
  placeholder = 'Write here…',
  label = 'Description',
  maxImages = 8,
  caret,
  fields,
  onReady,
}: EditedText) {
  const editor = useDocumentEditor(value, onChange, () => ({
    extensions: editorKit({ placeholder, fields }),
    rules: RICH_RULES,
    label,
    className: 'rd rd-edit',
  }))

  useEffect(() => {
    if (!editor.isDestroyed) editor.storage.image.most = maxImages
  }, [editor, maxImages])

  const begin = useEffectEvent((editor: Editor) => {
    onReady?.(editor)
    const point = caret === undefined ? undefined : pointAt(editor.state.doc, caret)
    // a text without any letter begins all the same
    if (point !== undefined || caret === 0)
      requestAnimationFrame(() => editor.commands.focus(point ?? 'start', { scrollIntoView: false }))
  })
  useEffect(() => {
    // one that waited for its place longer than a moment has given way to another
    if (!editor.isDestroyed) begin(editor)
  }, [editor])
  return editor
}
