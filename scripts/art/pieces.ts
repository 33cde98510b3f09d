// What the page pictures are put together from. What lies further right or further back must come first.
import {
  arc,
  block,
  cylinder,
  disc,
  level,
  onFlank,
  onWall,
  PAGE,
  point,
  raise,
  rect,
  type Tone,
  trace,
  upright,
} from './iso'

/** A page of the app, lying flat, with its title. */
export function page(...content: string[]) {
  // The content is lifted by the page's own height of 5, so it still counts its places in floor
  // units from the page's corner at (0, 0).
  return (
    block(0, 0, PAGE.width, PAGE.depth, 5, { radius: 8 }) +
    raise(5, text(11, 10, 28, 'text'), text(112, 10, 9), ...content)
  )
}

/** The round stage on which a whole module shows what it is about. */
export function stage(...content: string[]) {
  // The stage shares its middle, (66, 46), with the page, so content made for either keeps its
  // coordinates. With a radius of 52 it reaches 6 units beyond the page's depth on both sides.
  const [u, v] = [PAGE.width / 2, PAGE.depth / 2]
  return cylinder(u, v, 52, 5) + raise(5, disc('ring', u, v, 46), ...content)
}

/** The one piece that matters on its page: it has risen out of its place, which stays marked. */
export function risen(u: number, v: number, width: number, depth: number, ...content: string[]) {
  // The content ends up 21 above its place: 18 for the rise and 3 for the thickness of the violet
  // slab.
  const height = 18
  // Threads hang from three corners. The fourth, at the far end of u and the near end of v, is
  // hidden behind the slab.
  const threads = [point(u + 1, v + 1), point(u + 1, v + depth - 1), point(u + width - 1, v + depth - 1)]
  return (
    rect('place', u, v, width, depth, 3) +
    `<path class="thread" d="${threads.map(from => `M${from}v${-height}`).join('')}"/>` +
    raise(
      height,
      `<g class="risen">${block(u, v, width, depth, 3, { tone: 'violet', radius: 3 })}${raise(3, ...content)}</g>`,
    )
  )
}

/**
 * Writing is shown as one plain stroke along u, starting at (u, v), and the ink is a class name
 * that the page's styles must know.
 */
export function text(u: number, v: number, width: number, ink = 'soft') {
  return trace(ink, `M${u} ${v}L${u + width} ${v}`)
}

/**
 * Counts from 0 and joins in that order, so a later one lies over an earlier one where they meet.
 */
export function times(count: number, draw: (i: number) => string) {
  return Array.from({ length: count }, (_, i) => draw(i)).join('')
}

export function each<const T>(items: readonly T[], draw: (item: T, i: number) => string) {
  return items.map(draw).join('')
}

// Things on a page

export function card(u: number, v: number, width: number, depth: number, ...content: string[]) {
  // The content is raised by the same 2.5 that the card is thick; change the two together, or it
  // floats or sinks.
  return block(u, v, width, depth, 2.5, { radius: 3 }) + raise(2.5, ...content)
}

export function face(u: number, v: number, ink = 'dot') {
  return disc(ink, u, v, 4)
}

/** A line of a list: a face, a name, something under it and a figure at the end. */
export function row(v: number, { violet = false, faces = true, figure = 16 } = {}) {
  const [strong, soft, dot] = violet ? ['onviolet', 'onviolet', 'white'] : ['text', 'soft', 'dot']
  return (
    (faces ? face(18, v, dot) : '') +
    text(faces ? 28 : 14, v - 2.5, 34, strong) +
    text(faces ? 28 : 14, v + 2.5, 20, soft) +
    text(118 - figure, v, figure, soft)
  )
}

export function check(u: number, v: number, done: boolean) {
  // The tick comes after the disc, as it would be hidden under it otherwise.
  return disc(done ? 'strong' : 'ring', u, v, 4) + (done ? glyph('tick', u, v, 7, 'papermark') : '')
}

