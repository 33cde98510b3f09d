// Drawing on a floor seen from above at an angle. A place is (u, v): u runs to the upper right, v to the lower
// right, and a page lies between (0, 0) and PAGE. Every function answers SVG text; what comes later lies in front.
export const PAGE = { width: 132, depth: 92 }
const VIEW = { width: 260, height: 170 }

export type Tone = 'plain' | 'violet'
type Place = [x: number, y: number]

const ALONG = Math.cos(Math.PI / 6)
const ACROSS = Math.sin(Math.PI / 6)
// A circle on the floor is seen as an ellipse that lies level, so round corners are plain SVG arcs.
const WIDE = ALONG * Math.SQRT2
const FLAT = ACROSS * Math.SQRT2

export function rect(ink: string, u: number, v: number, width: number, depth: number, radius = 0) {
  return path(ink, `${outline(u, v, width, depth, radius)}Z`)
}

export function disc(ink: string, u: number, v: number, radius: number) {
  const [x, y] = seen(u, v)
  const arc = `a${n(radius * WIDE)} ${n(radius * FLAT)} 0 1 0 `
  return path(
    ink,
    `M${n(x - radius * WIDE)} ${n(y)}${arc}${n(2 * radius * WIDE)} 0${arc}${n(-2 * radius * WIDE)} 0Z`,
  )
}

/** Path text in floor units (only M, L, C, Q and Z, with "x y" pairs), laid on the floor. */
export function trace(ink: string, d: string, u = 0, v = 0, scale = 1) {
  return path(
    ink,
    placed(d, (a, b) => seen(u + a * scale, v + b * scale)),
  )
}

export function block(
  u: number,
  v: number,
  width: number,
  depth: number,
  height: number,
  { tone = 'plain' as Tone, radius = 0 } = {},
) {
  const [left, right, top] = FACES[tone]
  const r = Math.min(radius, width / 2, depth / 2)
  const bend = r * Math.SQRT1_2
  // Where the outline turns away from the eye: the far left, the near and the far right of the three visible corners.
  const west = seen(u + r - bend, v + r - bend)
  const near = seen(u + r - bend, v + depth - r + bend)
  const east = seen(u + width - r + bend, v + depth - r + bend)
  const turn = r ? (to: string) => `A${n(r * WIDE)} ${n(r * FLAT)} 0 0 0 ${to}` : () => ''
  const facing = `${at(west)}${turn(point(u, v + r))}L${point(u, v + depth - r)}${turn(at(near))}`
  const aside = `${at(near)}${turn(point(u + r, v + depth))}L${point(u + width - r, v + depth)}${turn(at(east))}`
  return (
    path(left, `M${facing}v${n(-height)}L${at([west[0], west[1] - height])}Z`) +
    path(right, `M${aside}v${n(-height)}L${at([near[0], near[1] - height])}Z`) +
    raise(height, rect(top, u, v, width, depth, r))
  )
}

export function cylinder(u: number, v: number, radius: number, height: number, tone: Tone = 'plain') {
  const [x, y] = seen(u, v)
  const [wide, flat] = [radius * WIDE, radius * FLAT]
  const [, side, top] = FACES[tone]
  return (
    path(
      side,
      `M${n(x - wide)} ${n(y - height)}v${n(height)}a${n(wide)} ${n(flat)} 0 0 0 ${n(2 * wide)} 0v${n(-height)}Z`,
    ) + raise(height, disc(top, u, v, radius))
  )
}

/** Something upright, drawn facing the eye: path text around the place where it stands, upwards being negative. */
export function upright(ink: string, d: string, u: number, v: number, scale = 1) {
  const [x, y] = seen(u, v)
  return path(
    ink,
    placed(d, (a, b) => [x + a * scale, y + b * scale]),
  )
}

/** The same on a wall that runs along u and looks to the lower right. */
export function onWall(ink: string, d: string, u: number, v: number, scale = 1) {
  return path(
    ink,
    placed(d, (a, b) => fallen(seen(u + a * scale, v), b * scale)),
  )
}

/** The same on a wall that runs along v and looks to the lower left. */
export function onFlank(ink: string, d: string, u: number, v: number, scale = 1) {
  return path(
    ink,
    placed(d, (a, b) => fallen(seen(u, v + a * scale), b * scale)),
  )
}

/** A 24 by 24 sign lying on the floor with its middle at (u, v), its top away from the eye. */
export function level(ink: string, d: string, u: number, v: number, scale = 1) {
  const [x, y] = seen(u, v)
  return path(
    ink,
    placed(d, (a, b) => [x + (a - 12) * scale * WIDE, y + (b - 12) * scale * FLAT]),
  )
}

/** Part of a circle on the floor, in turns from the far corner towards the right. */
export function arc(ink: string, u: number, v: number, radius: number, from: number, to: number) {
  const [x, y] = seen(u, v)
  const end = (turns: number) =>
    at([x + radius * WIDE * Math.sin(turns * 2 * Math.PI), y - radius * FLAT * Math.cos(turns * 2 * Math.PI)])
  return path(
    ink,
    `M${end(from)}A${n(radius * WIDE)} ${n(radius * FLAT)} 0 ${to - from > 0.5 ? 1 : 0} 1 ${end(to)}`,
  )
}

export function raise(height: number, ...parts: string[]) {
  return `<g transform="translate(0 ${n(-height)})">${parts.join('')}</g>`
}

export function point(u: number, v: number) {
  return at(seen(u, v))
}

const FACES: Record<Tone, [left: string, right: string, top: string]> = {
  plain: ['left', 'right', 'top'],
  violet: ['vleft', 'vright', 'vtop'],
}

function outline(u: number, v: number, width: number, depth: number, r: number) {
  const [u2, v2] = [u + width, v + depth]
  if (!r) return `M${point(u, v)}L${point(u, v2)}L${point(u2, v2)}L${point(u2, v)}`
  const turn = (to: string) => `A${n(r * WIDE)} ${n(r * FLAT)} 0 0 0 ${to}`
  return (
    `M${point(u, v + r)}L${point(u, v2 - r)}${turn(point(u + r, v2))}L${point(u2 - r, v2)}${turn(point(u2, v2 - r))}` +
    `L${point(u2, v + r)}${turn(point(u2 - r, v))}L${point(u + r, v)}${turn(point(u, v + r))}`
  )
}

function placed(d: string, place: (a: number, b: number) => Place) {
  return d.replace(/(-?[\d.]+) (-?[\d.]+)/g, (_, a, b) => at(place(Number(a), Number(b))))
}

function fallen([x, y]: Place, by: number): Place {
  return [x, y + by]
}

function path(ink: string, d: string) {
  return `<path class="${ink}" d="${d}"/>`
}

function seen(u: number, v: number): Place {
  const [du, dv] = [u - PAGE.width / 2, v - PAGE.depth / 2]
  return [VIEW.width / 2 + (du + dv) * ALONG, VIEW.height * 0.6 + (dv - du) * ACROSS]
}

function at([x, y]: Place) {
  return `${n(x)} ${n(y)}`
}

function n(value: number) {
  return String(Math.round(value * 10) / 10)
}
