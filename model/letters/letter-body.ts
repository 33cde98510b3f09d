/*
 * Turns a letter's rich text into blocks for a paper, with its fields filled in on the way.
 * `BodyWriter` walks the nodes in reading order, because whether a field gets a capital, or a
 * following full stop is dropped, depends on what was written just before. Paragraphs, headings,
 * list items and table rows are units: a soft field without a value drops the nearest unit around
 * it. Other fields without a value show their label and are noted in a list that the writer shares
 * with `letterBody`. Subjects are plain text and are filled separately, by pattern.
 */
import type { Look } from '../papers/look'
import { type Block, type ListItem, mm, type Row, type Run, type TableCell } from '../papers/paper'
import type { RichNode } from '../rich/rich-doc'
import { upperFirst } from '../words'
import type { FieldValues } from './field-values'
import type { LetterDoc } from './letter-doc'

/**
 * `letterBody` supplies defaults for what its caller leaves out. Without `soft` no line is
 * dropped, and without a label a field shows its key.
 */
interface Filling {
  values: FieldValues
  /** without a value, the paragraph, item or row that holds one is left out */
  soft: Set<string>
  labels: Map<string, string>
  /** how the label of a field without a value looks */
  missingLook(key: string): Partial<Look>
}

/** A wording with its fields filled in, and the labels of those that nothing is known for. */
export function letterBody(
  doc: LetterDoc,
  { values = {}, soft = new Set(), labels = new Map(), missingLook = () => MISSING }: Partial<Filling> = {},
) {
  // The writer adds to this very array and shortens it again when a unit is dropped, so it must
  // stay the same object throughout.
  const missing: string[] = []
  const writer = new BodyWriter({ values, soft, labels, missingLook }, missing)
  // `blocks` has to be evaluated before `missing`, since writing the blocks is what fills the
  // list. The set tells a label once even if its field occurs several times.
  return { blocks: writer.blocks(doc.content, 'letter'), missing: [...new Set(missing)] }
}

/** Fills the fields of a subject, and adds those that nothing is known for to `missing`. */
export const fillSubject = (
  subject: string,
  values: FieldValues,
  labels: Map<string, string>,
  missing: string[],
) =>
  subject.replaceAll(/\{([a-z][a-z\d]{0,39})\}/gi, (_field, key: string) => {
    // An empty value counts as missing, the same as an absent key.
    const value = valueFor(values, key)
    if (value) return value
    const label = labels.get(key) ?? key
    if (!missing.includes(label)) missing.push(label)
    return `[${label}]`
  })

/** A field may be called as something that every object has. */
const valueFor = (values: FieldValues, key: string) => (Object.hasOwn(values, key) && values[key]) || ''

const MISSING: Partial<Look> = { ink: '#B42318', fill: '#FDECEA', weight: 500 }
const HEADING_SIZES = [13, 11.5, 10.5]
/** Sizes of columns are kept as a screen has them. */
const POINTS_OF_PIXEL = 0.75

/**
 * In 'letter' a paragraph is a unit with space below. In 'inner', inside an item or a cell, it has
 * neither and leaves dropping to the item or row around it.
 */
type Place = 'letter' | 'inner'

class BodyWriter {
  /**
   * Whether the next field's value gets a capital.
   */
  private beginsSentence = true
  /** a field such as "Meghna Ltd." may end its sentence as well */
  private hasFullStop = false
  /**
   * Set by `field` and read by the nearest `unit` around it.
   */
  private isDropped = false

  constructor(
    private filling: Filling,
    private missing: string[],
  ) {}

  blocks = (nodes: RichNode[] = [], place: Place): Block[] => nodes.flatMap(node => this.block(node, place))

  private block(node: RichNode, place: Place): Block[] {
    switch (node.type) {
      case 'paragraph':
        // No unit is opened here, so a soft field drops the whole item or row and not just this
        // paragraph.
        if (place === 'inner') return [{ kind: 'text', runs: this.line(node) }]
        return this.unit(() => ({
          kind: 'text',
          runs: this.line(node),
          look: alignment(node),
          below: mm(3.4),
          ...(isHeadline(node) && { keepsNext: true }),
        }))
      case 'heading':
        return this.unit(() => this.heading(node))
      case 'bulletList':
      case 'orderedList':
      case 'taskList':
        return this.list(node, place)
      case 'table':
        return this.table(node)
      case 'horizontalRule':
        return [{ kind: 'rule', ink: '#D6DCE5', thickness: 0.6, above: mm(2), below: mm(5) }]
      case 'pageBreak':
        return [{ kind: 'newPage' }]
      case 'blockquote':
        // A quotation is a list of one item without a marker, which gives it the indent. Its
        // content counts as 'letter', so each paragraph in it can be dropped alone.
        return [
          {
            ...{ kind: 'list', indent: mm(6), gap: 0, below: mm(3.4) },
            items: [{ marker: '', blocks: this.blocks(node.content, 'letter') }],
          },
        ]
      case 'codeBlock':
        return [{ kind: 'text', runs: this.line(node), below: mm(3.4) }]
      case 'image':
        return [picture(node)]
      default:
        // Unknown nodes write nothing, and neither does what they contain.
        return []
    }
  }