export function toggle(u: number, v: number, on = false) {
  // Here v is the middle of the switch. Its knob sits 4 from one end or the other of the 16 units,
  // and with a radius of 3 it leaves a rim of 1 all round.
  const tone = on ? 'violet' : 'plain'
  return block(u, v - 4, 16, 8, 1.5, { radius: 4, tone }) + raise(1.5, cylinder(u + (on ? 12 : 4), v, 3, 1.5))
}

/** A setting that is on or off: its name, and the switch so much further on. */
export function option(u: number, v: number, width: number, away: number, on: boolean) {
  // The distance to the switch is counted from u, not from the end of the name, so switches line
  // up below each other whatever the names' widths.
  return text(u, v, width, 'text') + toggle(u + away, v, on)
}

/**
 * Here `at` is a share of the width from 0 to 1: on a track of 40, 0.25 puts the knob 10 from its
 * start.
 */
export function slider(u: number, v: number, width: number, at: number, tone: Tone = 'plain') {
  return text(u, v, width) + cylinder(u + width * at, v, 5, 5, tone)
}

export function bubble(u: number, v: number, width: number, depth: number, tone: Tone = 'plain', tail = 4) {
  // The tail starts 2 units inside the near edge and is drawn before the bubble, which covers that
  // overlap so that no gap shows between them.
  const [ink, lines] = tone === 'violet' ? ['vleft', 'onviolet'] : ['left', 'soft']
  return (
    trace(ink, `M${tail} ${depth - 2}L${tail} ${depth + 6}L${tail + 8} ${depth - 2}Z`, u, v) +
    block(u, v, width, depth, 4, { tone, radius: 5 }) +
    raise(
      4,
      text(u + 6, v + depth / 2 - 3, width - 14, lines),
      text(u + 6, v + depth / 2 + 3, width - 24, lines),
    )
  )
}

export function month(draw: (u: number, v: number, day: number) => string = () => '', weeks = 4) {
  // Days count from 0, and what `draw` answers for a day is laid over its cell; it gets the cell's
  // corner, not its middle.
  return times(weeks * 7, i => {
    const [u, v] = dayAt(i)
    return rect('cell', u, v, DAY.width, DAY.depth) + draw(u, v, i)
  })
}

export const DAY = { width: 13, depth: 12 }

/**
 * Day 9 is the third of the second week: 9 % 7 = 2 gives u = 43, and one full week gives v = 37.
 * Steps of 16 leave gaps of 3 and 4 between cells. Four weeks end at 81 on a page 92 deep; a fifth
 * would end at 97.
 */
export function dayAt(day: number): [u: number, v: number] {
  return [11 + (day % 7) * 16, 21 + Math.floor(day / 7) * 16]
}

// Things that stand

export function person(u: number, v: number, size = 1, tone: Tone = 'plain') {
  // The figure stands on (u, v) and is about 23 high at size 1. The head follows the body because
  // it overlaps the shoulders a little.
  const [body, head] = tone === 'violet' ? ['vright', 'vtop'] : ['right', 'top']
  return (
    upright(body, 'M-7 0C-7 5 7 5 7 0C7 -10 5 -14 0 -14C-5 -14 -7 -10 -7 0Z', u, v, size) +
    upright(head, 'M-5 -18C-5 -24.6 5 -24.6 5 -18C5 -11.4 -5 -11.4 -5 -18Z', u, v, size)
  )
}

/**
 * The pile grows from the bottom, so that each coin covers the top of the one below. Coins are 3
 * high and raised in steps of 3: four of them make a pile of 12.
 */
export function coins(u: number, v: number, count: number, tone: Tone = 'plain', radius = 7) {
  return times(count, i => raise(i * 3, cylinder(u, v, radius, 3, tone)))
}

/**
 * Here (u, v) is a corner of the foot, as for a block, whereas coins and cylinders take their
 * middle.
 */
export function column(u: number, v: number, height: number, tone: Tone = 'plain', width = 10) {
  return block(u, v, width, width, height, { tone, radius: 1 })
}

export function papers(
  u: number,
  v: number,
  width: number,
  depth: number,
  count: number,
  ...content: string[]
) {
  // Every second sheet is shifted by one straight away from the eye, which makes the pile look
  // loose.
  return (
    times(count, i => raise(i * 2.2, block(u + (i % 2), v - (i % 2), width, depth, 1.4, { radius: 2 }))) +
    raise(count * 2.2 - 0.8, ...content)
  )
}

