/*
 * Draws a share certificate as a single wide page on which nothing flows: blocks is empty and each
 * part is an area at a fixed place in millimetres. factsOf first gathers what is printed from the
 * book, the line and the letterhead; the part builders then take those facts and return areas.
 * Only foot also needs the input itself, for signers and seal. The places are tuned to each other,
 * so a part that grows has to be checked against its neighbours.
 */
import { letterheadDesignOf, tintColour } from '../letters/letterhead'
import { INK, SOFT } from '../letters/signature-blocks'
import { sumOf } from '../numbers'
import type { Look } from '../papers/look'
import { type Area, type Block, mm, type Paper, type Run } from '../papers/paper'
import type { CertificateLine } from './book'
import type { BookView } from './book-view'
import { certificateBorder, circle, nameHash, rosettePaths } from './certificate-art'
import type { PaperSigner } from './event-paper'
import { type LetterheadChoice, letterheadFor } from './paper-page'
import { relationPhrase } from './people-phrases'
import { formatTk, groupIN, numberInWords, onOneLine, paperDate } from './phrases'
import { registerFolios } from './registers'
import { linesToSign, named } from './sign-blocks'

interface CertificateInput {
  view: BookView
  /**
   * certNo may be absent, for a certificate that has no number yet; the number then prints as
   * empty text.
   */
  line: Pick<CertificateLine, 'holderId' | 'shares' | 'from' | 'to' | 'paid'> & { certNo?: number }
  seal: boolean
  /** of issue */
  date: string
  signers: PaperSigner[]
  /** whose colour it has */
  letterhead?: LetterheadChoice | undefined
}

/** A share certificate: one page that lies across, every part of it in a place of its own. */
export function shareCertificate(input: CertificateInput): Paper {
  const facts = factsOf(input)
  const { certNo, accent } = facts
  return {
    title: `Share certificate ${certNo}`,
    isWide: true,
    look: { family: 'sans', size: 8, weight: 400, ink: INK, lead: 1.5 },
    margins: { left: mm(SIDE), right: mm(SIDE), top: mm(21), bottom: mm(20.5) },
    areas: [
      area(0, 0, 297, 210, [
        { kind: 'drawing', width: mm(297), height: mm(210), scale: mm(1), shapes: certificateBorder(accent) },
      ]),
      ...microText(facts),
      ...masthead(facts),
      ...title(facts),
      statement(facts),
      ...medal(facts),
      rail(facts),
      ...foot(input, facts),
    ],
    blocks: [],
  }
}

/**
 * Inferred from factsOf, so a fact added there is at once known to the part builders.
 */
type Facts = ReturnType<typeof factsOf>

function factsOf({ view, line, date, letterhead = true }: CertificateInput) {
  const { co, s, b, legal } = view
  const { certNo, shares, holderId, from, to, paid } = line
  // Folios are those of the register of members. A holder without a line in the book gets the next
  // free page: with four members on file, 5.
  const folios = registerFolios(view)
  // The book's own line for this certificate, if there is one. The check for undefined matters:
  // without it, a certificate with no number would match the first holding that has none either.
  const entry = b.shares.find(one => one.certNo !== undefined && one.certNo === certNo)
  // The accent is checked further down: anything but # and six hex digits gives way to a fixed
  // dark colour, so the drawings and tints get a colour in one known form.
  const { accent } = letterheadDesignOf(letterheadFor(view, letterhead), { ...co, logo: co.logo ?? '' })
  // The nominal value recorded with the certificate goes before the one in today's settings.
  const nominal = entry?.nominal ?? s.nominal
  return {
    certNo: String(certNo ?? ''),
    company: co,
    legal,
    holder: view.byId.get(holderId),
    folio: folios.get(holderId) ?? folios.size + 1,
    authorised: s.authorised,
    nominal,
    paid,
    shares,
    className: s.cls || 'Ordinary',
    numbers: [groupIN(from), groupIN(to)] as const,
    issued: paperDate(date),
    accent: /^#[\da-f]{6}$/i.test(accent) ? accent : '#1D1A2B',
  }
}

/** From the left and right edges of the page, in millimetres as all places here. */
const SIDE = 25
/**
 * 297 - 2 × 25 = 247 mm between the side margins.
 */
const WIDTH = 297 - 2 * SIDE
const MEDAL = 52

