import type { Face } from './look'
import type { Gradient } from './paper'

/** A page as it is drawn, on the screen and in a PDF: every line of text in its place. */
export interface Page {
  width: number
  height: number
  marks: Mark[]
}

/** Placed from the upper left corner of the page. */
export type Mark = (TextMark | BoxMark | ShapeMark | PictureMark) & { part?: string }

export interface TextMark {
  kind: 'text'
  text: string
  x: number
  /** of the line that letters stand on */
  y: number
  width: number
  face: Face
  size: number
  ink: string
  /** added after each letter, and after each space */
  spread?: number
  stretch?: number
  hasEvenFigures?: boolean
  /** in degrees, around a point of the page */
  turned?: { by: number; x: number; y: number }
}

export interface BoxMark {
  kind: 'box'
  x: number
  y: number
  width: number
  height: number
  fill?: string
  line?: { ink: string; thickness: number }
  radius?: number
}

/** An outline as SVG writes it, at its own scale. */
export interface ShapeMark {
  kind: 'shape'
  x: number
  y: number
  scale: number
  outline: string
  ink: string | Gradient
  /** of a line; without one the shape is filled */
  thickness?: number
}

export interface PictureMark {
  kind: 'picture'
  x: number
  y: number
  width: number
  height: number
  source: string
  opacity?: number
}

export const moved = (marks: Mark[], right: number, down: number): Mark[] =>
  right || down ? marks.map(mark => ({ ...mark, x: mark.x + right, y: mark.y + down })) : marks