  private heading(node: RichNode): Block {
    // A missing, zero or unreadable level becomes 2, and others are held between 1 and 3, so the
    // index into `HEADING_SIZES` always exists.
    const level = Math.min(3, Math.max(1, Number(node.attrs?.level) || 2))
    const look = { ...alignment(node), size: HEADING_SIZES[level - 1], weight: 600 as const, lead: 1.3 }
    return { kind: 'text', runs: this.line(node), look, above: mm(1.5), below: mm(2.4), keepsNext: true }
  }

  private list(node: RichNode, place: Place): Block[] {
    const isChecklist = node.type === 'taskList'
    // Each item is a unit. Numbers are given afterwards, to the items that remain: in a list that
    // starts at 3, dropping the first item makes the second one '3.'.
    const found = (node.content ?? []).flatMap(item =>
      this.unit(() => ({ item, blocks: this.blocks(item.content, 'inner') })),
    )
    if (!found.length) return []
    const first = Number(node.attrs?.start) || 1
    const items = found.map(({ item, blocks }, index): ListItem => {
      if (isChecklist) return { marker: { isChecked: item.attrs?.checked === true }, blocks }
      return { marker: node.type === 'orderedList' ? `${first + index}.` : '•', blocks }
    })
    // A nested list sets itself off from the text above it, and takes no space below because its
    // item ends there.
    const space = place === 'letter' ? { below: mm(3.4) } : { above: mm(1.2) }
    const [indent, gap] = isChecklist ? [mm(6), mm(1.6)] : [mm(7.5), mm(1.2)]
    return [{ kind: 'list', items, indent, gap, ...space }]
  }

  private table(node: RichNode): Block[] {
    const rows = (node.content ?? []).flatMap(row =>
      this.unit((): Row => {
        const cells = (row.content ?? []).map(cell => this.cell(cell))
        // `every` is true of no cells, so a row without cells counts as a heading row and is
        // removed by the next filter.
        return { cells, isHead: cells.every(cell => cell.isHead) }
      }),
    )
    // Heading rows need some content to stay, while ordinary rows stay even when their cells are
    // blank.
    const filled = rows.filter(row => !row.isHead || row.cells.some(cell => cell.blocks.some(isFilled)))
    if (!filled.some(row => row.cells.some(cell => !cell.isHead))) return []
    // Widths come from the first row of the document, even if that row was dropped. A cell that
    // spans several columns gives one width for each of them.
    const widths = (node.content?.[0]?.content ?? []).flatMap(columnWidths)
    const size = widths.length > 6 ? 8 : 9.4
    return [
      { kind: 'table', rows: filled, widths, lines: 'grid', look: { size }, above: mm(1), below: mm(4) },
    ]
  }

  private cell(node: RichNode): TableCell {
    const isHead = node.type === 'tableHeader'
    // Cells open no unit of their own, so a soft field in one of them drops the row.
    const blocks = this.blocks(node.content, 'inner')
    return {
      isHead,
      across: spanOf(node.attrs?.colspan),
      down: spanOf(node.attrs?.rowspan),
      blocks: isHead ? [{ kind: 'group', blocks, look: { weight: 600, ink: '#3B3550' } }] : blocks,
    }
  }

  /** Writes what stands or falls as one: it's left out when a field in it has no value and needs none. */
  private unit<Unit>(write: () => Unit): Unit[] {
    // Units nest, as a list inside an item does. The outer flag is put aside so that dropping an
    // inner item doesn't drop the outer one, and a drop already noted for the outer one isn't
    // lost.
    const wasDropped = this.isDropped
    const missingBefore = this.missing.length
    this.isDropped = false
    this.beginsSentence = true
    const unit = write()
    const isDropped = this.isDropped
    this.isDropped = wasDropped
    // Labels noted inside a dropped unit are cut off again, because the reader won't see those
    // fields. With none before and one noted inside, the length goes back from 1 to 0.
    if (isDropped) this.missing.length = missingBefore
    return isDropped ? [] : [unit]
  }

  private line(node: RichNode): Run[] {
    // Each line starts afresh: its first field gets a capital, and a stop at the end of the line
    // before has no effect.
    this.beginsSentence = true
    this.hasFullStop = false
    return (node.content ?? []).flatMap(part => this.run(part))
  }

