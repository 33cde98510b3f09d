import { CodeBlock } from '@tiptap/extension-code-block'
import { Link } from '@tiptap/extension-link'
import { TaskItem, TaskList } from '@tiptap/extension-list'
import { TableKit } from '@tiptap/extension-table'
import { TextAlign } from '@tiptap/extension-text-align'
import { Placeholder } from '@tiptap/extensions'
import { StarterKit } from '@tiptap/starter-kit'
import { isLinkAddress } from '../../../model/rich/rich-doc'
import { mergeFields } from './fields/merge-fields'
import type { TemplateField } from './fields/template-field'
import { PictureNode } from './pictures/picture-node'

interface KitOptions {
  placeholder: string
  fields: TemplateField[] | undefined
}

/** All that can be written; what it stores, `checkRichDoc` lets in. */
export const editorKit = ({ placeholder, fields }: KitOptions) => [
  StarterKit.configure({ heading: { levels: [1, 2, 3] }, link: false, codeBlock: false }),
  PlainCode,
  OutsideLink.configure({ openOnClick: false, defaultProtocol: 'https', isAllowedUri: isNoOtherScheme }),
  TextAlign.configure({ types: ['heading', 'paragraph'], alignments: ['left', 'center', 'right'] }),
  TableKit.configure({ table: { resizable: false } }),
  TaskList,
  TaskItem.configure({ nested: false, a11y: { checkboxLabel: ({ textContent }) => textContent || 'Done' } }),
  Placeholder.configure({ placeholder }),
  PictureNode,
  ...(fields ? [mergeFields(fields)] : []),
]

/** Nobody is asked for the language of a code block, and a pasted one would be a class of the page. */
const PlainCode = CodeBlock.extend({ addAttributes: () => ({}) })

/** Keeps the address alone, and takes none from pasted text that leads into the app or runs something. */
const OutsideLink = Link.extend({
  addAttributes: () => ({ href: { default: null } }),
  parseHTML: () => [
    { tag: 'a[href]', getAttrs: link => (isLinkAddress(link.getAttribute('href')) ? null : false) },
  ],
})

/** Typed addresses may lack a scheme; they get ours. */
const isNoOtherScheme = (address: string) => isLinkAddress(address) || !/^[a-z][a-z\d+.-]*:/i.test(address)