const area = (left: number, top: number, width: number, height: number, blocks: Block[]): Area => ({
  left: mm(left),
  top: mm(top),
  width: mm(width),
  height: mm(height),
  blocks,
})

/**
 * Takes plain words or ready runs; below is in millimetres, like the places.
 */
const text = (content: string | Run[], look: Partial<Look>, below = 0): Block => ({
  kind: 'text',
  runs: typeof content === 'string' ? [{ text: content }] : content,
  look,
  below: mm(below),
})

const caption = (content: string) => text(content, { size: 6.6, weight: 500, ink: SOFT, lead: 1.6 })

/** Letters so small that copying loses them. */
function microText({ legal, accent }: Facts): Area[] {
  // Each round has 23 letters besides the name, so a name of 20 letters gives 43 × 40 = 1,720,
  // enough to fill the band at this size.
  const words = `${legal.toUpperCase()} · SHARE CERTIFICATE · `.repeat(40)
  const look = { size: 3.2, lead: 1.2, align: 'justify' as const, ink: tintColour(accent, 0.28) }
  const band: Block = { kind: 'text', runs: [{ text: words }], look, most: 1 }
  // Two bands, as far from the top as from the bottom: the second starts at 210 - 16.6 - 2.2 =
  // 191.2 and ends 16.6 above the edge.
  return [16.6, 210 - 16.6 - 2.2].map(top => ({
    ...area(24.3, top, 297 - 2 * 24.3, 2.2, [band]),
    stands: 'middle' as const,
  }))
}

function masthead({ certNo, folio, company, legal, accent }: Facts): Area[] {
  const registration = company.reg ? `\u2002·\u2002Registration no. ${company.reg}` : ''
  const office = company.address ? `\nRegistered office: ${onOneLine(company.address)}` : ''
  // A name of more than 34 letters is set smaller, and the logo shrinks with it from 11 to 8 mm,
  // as both share an area 34 mm high with the lines on registration and office.
  const isLong = legal.length > 34
  const number = [
    caption('Certificate no.'),
    text(certNo, { family: 'garamond', size: 17, weight: 600, ink: accent, lead: 1.2 }, 0.6),
    caption(`Register folio ${folio}`),
  ]
  const name: Partial<Look> = {
    family: 'garamond',
    size: isLong ? 15 : 19,
    weight: 600,
    spread: 0.09,
    isUpper: true,
    ink: accent,
    align: 'center',
    lead: 1.2,
  }
  const logo: Block[] = company.logo
    ? [
        {
          kind: 'picture',
          source: company.logo,
          width: mm(70),
          height: mm(isLong ? 8 : 11),
          align: 'center',
          below: mm(2),
        },
      ]
    : []
  // Fixed wording: the amount isn't worked out from the shares.
  const stamp = text('Affix stamp\nof Tk 50 here', { size: 6.2, align: 'center', ink: SOFT })
  // Number, name and stamp side by side. The name has 42 mm free on both sides, 247 - 84 = 163 mm
  // wide, so it is centred on the page though the stamp box takes just 19 mm.
  return [
    area(SIDE, 21, 42, 26, number),
    area(SIDE + 42, 21, WIDTH - 84, 34, [
      ...logo,
      text(legal, name, 1),
      text(`Incorporated in Bangladesh under the Companies Act, 1994${registration}${office}`, {
        size: 7.2,
        ink: SOFT,
        align: 'center',
      }),
    ]),
    {
      ...area(SIDE + WIDTH - 19, 21, 19, 22, [stamp]),
      line: { ink: tintColour(accent, 0.5), thickness: 0.5 },
      stands: 'middle',
    },
  ]
}

function title({ authorised, nominal, className, accent }: Facts): Area[] {
  const rule = { width: mm(20), blocks: [{ kind: 'rule' as const, ink: accent, thickness: 0.7 }] }
  const words = text('SHARE CERTIFICATE', {
    family: 'garamond',
    size: 25,
    weight: 500,
    spread: 0.16,
    lead: 1.15,
  })
  // Without a nominal value this part is left out, which also avoids dividing by zero. Tk
  // 1,00,00,000 at Tk 10 makes 10,00,000 shares.
  const divided = nominal
    ? ` divided into ${groupIN(authorised / nominal)} ${className.toLowerCase()} shares of ${formatTk(nominal)} each`
    : ''
  // The empty first and last columns balance each other and keep the heading, with a rule on each
  // side, in the middle.
  return [
    area(SIDE, 56, WIDTH, 10, [
      {
        kind: 'columns',
        gap: mm(6),
        stands: 'middle',
        columns: [{ blocks: [] }, rule, { width: 'fit', blocks: [words] }, rule, { blocks: [] }],
      },
    ]),
    area(SIDE, 66.5, WIDTH, 4, [
      text(`Authorised capital ${formatTk(authorised)}${divided}`, {
        size: 7.6,
        ink: SOFT,
        align: 'center',
      }),
    ]),
  ]
}