export function lines(u: number, v: number, width: number, count: number, gap = 6) {
  // The first line is strong like a heading and the last is cut to 60%, as a paragraph ends. A
  // single line is both: strong and short.
  return times(count, i => text(u, v + i * gap, i === count - 1 ? width * 0.6 : width, i ? 'soft' : 'text'))
}

export function box(u: number, v: number, size: number, tone: Tone = 'plain') {
  // The tape crosses the middle of the lid at the box's full height, 0.8 of its size; the short
  // stroke lies on the near wall.
  const tape = tone === 'violet' ? 'onviolet' : 'soft'
  return (
    block(u, v, size, size, size * 0.8, { tone, radius: 1 }) +
    raise(size * 0.8, text(u + 1, v + size / 2, size - 2, tape)) +
    onWall(tape, `M${size - 10} -4L${size - 4} -4`, u, v + size)
  )
}

/**
 * Both labels are measured down from the top, so they move along with the height. That must be at
 * least 15, since a smaller one would write two minus signs into the path.
 */
export function binder(u: number, v: number, tone: Tone = 'plain', height = 34) {
  const label = tone === 'violet' ? 'onviolet' : 'soft'
  return (
    block(u, v, 22, 9, height, { tone, radius: 1 }) +
    onFlank(label, `M4.5 -${height - 6}L4.5 -${height - 15}`, u, v) +
    onWall(label, `M5 -${height - 8}L17 -${height - 8}`, u, v + 9)
  )
}

export function book(u: number, v: number, tone: Tone = 'plain', width = 44, depth = 32) {
  // The two strokes lie on the near side, within its height of 7, and read as the edges of the
  // pages.
  return (
    block(u, v, width, depth, 7, { tone, radius: 2 }) +
    onWall(
      tone === 'violet' ? 'onviolet' : 'line',
      `M3 -2.4L${width - 3} -2.4M3 -4.6L${width - 3} -4.6`,
      u,
      v + depth,
    )
  )
}

export function clock(u: number, v: number, radius: number, tone: Tone = 'plain') {
  const [hand, mark] = tone === 'violet' ? ['mark', 'white'] : ['hand', 'dot']
  return (
    cylinder(u, v, radius, 6, tone) +
    raise(
      6,
      times(12, i => {
        // Twelve marks stand 30 degrees apart, beginning towards smaller v, the upper left as
        // seen. Mark 3 lies along u, where the short hand points, so the clock shows three.
        const [du, dv] = [Math.sin((i * Math.PI) / 6), -Math.cos((i * Math.PI) / 6)]
        return disc(mark, u + du * radius * 0.82, v + dv * radius * 0.82, 0.9)
      }),
      trace(hand, `M0 -${radius * 0.6}L0 0L${radius * 0.42} 0`, u, v),
    )
  )
}

/**
 * The screen's pieces take places on the floor, not within the phone: for a phone at (40, 10) the
 * screen begins at (44, 16).
 */
export function phone(u: number, v: number, ...screen: string[]) {
  return (
    block(u, v, 40, 74, 5, { radius: 7 }) +
    raise(5, rect('cell', u + 4, v + 6, 32, 62, 3), text(u + 16, v + 3, 8), ...screen)
  )
}

export function envelope(u: number, v: number, width: number, depth: number, tone: Tone = 'plain') {
  return (
    block(u, v, width, depth, 3, { tone, radius: 2 }) +
    raise(
      3,
      trace(tone === 'violet' ? 'mark' : 'line', `M1 1L${width / 2} ${depth * 0.6}L${width - 1} 1`, u, v),
    )
  )
}

