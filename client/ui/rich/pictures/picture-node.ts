/*
 * Adds pictures to the text as blocks and takes over pastes and drops that bring picture files.
 * pictureFilesOf picks the files, addPictures prepares and inserts them one by one, and
 * PictureView draws each with its bar.
 */
import { Node } from '@tiptap/core'
import { Plugin } from '@tiptap/pm/state'
import { ReactNodeViewRenderer } from '@tiptap/react'
import { isPictureSource, LONGEST_ALT } from '../../../../model/rich/rich-doc'
import { addPictures } from './add-pictures'
import { pictureFilesOf } from './picture-files'
import { PictureView } from './picture-view'

declare module '@tiptap/core' {
  interface Storage {
    image: { most: number }
  }
}

/** A picture that stands in the text itself, between its paragraphs. */
export const PictureNode = Node.create({
  name: 'image',
  group: 'block',
  draggable: true,
  // The limit that addPictures reads from `editor.storage.image`.
  addStorage: () => ({ most: 8 }),
  addAttributes: () => ({
    src: { default: '' },
    alt: {
      default: '',
      parseHTML: picture => (picture.getAttribute('alt') ?? '').slice(0, LONGEST_ALT),
    },
    align: { default: 'center', rendered: false },
    width: { default: 100, rendered: false },
  }),
  // False refuses the tag; null accepts it and leaves the attributes to their own parsing.
  parseHTML: () => [
    { tag: 'img[src]', getAttrs: picture => isPictureSource(picture.getAttribute('src')) && null },
  ],
  renderHTML: ({ HTMLAttributes }) => ['img', HTMLAttributes],
  addNodeView: () => ReactNodeViewRenderer(PictureView),
  addProseMirrorPlugins() {
    // Answers before the pictures are in: true keeps the editor from handling the paste or drop
    // itself, while addPictures goes on by itself.
    const takeFiles = (data: DataTransfer | null) => {
      const files = pictureFilesOf(data)
      if (files.length) addPictures(this.editor, files)
      return files.length > 0
    }
    return [
      new Plugin({
        props: {
          handlePaste: (_, { clipboardData }) => takeFiles(clipboardData),
          handleDrop: (_, { dataTransfer }) => takeFiles(dataTransfer),
        },
      }),
    ]
  },
})
