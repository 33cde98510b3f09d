import type { Editor } from '@tiptap/core'
import { toast } from 'sonner'
import { errorOr } from '../../../core/error-texts'
import { preparePicture } from './prepare-picture'

/** Puts pictures at the cursor, one after the other, as many as the text may hold. */
export async function addPictures(editor: Editor, files: File[]) {
  const { most } = editor.storage.image
  let count = picturesIn(editor)
  for (const file of files) {
    if (count >= most) {
      toast.error(`Use at most ${most} pictures.`)
      return
    }
    try {
      const src = await preparePicture(file)
      if (editor.isDestroyed) return
      const attrs = { src, alt: altFrom(file.name), align: 'center', width: 100 }
      // behind what is selected, which may be the picture before
      editor.commands.insertContentAt(editor.state.selection.to, { type: 'image', attrs })
      count++
    } catch (error) {
      toast.error(errorOr(error, "That picture couldn't be added."))
    }
  }
}

function picturesIn({ state }: Editor) {
  let count = 0
  state.doc.descendants(({ type }) => {
    if (type.name === 'image') count++
  })
  return count
}

/** "team_photo-2024.jpg" reads "team photo 2024". */
const altFrom = (name: string) =>
  name
    .replace(/\.[a-z\d]+$/i, '')
    .replaceAll(/[-_]+/g, ' ')
    .slice(0, 120)