export function pin(u: number, v: number, size = 1, tone: Tone = 'plain') {
  // The tip is the origin of the path, so a pin of any size still points at (u, v). The dot comes
  // first and lies under it.
  const violet = tone === 'violet'
  return (
    disc('dot', u, v, 3 * size) +
    upright(
      violet ? 'vtop' : 'top',
      'M0 0C-3 -7 -9 -12 -9 -19C-9 -31 9 -31 9 -19C9 -12 3 -7 0 0Z',
      u,
      v,
      size,
    ) +
    upright(
      violet ? 'white' : 'dot',
      'M-3.4 -19C-3.4 -23.5 3.4 -23.5 3.4 -19C3.4 -14.5 -3.4 -14.5 -3.4 -19Z',
      u,
      v,
      size,
    )
  )
}

/**
 * The cloth is fixed to the top 12 units of the pole, so a pole must be at least that high.
 */
export function flag(u: number, v: number, height = 34, tone: Tone = 'violet') {
  return (
    upright('hand', `M0 0L0 -${height}`, u, v) +
    upright(tone === 'violet' ? 'vtop' : 'top', `M0 -${height}L18 -${height - 6}L0 -${height - 12}Z`, u, v)
  )
}

export function padlock(u: number, v: number, tone: Tone = 'violet') {
  // The shackle stands in the middle of the body and is drawn before it, so that the body hides
  // the ends of its legs.
  return (
    upright('shackle', 'M-6 -12L-6 -24C-6 -32 6 -32 6 -24L6 -12', u + 9, v + 6) +
    block(u, v, 18, 12, 16, { tone, radius: 3 }) +
    onWall('mark', 'M9 -9L9 -6', u, v + 12)
  )
}

export function bell(u: number, v: number, size = 1) {
  // The clapper comes first, and the bell covers all but its lower edge.
  return (
    upright('vleft', 'M-3.5 -2C-3.5 3 3.5 3 3.5 -2Z', u, v, size) +
    upright(
      'vtop',
      'M-13 -3C-9 -8 -10 -15 -9 -20C-7 -30 7 -30 9 -20C10 -15 9 -8 13 -3C8 0 -8 0 -13 -3Z',
      u,
      v,
      size,
    ) +
    upright('vtop', 'M-1.6 -27L-1.6 -30.5L1.6 -30.5L1.6 -27Z', u, v, size)
  )
}

/**
 * The canopy's curve rises three quarters of its 22 units of pull above 26, to 42.5, which is
 * where the two ribs meet. It also hides the upper end of the pole.
 */
export function parasol(u: number, v: number, size = 1) {
  return (
    upright('hand', 'M0 0L0 -38', u, v, size) +
    upright(
      'vtop',
      'M-26 -26C-22 -48 22 -48 26 -26C20 -30 14 -30 9 -26C4 -30 -4 -30 -9 -26C-14 -30 -20 -30 -26 -26Z',
      u,
      v,
      size,
    ) +
    upright('mark', 'M-9 -26C-8 -36 -4 -41 0 -42.5C4 -41 8 -36 9 -26', u, v, size)
  )
}

export function megaphone(u: number, v: number, size = 1) {
  // Neighbouring parts share corners, such as those at x = -6 and x = 13; moving one in a single
  // path opens a gap.
  return (
    upright('vleft', 'M-9 -13L-5 -1L0 -2L-3 -13Z', u, v, size) +
    upright('vright', 'M-16 -22L-16 -12L-6 -12L-6 -22Z', u, v, size) +
    upright('vtop', 'M-6 -22L13 -32L13 -2L-6 -12Z', u, v, size) +
    upright('vleft', 'M13 -32C18 -30 18 -4 13 -2C9 -6 9 -28 13 -32Z', u, v, size) +
    upright('vline', 'M22 -24C25 -20 25 -14 22 -10M27 -29C32 -22 32 -12 27 -5', u, v, size)
  )
}

export function shield(u: number, v: number, size = 1) {
  // The same outline is drawn twice, first 4 further left: the strip that stays visible gives the
  // shield its thickness.
  return (
    upright(
      'vleft',
      'M-4 -34L0 -34L0 0L-4 0C-12 -3 -20 -8 -20 -18L-20 -30C-16 -30 -10 -31 -4 -34Z',
      u,
      v,
      size,
    ) +
    upright(
      'vtop',
      'M0 -34C6 -31 12 -30 16 -30L16 -18C16 -8 8 -3 0 0C-8 -3 -16 -8 -16 -18L-16 -30C-12 -30 -6 -31 0 -34Z',
      u,
      v,
      size,
    ) +
    upright('mark', 'M-6 -18L-1.5 -13L7 -22', u, v, size)
  )
}

