/*
 * Turns a rich document, or a plain text, into an HTML string. `blocks` and `block` walk the
 * structure, `inline` and `inlineNode` the words within a paragraph or heading, and `marked` wraps
 * those in their formatting. Texts, picture sources and link addresses pass through `escapeHtml`,
 * while other attributes reach the markup only as numbers or values from fixed lists. A new kind
 * of node needs a case in `block`, or it disappears with its content.
 */
import { banglaRuns } from '../bangla-runs'
import { escapeHtml } from '../escape-html'
import {
  isLinkAddress,
  isPictureSource,
  isSitePicture,
  pictureLayout,
  type RichDoc,
  type RichMark,
  type RichNode,
} from './rich-doc'

/** Safe to put into a page as it is. What this build doesn't know is left out. */
export const richDocToHtml = (doc?: RichDoc | null) => (doc ? blocks(doc) : '')

/** The same for records that hold only a plain text. */
export const textToHtml = (text: string) =>
  text
    .split(/\n{2,}/)
    .filter(piece => piece.trim())
    .map(piece => `<p>${written(piece).replaceAll('\n', '<br>')}</p>`)
    .join('')

const blocks = ({ content = [] }: RichNode): string => content.map(block).join('')

function block(node: RichNode): string {
  const { type, attrs = {} } = node
  switch (type) {
    case 'paragraph':
      // Without the `<br>` an empty paragraph would collapse and the blank line would be lost.
      return `<p${alignment(attrs)}>${inline(node) || '<br>'}</p>`
    case 'heading':
      return heading(node)
    case 'blockquote':
      return `<blockquote>${blocks(node)}</blockquote>`
    case 'codeBlock':
      // Code takes bare characters: marks and language spans would add elements inside it.
      return `<pre><code>${escapeHtml(charactersOf(node))}</code></pre>`
    case 'bulletList':
      return `<ul>${blocks(node)}</ul>`
    case 'orderedList':
      return `<ol${above1('start', attrs)}>${blocks(node)}</ol>`
    case 'listItem':
      return `<li>${blocks(node)}</li>`
    case 'taskList':
      return `<ul class="rd-tasks">${blocks(node)}</ul>`
    case 'taskItem':
      return `<li class="${attrs.checked === true ? 'rd-on' : ''}"><span class="rd-box" aria-hidden="true"></span><div>${blocks(node)}</div></li>`
    case 'table':
      return `<div class="rd-table"><table><tbody>${blocks(node)}</tbody></table></div>`
    case 'tableRow':
      return `<tr>${blocks(node)}</tr>`
    case 'tableHeader':
      return `<th${spans(attrs)}>${blocks(node)}</th>`
    case 'tableCell':
      return `<td${spans(attrs)}>${blocks(node)}</td>`
    case 'image':
      return picture(attrs)
    case 'horizontalRule':
      return '<hr>'
    default:
      return ''
  }
}

type Attributes = Record<string, unknown>

/** One level lower than it's written: the page around the text has a first heading of its own. */
function heading(node: RichNode) {
  // Only the numbers 1 to 3 count; anything else is read as 2. Level 4 thus gives an `h3` with
  // class `rd-h2`.
  const level = [1, 2, 3].find(one => one === node.attrs?.level) ?? 2
  const element = `h${level + 1}`
  return `<${element} class="rd-h${level}"${alignment(node.attrs)}>${inline(node)}</${element}>`
}

function picture({ src, alt, size, ...rest }: Attributes) {
  // The check comes first because it also narrows `src` to a string for the escaping below.
  if (!isPictureSource(src) && !isSitePicture(src)) return ''
  const { className, width } = pictureLayout(rest)
  return `<figure class="${className}" style="--w:${width}"><img src="${escapeHtml(src)}" alt="${escapeHtml(String(alt ?? ''))}" loading="lazy"${room(size)}></figure>`
}

/** Held for it until it's there. */
function room(size: unknown) {
  // `Number` leaves no room for markup: a side that isn't numeric becomes NaN, which is falsy, so
  // both attributes are dropped.
  const [width, height] = Array.isArray(size) ? size.map(Number) : []
  return width && height ? ` width="${width}" height="${height}"` : ''
}

/**
 * Left is missing because it needs no style. The value goes into the style unescaped, so this list
 * must hold fixed words only.
 */
const ALIGNED: unknown[] = ['center', 'right', 'justify']
const alignment = ({ textAlign }: Attributes = {}) =>
  ALIGNED.includes(textAlign) ? ` style="text-align:${textAlign}"` : ''

const spans = (attrs: Attributes) => above1('colspan', attrs) + above1('rowspan', attrs)

function above1(name: string, { [name]: value }: Attributes) {
  // A span or start of 1 is what HTML assumes anyway, so it isn't written.
  return typeof value === 'number' && value > 1 ? ` ${name}="${value}"` : ''
}

const inline = ({ content = [] }: RichNode): string => content.map(inlineNode).join('')

function inlineNode(node: RichNode): string {
  if (node.type === 'hardBreak') return '<br>'
  // An inline node of another kind loses its own element but keeps the words inside it.
  if (node.type !== 'text') return inline(node)
  // The first mark ends up innermost: bold, then italic gives `<em><strong>`.
  return (node.marks ?? []).reduce(marked, written(node.text ?? ''))
}

/** Its Bangla is read aloud as such. */
const written = (text: string) =>
  banglaRuns(text)
    .map(({ text, isBangla }) => (isBangla ? `<span lang="bn">${escapeHtml(text)}</span>` : escapeHtml(text)))
    .join('')

/**
 * A Map, unlike a plain object, finds nothing for a mark type such as `constructor`.
 */
const MARKS = new Map([
  ['bold', 'strong'],
  ['italic', 'em'],
  ['underline', 'u'],
  ['strike', 's'],
  ['code', 'code'],
])

function marked(html: string, { type, attrs }: RichMark) {
  // A link whose address is refused falls through to `MARKS`, which has no `link`, so its words
  // stay without an anchor.
  if (type === 'link' && isLinkAddress(attrs?.href))
    return `<a href="${escapeHtml(attrs.href)}" target="_blank" rel="noopener noreferrer nofollow">${html}</a>`
  const element = MARKS.get(type)
  return element ? `<${element}>${html}</${element}>` : html
}

const charactersOf = ({ content = [] }: RichNode) =>
  content.map(({ type, text = '' }) => (type === 'text' ? text : '')).join('')
