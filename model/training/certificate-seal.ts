/*
 * Builds the round gold seal from three kinds of areas: one drawing with the metal, lines and
 * stars, a small turned area for each letter of the ring, and the company's mark or initial in the
 * middle. aroundRing first shares out the circle among the letters, and both the stars and the
 * letters are then placed by those parts. The drawing counts from its own corner, with its middle
 * at 120, 120, while the areas count on the page from SEAL.
 */
import { dayOfMoment } from '../dates'
import { sumOf } from '../numbers'
import type { Area, Gradient, Shape } from '../papers/paper'
import { lettersOf } from '../papers/words'
import type { Certificate } from './certificate'
import { BRONZE, drawing, INK, place, say, UNIT } from './certificate-marks'

/** Its middle. */
export const SEAL = { x: 930, y: 246 }
/**
 * Part 0 is at the top and parts grow clockwise, as y points down: 0.25 is at the right, 0.5 at
 * the bottom.
 */
const turn = (part: number) => part * 2 * Math.PI - Math.PI / 2
const point = (radius: number, angle: number) =>
  `${(120 + radius * Math.cos(angle)).toFixed(1)} ${(120 + radius * Math.sin(angle)).toFixed(1)}`
/**
 * Two half circles, because an arc that ends where it starts draws nothing.
 */
const disc = (radius: number, y = 120) =>
  `M${120 - radius} ${y}a${radius} ${radius} 0 1 0 ${2 * radius} 0a${radius} ${radius} 0 1 0 ${-2 * radius} 0Z`

const SHINE: Gradient = {
  ...{ from: [4, 4], to: [236, 236] },
  stops: [
    [0, BRONZE],
    [0.22, '#C9A65E'],
    [0.42, '#F6EAC4'],
    [0.58, '#D9BC78'],
    [0.8, '#A07A36'],
    [1, '#6E5220'],
  ],
}
/** Lit from the other side, so that the disc stands out from its edge. */
const COUNTER_SHINE: Gradient = {
  ...{ from: [223, 17], to: [17, 223] },
  stops: [
    [0, '#8A6A2F'],
    [0.45, '#EBD49C'],
    [1, BRONZE],
  ],
}
const GLOSS: Gradient = {
  ...{ from: [89, 79], to: [161, 79], isRound: true },
  stops: [
    [0, '#FFFFFF', 0.55],
    [1, '#FFFFFF', 0],
  ],
}
/**
 * Its middle is 6 lower than the seal's, so more of it shows below. It begins to fade at 0.86 *
 * 124, about 107 from there, and is gone at 124.
 */
const SHADOW: Gradient = {
  ...{ from: [120, 126], to: [120, 250], isRound: true },
  stops: [
    [0.86, BRONZE, 0.4],
    [1, BRONZE, 0],
  ],
}

/** Gold with scalloped edges; the company's name runs around its mark. */
export function seal({ company, mark, issuedAt }: Certificate): Area[] {
  // Radii of 108 and 116 take turns, which makes 72 teeth. The number of points must stay even, or
  // two equal radii would meet at the top.
  const edge = Array.from({ length: 144 }, (_point, at) => point(at % 2 ? 108 : 116, turn(at / 144)))
  const ticks = Array.from(
    { length: 180 },
    (_tick, at) => `M${point(66, turn(at / 180))}L${point(48, turn(at / 180))}`,
  )
  // The text closes with a star and a space, so the end of the ring is set off from the company's
  // name where they meet at the top.
  const ring = aroundRing(
    `${company.toUpperCase()} ${STAR} CERTIFIED ACHIEVEMENT ${STAR} ${dayOfMoment(issuedAt).slice(0, 4)} ${STAR} `,
  )
  // Listed from the back to the front: the gloss lies over the disc it lights, and the dark middle
  // comes after the metal.
  const shapes: Shape[] = [
    { outline: disc(124, 126), ink: SHADOW },
    { outline: `M${edge.join('L')}Z`, ink: SHINE },
    { outline: disc(103), ink: COUNTER_SHINE },
    { outline: disc(103), ink: GLOSS },
    { outline: disc(99), ink: '#A98B4B', thickness: 0.8 },
    { outline: disc(70), ink: '#A98B4B', thickness: 0.8 },
    { outline: ticks.join(''), ink: '#C0A264', thickness: 0.5 },
    ...ring.flatMap(({ letter, part }) => (letter === STAR ? { outline: star(part), ink: RING_INK } : [])),
    { outline: disc(44), ink: INK },
    { outline: disc(44), ink: COUNTER_SHINE, thickness: 2 },
    { outline: disc(39), ink: '#8A744F', thickness: 0.7 },
  ]
  // The initial stands in for a missing mark, and C for a company without a letter to take.
  const [initial = 'C'] = lettersOf(company.trim().toUpperCase())
  return [
    place(SEAL.x - 120, SEAL.y - 120, 240, 240, [drawing(240, 240, shapes)]),
    ...ring.flatMap(one => (one.letter === STAR || one.letter === ' ' ? [] : ringLetter(one, ring.length))),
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

const RING = 84
const RING_INK = '#4E3812'
const STAR = '✦'
/** What some letters take beside the others. */
const ROOM: Record<string, number> = { I: 0.65, ' ': 0.65, M: 1.2, W: 1.3 }

/** Where on the circle the middle of each letter is, as a part of the way around. */
function aroundRing(text: string) {
  const letters = lettersOf(text)
  const roomOf = (letter: string) => ROOM[letter] ?? 1
  const all = sumOf(letters, roomOf)
  let before = 0
  return letters.map(letter => {
    const part = (before + roomOf(letter) / 2) / all
    before += roomOf(letter)
    return { letter, part }
  })
}

/** Turned to where it is on the circle. */
function ringLetter({ letter, part }: { letter: string; part: number }, length: number): Area {
  const [x, y] = [SEAL.x + RING * Math.cos(turn(part)), SEAL.y + RING * Math.sin(turn(part))]
  // Up to 44 letters, spaces and stars included, get the full 10.5, as 462 / 44 is just that; 66
  // of them get 7, so a long name still fits around.
  const look = { size: Math.min(10.5, 462 / Math.max(44, length)), weight: 700, ink: RING_INK } as const
  return place(x - 8, y - 8, 16, 16, [say(letter, { ...look, align: 'center' })], {
    ...{ stands: 'middle', turned: part * 360 },
  })
}

function star(part: number) {
  const [x, y] = [120 + RING * Math.cos(turn(part)), 120 + RING * Math.sin(turn(part))]
  const tips = Array.from({ length: 8 }, (_tip, at) => {
    // Long and short reaches take turns to make four tips. Adding the star's own part turns it
    // with the ring, so its first tip points outwards.
    const [reach, angle] = [at % 2 ? 1.5 : 4.6, turn(part + at / 8)]
    return `${(x + reach * Math.cos(angle)).toFixed(1)} ${(y + reach * Math.sin(angle)).toFixed(1)}`
  })
  return `M${tips.join('L')}Z`
}
