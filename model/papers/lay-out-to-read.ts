import { blockStrips } from './block-strips'
import { moved, type Page } from './page'
import type { Paper } from './paper'
import { heightOf, stacked } from './strip'
import type { Measure } from './words'

/** So many points fill a phone's width with letters as large as those of the app. */
const WIDTH = 250
const EDGE = 14

/** What a paper says, on one long page for a phone. What stands around the text has its place on printed pages only. */
export function layOutToRead(paper: Paper, measure: Measure): Page[] {
  const setting = { look: paper.look, measure, tallest: Number.POSITIVE_INFINITY, measured: new WeakMap() }
  const strips = blockStrips(paper.blocks, WIDTH - 2 * EDGE, setting)
  return [{ width: WIDTH, height: heightOf(strips) + 2 * EDGE, marks: moved(stacked(strips), EDGE, EDGE) }]
}
