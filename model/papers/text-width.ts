import type { Font } from 'fontkit'
import { remembered } from '../remembered'

/** Ligatures join letters at other places than our sums do, so neither the screen nor the PDF draws them. */
export const featuresOf = (hasEvenFigures = false) => ({ calt: false, liga: false, tnum: hasEvenFigures })

/** A letter with all that is written on, under and around it; in Bengali also what it is joined to. */
const LETTERS = /(?:.\u09bc?\u09cd\u200d?)*.\p{M}*/gsu
export const lettersOf = (text: string): string[] => text.match(LETTERS) ?? []

/**
 * How wide a text is, as a part of its size. Shaping is slow, and a word being typed is a new one at every key; so it's
 * put together from pairs of letters, of which a language has few.
 */
export function textWidth(font: Font, text: string, hasEvenFigures = false) {
  const width = shapedWidths(font)[hasEvenFigures ? 'even' : 'plain']
  const letters = lettersOf(text)
  const sum = letters.reduce((sum, letter, place) => {
    const before = letters[place - 1]
    return sum + (before ? width(before + letter) - width(before) : width(letter))
  }, 0)
  return sum / font.unitsPerEm
}

const shapedWidths = remembered((font: Font) => {
  const shaped = (hasEvenFigures: boolean) =>
    remembered((text: string) => font.layout(text, featuresOf(hasEvenFigures)).advanceWidth)
  return { plain: shaped(false), even: shaped(true) }
})
