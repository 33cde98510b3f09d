/*
 * Draws the ornaments of share certificates as SVG path data, with nothing random: the same seed
 * or ink gives the same paths. The medal and the corner rosettes are sine waves bent round a
 * circle about 0, while the border is made of straight waves cut into tiles. Both are sampled into
 * points, which `lineThrough` turns into text. `certificateBorder` pairs the outline of a tile or
 * a corner with the places where it stands, so one path serves a whole band.
 */
import type { Shape } from '../papers/paper'

/** The same medal on all certificates of a company: FNV-1a over the letters of its name. */
export function nameHash(name: string) {
  let hash = 2166136261
  // `Math.imul` keeps the low 32 bits exactly, where a plain product could pass 2^53 and be
  // rounded. The final `>>> 0` makes the result unsigned, so `seed % 6` can't go negative.
  for (const letter of name) hash = Math.imul(hash ^ (letter.codePointAt(0) as number), 16777619)
  return hash >>> 0
}

/** Three rings of woven lines around 0, the widest 28 across; how often they turn depends on the seed. */
export function rosettePaths(seed: number) {
  // From 9 to 14. A seed of 100 gives 9 + 4 = 13 lobes here, 26 in the outer ring, 52 on the edge,
  // and no turn.
  const lobes = 9 + (seed % 6)
  const outerLobes = 2 * lobes + 2 * ((seed >> 4) % 3)
  const turn = (((seed >> 8) % 360) * Math.PI) / 180
  return {
    inner: ring({ radius: 19.2, depth: 2.6, lobes, curves: 14, steps: 420, ripple: 0.35, turn }),
    outer: ring({ radius: 24.6, depth: 1.5, lobes: outerLobes, curves: 10, steps: 480, turn }),
    edge: ring({ radius: 27.4, depth: 0.55, lobes: 2 * outerLobes, curves: 1, steps: 900, turn }),
  }
}

interface Ring {
  radius: number
  depth: number
  lobes: number
  curves: number
  steps: number
  ripple?: number
  turn: number
}

const ring = ({ radius, depth, lobes, curves, steps, ripple = 0, turn }: Ring) =>
  countTo(curves)
    .map(curve => {
      const phase = (2 * Math.PI * curve) / curves
      // One point more than there are steps, so the last falls on the first. `lobes` has to be
      // whole, or the wave would end at another height and `Z` would draw a jump.
      const points = countTo(steps + 1).map((step): Point => {
        const angle = (2 * Math.PI * step) / steps
        const reach =
          radius + depth * Math.sin(lobes * angle + phase) + ripple * Math.sin(3 * lobes * angle - phase)
        return [reach * Math.cos(angle + turn), reach * Math.sin(angle + turn)]
      })
      return `${lineThrough(points)}Z`
    })
    .join('')

/** Around a page that lies across, in millimetres. */
export function certificateBorder(ink: string): Shape[] {
  const [across, down] = [PAGE.width - 2 * (MARGIN + BAND), PAGE.height - 2 * (MARGIN + BAND)]
  const inner = MARGIN + BAND
  const [right, bottom] = [PAGE.width - inner, PAGE.height - inner]
  // Tiles are stretched to fill the space between the corners exactly: 267.6 / 36 is about 7.43
  // wide, 180.6 / 24 = 7.525 high.
  const [wide, high] = [across / TILES_ACROSS, down / TILES_DOWN]
  const rows = countTo(TILES_ACROSS).flatMap((tile): Point[] => [
    [inner + tile * wide, MARGIN],
    [inner + tile * wide, bottom],
  ])
  const columns = countTo(TILES_DOWN).flatMap((tile): Point[] => [
    [MARGIN, inner + tile * high],
    [right, inner + tile * high],
  ])
  const frame = (edge: number, thickness: number) => ({
    outline: box(edge, edge, PAGE.width - 2 * edge, PAGE.height - 2 * edge),
    ink,
    thickness,
  })
  const half = BAND / 2
  const corners = [MARGIN + half, PAGE.width - MARGIN - half].flatMap(x =>
    [MARGIN + half, PAGE.height - MARGIN - half].map((y): Point => [x, y]),
  )
  const square = box(-half, -half, BAND, BAND)
  return [
    ...waves(wide, BAND, false).map(wave => ({ ...wave, ink, at: rows })),
    ...waves(high, BAND, true).map(wave => ({ ...wave, ink, at: columns })),
    frame(MARGIN, 0.26),
    frame(inner, 0.12),
    frame(16.3, 0.1),
    { outline: square, ink: '#FFFFFF', at: corners },
    { outline: square, ink, thickness: 0.12, at: corners },
    { outline: cornerRosette(), ink, thickness: 0.07, at: corners },
    { outline: circle(2.75) + circle(0.55), ink, thickness: 0.12, at: corners },
  ]
}

