/*
 * Draws letterheads through the real layout and checks the marks that come out. The draw helper
 * builds a letterhead from the shared company, puts its areas on an otherwise empty paper and
 * returns the first page's marks, from which small helpers pick texts, logos or boxes. Header
 * areas precede footer areas, so the order of marks matters too. The last test needs no layout and
 * checks only the sentences about changes.
 */
import { expect, test } from 'vitest'
import { layOut } from '../papers/lay-out'
import type { Mark } from '../papers/page'
import { mm } from '../papers/paper'
import { defaultLetterheadDesign, driftLines, type Letterhead, type LetterheadDesign } from './letterhead'
import { LETTER_MARGINS, letterheadAreas, PAY_DOC_MARGINS } from './letterhead-areas'

const LOGO = `data:image/svg+xml;base64,${btoa('<svg viewBox="0 0 30 10"></svg>')}`
const company = {
  name: 'Padma',
  legalName: 'Padma Textiles Limited',
  address: 'House 12,Dhanmondi,   Dhaka',
  phone: '+880 2',
  email: '',
  website: 'HTTPS://padma.example/',
  logo: LOGO,
}

function draw(design?: Partial<LetterheadDesign>, more: Partial<Letterhead> = {}, place = LETTER_MARGINS) {
  // Without a design argument the field stays undefined, which leads to the company's default
  // design.
  const letterhead: Letterhead = {
    use: { header: 'design', footer: 'design' },
    header: '',
    footer: '',
    design: design && { ...defaultLetterheadDesign(company), ...design },
    ...more,
  }
  const paper = {
    title: '',
    look: { family: 'sans' as const, size: 10, weight: 400 as const, ink: '#000000', lead: 1.5 },
    margins: { left: 0, right: 0, top: 0, bottom: 0 },
    blocks: [],
    areas: letterheadAreas(letterhead, company, place),
  }
  // The measure is half the number of characters whatever the look, so results don't depend on a
  // font.
  return layOut(paper, text => text.length / 2)[0]?.marks ?? []
}

const texts = (marks: Mark[]) => marks.flatMap(mark => (mark.kind === 'text' ? [mark.text.trim()] : []))
const logos = (marks: Mark[]) => marks.filter(mark => mark.kind === 'picture' && mark.source === LOGO).length
const boxes = (marks: Mark[]) => marks.flatMap(mark => (mark.kind === 'box' ? [mark] : []))

test('a company that designed nothing gets its logo, its address, and its name and contacts at the foot', () => {
  const marks = draw()
  expect(texts(marks)).toEqual([
    'House 12, Dhanmondi, Dhaka',
    'Padma Textiles Limited',
    'padma.example',
    '+880 2',
  ])
  expect(logos(marks)).toBe(2)
  expect(boxes(marks).at(-1)).toMatchObject({ fill: '#190046', width: mm(210), height: mm(3.4) })
})

test.each([
  ['logo', LOGO, 1, 0],
  ['name', LOGO, 0, 1],
  ['both', LOGO, 1, 1],
  ['logo', 'https://elsewhere.example/logo.png', 0, 1],
  ['both', '', 0, 1],
] as const)(
  'with the mark "%s" and the logo "%.20s" the head shows %i logo and %i name',
  (mark, logo, logosShown, names) => {
    // The logo has to be swapped before draw reads the shared company, and put back for later
    // tests. The plain footer shows neither logo nor name, so only the head is counted.
    const was = company.logo
    company.logo = logo
    const marks = draw({ mark, footer: 'plain' })
    company.logo = was
    expect(logos(marks)).toBe(logosShown)
    expect(texts(marks).filter(text => text === 'Padma Textiles Limited')).toHaveLength(names)
  },
)

test('the band reaches down as far as the margins want it', () => {
  // The default accent #190046 moved 93% to white: 25 + 230 × 0.93 rounds to 239, which is ef, and
  // the other channels become ed and f2.
  const band = { fill: '#EFEDF2'.toLowerCase(), y: 0, width: mm(210) }
  expect(boxes(draw({ layout: 'banner' }))[0]).toMatchObject({ ...band, height: mm(30) })
  expect(boxes(draw({ layout: 'banner' }, {}, PAY_DOC_MARGINS))[0]).toMatchObject({ ...band, height: mm(27) })
})

test('own pictures take the place of the design, unless they are none', () => {
  const use = { header: 'upload', footer: 'upload' } as const
  const wide = `data:image/svg+xml;base64,${btoa('<svg viewBox="0 0 210 30"></svg>')}`
  const marks = draw(undefined, { use, header: wide, footer: wide })
  expect(marks).toHaveLength(2)
  expect(marks[1]).toMatchObject({ kind: 'picture', x: 0, width: mm(210) })
  // HTML is no picture and the footer's own is empty, so both parts are designed. The name found
  // here stands in the footer, as the default head shows the logo.
  expect(texts(draw(undefined, { use, header: 'data:text/html;base64,AAAA' }))).toContain(
    'Padma Textiles Limited',
  )
})

test('what changed since is told as it concerns the letterhead', () => {
  const on = '2026-03-03T10:00:00+06:00'
  // One item for each wording: a logo, a detail within a picture, one with its old text known, and
  // one without.
  const items = [
    { label: 'Logo', on },
    { label: 'Phone', on, where: 'picture' as const, now: '+880 3' },
    { label: 'Address', on, now: 'Sylhet', shows: 'Dhaka' },
    { label: 'Website', on, now: 'new.example' },
  ]
  expect(driftLines({ since: on, items })).toEqual([
    'A new logo was added on 3 March 2026. The letterhead picture may still show the old one.',
    'Phone changed on 3 March 2026 to "+880 3". The letterhead picture may still show the old one.',
    'Address changed on 3 March 2026 to "Sylhet". The letterhead still says "Dhaka".',
    'Website changed on 3 March 2026 to "new.example". The letterhead doesn\'t show it.',
  ])
})
