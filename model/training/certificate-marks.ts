/*
 * Holds what the parts of a certificate share: the page size, the colours, and builders that make
 * areas, texts and drawings. Callers count in page units and the builders multiply by UNIT, so a
 * width of 1123 comes to A4.height.
 */
import type { Look } from '../papers/look'
import { A4, type Area, type Block, type Shape, type TextBlock } from '../papers/paper'

/** Lengths and places on it are counted on a page that is 1123 wide and 794 high. */
export const UNIT = A4.height / 1123
export const [WIDTH, HEIGHT] = [1123, 794]

export const PAPER = '#FCFBF8'
export const INK = '#1E0A4C'
export const TEXT = '#17151C'
export const MUTED = '#5E5A66'
export const FAINT = '#8D8995'
export const BRONZE = '#7C5E26'

/**
 * What is in more goes in last and unscaled, so a length there, such as a line's thickness, needs
 * UNIT from the caller.
 */
export const place = (
  left: number,
  top: number,
  width: number,
  height: number,
  blocks: Block[],
  more: Partial<Area> = {},
): Area => ({
  ...{ left: left * UNIT, top: top * UNIT, width: width * UNIT, height: height * UNIT },
  blocks,
  ...more,
})

/**
 * Only size is scaled; the rest of the look and everything in fit go in as given.
 */
export const say = (
  text: string,
  { size = 13, ...look }: Partial<Look>,
  fit: Partial<TextBlock> = {},
): Block & TextBlock => ({
  kind: 'text',
  runs: [{ text }],
  look: { ...look, size: size * UNIT },
  ...fit,
})

export const atMost = (most: number) => ({ most, tellsMore: true })

/**
 * The box is scaled but the shapes stay in page units, and scale carries the factor for them.
 */
export const drawing = (width: number, height: number, shapes: Shape[]): Block => ({
  ...{ kind: 'drawing', width: width * UNIT, height: height * UNIT, scale: UNIT },
  shapes,
})
