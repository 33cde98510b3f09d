/*
 * Puts the formatting bar, the table bar, the writing surface and a hidden file input into one
 * frame around a single editor. The hook makes that editor from the text's props, and the bars act
 * on it directly. Changes leave through onChange, which the hook calls.
 */
import './rich-editor.css'
import { EditorContent } from '@tiptap/react'
import { useRef } from 'react'
import { FileInput } from '../form/file-input'
import { mergeClasses } from '../merge-classes'
import { FormattingToolbar } from './formatting-toolbar'
import { addPictures } from './pictures/add-pictures'
import { PICTURE_TYPES } from './pictures/prepare-picture'
import { RichStyles } from './rich-text'
import { TableBar } from './table-bar'
import { type EditedText, useRichEditor } from './use-rich-editor'

export interface RichEditorProps extends EditedText {
  className?: string
}

/** Where formatted texts are written. */
export function RichEditor({ className, ...text }: RichEditorProps) {
  // Everything but the class name goes to the hook, so a new option of EditedText needs no change
  // here.
  const editor = useRichEditor(text)
  // Lets the toolbar's picture button open the browser's file dialog by clicking the hidden input.
  const chooser = useRef<HTMLInputElement>(null)
  return (
    <div
      className={mergeClasses(
        'rounded-lg border border-line-strong bg-card transition-[border-color,box-shadow] duration-150',
        'focus-within:border-violet focus-within:ring-3 focus-within:ring-violet/20',
        className,
      )}
    >
      <RichStyles />
      <FormattingToolbar editor={editor} fields={text.fields} onPicture={() => chooser.current?.click()} />
      <TableBar editor={editor} />
      <EditorContent editor={editor} className="rich-body quiet-scroll" />
      <FileInput
        ref={chooser}
        hidden
        multiple
        accept={PICTURE_TYPES.join()}
        onPick={pictures => addPictures(editor, pictures)}
      />
    </div>
  )
}