  private run({ type, text: written = '', marks = [], attrs }: RichNode): Run[] {
    const look = lookOf(marks)
    // This concerns just the node right after a field: after 'Meghna Ltd.' the text '. Sign
    // below.' is written as ' Sign below.'.
    const text = this.hasFullStop ? withoutSecondStop(written) : written
    this.hasFullStop = false
    if (type === 'hardBreak') return [{ text: '\n' }]
    if (type === 'text') {
      // Blank text leaves the state alone. That matters when a lone '.' after 'Meghna Ltd.' has
      // shrunk to nothing: the sentence still counts as ended by the name. Text ending in 'no.'
      // doesn't end one, so 'passport no. ' keeps what follows small.
      if (text.trim()) this.beginsSentence = endsSentence(text) && !/no\.\s*$/i.test(text)
      return [{ text, look }]
    }
    return type === 'field' ? this.field(String(attrs?.key ?? ''), look) : []
  }

  private field(key: string, look: Partial<Look>): Run[] {
    const { values, soft, labels, missingLook } = this.filling
    const value = valueFor(values, key)
    // Spaces alone count as no value here. The rest of the unit is still written, and `unit` then
    // throws it away.
    if (!value.trim() && soft.has(key)) {
      this.isDropped = true
      return []
    }
    if (!value) {
      const label = labels.get(key) ?? key
      this.missing.push(label)
      // The missing look is spread last, so it wins over the marks that the field has in the
      // wording.
      return [{ text: `[${label}]`, look: { ...look, ...missingLook(key) } }]
    }
    // With `he` set to 'she', a line that opens with the field reads 'She', and one where it
    // follows 'Today ' reads 'she'.
    const text = this.beginsSentence ? upperFirst(value) : value
    this.beginsSentence = endsSentence(value)
    this.hasFullStop = value.endsWith('.')
    return [{ text: text.replaceAll('\r\n', '\n'), look }]
  }
}

/** As wide as the text's column, at most. */
const WIDEST_PICTURE = mm(159)

function picture({ attrs = {} }: RichNode): Block {
  const { align, width } = attrs
  return {
    kind: 'picture',
    source: String(attrs.src),
    width: (WIDEST_PICTURE * (Number(width) || 100)) / 100,
    height: mm(120),
    align: align === 'left' || align === 'right' ? align : 'center',
    below: mm(3.4),
  }
}

/** "We wish you well at Padma Ltd.": the name's own stop ends the sentence. */
const withoutSecondStop = (text: string) => text.replace(/^\.(?!\.)/, '')

const endsSentence = (text: string) => /[.!?]\s*$/.test(text)

const MARKS: Record<string, Partial<Look>> = {
  bold: { weight: 600 },
  italic: { isItalic: true },
  underline: { isUnderlined: true },
  strike: { isStruck: true },
}

/**
 * Marks that `MARKS` doesn't know add nothing, as `Object.assign` skips undefined sources.
 */
const lookOf = (marks: { type: string }[]): Partial<Look> =>
  Object.assign({}, ...marks.map(({ type }) => MARKS[type]))

const ALIGNMENTS = ['center', 'right', 'justify'] as const

const alignment = ({ attrs }: RichNode): Partial<Look> => ({
  align: ALIGNMENTS.find(align => align === attrs?.textAlign) ?? 'left',
})

/** A line that is bold from end to end leads what follows it, as headings do. */
const isHeadline = ({ content = [] }: RichNode) =>
  content.length > 0 && content.every(({ marks }) => marks?.some(({ type }) => type === 'bold'))

/**
 * The content of a heading cell is wrapped in a group, so groups have to be searched. Blocks that
 * aren't text count as filled, and text needs at least one run that isn't empty.
 */
const isFilled = (block: Block): boolean => {
  if (block.kind === 'group') return block.blocks.some(isFilled)
  return block.kind !== 'text' || block.runs.some(({ text }) => text)
}

/** More than any table has; whatever else is stored would be laid out for ever. */
const MOST_MERGED = 100

/**
 * Fractions are cut off, and zero or anything that isn't a number becomes 1.
 */
const spanOf = (span: unknown) => Math.min(MOST_MERGED, Math.max(1, Math.trunc(Number(span)) || 1))

/**
 * Returns an entry for each spanned column, so later columns keep their place: a span of 2 with
 * just one stored width of 200 pixels gives 150 and undefined.
 */
function columnWidths({ attrs }: RichNode): (number | undefined)[] {
  const widths = Array.isArray(attrs?.colwidth) ? attrs.colwidth : []
  return Array.from({ length: spanOf(attrs?.colspan) }, (_, column) =>
    Number(widths[column]) ? Math.round(Number(widths[column]) * POINTS_OF_PIXEL) : undefined,
  )
}
