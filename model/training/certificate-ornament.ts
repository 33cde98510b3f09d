/*
 * Draws the background of a certificate: closed curves around the seal and a band of waves across
 * the lower part, both shifted by a phase worked out from the id. The points are counted in page
 * units, lineWithin cuts them at the frame, and each group is joined into one outline. The inks
 * are solid mixes of INK and PAPER, and the curves fade into the paper as they get further from
 * the seal.
 */
import type { Block, Gradient } from '../papers/paper'
import { drawing, HEIGHT, INK, PAPER, WIDTH } from './certificate-marks'
import { SEAL } from './certificate-seal'

/** Fine lines that no two certificates have alike. */
export function ornament(id: string): Block {
  // An empty id takes a fixed text instead, so previews share one pattern.
  const phase = certSeed(id || 'PREVIEW0') * 2 * Math.PI
  const rosette = Array.from({ length: 26 }, (_curve, k) =>
    lineWithin(
      Array.from({ length: 361 }, (_point, at) => {
        // Points 0 and 360 lie at the same angle, and the sines below go round a whole number of
        // times (13 and 7), so each curve meets its own start.
        const angle = (at / 360) * 2 * Math.PI
        const radius =
          150 +
          6.2 * k +
          (22 + 0.9 * k) * Math.sin(13 * angle + phase) +
          6 * Math.sin(7 * angle + 0.4 * k + phase)
        return [SEAL.x + radius * Math.cos(angle), SEAL.y + radius * Math.sin(angle)] as const
      }),
    ),
  )
  const waves = Array.from({ length: 34 }, (_line, k) =>
    lineWithin(
      Array.from({ length: 108 }, (_point, at) => {
        const x = 28 + at * 10
        return [
          x,
          520 + 7.6 * k + 16 * Math.sin(x / 70 + 0.23 * k + phase) + 7 * Math.sin(x / 23 - 0.5 * k),
        ] as const
      }),
    ),
  )
  return drawing(WIDTH, HEIGHT, [
    { outline: rosette.join(''), ink: FADING, thickness: 0.5 },
    { outline: waves.join(''), ink: tintOf(0.075), thickness: 0.45 },
  ])
}

/** Broken off where it leaves the frame. */
function lineWithin(points: (readonly [x: number, y: number])[]) {
  // Starting as out makes the first point inside open with M. A line that comes back in gets an M
  // too; with L it would be joined straight across the gap.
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
  // Each colour must be written as # and six digits. For a share of 0.16 the red part is 30 * 0.16
  // + 252 * 0.84 = 216.48, rounded to 216, which is d8.
  const [ink, paper] = [INK, PAPER].map(colour =>
    [1, 3, 5].map(at => Number.parseInt(colour.slice(at, at + 2), 16)),
  )
  return `#${[0, 1, 2]
    .map(at => Math.round((ink?.[at] ?? 0) * share + (paper?.[at] ?? 0) * (1 - share)))
    .map(part => part.toString(16).padStart(2, '0'))
    .join('')}`
}

const FADING: Gradient = {
  ...{ from: [SEAL.x, SEAL.y], to: [SEAL.x + 330, SEAL.y], isRound: true },
  stops: [
    [0, tintOf(0.16)],
    [0.55, tintOf(0.112)],
    [1, PAPER],
  ],
}

/** From 0 to 1, the same for the same number. */
function certSeed(text: string) {
  let hash = 2_166_136_261
  // The >>> 0 makes the hash unsigned, so the remainder below can't be negative and the result
  // stays between 0 and 0.999.
  for (const letter of text) hash = Math.imul(hash ^ letter.charCodeAt(0), 16_777_619) >>> 0
  return (hash % 1000) / 1000
}
