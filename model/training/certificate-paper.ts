/*
 * Lays out a whole certificate as areas at fixed places on one wide page without margins.
 * certificatePaper puts down the background, frames, heading and main text itself, and takes the
 * seal, lessons, signature, facts, check code and withdrawn stamp from helpers. Helpers for parts
 * that may be missing return a list of areas, empty where there is nothing to show, so that they
 * can be spread into the page. Places are in page units; lengths that bypass place, say and
 * drawing are multiplied by UNIT on the spot.
 */
import { sumOf } from '../numbers'
import type { Area, Block, Paper } from '../papers/paper'
import { type Certificate, certDate, certDuration, certNumber } from './certificate'
import {
  atMost,
  BRONZE,
  drawing,
  FAINT,
  HEIGHT,
  INK,
  MUTED,
  PAPER,
  place,
  say,
  TEXT,
  UNIT,
  WIDTH,
} from './certificate-marks'
import { ornament } from './certificate-ornament'
import { seal } from './certificate-seal'

/** A certificate on one page that lies across: the same on the screen, in its PDF and on paper. */
export function certificatePaper(certificate: Certificate): Paper {
  const { name, course, kind, company, logo, id, statement, revoked, url } = certificate
  // An empty name, course or number gets a placeholder text, so a preview is filled in like a real
  // one. The only block outside the areas is a thin line in the paper's own colour, which doesn't
  // show; what is seen stands in the areas.
  return {
    title: `${course}: ${name}`,
    isWide: true,
    margins: { left: 0, right: 0, top: 0, bottom: 0 },
    look: { family: 'sans', size: 13 * UNIT, weight: 400, ink: TEXT, lead: 1.25 },
    blocks: [{ kind: 'rule', ink: PAPER, thickness: 0.1 }],
    areas: [
      place(0, 0, WIDTH, HEIGHT, [ornament(id)], { fill: PAPER }),
      frame(26.5, 0.8, '#D4D0DB'),
      frame(31.5, 0.8, '#EAE8ED'),
      place(84, 66, 320, 42, [
        logo
          ? { kind: 'picture', source: logo, width: 220 * UNIT, height: 36 * UNIT, align: 'left' }
          : say(company, { size: 20, weight: 700, ink: INK }),
      ]),
      place(680, 78, 359, 20, [
        say(`Certificate no. ${id ? certNumber(id) : 'given when they pass'}`, {
          ...{ size: 11.5, ink: MUTED, align: 'right' },
        }),
      ]),
      place(84, 152, 660, 480, [
        say(kind === 'evaluation' ? 'Certificate of Achievement' : 'Certificate of Completion', {
          ...{ family: 'garamond', isItalic: true, size: 29, ink: INK },
        }),
        { ...say('This certifies that', { size: 13, ink: MUTED }), above: 14 * UNIT },
        {
          ...say(name || 'Their name', { family: 'garamond', size: 92, lead: 1.1 }, { least: 48 * UNIT }),
          above: 2 * UNIT,
        },
        goldRule(132),
        { ...say('has successfully completed', { size: 13, ink: MUTED }), above: 20 * UNIT },
        {
          ...say(
            course || 'Course title',
            { size: 38, weight: 600, ink: INK, lead: 1.12 },
            { least: 30 * UNIT, ...atMost(2) },
          ),
          above: 6 * UNIT,
        },
        ...(statement
          ? [{ ...say(statement, { size: 15, ink: MUTED, lead: 1.5 }, atMost(2)), above: 10 * UNIT }]
          : []),
      ]),
      ...seal(certificate).map(area => ({ ...area, part: 'cert-seal' })),
      ...lessonList(certificate.lessons),
      ...signing(certificate),
      facts(certificate),
      ...(url ? checking(url) : []),
      ...(revoked ? withdrawn() : []),
    ],
  }
}

/**
 * The same distance from all four sides: an edge of 26.5 gives a box 1070 wide and 741 high.
 */
const frame = (edge: number, thickness: number, ink: string) =>
  place(edge, edge, WIDTH - 2 * edge, HEIGHT - 2 * edge, [], { line: { ink, thickness: thickness * UNIT } })

/**
 * A filled bar 2 high rather than a stroke. Its gradient is counted in the same units as the
 * outline, so the bright stop falls in the middle at any width.
 */
const goldRule = (width: number): Block => ({
  ...drawing(width, 2, [
    {
      outline: `M0 0H${width}V2H0Z`,
      ink: {
        ...{ from: [0, 0], to: [width, 0] },
        stops: [
          [0, '#B8924A'],
          [0.5, '#E3C98C'],
          [1, '#B8924A'],
        ],
      },
    },
  ]),
  above: 14 * UNIT,
})

function lessonList(lessons: string[]): Area[] {
  if (!lessons.length) return []
  // At most seven lessons are listed, which bounds the height of the list. The runs written here
  // replace the single one from say, to set a number before the title.
  const lines = lessons.slice(0, 7).map((title, at) => ({
    ...say(title, { size: 12.5 }, atMost(1)),
    runs: [
      {
        text: String(at + 1),
        look: { ink: BRONZE, weight: 600 as const, hasEvenFigures: true },
        gap: 8 * UNIT,
      },
      { text: title },
    ],
    above: (at ? 7 : 10) * UNIT,
  }))
  return [
    place(836, 404, 204, 240, [
      say('What the course covered', { size: 11.5, weight: 600, ink: FAINT }),
      { ...drawing(204, 1, [{ outline: 'M0 0H204', ink: '#DEDBE3', thickness: 1 }]), above: 4 * UNIT },
      ...lines,
    ]),
  ]
}

