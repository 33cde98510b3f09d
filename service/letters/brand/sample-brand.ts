/*
 * Gives the sample company its details, logo, seal, letterhead and a signatory with a signature.
 * The pictures are drawn here as SVG and turned into PNG by sharp. Most steps go through the same
 * named calls with one owner and one moment, and their order counts: the design starts from the
 * company as it stands by then, and a signature needs a signatory to belong to.
 */
import sharp from 'sharp'
import { defaultLetterheadDesign } from '../../../model/letters/letterhead'
import { DETAILS_ID, Details } from '../../kernel/company-details'
import type { SampleStep } from '../../kernel/sample'

const OWNER = 'ayesha@padma.example'
const SET_UP = '2026-06-04T05:00:00Z'
const GREEN = '#0E6B4F'

export const brand: SampleStep = {
  key: 'letters.brand',
  async run({ inside, call }) {
    // Written straight to the record and before everything else, so that the company read below
    // already has its address, phone and the rest.
    inside(SET_UP, change =>
      change.records(Details).change(DETAILS_ID, {
        papers: {
          legalName: 'Padma Garments Limited',
          address: 'Plot 14, Konabari, Gazipur 1346',
          phone: '+880 2 5550 0101',
          email: 'hr@padma.example',
          website: 'padma.example',
          reg: 'C-000000',
        },
      }),
    )
    await call(
      OWNER,
      SET_UP,
      'legacy:apiKxLogo',
      await drawn(flower(GREEN), 400, 400),
      'logo.png',
      'image/png',
    )
    // Here the type comes before the file name; the logo's call takes them the other way round.
    await call(OWNER, SET_UP, 'docs.seal.save', await drawn(SEAL, 400, 400), 'image/png', 'seal.png')
    const { company } = await call(OWNER, SET_UP, 'docs.audience')
    // What isn't named here stays as the default makes it from the company. The name is set
    // because the letterhead shows a shorter one than the legal name.
    const design = {
      ...defaultLetterheadDesign(company),
      name: 'Padma Garments',
      mark: 'both' as const,
      accent: GREEN,
      tagline: 'Knitwear for the world',
    }
    await call(OWNER, SET_UP, 'docs.letterhead.design', design, { header: 'design', footer: 'design' })
    // The call answers a list of signatories in the order they were added, so the first is the new
    // one only while the company had none before.
    const [ayesha] = await call(OWNER, SET_UP, 'docs.signatory.save', {
      name: 'Ayesha Rahman',
      title: 'Managing director',
      defaultFor: ['offer', 'appointment', 'promotion', 'termination'],
    })
    const signature = await drawn(SIGNATURE, 600, 200)
    await call(
      OWNER,
      SET_UP,
      'docs.signatory.image',
      ayesha?.id ?? '',
      signature,
      'image/png',
      'signature.png',
    )
  },
}

/** The owner's own, as the page for it makes one. */
export const drawnSignature = async () =>
  `data:image/png;base64,${await drawn(`<g transform="scale(0.9)">${SIGNATURE}</g>`, 540, 180)}`

/**
 * Answers bare base64, as the calls above send it; drawnSignature puts the data URL's prefix
 * before it. Width and height are also the viewBox, so content has to be drawn in those units: the
 * signature made for 600 by 200 is scaled by 0.9 to fit 540 by 180.
 */
async function drawn(content: string, width: number, height: number) {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="0 0 ${width} ${height}">${content}</svg>`
  return (await sharp(Buffer.from(svg)).png().toBuffer()).toString('base64')
}

/** The company is named after the lotus. */
const flower = (ink: string, size = 1) =>
  `<g fill="${ink}" transform="translate(200 250) scale(${size})">${[-64, -34, 0, 34, 64]
    .map(
      (turn, at) =>
        `<path transform="rotate(${turn})" opacity="${[0.55, 0.75, 1, 0.75, 0.55][at]}" d="M0 40C-44 -10 -44 -90 0 -170C44 -90 44 -10 0 40Z"/>`,
    )
    .join('')}</g>`

/**
 * Built while the module loads, so flower must stand above it. The outer ring reaches 186 + 4.5 =
 * 190.5 from the middle and stays within the 200 there are.
 */
const SEAL = `<g fill="none" stroke="#3b3f9c"><circle cx="200" cy="200" r="186" stroke-width="9"/><circle cx="200" cy="200" r="160" stroke-width="4" stroke-dasharray="3 9"/></g>${flower('#3b3f9c', 0.62)}`

const SIGNATURE = `<path fill="none" stroke="#1d2a6b" stroke-width="6" stroke-linecap="round" stroke-linejoin="round" d="M40 150C90 120 120 30 138 26C156 24 128 150 140 152C156 154 168 96 186 96C202 96 176 150 194 150C214 150 222 100 236 98C248 98 232 170 214 186M236 130C268 140 276 94 292 96C304 98 286 148 302 148C322 148 326 60 342 40C350 32 346 150 360 148C380 146 384 100 402 100C416 102 396 148 414 146C446 142 470 110 560 118"/>`
