import { dayOfMoment } from '../dates'
import type { Look } from '../papers/look'
import { A4, type Area, type Block, type Paper, type Shape } from '../papers/paper'
import { type Certificate, certificateDate, certificateNumber, courseTime } from './certificate'

/** Lengths and places on it are counted on a page that is 1123 wide and 794 high. */
const UNIT = A4.height / 1123
const [WIDTH, HEIGHT] = [1123, 794]

const PAPER = '#FCFBF8'
const INK = '#1E0A4C'
const TEXT = '#17151C'
const MUTED = '#5E5A66'
const FAINT = '#8D8995'
const GOLD = '#B8924A'

/** A certificate on one page that lies across: the same on the screen, in its PDF and on paper. */
export function certificatePaper(certificate: Certificate): Paper {
  const { name, course, kind, company, logo, id, statement, revoked, url } = certificate
  const nameSize = fitted(name, 660, { start: 84, least: 46, letter: 0.46 })
  const courseSize = fitted(course, 660, { start: 36, least: 28, letter: 0.54 })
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
        say(`Certificate no. ${id ? certificateNumber(id) : 'given when they pass'}`, {
          ...{ size: 11.5, ink: MUTED, align: 'right' },
        }),
      ]),
      place(84, 152, 660, 480, [
        say(kind === 'evaluation' ? 'Certificate of Achievement' : 'Certificate of Completion', {
          ...{ family: 'garamond', isItalic: true, size: 29, ink: INK },
        }),
        { ...say('This certifies that', { size: 13, ink: MUTED }), above: 14 * UNIT },
        { ...say(name || 'Their name', { family: 'garamond', size: nameSize, lead: 1.1 }), above: 4 * UNIT },
        ruleLeft(132),
        { ...say('has successfully completed', { size: 13, ink: MUTED }), above: 20 * UNIT },
        {
          ...say(course || 'Course title', { size: courseSize, weight: 600, ink: INK, lead: 1.12 }, 2),
          above: 6 * UNIT,
        },
        ...(statement
          ? [{ ...say(statement, { size: 15, ink: MUTED, lead: 1.5 }, 2), above: 10 * UNIT }]
          : []),
      ]),
      ...seal(certificate).map(area => ({ ...area, part: 'cert-seal' })),
      ...lessonList(certificate.lessons),
      ...signing(certificate),
      ...facts(certificate),
      ...(url ? checking(url) : []),
      ...(revoked
        ? [
            place(
              331,
              352,
              460,
              90,
              [say('WITHDRAWN', { size: 44, weight: 700, ink: '#B42318', align: 'center', spread: 0.1 })],
              {
                ...{ turned: -14, stands: 'middle' },
              },
            ),
          ]
        : []),
    ],
  }
}

const place = (
  left: number,
  top: number,
  width: number,
  height: number,
  blocks: Block[],
  more: Partial<Area> = {},
): Area => ({
  ...{ left: left * UNIT, top: top * UNIT, width: width * UNIT, height: height * UNIT },
  blocks,
  ...more,
})

const say = (text: string, { size = 13, ...look }: Partial<Look>, most?: number): Block => ({
  kind: 'text',
  runs: [{ text }],
  look: { ...look, size: size * UNIT },
  ...(most && { most }),
})

const frame = (edge: number, thickness: number, ink: string) =>
  place(edge, edge, WIDTH - 2 * edge, HEIGHT - 2 * edge, [], { line: { ink, thickness: thickness * UNIT } })

const drawing = (width: number, height: number, shapes: Shape[]): Block => ({
  ...{ kind: 'drawing', width: width * UNIT, height: height * UNIT, scale: UNIT },
  shapes,
})

const ruleLeft = (width: number): Block => ({
  ...drawing(width, 2, [{ outline: `M0 1H${width}`, ink: GOLD, thickness: 2 }]),
  above: 14 * UNIT,
})

/** A longer line is set smaller; what is still too long wraps. */
const fitted = (
  text: string,
  width: number,
  { start, least, letter }: Record<'start' | 'least' | 'letter', number>,
) => Math.max(least, Math.min(start, Math.floor(width / (letter * Math.max(1, text.length)))))