export function briefcase(u: number, v: number, tone: Tone = 'violet') {
  const [handle, line] = tone === 'violet' ? ['vhandle', 'mark'] : ['shackle', 'line']
  // The handle stands halfway through the depth and starts at 24, below the top at 28, so the case
  // drawn after it hides its ends.
  return (
    onWall(handle, 'M15 -24L15 -31L29 -31L29 -24', u, v + 9) +
    block(u, v, 44, 18, 28, { tone, radius: 3 }) +
    onWall(line, 'M2 -16L42 -16M22 -19L22 -13', u, v + 18)
  )
}

export function stamp(u: number, v: number) {
  // Each part rests on the one before, at 6 and at 6 + 13 = 19, so a change to one height moves
  // those above it.
  return (
    cylinder(u, v, 13, 6, 'violet') +
    raise(6, cylinder(u, v, 4, 13, 'violet')) +
    raise(19, cylinder(u, v, 7, 5, 'violet'))
  )
}

export function calculator(u: number, v: number, tone: Tone = 'plain') {
  const [display, key] = tone === 'violet' ? ['white', 'white'] : ['cell', 'dot']
  return (
    block(u, v, 42, 56, 6, { tone, radius: 5 }) +
    raise(
      6,
      rect(display, u + 6, v + 6, 30, 10),
      times(9, i => disc(key, u + 10 + (i % 3) * 11, v + 25 + Math.floor(i / 3) * 11, 3)),
    )
  )
}

export function bankCard(u: number, v: number, tone: Tone = 'plain') {
  const [stripe, chip] = tone === 'violet' ? ['onviolet', 'white'] : ['soft', 'dot']
  return (
    block(u, v, 62, 38, 3, { tone, radius: 5 }) +
    raise(3, rect(chip, u + 8, v + 9, 9, 7), text(u + 8, v + 29, 26, stripe))
  )
}

export function notes(u: number, v: number, count: number, tone: Tone = 'plain') {
  const [ring, line] = tone === 'violet' ? ['mark', 'mark'] : ['ring', 'line']
  // The print goes on the top note, at the pile's full height, with the ring in the middle of its
  // 46 by 24.
  return (
    times(count, i => raise(i * 3, block(u, v, 46, 24, 3, { tone, radius: 1 }))) +
    raise(count * 3, disc(ring, u + 23, v + 12, 6), trace(line, 'M5 5L5 19M41 5L41 19', u, v))
  )
}

export function button(u: number, v: number, sign: keyof typeof GLYPHS, radius = 13) {
  // The sign is 1.4 times the radius across, so 18.2 on a button 26 wide, which leaves room around
  // it.
  return cylinder(u, v, radius, 6, 'violet') + raise(6, glyph(sign, u, v, radius * 1.4))
}

export function tag(u: number, v: number) {
  return (
    upright('vtop', 'M-22 -4L-10 -15L14 -15L14 7L-10 7Z', u, v) +
    upright('white', 'M-14 -4C-14 -7 -9 -7 -9 -4C-9 -1 -14 -1 -14 -4Z', u, v) +
    upright('onviolet', 'M-3 -7L9 -7M-3 -1L5 -1', u, v)
  )
}

export function paperPlane(u: number, v: number, size = 1) {
  return (
    upright('vleft', 'M-6 -22L-2 -8L4 -17Z', u, v, size) +
    upright('vtop', 'M34 -44L-18 -28L-6 -22ZM34 -44L4 -17L18 -8Z', u, v, size) +
    upright('vright', 'M34 -44L-6 -22L-2 -8L4 -17Z', u, v, size)
  )
}

export function pointer(u: number, v: number, size = 1) {
  // The tip is at (u, v) and the arrow hangs below it, unlike the pieces that stand up from their
  // place.
  return upright('vtop', 'M0 0L0 26L6.5 20L11 30L15.5 28L11 18.500L20 18.500Z', u, v, size)
}

