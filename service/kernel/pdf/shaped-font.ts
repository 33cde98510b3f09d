import { create, type Font, type Glyph } from 'fontkit'
import { Blob, Face, Feature, Buffer as Letters, Font as Shaper, shape } from 'harfbuzzjs'
import { sumOf } from '../../../model/numbers'
import { remembered } from '../../../model/remembered'

type Run = ReturnType<Font['layout']>

interface Shaped {
  glyphs: Glyph[]
  positions: { xAdvance: number; yAdvance: number; xOffset: number; yOffset: number }[]
}

/**
 * A font for documents whose letters are joined as browsers join them. The reader of font files that the PDF writer
 * brings along has a way of its own, and joins Bengali letters that stand apart: "বহন" would read "বহ্ন".
 */
export function openShapedFont(bytes: Buffer): Font {
  const font = create(bytes) as Font
  const shaper = new Shaper(new Face(new Blob(bytes)))
  const plain = remembered((text: string) => shapeText(font, shaper, text, false))
  const even = remembered((text: string) => shapeText(font, shaper, text, true))
  font.layout = (text: string, features?: unknown) => {
    const { glyphs, positions } = (features ? even : plain)(text)
    // the PDF writer scales the positions that it gets
    const own = positions.map(position => ({ ...position }))
    const run = {
      glyphs,
      positions: own,
      get advanceWidth() {
        return sumOf(own, ({ xAdvance }) => xAdvance)
      },
    }
    return run as Run
  }
  return font
}

/** Ligatures join letters at other places than where lines are measured. */
const FEATURES = [new Feature('calt', 0), new Feature('liga', 0)]
const EVEN_FEATURES = [...FEATURES, new Feature('tnum', 1)]

/** Letters are joined by the rules of one script: "HR-কে" are two texts. */
const SCRIPTS = /[\u0964-\u09ff\u200c-\u200d]+|[^\u0964-\u09ff\u200c-\u200d]+/g

function shapeText(font: Font, shaper: Shaper, text: string, hasEvenFigures: boolean): Shaped {
  const features = hasEvenFigures ? EVEN_FEATURES : FEATURES
  const parts = (text.match(SCRIPTS) ?? []).map(part => shapePart(font, shaper, part, features))
  return {
    glyphs: parts.flatMap(({ glyphs }) => glyphs),
    positions: parts.flatMap(({ positions }) => positions),
  }
}

/** Longer than any syllable. Thousands of signs can hang on to one letter, and each brings a glyph that lists them. */
const MOST_JOINED = 40

function shapePart(font: Font, shaper: Shaper, text: string, features: Feature[]): Shaped {
  const letters = new Letters()
  letters.addText(text)
  letters.guessSegmentProperties()
  shape(shaper, letters, features)
  const found = letters.getGlyphInfos()
  const starts = [...new Set(found.map(({ cluster }) => cluster)), text.length].sort(
    (one, other) => one - other,
  )
  const ends = new Map(starts.map((start, place) => [start, starts[place + 1]]))
  const glyphs = found.map(({ codepoint, cluster }) => {
    const joined = text.slice(cluster, ends.get(cluster)).slice(0, MOST_JOINED)
    const codes = Array.from(joined, letter => letter.codePointAt(0) as number)
    return (font.getGlyph as (id: number, codes: number[]) => Glyph)(codepoint, codes)
  })
  return { glyphs, positions: letters.getGlyphPositions() }
}
