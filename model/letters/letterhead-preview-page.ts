import { A4, type Area, mm, type Paper } from '../papers/paper'
import { LETTER_LOOK } from './letter-paper'
import type { Letterhead, LetterheadCompany } from './letterhead'
import { letterheadAreas } from './letterhead-areas'

/** Parts of the width, as a letter's lines might fill it. */
const LINES = [0.4, 1, 1, 0.85, 1, 0.6]

/** A letterhead by itself, with grey lines where a letter would stand. */
export const letterheadPreviewPage = (
  letterhead: Letterhead | undefined,
  company: LetterheadCompany,
): Paper => ({
  title: 'Letterhead',
  look: LETTER_LOOK,
  margins: { left: 0, right: 0, top: 0, bottom: 0 },
  areas: [...letterheadAreas(letterhead, company), ...LINES.map(greyLine)],
  blocks: [],
})

const greyLine = (part: number, index: number): Area => ({
  left: mm(25.4),
  top: mm(48 + index * (2.4 + 5)),
  width: (A4.width - 2 * mm(25.4)) * part,
  height: mm(2.4),
  radius: mm(1),
  fill: '#EFEDF4',
  blocks: [],
})
