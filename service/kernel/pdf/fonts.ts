import { readFileSync } from 'node:fs'
import { create, type Font } from 'fontkit'

/** Both weights hold Latin and Bengali letters, ৳, and digits of one width. */
export type Weight = 'regular' | 'bold'

const opened = new Map<Weight, Font>()

/** Opened once for all documents. */
export function fontOf(weight: Weight) {
  const font = opened.get(weight) ?? shapingEachScript(openFont(weight))
  opened.set(weight, font)
  return font
}

const openFont = (weight: Weight) =>
  create(readFileSync(new URL(`./fonts/${weight}.ttf`, import.meta.url))) as Font

const RUNS = /[\u0964-\u09ff\u200c-\u200d]+|[^\u0964-\u09ff\u200c-\u200d]+/g

/** The shaper takes a word for what its first letter is, and would leave the end of "HR-কে" in pieces. */
function shapingEachScript(font: Font) {
  const shape = font.layout.bind(font) as (text: string, features?: string[]) => ReturnType<Font['layout']>
  font.layout = (text: string, features?: unknown) => {
    const [whole, ...more] = (text.match(RUNS) ?? ['']).map(run => shape(run, features as string[]))
    for (const { glyphs, positions } of more) {
      whole?.glyphs.push(...glyphs)
      whole?.positions.push(...positions)
    }
    return whole as ReturnType<Font['layout']>
  }
  return font
}
