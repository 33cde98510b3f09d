/*
 * Turns a letterhead and its company into placed areas for a page, the header's first and then the
 * footer's. Each part is settled by itself: a usable uploaded picture wins, otherwise the part is
 * composed from the design. That design is resolved once, with its accent and logo already
 * checked, and handed down to the builders as one value. These measure from a set of margins in
 * millimetres, which mm converts for the paper.
 */
import type { Look } from '../papers/look'
import { A4, type Area, type Block, type Column, mm, type Run } from '../papers/paper'
import {
  accentOf,
  type Letterhead,
  type LetterheadCompany,
  type LetterheadDesign,
  letterheadDesignOf,
  tintColour,
} from './letterhead'

/** Where a letterhead stands on its page, in millimetres. */
interface LetterheadPlace {
  side: number
  headerTop: number
  headerHeight: number
  footerBottom: number
}

export const LETTER_MARGINS: LetterheadPlace = {
  side: 25.4,
  headerTop: 12.5,
  headerHeight: 21,
  footerBottom: 12,
}
export const PAY_DOC_MARGINS: LetterheadPlace = { side: 22, headerTop: 10, headerHeight: 18, footerBottom: 9 }

/** What a letterhead draws on every page of a paper. */
export function letterheadAreas(
  letterhead: Letterhead | undefined,
  company: LetterheadCompany,
  place = LETTER_MARGINS,
): Area[] {
  const design = letterheadDesignOf(letterhead, company)
  // Empty unless the design wants a logo and the company has one that can be drawn. The builders
  // ask only this value, so with the mark "name" the footer has no logo either.
  const logo = design.mark !== 'name' && isPicture(company.logo) ? company.logo : ''
  // accentOf replaces whatever isn't a six-digit hex colour; tintColour relies on that when it
  // cuts the colour into pairs.
  const drawn = { ...design, accent: accentOf(design), logo }
  return [
    ...(uploaded(letterhead, 'header', place) ?? designedHeader(drawn, place)),
    ...(uploaded(letterhead, 'footer', place) ?? designedFooter(drawn, place)),
  ]
}

/**
 * The whole text must be a base64 data URL of a PNG, JPEG or SVG. A web address, another type or
 * an empty text fails, and the name or the designed part is used instead.
 */
const isPicture = (source: string) => /^data:image\/(png|jpeg|svg\+xml);base64,[a-z\d+/]+=*$/i.test(source)

function uploaded(letterhead: Letterhead | undefined, part: 'header' | 'footer', place: LetterheadPlace) {
  const source = letterhead?.[part] ?? ''
  // It must be undefined, not an empty list, for the ?? in letterheadAreas to go on to the design.
  if (letterhead?.use[part] !== 'upload' || !isPicture(source)) return undefined
  if (part === 'header') {
    const area = { ...headerArea(place), stands: 'top' as const }
    return [
      { ...area, blocks: [{ kind: 'picture' as const, source, width: area.width, height: area.height }] },
    ]
  }
  // An own footer ignores the margins and gets the lowest 30 mm from edge to edge, whereas an own
  // header stays within the header area.
  const height = mm(30)
  const picture: Block = { kind: 'picture', source, width: A4.width, height, align: 'center' }
  return [
    {
      left: 0,
      top: A4.height - height,
      width: A4.width,
      height,
      stands: 'bottom' as const,
      blocks: [picture],
    },
  ]
}

const headerArea = ({ side, headerTop, headerHeight }: LetterheadPlace) => ({
  left: mm(side),
  top: mm(headerTop),
  width: A4.width - 2 * mm(side),
  height: mm(headerHeight),
})

type Drawn = LetterheadDesign & { logo: string }

function designedHeader(design: Drawn, place: LetterheadPlace): Area[] {
  const area = { ...headerArea(place), stands: 'middle' as const }
  const { layout, accent } = design
  if (layout === 'centered')
    return [{ ...area, height: area.height + mm(1), blocks: centredHeader(design, place) }]
  const header = { ...area, blocks: [sideBySideHeader(design, place)] }
  if (layout === 'classic') return [header]
  const band = { left: 0, top: 0, width: A4.width, blocks: [] }
  // For letters the band is 21 + 9 = 30 mm high. The header starts at 1.6 + 3.7 = 5.3 mm and ends
  // at 26.3 mm, so 3.7 mm remain below it as above; the 9 has to follow if either number changes.
  return [
    { ...band, height: mm(place.headerHeight + 9), fill: tintColour(accent, 0.93) },
    { ...band, height: mm(1.6), fill: accent },
    // it stands in the band, whatever the margin of a page without one
    { ...header, top: mm(1.6 + 3.7) },
  ]
}

const ADDRESS: Partial<Look> = { size: 7.4, lead: 1.62, ink: '#5D6481' }

/**
 * Evens out the space after commas: "House 12,Dhanmondi" becomes "House 12, Dhanmondi". A line
 * break after a comma goes too.
 */
const addressRuns = ({ address }: Drawn): Run[] => [{ text: address.replaceAll(/,\s*/g, ', ').trim() }]

function sideBySideHeader(design: Drawn, { headerHeight }: LetterheadPlace): Block {
  const align = design.layout === 'classic' ? 'left' : 'right'
  const address: Column = {
    width: 'fit',
    most: mm(56),
    blocks: [{ kind: 'text', runs: addressRuns(design), look: { ...ADDRESS, align } }],
  }
  // Both sets of margins give a logo of 15 mm: 21 − 3 = 18 is capped, and 18 − 3 is just that.
  const identity = {
    blocks: [{ kind: 'columns' as const, ...identityColumns(design, Math.min(15, headerHeight - 3)) }],
  }
  return {
    kind: 'columns',
    gap: mm(8),
    stands: 'middle',
    columns: design.address ? [identity, address] : [identity],
  }
}

