import type { Look } from './look'

/**
 * What stands on a paper, said once: `layOut` makes pages of it, which the screen draws and the service writes as a PDF.
 * All lengths are points; `mm` makes them of millimetres.
 */
export interface Paper {
  title: string
  /** lies across */
  isWide?: boolean
  /** where text stands on each page, counted from the page's edges */
  margins: Margins
  look: Look
  /** what every page shows around the text: a letterhead, a watermark */
  areas?: Area[]
  /** pages after the first show nothing around theirs */
  areasOnce?: boolean
  blocks: Block[]
  /** of the page numbers, which only a paper of several pages has */
  pageNumber?: { right: number; bottom: number; look: Partial<Look> }
}

interface Margins {
  left: number
  right: number
  top: number
  bottom: number
}

/** A place on the page of its own, counted from its upper left corner. */
export interface Area {
  left: number
  top: number
  width: number
  height: number
  fill?: string
  line?: { ink: string; thickness: number }
  radius?: number
  /** in degrees, around its middle: a watermark */
  turned?: number
  stands?: Standing
  /** a class for what it draws, by which a screen can let it move */
  part?: string
  blocks: Block[]
}

export type Standing = 'top' | 'middle' | 'bottom'

export type Block = Spacing &
  (TextBlock | List | Table | Columns | Picture | Drawing | Code | Rule | Group | NewPage)

interface Spacing {
  /** left out where a page begins */
  above?: number
  below?: number
  /** never ends a page: a heading */
  keepsNext?: boolean
}

export interface TextBlock {
  kind: 'text'
  runs: Run[]
  look?: Partial<Look>
  /** the size to which its letters shrink, if that makes one line of it */
  least?: number
  /** lines that are drawn; what would stand in others is left out */
  most?: number
  /** "…" stands in its place */
  tellsMore?: boolean
}

/** A piece of a line that looks alike; "\n" in its text begins a new line. */
export interface Run {
  text: string
  look?: Partial<Look>
  /** before the next run, unless the line ends here */
  gap?: number
  /** what this becomes once somebody has signed: their initials, or the day of it */
  signed?: { by: string; initials?: string }
}

interface List {
  kind: 'list'
  items: ListItem[]
  indent: number
  /** between the items */
  gap: number
}

export interface ListItem {
  /** "•", "3.", or a box to tick */
  marker: string | { isChecked: boolean }
  blocks: Block[]
}

export interface Table {
  kind: 'table'
  rows: Row[]
  /** of the columns that have a width of their own; the others share what is left */
  widths?: (number | undefined)[]
  /** around every cell, or only under the rows */
  lines: 'grid' | 'rows'
  /** with little room above and below each row, so that more of them fit on a page */
  isTight?: boolean
  look?: Partial<Look>
}

export interface Row {
  /** stands again where the table goes on */
  isHead?: boolean
  cells: TableCell[]
}

export interface TableCell {
  blocks: Block[]
  isHead?: boolean
  /** columns and rows that it covers */
  across?: number
  down?: number
}

/** Blocks side by side, on one page. */
export interface Columns {
  kind: 'columns'
  columns: Column[]
  gap: number
  stands?: Standing
}

export interface Column {
  blocks: Block[]
  /** in points, or as its content needs, up to `most`; columns without one share what is left */
  width?: number | 'fit'
  most?: number
  fill?: string
  padding?: number
}

interface Picture {
  kind: 'picture'
  /** a data URL */
  source: string
  /** it is scaled to fit into */
  width: number
  height: number
  align?: Look['align']
  opacity?: number
}

/** Lines and shapes over each other. */
interface Drawing {
  kind: 'drawing'
  width: number
  height: number
  /** how many points a unit of its shapes is long */
  scale: number
  shapes: Shape[]
}

export interface Shape {
  /** as SVG writes it */
  outline: string
  ink: string | Gradient
  /** of a line; without one the shape is filled */
  thickness?: number
  /** where it is drawn, unless only once at the upper left corner */
  at?: [right: number, down: number][]
}

/** Colours that pass into each other, on the scale of the shape: along a line, or from its beginning outwards. */
export interface Gradient {
  from: Point
  to: Point
  isRound?: boolean
  stops: [at: number, ink: string, opacity?: number][]
}
type Point = [x: number, y: number]

/** A QR code. */
interface Code {
  kind: 'code'
  text: string
  size: number
}

interface Rule {
  kind: 'rule'
  ink: string
  thickness: number
  /** the whole width, unless given; then it stands in the middle */
  width?: number
}

interface Group {
  kind: 'group'
  blocks: Block[]
  look?: Partial<Look>
  /** on one page, with the last lines of what stands before it: a signature is never alone on a page */
  isClosing?: boolean
}

interface NewPage {
  kind: 'newPage'
}

export const mm = (length: number) => (length * 72) / 25.4

export const A4 = { width: mm(210), height: mm(297) }