function signing({ signer, company }: Certificate): Area[] {
  const { name = company, title = '', sig = '', typed = '' } = signer ?? {}
  // Without a signer the company's name stands over the word Issuer. With one, an empty title is
  // filtered out, so the line is the company alone, with no comma before it.
  const about = signer ? [title, company].filter(Boolean).join(', ') : 'Issuer'
  // A picture goes before a typed name; with neither, the space over the line stays blank.
  const signed: Block[] = sig
    ? [{ kind: 'picture', source: sig, width: 250 * UNIT, height: 64 * UNIT, align: 'left' }]
    : typed
      ? [
          say(
            typed,
            { family: 'garamond', isItalic: true, size: 46, ink: '#1B1340' },
            { least: 28 * UNIT, ...atMost(1) },
          ),
        ]
      : []
  // A typed name is tilted by 3 degrees, a picture is not. The box ends at 592 + 68 = 660, so what
  // stands at its bottom sits just above the line at 664.
  return [
    place(84, 592, 260, 68, signed, { stands: 'bottom', ...(!sig && { turned: -3 }) }),
    place(84, 664, 260, 2, [drawing(260, 1, [{ outline: 'M0 0H260', ink: '#A9A7AC', thickness: 1 }])]),
    place(84, 674, 290, 44, [
      say(name, { size: 13, weight: 600 }, atMost(1)),
      say(about, { size: 12, ink: MUTED }, atMost(1)),
    ]),
  ]
}

const FACTS_WIDTH = 397
const BETWEEN = 34

function facts({ issuedAt, role, score, minutes }: Certificate): Area {
  // Facts with an empty text drop out. The score is compared with null, so a score of 0 still
  // shows as 0%.
  const all = [
    ['Issued', certDate(issuedAt)],
    ['Role', role],
    ['Score', score === null ? '' : `${score}%`],
    ['Time', certDuration(minutes)],
  ].filter(([, value]) => value) as [string, string][]
  // a letter is some 8 wide; the time goes where there is no room for all
  const needed = sumOf(all, ([, value]) => Math.min(190, 8 * value.length) + BETWEEN) - BETWEEN
  // For texts of 12, 21, 3 and 6 letters the need is 96 + 168 + 24 + 48 and three gaps of 34, so
  // 438. That is more than 397, so the time is left out and 356 remains.
  const shown = needed > FACTS_WIDTH ? all.filter(([label]) => label !== 'Time') : all
  return place(383, 686, FACTS_WIDTH, 46, [
    {
      ...{ kind: 'columns', gap: BETWEEN * UNIT },
      columns: shown.map(([label, value]) => ({
        ...{ width: 'fit', most: 190 * UNIT },
        blocks: [say(label, { size: 11.5, ink: FAINT }), say(value, { size: 14, weight: 600 }, atMost(1))],
      })),
    },
  ])
}

/**
 * The printed address loses its scheme to be shorter, while the code holds the full one.
 */
const checking = (url: string): Area[] => [
  place(700, 690, 262, 40, [
    say('Scan or visit to verify', { size: 11, ink: FAINT, align: 'right' }),
    say(url.replace(/^https?:\/\//, ''), { size: 11, weight: 600, ink: MUTED, align: 'right' }, { most: 2 }),
  ]),
  place(974, 664, 68, 68, [{ kind: 'code', text: url, size: 66 * UNIT }]),
]

/**
 * The border and the word are placed separately, so both take their middle, size and tilt from
 * here; otherwise they would drift apart.
 */
const STAMP = { x: 561, y: 397, width: 460, height: 90, turned: -14, ink: '#B42318' }

function withdrawn(): Area[] {
  const { x, y, width, height, turned, ink } = STAMP
  const angle = (turned / 180) * Math.PI
  // In order around the rectangle; any other order would make the outline cross itself.
  const corners = [
    [-1, -1],
    [1, -1],
    [1, 1],
    [-1, 1],
  ].map(([across = 0, down = 0]) => {
    const [right, low] = [(across * width) / 2, (down * height) / 2]
    // Turns a corner about the stamp's middle. The first one is 230 to the left and 45 up; at -14
    // degrees it lands at 326.9 409.0. As y grows downwards, a negative angle lifts the right end.
    return `${(x + right * Math.cos(angle) - low * Math.sin(angle)).toFixed(1)} ${(y + right * Math.sin(angle) + low * Math.cos(angle)).toFixed(1)}`
  })
  const look = { size: 44, weight: 700, ink, align: 'center', spread: 0.1 } as const
  return [
    place(0, 0, WIDTH, HEIGHT, [
      drawing(WIDTH, HEIGHT, [{ outline: `M${corners.join('L')}Z`, ink, thickness: 3 }]),
    ]),
    place(x - width / 2, y - height / 2, width, height, [say('WITHDRAWN', look)], {
      ...{ turned, stands: 'middle' },
    }),
  ]
}