function statement(facts: Facts): Area {
  const { holder, shares, className, nominal, paid, numbers, legal, accent } = facts
  const name = holder?.name ?? ''
  // The comma that may open the phrase is cut off, since the holder's name stands on a line of its
  // own here.
  const relation = holder ? relationPhrase(holder).replace(/^,/, '').trim() : ''
  const address = holder?.address ? `of ${onOneLine(holder.address)}` : ''
  // A part that exists brings its own comma and space, one that doesn't leaves nothing. With
  // neither, the sentence starts at "is the registered holder of".
  const before = [relation, address].map(part => part && `${part}, `).join('')
  const bundle = `${groupIN(shares)} (${numberInWords(shares)}) ${className.toLowerCase()} shares`
  // Starts with a space because it follows the bold run directly. Paid 5 on a nominal 10 reads "Tk
  // 5 paid up on each"; 10 or more reads "fully paid up".
  const after = [
    ` of ${formatTk(nominal)} each`,
    paid >= nominal ? 'fully paid up' : `${formatTk(paid)} paid up on each`,
    `numbered ${numbers.join(' to ')} (both inclusive)`,
    `in ${legal}`,
    'subject to the Memorandum and Articles of Association of the Company.',
  ].join(', ')
  // Three runs, so that the number and class of shares alone are bold.
  const runs = [
    { text: `${before}is the registered holder of ` },
    { text: bundle, look: { weight: 700 as const } },
    { text: after },
  ]
  const serif = { family: 'garamond' as const }
  const nameSize = name.length > 30 ? 25 : 32
  const nameLook = { ...serif, size: nameSize, weight: 600 as const, isItalic: true, ink: accent, lead: 1.2 }
  // The text shares 58 mm with the name above it. A name of more than 50 letters may need a second
  // line, so the text is then fitted into 27 mm instead of 37.
  const size = fittingSize(
    sumOf(runs, run => run.text.length),
    name.length > 50 ? 27 : 37,
  )
  return {
    ...area(SIDE, 73, STATEMENT_WIDTH, 58, [
      text('This is to certify that', { ...serif, size: 12.6, ink: SOFT }, 0.6),
      text(name, nameLook, 1.6),
      text(runs, { ...serif, size, lead: 1.42 }),
    ]),
    stands: 'middle',
  }
}

/**
 * 247 - 52 - 10 = 185 mm: the medal stands to the right, with 10 mm between.
 */
const STATEMENT_WIDTH = WIDTH - MEDAL - 10

/** 12.6 points, or as many as let a long text stand in a height. */
function fittingSize(letters: number, height: number) {
  // a letter is less than half as wide as it is high, and no line is quite full
  const roomForOne = (mm(STATEMENT_WIDTH) * mm(height)) / letters
  // A letter is taken as 0.45 of the size wide and 1.42 high, with 12% added for lines that aren't
  // full. So the size squared, times about 0.716, may not exceed the room for one letter. Below
  // the cap of 12.6, four times the letters halve the size.
  return Math.min(12.6, Math.sqrt(roomForOne / (0.45 * 1.42 * 1.12)))
}

/**
 * Must run from the largest down, as the first entry that the shares reach is taken. More digits
 * get smaller type, to stay inside the rings.
 */
const MEDAL_FIGURES = [
  { from: 10_000_000, size: 15 },
  { from: 1_000_000, size: 17 },
  { from: 100_000, size: 19.5 },
  { from: 0, size: 22 },
]

/**
 * The pattern depends on the legal name alone, so a company's certificates share one medal;
 * without a name a fixed word stands in.
 */