function centredHeader(design: Drawn, { headerHeight }: LetterheadPlace): Block[] {
  // The address and the rule go below the logo, so it gets 9 mm less than the header: 12 mm for
  // letters, 9 mm on pay documents.
  const { gap, stands, columns } = identityColumns(design, headerHeight - 9)
  // Stands on both sides of the fitted columns to keep them in the middle. The text column has no
  // width of its own, so it is made to fit as well, up to 110 mm, while the logo keeps its 58 mm.
  const spacer: Column = { blocks: [] }
  const fitting = columns.map(column => ({ ...column, width: 'fit' as const, most: column.most ?? mm(110) }))
  return [
    { kind: 'columns', gap, stands, columns: [spacer, ...fitting, spacer], below: mm(1.6) },
    ...(design.address
      ? [
          {
            kind: 'text' as const,
            runs: addressRuns(design),
            look: { ...ADDRESS, align: 'center' as const },
            below: mm(1.6),
          },
        ]
      : []),
    { kind: 'rule', width: mm(16), thickness: 0.8, ink: design.accent },
  ]
}

/** The logo, and the name over its tagline. */
function identityColumns({ logo, mark, name, tagline, type, accent }: Drawn, logoHeight: number) {
  // With the mark "logo" the name still steps in when there is no logo to draw.
  const showsName = name && (mark !== 'logo' || !logo)
  const texts: Block[] = []
  if (showsName) {
    const look: Partial<Look> = { family: type, size: 14, weight: 700, lead: 1.15, ink: accent }
    texts.push({
      kind: 'text',
      runs: [{ text: name }],
      look: type === 'sans' ? { ...look, spread: -0.01 } : look,
      below: mm(0.8),
    })
  }
  if (tagline) {
    const look: Partial<Look> = { size: 6.6, weight: 600, spread: 0.18, isUpper: true, ink: '#6B7088' }
    texts.push({ kind: 'text', runs: [{ text: tagline }], look })
  }
  const columns: Column[] = []
  if (logo)
    columns.push({
      width: 'fit',
      most: mm(58),
      blocks: [{ kind: 'picture', source: logo, width: mm(58), height: mm(logoHeight) }],
    })
  if (texts.length) columns.push({ blocks: texts })
  return { gap: mm(3), stands: 'middle' as const, columns }
}

const CONTACT: Partial<Look> = { size: 7.4, lead: 1.5, ink: '#8B91A6' }

function designedFooter(design: Drawn, { side, footerBottom }: LetterheadPlace): Area[] {
  const { footer, accent, extra } = design
  const height = mm(30)
  const bottom = mm(footer === 'plain' ? footerBottom - 2 : footerBottom)
  // Content settles at the lower edge of this 30 mm box, so an extra line pushes the others up and
  // the bottom margin holds: 12 mm for letters, 10 mm with the plain footer.
  const area = {
    left: mm(side),
    top: A4.height - bottom - height,
    width: A4.width - 2 * mm(side),
    height,
    stands: 'bottom' as const,
  }
  const align = footer === 'bar' ? 'left' : 'center'
  const last: Block[] = extra
    ? [
        {
          kind: 'text',
          runs: [{ text: extra }],
          look: { ...CONTACT, size: 6.6, ink: '#9AA0B4', spread: 0.02, align },
          above: mm(1.4),
        },
      ]
    : []
  if (footer === 'bar') {
    const line: Block = { kind: 'rule', ink: '#D6DCE5', thickness: 0.6, below: mm(4.6) }
    const bar = {
      left: 0,
      top: A4.height - mm(3.4),
      width: A4.width,
      height: mm(3.4),
      fill: accent,
      blocks: [],
    }
    return [{ ...area, blocks: [line, footerRow(design), ...last] }, bar]
  }
  const line: Block = { kind: 'rule', ink: accent, thickness: 0.8, below: mm(3.6) }
  return [{ ...area, blocks: [...(footer === 'line' ? [line] : []), contactLine(design, 'center'), ...last] }]
}

function footerRow(design: Drawn): Block {
  const { logo, name, accent } = design
  const columns: Column[] = []
  if (logo)
    columns.push({
      width: 'fit',
      most: mm(30),
      blocks: [{ kind: 'picture', source: logo, width: mm(30), height: mm(4.4) }],
    })
  // The mark has no say here: a head with the logo alone still has the company named at the foot.
  if (name)
    columns.push({
      width: 'fit',
      most: mm(70),
      blocks: [
        { kind: 'text', runs: [{ text: name }], look: { ...CONTACT, size: 8, weight: 600, ink: accent } },
      ],
    })
  const contact: Column = { blocks: [contactLine(design, 'right')] }
  return { kind: 'columns', gap: mm(1.6), stands: 'middle', columns: [...columns, contact] }
}

function contactLine({ email, website, phone }: Drawn, align: Look['align']): Block {
  const items: Run[] = [{ text: email }, { text: website, look: { isUnderlined: true } }, { text: phone }]
  // Blank details are dropped before the gaps are set, so a missing email leaves no hole in the
  // row.
  const runs = items.filter(({ text }) => text).map(run => ({ ...run, gap: mm(6) }))
  return { kind: 'text', runs, look: { ...CONTACT, align } }
}