/** A way across the floor from place to place. */
export function route(places: [u: number, v: number][], ink = 'road') {
  // Two places, (10, 20) and (40, 20), become "M10 20L40 20", the pairs that `trace` can lay on
  // the floor.
  return trace(ink, `M${places.map(place => place.join(' ')).join('L')}`)
}

export function lens(u: number, v: number, radius = 17) {
  return (
    raise(14, disc('glass', u, v, radius), disc('vring', u, v, radius)) +
    raise(14, trace('vhandle', `M0 ${radius}L0 ${radius * 2.1}`, u, v))
  )
}

export function mortarboard(u: number, v: number, size = 22) {
  return (
    cylinder(u + size / 2, v + size / 2, size * 0.34, 9, 'violet') +
    raise(
      9,
      block(u, v, size, size, 2, { tone: 'violet' }),
      raise(2, trace('mark', `M${size / 2} ${size / 2}L${size} ${size}`, u, v)),
    ) +
    upright('tassel', 'M0 -11L0 -2', u + size, v + size)
  )
}

/** A curve standing on the floor like a curtain, heights going from left to right. */
export function curtain(u: number, v: number, width: number, heights: number[], ink = 'veil') {
  // At least two heights are needed, as one would divide by zero. For a width of 40, the heights
  // 10, 20 and 15 stand at 0, 20 and 40.
  const step = width / (heights.length - 1)
  const crest = heights.map((height, i) => `L${i * step} -${height}`).join('')
  // The filled shape goes down to the floor at both ends. The line follows just the crest: without
  // its first letter, the text can begin with a move.
  return onWall(ink, `M0 0${crest}L${width} 0Z`, u, v) + onWall('vline', `M${crest.slice(1)}`, u, v)
}

/**
 * The share must lie between 0 and 1, exclusive: a full turn begins and ends on one point, and SVG
 * draws no arc for that. The rest of the ring takes over where the share ends.
 */
export function ringChart(u: number, v: number, radius: number, share: number) {
  return arc('track', u, v, radius, share, 1) + arc('vtrack', u, v, radius, 0, share)
}

/**
 * Signs are drawn in a 24 by 24 square around (12, 12), using the commands and spaced pairs that
 * `trace` describes. A stroke of 0.2 makes a dot.
 */
const GLYPHS = {
  tick: 'M5 12.5L10 17.5L19 7',
  plus: 'M12 5L12 19M5 12L19 12',
  star: 'M12 4L14.5 9.2L20 10L16 14L17 19.6L12 17L7 19.6L8 14L4 10L9.5 9.2Z',
  spark: 'M12 2Q12.8 11.2 22 12Q12.8 12.8 12 22Q11.2 12.8 2 12Q11.2 11.2 12 2Z',
  percent: 'M18 6L6 18M7 7L7 7.2M17 17L17 17.2',
  play: 'M8 5L19 12L8 19Z',
  down: 'M12 4L12 19M6 13L12 19L18 13',
  up: 'M12 20L12 5M6 11L12 5L18 11',
  question: 'M8 9C8 3 16 3 16 8.5C16 12 12 11.5 12 15M12 19L12 19.2',
  phone:
    'M6 4L9.5 4L11 9L8.5 11C9.5 13 11 14.5 13 15.500L15 13L20 14.500L20 18C20 20 18 20 17 20C10 19 5 14 4 7C4 5 4.5 4 6 4Z',
  mail: 'M3 6L21 6L21 18L3 18ZM3 7L12 13L21 7',
  chat: 'M4 5L20 5L20 16L11 16L7 20L7 16L4 16Z',
  pen: 'M5 19L6 15L16 5L19 8L9 18Z',
}

/** A sign lying on the floor around (u, v), turned so that it reads from where the eye is. */
export function glyph(name: keyof typeof GLYPHS, u: number, v: number, size = 14, ink = 'mark') {
  // The size is what the 24 units shrink to: 14 gives a scale of 0.58 and spans as much floor as a
  // disc of radius 7.
  return level(ink, GLYPHS[name], u, v, size / 24)
}
