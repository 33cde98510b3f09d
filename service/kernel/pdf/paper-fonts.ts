import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { type Face, faceFile } from '../../../model/papers/look'
import type { Measure } from '../../../model/papers/words'
import { remembered } from '../../../model/remembered'
import { openShapedFont } from './shaped-font'
import { unpackFont } from './unpack-font'

const { resolve } = createRequire(import.meta.url)

/** Opened once for all papers. */
export const paperFont = remembered((face: Face) =>
  openShapedFont(unpackFont(readFileSync(resolve(faceFile(face))))),
)

export const measure: Measure = (text, face, hasEvenFigures) => {
  const font = paperFont(face)
  const { advanceWidth } = hasEvenFigures ? font.layout(text, EVEN_FIGURES) : font.layout(text)
  return advanceWidth / font.unitsPerEm
}

/** Asks for digits of one width. */
export const EVEN_FIGURES: PDFKit.Mixins.OpenTypeFeatures[] = ['tnum']
