/*
 * Defines the chip that stands for a detail, and how one is read from HTML, typing and pasting.
 * The node stores only the key; FieldChip looks up what to show in the FieldInfos context, so a
 * preview changes the chips without touching the letter. As plain text the node is written back as
 * its key in braces.
 */
import {
  mergeAttributes,
  Node,
  type NodeViewProps,
  NodeViewWrapper,
  nodeInputRule,
  PasteRule,
  ReactNodeViewRenderer,
} from '@tiptap/react'
import { useContext } from 'react'
import { FIELD_KEY } from '../../../../model/letters/letter-doc'
import { mergeClasses } from '../../merge-classes'
import { chipOf, FieldInfos } from './field-infos'

/**
 * `{name}` gives `name`: the braces are the first and last character.
 */
const keyIn = ([written]: RegExpMatchArray) => ({ key: written.slice(1, -1) })

/** A detail that differs from letter to letter. Written or pasted as `{name}`, it becomes a chip. */
export const FieldNode = Node.create({
  name: 'field',
  group: 'inline',
  inline: true,
  atom: true,
  // Not rendered by itself, as renderHTML writes the key as `data-field`.
  addAttributes: () => ({ key: { default: '', rendered: false } }),
  parseHTML: () => [
    {
      tag: 'span[data-field]',
      getAttrs: span => {
        const key = span.dataset.field ?? ''
        // False makes the parser pass the span over, so its content stays as plain text.
        return new RegExp(`^${FIELD_KEY}$`).test(key) && { key }
      },
    },
  ],
  renderHTML: ({ node, HTMLAttributes }) => [
    'span',
    mergeAttributes(HTMLAttributes, { 'data-field': node.attrs.key }),
    `{${node.attrs.key}}`,
  ],
  renderText: ({ node }) => `{${node.attrs.key}}`,
  addNodeView: () => ReactNodeViewRenderer(FieldChip, { as: 'span' }),
  addInputRules() {
    // The `$` ties the match to the cursor, so the chip forms when the closing brace is typed.
    return [nodeInputRule({ find: new RegExp(`\\{${FIELD_KEY}\\}$`), type: this.type, getAttributes: keyIn })]
  },
  addPasteRules() {
    return [
      new PasteRule({
        find: new RegExp(`\\{${FIELD_KEY}\\}`, 'g'),
        handler: ({ state: { tr }, range, match }) => {
          tr.replaceWith(range.from, range.to, this.type.create(keyIn(match)))
        },
      }),
    ]
  },
})

function FieldChip({ node, selected }: NodeViewProps) {
  const key: string = node.attrs.key
  const { text, look, title } = chipOf(key, useContext(FieldInfos).get(key))
  return (
    <NodeViewWrapper as="span" title={title} className={mergeClasses('fld', look, selected && 'fld-on')}>
      {text}
    </NodeViewWrapper>
  )
}
