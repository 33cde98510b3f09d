import { encode } from 'uqr'
import type { ShapeMark } from './page'

/** A QR code without the light edge: the paper around it is light. */
export function codeMark(text: string, size: number): ShapeMark {
  const code = encode(text, { ecc: 'M', boostEcc: false, border: 0 })
  const outline = code.data.map(rowOutline).join('')
  return { kind: 'shape', x: 0, y: 0, scale: size / code.size, outline, ink: '#1B1726' }
}

/** Neighbours are one box, and rows overlap by a hair: no light line runs through the dark. */
const rowOutline = (row: boolean[], y: number) =>
  [
    ...row
      .map(isDark => (isDark ? '#' : ' '))
      .join('')
      .matchAll(/#+/g),
  ]
    .map(({ 0: { length }, index }) => `M${index} ${y}h${length}v1.03h-${length}z`)
    .join('')
