import { sumOf } from '../numbers'
import { type Mark, moved } from './page'

/** What no page break cuts: a line of text, a row of a table. */
export interface Strip {
  height: number
  marks: Mark[]
  /** left out where a page begins */
  above: number
  /** stands on the page of the strip before it */
  isJoined?: boolean
  beginsPage?: boolean
  /** stands above it again where it begins a page */
  head?: Strip[]
}

export const strip = (height: number, marks: Mark[], more?: Partial<Strip>): Strip => ({
  height,
  marks,
  above: 0,
  ...more,
})

export const heightOf = (strips: Strip[]) =>
  sumOf(strips, ({ height }) => height) + sumOf(strips.slice(1), ({ above }) => above)

/** Strips one under the other. */
export function stacked(strips: Strip[]): Mark[] {
  let top = 0
  return strips.flatMap(({ height, marks, above }, place) => {
    if (place) top += above
    top += height
    return moved(marks, 0, top - height)
  })
}
