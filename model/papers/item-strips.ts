/*
 * Lays out an item's blocks in the width that the indent leaves, moves them right by it and draws
 * the marker into the first strip, so no page break can part the two. An item without strips gets
 * no marker.
 */
import { blockStrips, type Setting } from './block-strips'
import type { Mark } from './page'
import { type ListItem, mm } from './paper'
import type { Strip } from './strip'
import { textLines } from './text-marks'

const MARKER_GAP = mm(1.6)
const TICK_BOX = mm(3.4)

/** An item of a list, with its marker beside the first line. */
export function itemStrips(
  { marker, blocks }: ListItem,
  indent: number,
  width: number,
  setting: Setting,
): Strip[] {
  const strips = blockStrips(blocks, width - indent, setting).map(strip => ({
    ...strip,
    marks: strip.marks.map(mark => ({ ...mark, x: mark.x + indent })),
  }))
  const [first] = strips
  if (first) first.marks = [...drawMarker(marker, indent, setting), ...first.marks]
  return strips
}

function drawMarker(marker: ListItem['marker'], indent: number, { look, measure }: Setting): Mark[] {
  // A written marker ends `MARKER_GAP` before the text. Only its first line is drawn, so one that
  // breaks loses the rest.
  if (typeof marker === 'string')
    return (
      textLines([{ text: marker }], { ...look, align: 'right' }, indent - MARKER_GAP, measure)[0]?.marks ?? []
    )
  // Centres the box on a line of the list's look, whatever look the item's own text has.
  const y = (look.size * look.lead - TICK_BOX) / 2
  const box = { kind: 'box' as const, x: 0, y, width: TICK_BOX, height: TICK_BOX, radius: mm(0.6) }
  if (!marker.isChecked) return [{ ...box, line: { ink: '#5D6481', thickness: 0.7 } }]
  const tick = { kind: 'shape' as const, x: 0, y, scale: TICK_BOX, outline: 'M.26 .52L.43 .69L.75 .33' }
  return [
    { ...box, fill: '#190046' },
    { ...tick, ink: '#FFFFFF', thickness: 0.12 },
  ]
}