const PAGE = { width: 297, height: 210 }
const MARGIN = 8.5
const BAND = 6.2
const TILES_ACROSS = 36
const TILES_DOWN = 24

/** One tile of a band; whole waves, so that they run on in the next. */
const waves = (length: number, breadth: number, isTurned: boolean) => [
  { outline: waveTile(length, breadth, isTurned, WIDE_WAVES), thickness: 0.085 },
  { outline: waveTile(length, breadth, isTurned, FINE_WAVES), thickness: 0.06375 },
]

/**
 * `reach` is a share of the band's breadth and has to stay below 0.5 to keep the lines inside;
 * `count` has to be whole, or neighbouring tiles wouldn't meet.
 */
interface Waves {
  reach: number
  count: number
  phases: number[]
}

const WIDE_WAVES: Waves = { reach: 0.44, count: 1, phases: countTo(6).map(wave => (2 * Math.PI * wave) / 6) }
const FINE_WAVES: Waves = {
  reach: 0.2,
  count: 2,
  phases: countTo(4).map(wave => (Math.PI * wave) / 2 + Math.PI / 4),
}

const waveTile = (length: number, breadth: number, isTurned: boolean, { reach, count, phases }: Waves) =>
  phases
    .map(phase =>
      lineThrough(
        countTo(29).map((step): Point => {
          const along = (length * step) / 28
          const aside =
            breadth / 2 + reach * breadth * Math.sin((2 * Math.PI * count * along) / length + phase)
          return isTurned ? [aside, along] : [along, aside]
        }),
      ),
    )
    .join('')

const cornerRosette = () =>
  countTo(4)
    .map(curve => {
      const points = countTo(161).map((step): Point => {
        const angle = (2 * Math.PI * step) / 160
        // Swings between 1.13 and 2.37, which fits between the two circles of `certificateBorder`
        // at 0.55 and 2.75.
        const reach = 1.75 + 0.62 * Math.sin(8 * angle + (Math.PI * curve) / 4)
        return [reach * Math.cos(angle), reach * Math.sin(angle)]
      })
      return `${lineThrough(points)}Z`
    })
    .join('')

type Point = [right: number, down: number]

const lineThrough = (points: Point[]) =>
  points.map(([x, y], place) => `${place ? 'L' : 'M'}${trimNumber(x)} ${trimNumber(y)}`).join('')

/**
 * Two half arcs, since an arc that ends where it starts draws nothing.
 */
export const circle = (radius: number) =>
  `M${-radius} 0a${radius} ${radius} 0 1 0 ${2 * radius} 0a${radius} ${radius} 0 1 0 ${-2 * radius} 0Z`

const box = (left: number, top: number, width: number, height: number) =>
  `M${trimNumber(left)} ${trimNumber(top)}h${trimNumber(width)}v${trimNumber(height)}h${trimNumber(-width)}Z`

/** Two decimals at most: "7.5", "10" */
const trimNumber = (number: number) => String(Number(number.toFixed(2)))

/**
 * Has to stay a hoisted function: `WIDE_WAVES` and `FINE_WAVES` call it while the module loads,
 * before a `const` down here would have its value.
 */
function countTo(count: number) {
  return Array.from({ length: count }, (_, index) => index)
}
