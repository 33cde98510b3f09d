/*
 * Puts the letter editor together: the bars, the page and the brace menu work on one editor.
 * Changes to the wording leave through `onChange`. The details go two ways, as menu items to
 * useFieldMenu and as chip infos through a context to the nodes in the text; they stay outside the
 * document, so previewing somebody doesn't alter the letter.
 */
import './letter-editor.css'
import { EditorContent } from '@tiptap/react'
import { useMemo } from 'react'
import { LETTER_RULES, type LetterDoc } from '../../../../model/letters/letter-doc'
import { mergeClasses } from '../../merge-classes'
import { TableBar } from '../table-bar'
import { useDocumentEditor } from '../use-document-editor'
import { EditorToolbar } from './editor-toolbar'
import { FieldInfos, fieldInfosOf, type LetterDetails } from './field-infos'
import { fieldMenuItems } from './field-menu-items'
import { FieldMenuList } from './field-menu-list'
import { letterKit } from './letter-kit'
import { useFieldMenu } from './use-field-menu'

export interface LetterEditorProps extends LetterDetails {
  value: LetterDoc
  /** gets the whole letter after each change */
  onChange(letter: LetterDoc): void
  placeholder?: string
  className?: string
}

/** Where the wording of a letter is written. */
export function LetterEditor({
  value,
  onChange,
  placeholder = "Write the letter. Type { to add a detail such as the person's name.",
  className,
  ...details
}: LetterEditorProps) {
  const { fields, asks, values, soft } = details
  const items = fieldMenuItems(details)
  const { extension, menu } = useFieldMenu(items)
  // Without items the extension is left out, so a brace opens no list; a written `{name}` still
  // becomes a chip, through FieldNode in letterKit.
  const editor = useDocumentEditor(value, onChange, () => ({
    extensions: [...letterKit(placeholder), ...(items.length ? [extension] : [])],
    rules: LETTER_RULES,
    label: 'Letter',
    className: 'lb-doc',
  }))
  // Depends on the four parts because `details` is a new object on every render, and a new map
  // would redraw the chips.
  const infos = useMemo(() => fieldInfosOf({ fields, asks, values, soft }), [fields, asks, values, soft])
  return (
    <div
      className={mergeClasses(
        'lb flex flex-col overflow-y-auto rounded-lg border border-line-strong',
        className,
      )}
    >
      <EditorToolbar editor={editor} takesDetails={items.length > 0} />
      <TableBar editor={editor} adds={['Row', 'Column']} />
      <FieldInfos value={infos}>
        <EditorContent editor={editor} className="lb-page" />
      </FieldInfos>
      <FieldMenuList {...menu} />
    </div>
  )
}
