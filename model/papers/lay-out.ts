/*
 * Turns a paper into pages of marks: its blocks become strips in the width between the margins,
 * are cut by the height between them and then moved into place. Page numbers come last, because
 * they also tell how many pages the cutting made. Blocks, areas and numbers share one setting,
 * whose `measured` lasts for a single call.
 */
import { blockStrips, type Setting } from './block-strips'
import { type Mark, moved, type Page } from './page'
import { cutIntoPages } from './page-breaks'
import { A4, type Area, type Paper } from './paper'
import { drawCell } from './side-by-side'
import { stacked } from './strip'
import type { Measure } from './words'

/**
 * The pages of a paper. The screen draws them, and the service writes them as a PDF: there is no second place that
 * decides where a line or a page ends.
 */
export function layOut(paper: Paper, measure: Measure): Page[] {
  const { width, height } = paper.isWide ? { width: A4.height, height: A4.width } : A4
  const { left, right, top, bottom } = paper.margins
  const tallest = height - top - bottom
  const setting: Setting = { look: paper.look, measure, tallest, measured: new WeakMap() }
  // Drawn once, and the same marks go onto each page, or onto the first alone with `areasOnce`.
  const around = (paper.areas ?? []).flatMap(area => drawArea(area, setting))
  const pages = cutIntoPages(blockStrips(paper.blocks, width - left - right, setting), tallest)
  return pages.map((strips, index) => ({
    width,
    height,
    marks: [
      ...(paper.areasOnce && index ? [] : around),
      ...moved(stacked(strips), left, top),
      ...(pages.length > 1 ? drawNumber(`Page ${index + 1} of ${pages.length}`) : []),
    ],
  }))

  function drawNumber(text: string): Mark[] {
    if (!paper.pageNumber) return []
    // `right` and `bottom` here are the number's own distances from the page's edges and hide the
    // margins of the paper; `left` is still the margin.
    const { look, right, bottom } = paper.pageNumber
    const area = {
      left,
      top: 0,
      width: width - left - right,
      height: height - bottom,
      stands: 'bottom' as const,
    }
    return drawArea(
      { ...area, blocks: [{ kind: 'text', runs: [{ text }], look: { align: 'right', ...look } }] },
      setting,
    )
  }
}

function drawArea(area: Area, setting: Setting): Mark[] {
  const { left, top, width, height, fill, line, radius, turned, stands, part, blocks } = area
  const strips = blockStrips(blocks, width, setting)
  const box = fill || line ? { fill, line, radius } : undefined
  const marks = moved(
    drawCell({ x: 0, width, strips, padding: { x: 0, y: 0 }, stands, box }, height),
    left,
    top,
  )
  // The turn is around the middle of the area, so one at 100, 50 that is 200 wide and 40 high
  // turns around 200, 70. Only text marks get it; a box behind them stays straight.
  const around = turned && { turned: { by: turned, x: left + width / 2, y: top + height / 2 } }
  if (!around && !part) return marks
  return marks.map(mark => ({ ...mark, ...(part && { part }), ...(mark.kind === 'text' && around) }))
}