function lessonList(lessons: string[]): Area[] {
  if (!lessons.length) return []
  const lines = lessons.slice(0, 7).map((title, at) => ({
    ...say(`${at + 1}  ${title}`, { size: 12.5 }, 1),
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
  const about = signer ? [title, company].filter(Boolean).join(', ') : 'Issuer'
  const signed: Block[] = sig
    ? [{ kind: 'picture', source: sig, width: 250 * UNIT, height: 64 * UNIT, align: 'left' }]
    : typed
      ? [
          say(typed, {
            family: 'garamond',
            isItalic: true,
            size: fitted(typed, 250, { start: 42, least: 24, letter: 0.42 }),
            ink: '#1B1340',
          }),
        ]
      : []
  return [
    place(84, 592, 260, 68, signed, { stands: 'bottom' }),
    place(84, 664, 260, 2, [drawing(260, 1, [{ outline: 'M0 0H260', ink: '#A9A7AC', thickness: 1 }])]),
    place(84, 674, 290, 44, [
      say(name, { size: 13, weight: 600 }, 1),
      say(about, { size: 12, ink: MUTED }, 1),
    ]),
  ]
}

function facts({ issuedAt, role, score, minutes }: Certificate): Area[] {
  const time = courseTime(minutes)
  const all = [
    ['Issued', certificateDate(issuedAt)],
    ['Role', role],
    ['Score', score === null ? '' : `${score}%`],
    ['Time', time],
  ].filter(([, value]) => value) as [string, string][]
  // the time goes first where there is no room for all
  const shown = all.length > 3 && role.length > 18 ? all.filter(([label]) => label !== 'Time') : all
  let left = 390
  return shown.map(([label, value]) => {
    const width = Math.min(190, value.length * 8.4 + 8)
    const area = place(left, 686, width + 6, 46, [
      say(label, { size: 11.5, ink: FAINT }),
      say(value, { size: 14, weight: 600 }, 1),
    ])
    left += width + 26
    return area
  })
}

const checking = (url: string): Area[] => [
  place(700, 690, 262, 40, [
    say('Scan or visit to verify', { size: 11, ink: FAINT, align: 'right' }),
    say(url.replace(/^https?:\/\//, ''), { size: 11, weight: 600, ink: MUTED, align: 'right' }, 2),
  ]),
  place(974, 664, 68, 68, [{ kind: 'code', text: url, size: 66 * UNIT }]),
]

const SEAL = { x: 930, y: 246 }
const turn = (part: number) => part * 2 * Math.PI - Math.PI / 2
const point = (radius: number, angle: number) =>
  `${(120 + radius * Math.cos(angle)).toFixed(1)} ${(120 + radius * Math.sin(angle)).toFixed(1)}`
const disc = (radius: number) =>
  `M${120 - radius} 120a${radius} ${radius} 0 1 0 ${2 * radius} 0a${radius} ${radius} 0 1 0 ${-2 * radius} 0Z`

/** Gold with scalloped edges; the company's name runs around its mark. */
function seal({ company, mark, issuedAt }: Certificate): Area[] {
  const edge = Array.from({ length: 144 }, (_point, at) => point(at % 2 ? 108 : 116, turn(at / 144)))
  const ticks = Array.from(
    { length: 180 },
    (_tick, at) => `M${point(66, turn(at / 180))}L${point(48, turn(at / 180))}`,
  )
  const shapes: Shape[] = [
    { outline: `M${edge.join('L')}Z`, ink: '#C9A65E' },
    { outline: disc(103), ink: '#E9D39B' },
    { outline: disc(99), ink: '#A98B4B', thickness: 0.8 },
    { outline: disc(70), ink: '#A98B4B', thickness: 0.8 },
    { outline: ticks.join(''), ink: '#CDB37A', thickness: 0.5 },
    { outline: disc(44), ink: INK },
    { outline: disc(39), ink: '#8A744F', thickness: 0.7 },
  ]
  const initial = company.trim().slice(0, 1).toUpperCase() || 'C'
  return [
    place(SEAL.x - 120, SEAL.y - 120, 240, 240, [drawing(240, 240, shapes)]),
    ...ringText(`${company.toUpperCase()} · CERTIFIED ACHIEVEMENT · ${dayOfMoment(issuedAt).slice(0, 4)} · `),
    place(
      SEAL.x - 30,
      SEAL.y - 32,
      60,
      64,
      [
        mark
          ? { kind: 'picture', source: mark, width: 52 * UNIT, height: 52 * UNIT, align: 'center' }
          : say(initial, { family: 'garamond', size: 54, ink: '#E3C98C', align: 'center', lead: 1 }),
      ],
      { stands: 'middle' },
    ),
  ]
}

/** Each letter stands by itself, turned to where it is on the circle. */
function ringText(text: string): Area[] {
  const letters = [...text]
  const size = Math.min(11, 480 / Math.max(44, letters.length))
  return letters.flatMap((letter, at) => {
    if (letter === ' ') return []
    const part = at / letters.length
    const [x, y] = [SEAL.x + 84 * Math.cos(turn(part)), SEAL.y + 84 * Math.sin(turn(part))]
    return place(
      x - 8,
      y - 8,
      16,
      16,
      [say(letter, { size, weight: 700, ink: '#4E3812', align: 'center' })],
      {
        ...{ stands: 'middle', turned: part * 360 },
      },
    )
  })
}

/** Fine lines that no two certificates have alike. */
function ornament(id: string): Block {
  const phase = seedOf(id || 'PREVIEW0') * 2 * Math.PI
  const rosette = Array.from({ length: 20 }, (_curve, k) => {
    const points = Array.from({ length: 361 }, (_point, at) => {
      const angle = (at / 360) * 2 * Math.PI
      const radius =
        140 +
        6.2 * k +
        (22 + 0.9 * k) * Math.sin(13 * angle + phase) +
        6 * Math.sin(7 * angle + 0.4 * k + phase)
      return [SEAL.x + radius * Math.cos(angle), SEAL.y + radius * Math.sin(angle)] as const
    })
    return { outline: lineWithin(points), ink: tintOf(0.14 - 0.006 * k), thickness: 0.5 }
  })
  const waves = Array.from({ length: 30 }, (_line, k) => {
    const points = Array.from({ length: 108 }, (_point, at) => {
      const x = 28 + at * 10
      return [
        x,
        528 + 7.6 * k + 16 * Math.sin(x / 70 + 0.23 * k + phase) + 7 * Math.sin(x / 23 - 0.5 * k),
      ] as const
    })
    return { outline: lineWithin(points), ink: tintOf(0.07), thickness: 0.45 }
  })
  return drawing(WIDTH, HEIGHT, [...rosette, ...waves])
}

/** Broken off where it leaves the frame. */
function lineWithin(points: (readonly [x: number, y: number])[]) {
  let isOut = true
  return points
    .map(([x, y]) => {
      const wasOut = isOut
      isOut = x < 28 || x > 1095 || y < 28 || y > 766
      return isOut ? '' : `${wasOut ? 'M' : 'L'}${x.toFixed(1)} ${y.toFixed(1)}`
    })
    .join('')
}

/** The ink as thin as this, on the paper. */
function tintOf(share: number) {
  const [ink, paper] = [INK, PAPER].map(colour =>
    [1, 3, 5].map(at => Number.parseInt(colour.slice(at, at + 2), 16)),
  )
  return `#${[0, 1, 2]
    .map(at => Math.round((ink?.[at] ?? 0) * share + (paper?.[at] ?? 0) * (1 - share)))
    .map(part => part.toString(16).padStart(2, '0'))
    .join('')}`
}

/** From 0 to 1, the same for the same number. */
function seedOf(text: string) {
  let hash = 2_166_136_261
  for (const letter of text) hash = Math.imul(hash ^ letter.charCodeAt(0), 16_777_619) >>> 0
  return (hash % 1000) / 1000
}
