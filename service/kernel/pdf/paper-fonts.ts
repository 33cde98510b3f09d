import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { create, type Font } from 'fontkit'
import { sumOf } from '../../../model/numbers'
import { type Face, faceFile } from '../../../model/papers/look'
import { featuresOf } from '../../../model/papers/text-width'
import { remembered } from '../../../model/remembered'

const { resolve } = createRequire(import.meta.url)
const opened = new Map<Face, Font>()

/** Opened once for all papers. */
export function paperFont(face: Face) {
  const font = opened.get(face) ?? rememberingWords(create(readFileSync(resolve(faceFile(face)))) as Font)
  opened.set(face, font)
  return font
}

/** The PDF writer asks for each word without features, and scales the positions that it gets. */
function rememberingWords(font: Font) {
  const shape = font.layout.bind(font) as (text: string, features: object) => ReturnType<Font['layout']>
  const shapeWord = remembered((word: string) => shape(word, featuresOf()))
  font.layout = (text: string, features?: unknown) => {
    if (features) return shape(text, features)
    const { glyphs, positions } = shapeWord(text)
    const own = positions.map(position => ({ ...position }))
    const run = {
      glyphs,
      positions: own,
      get advanceWidth() {
        return sumOf(own, ({ xAdvance }) => xAdvance)
      },
    }
    return run as ReturnType<Font['layout']>
  }
  return font
}
