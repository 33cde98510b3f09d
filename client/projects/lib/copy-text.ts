/*
 * Copies a text and shows `done` as a toast, or an error.
 */
import { toast } from 'sonner'
import { toClipboard } from '../../core/clipboard'

export async function copyText(text: string, done: string) {
  if (await toClipboard(text)) toast.success(done)
  else toast.error("Couldn't copy. Your browser blocked it.")
}