function medal({ legal, shares, className, accent }: Facts): Area[] {
  const { inner, outer, edge } = rosettePaths(nameHash(legal || 'company'))
  // Measured in the drawing's own units, 60 to the medal's 52 mm. The centre is at 30, 30, so the
  // widest ring, at 28.6, stays just inside.
  const lines = [
    { outline: inner, thickness: 0.07 },
    { outline: outer, thickness: 0.06 },
    { outline: edge, thickness: 0.08 },
    { outline: circle(16.2) + circle(28.6), thickness: 0.12 },
    { outline: circle(15.2), thickness: 0.06 },
  ]
  const left = SIDE + WIDTH - MEDAL
  const size = MEDAL_FIGURES.find(({ from }) => shares >= from)?.size ?? 22
  const figure: Partial<Look> = {
    family: 'garamond',
    weight: 600,
    align: 'center',
    ink: accent,
    lead: 1.15,
    spread: -0.02,
  }
  // Two areas in the same place: the rosette, and the figure centred over it.
  return [
    area(left, 76, MEDAL, MEDAL, [
      {
        kind: 'drawing',
        width: mm(MEDAL),
        height: mm(MEDAL),
        scale: mm(MEDAL / 60),
        shapes: lines.map(line => ({ ...line, ink: accent, at: [[30, 30]] })),
      },
    ]),
    {
      ...area(left, 76, MEDAL, MEDAL, [
        text(groupIN(shares), { ...figure, size }),
        text(`${className} shares`, { size: 5, weight: 500, align: 'center', spread: 0.14, isUpper: true }),
      ]),
      stands: 'middle',
    },
  ]
}

/**
 * The keys are printed as captions, and their order here is the order of the columns.
 */
function rail({ numbers, className, nominal, paid, issued, accent }: Facts): Area {
  const cells = {
    'Distinctive numbers': numbers.join(' to '),
    Class: className,
    'Nominal value per share': formatTk(nominal),
    'Paid up per share': formatTk(paid),
    'Date of issue': issued,
  }
  return area(SIDE, 134, WIDTH, 14, [
    { kind: 'rule', ink: accent, thickness: 0.7, below: mm(1.8) },
    {
      kind: 'columns',
      gap: mm(4),
      columns: Object.entries(cells).map(([label, value]) => ({
        blocks: [caption(label), text(value, { family: 'garamond', size: 11.5, weight: 600, lead: 1.25 })],
      })),
      below: mm(1.8),
    },
    { kind: 'rule', ink: tintColour(accent, 0.65), thickness: 0.5 },
  ])
}

const LEGAL_TEXT =
  'Given under the authority of the Board of Directors. This certificate is prima facie evidence of the title of the holder to the shares specified in it (Companies Act, 1994, section 31).\nNo transfer of any of these shares will be registered unless this certificate is lodged with the instrument of transfer.'

function foot({ view, seal, signers }: CertificateInput, facts: Facts): Area[] {
  // Room for at least two signers, so one alone gets 152 mm as well. Three would want 228 but get
  // 247 - 35 = 212, which ends 10 mm short of the seal.
  const width = Math.min(WIDTH - 35, 76 * Math.max(2, signers.length))
  return [
    ...(signers.length
      ? [
          {
            ...area(SIDE, 150, width, 29, [linesToSign(signers.map(named), mm(17))]),
            stands: 'bottom' as const,
          },
        ]
      : []),
    ...sealPlace(view, seal, facts),
    area(SIDE, 181.5, WIDTH, 8, [text(LEGAL_TEXT, { size: 6.2, ink: SOFT, align: 'center' })]),
  ]
}

/** The seal, or a ring for a company that stamps its own on the paper. */
function sealPlace({ b, s }: BookView, isAsked: boolean, { accent }: Facts): Area[] {
  const place = area(SIDE + WIDTH - 25, 152, 25, 25, [])
  // Once there is a picture, isAsked decides between it and nothing; the ring is for companies
  // without one.
  if (b.seal)
    return isAsked
      ? [{ ...place, blocks: [{ kind: 'picture', source: b.seal, width: mm(25), height: mm(25) }] }]
      : []
  // The ring follows the company's setting and not isAsked. Its radius of 12.5 is half the side of
  // 25, which turns the box into a circle.
  if (!s.seal) return []
  return [
    {
      ...place,
      line: { ink: tintColour(accent, 0.5), thickness: 0.5 },
      radius: mm(12.5),
      stands: 'middle',
      blocks: [text('Common seal', { size: 6.2, align: 'center', ink: SOFT })],
    },
  ]
}
