/*
 * Adds, changes or removes a link by what is typed into a prompt.
 */
import type { Editor } from '@tiptap/react'
import { toast } from 'sonner'
import { isLinkAddress } from '../../../model/rich/rich-doc'

const START = 'https://'

/** Asks for the address of the link at the cursor, or of the selected words. */
export function changeLink(editor: Editor) {
  const isInLink = editor.isActive('link')
  const current: string = editor.getAttributes('link').href ?? START
  const answer = prompt('Link to (https://…). Leave empty to remove the link.', current)?.trim()
  // Cancelling leaves the link as it is, unlike an empty answer, which removes it.
  if (answer === undefined) return
  // With nothing selected and no link at the cursor, there are no words to mark, so the address
  // itself goes in as text. Elsewhere `extendMarkRange` widens a cursor inside a link to all of
  // it.
  const change = editor.chain().focus()
  if (!answer || answer === START) change.extendMarkRange('link').unsetLink().run()
  else if (!isLinkAddress(answer)) toast.error('Start the link with https:// or mailto:')
  else if (editor.state.selection.empty && !isInLink)
    change
      .insertContent({ type: 'text', text: answer, marks: [{ type: 'link', attrs: { href: answer } }] })
      .run()
  else change.extendMarkRange('link').setLink({ href: answer }).run()
}
