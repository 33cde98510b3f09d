import type { RichDoc, RichNode } from './rich-doc'

const ONE_BLOCK = new Set(['paragraph', 'heading', 'tableRow', 'codeBlock'])

/** What search, previews and plain-text copies read: one block a paragraph, with an empty line between them. */
export const richDocToText = (doc?: RichDoc | null) => (doc ? textBlocks(doc).join('\n\n') : '')

function textBlocks(node: RichNode): string[] {
  if (!ONE_BLOCK.has(node.type)) return (node.content ?? []).flatMap(textBlocks)
  const text = charactersIn(node).trim()
  return text ? [text] : []
}

function charactersIn({ type, text = '', content = [] }: RichNode): string {
  if (type === 'text') return text
  return type === 'hardBreak' ? '\n' : content.map(charactersIn).join('')
}

/** An empty line starts a paragraph, a single line break stays one. */
export function textToRichDoc(text: string): RichDoc {
  const paragraphs = text
    .split(/\n{2,}/)
    .map(piece => piece.trim())
    .filter(Boolean)
    .map(piece => ({ type: 'paragraph', content: piece.split('\n').flatMap(lineNodes) }))
  return { type: 'doc', content: paragraphs.length ? paragraphs : [{ type: 'paragraph' }] }
}

const lineNodes = (line: string, index: number): RichNode[] => [
  ...(index ? [{ type: 'hardBreak' }] : []),
  ...(line ? [{ type: 'text', text: line }] : []),
]
