// One picture for each place in the navigation: a round stage for a module, a lying page for a page.
import { arc, block, cylinder, disc, onWall, raise, rect, trace } from './iso'
import {
  bankCard,
  bell,
  binder,
  book,
  box,
  briefcase,
  bubble,
  button,
  calculator,
  card,
  check,
  clock,
  coins,
  column,
  curtain,
  DAY,
  dayAt,
  each,
  envelope,
  face,
  flag,
  glyph,
  lens,
  lines,
  megaphone,
  month,
  mortarboard,
  notes,
  option,
  padlock,
  page,
  paperPlane,
  papers,
  parasol,
  person,
  phone,
  pin,
  pointer,
  ringChart,
  risen,
  route,
  row,
  shield,
  slider,
  stage,
  stamp,
  tag,
  text,
  times,
  toggle,
} from './pieces'

/**
 * Each table is built once, when the module loads, and its keys end up as file names. In mywork
 * the rows go in steps of 15 (26, 41, 71) and leave out 56, where the risen strip sits: it starts
 * at 48, is 16 deep and so centres on 56. In access the check flag is true when i * (j + 1)
 * divides by 3: rows 0 and 3 get all three, rows 1 and 2 just the last one. Indexes used as
 * conditions, as in i ? 'text' : 'soft', single out the first row because 0 is falsy.
 */
const alone = {
  home: page(
    card(70, 20, 50, 28, ringChart(88, 34, 8, 0.7), text(102, 31, 12), text(102, 37, 8)),
    card(11, 20, 50, 28, lines(18, 29, 34, 3)),
    card(
      70,
      55,
      50,
      28,
      each([16, 9, 13, 6], (height, i) => column(107 - i * 10, 64, height, 'plain', 7)),
    ),
    risen(
      11,
      55,
      50,
      28,
      glyph('spark', 22, 69, 16),
      text(32, 66, 22, 'onviolet'),
      text(32, 72, 14, 'onviolet'),
    ),
  ),
  mywork: page(
    each(
      [26, 41, 71],
      (v, i) => check(17, v, i === 0) + text(28, v, 50, i ? 'text' : 'soft') + text(104, v, 14),
    ),
    risen(9, 48, 100, 16, disc('white', 17, 56, 4), text(28, 56, 50, 'onviolet')),
  ),
  notices: page(lines(12, 26, 46, 7), face(14, 76), face(24, 76), face(34, 76), megaphone(88, 54, 1.4)),
  chat: page(bubble(62, 18, 58, 18), bubble(12, 34, 60, 18, 'violet'), bubble(66, 60, 54, 18)),
  approvals: page(
    papers(14, 22, 70, 54, 3, face(24, 34), text(34, 32, 34, 'text'), text(34, 38, 22), lines(22, 52, 52, 3)),
    button(104, 52, 'tick', 15),
  ),
  access: page(
    times(
      4,
      i =>
        text(14, 28 + i * 14, 34, 'text') +
        times(3, j => check(64 + j * 14, 28 + i * 14, (i * j + i) % 3 === 0)),
    ),
    padlock(98, 62),
  ),
  admin: stage(
    shield(92, 40, 1.2),
    slider(24, 34, 44, 0.3),
    slider(30, 50, 50, 0.7),
    slider(38, 66, 44, 0.4),
  ),
  packs: stage(box(72, 18, 30), box(38, 20, 26), box(58, 50, 30, 'violet')),
  documents: stage(
    papers(
      30,
      16,
      66,
      58,
      4,
      lines(38, 25, 50, 6),
      trace('vline', 'M66 66C70 56 74 58 72 64C70 70 78 62 84 64', 0, 0),
    ),
  ),
  insights: stage(
    curtain(24, 34, 84, [10, 20, 16, 30, 25, 40]),
    person(88, 56),
    person(70, 62),
    ringChart(44, 62, 13, 0.7),
  ),
  payroll: stage(notes(62, 14, 4), notes(34, 34, 5, 'violet'), coins(82, 64, 5), coins(62, 74, 2)),
  'my-slips': page(
    papers(
      14,
      26,
      66,
      56,
      4,
      times(4, i => text(22, 35 + i * 8.5, 24) + text(64, 35 + i * 8.5, 12)),
      text(22, 73, 50, 'text'),
    ),
    notes(86, 50, 4, 'violet'),
  ),
  ops: stage(box(72, 16, 26), box(38, 20, 22), box(28, 52, 24), shield(84, 72, 1.25)),
}

/**
 * In c-docs i % 2 gives the column and the halved index the row, so the violet binder, i = 3,
 * stands at u 42, v 42. The five cards of c-tools leave the slot at 48, 54 free for the risen one,
 * which has the same 30 by 27 size; its glyph at 63, 67.5 is that slot's middle, the same u + 15
 * and v + 13.5 the other cards use. Move or resize one and the rest must follow. In c-tasks the
 * two rows passed as checked are also the two with soft text, both through i < 2.
 */
const compliance = {
  compliance: stage(binder(62, 10), binder(62, 21), binder(62, 32), binder(62, 43), shield(78, 76, 1.25)),
  'c-overview': page(
    each(
      [34, 26, 38, 22],
      (width, i) => disc('dot', 70, 30 + i * 15, 3) + text(78, 30 + i * 15, width, 'text'),
    ),
    ringChart(36, 52, 20, 0.72),
  ),
  'c-tasks': page(
    each(
      [26, 40, 54, 68],
      (v, i) =>
        check(17, v, i < 2) + text(28, v, 42, i < 2 ? 'soft' : 'text') + rect('cell', 84, v - 4, 20, 8),
    ),
    flag(94, 54, 28),
  ),
  'c-calendar': page(
    month(),
    each([5, 16, 9], day => flag(dayAt(day)[0] + 6, dayAt(day)[1] + 6, 26, day === 9 ? 'violet' : 'plain')),
  ),
  'c-docs': page(
    times(6, i => binder(80 - (i % 2) * 38, 22 + Math.floor(i / 2) * 20, i === 3 ? 'violet' : 'plain', 30)),
  ),
  'c-vat': page(
    times(
      5,
      i =>
        text(14, 26 + i * 12, 26, i ? 'soft' : 'text') +
        text(52, 26 + i * 12, 14, i ? 'soft' : 'text') +
        text(78, 26 + i * 12, 14, i ? 'soft' : 'text'),
    ),
    button(108, 62, 'percent', 15),
  ),
  'c-cosec': page(papers(16, 20, 74, 60, 2, lines(26, 30, 52, 5), disc('ring', 72, 68, 7)), stamp(104, 58)),
  'c-discover': page(lines(12, 24, 104, 10), lens(76, 50)),
  'c-tools': page(
    each(
      [
        ['pen', 84, 20],
        ['mail', 48, 20],
        ['down', 12, 20],
        ['star', 84, 54],
        ['percent', 12, 54],
      ],
      ([sign, u, v]) => card(u, v, 30, 27, glyph(sign, u + 15, v + 13.5, 15, 'hand')),
    ),
    risen(48, 54, 30, 27, glyph('plus', 63, 67.5, 16)),
  ),
}

/**
 * Three-column pages share the starts 87, 49 and 11: a step of 38 leaves a gap of 5 beside cards
 * 33 wide, and the last edge falls at 120. The lists run from the largest u down, so an index
 * counts from that end: in h-cands i === 1 is the card at 49, while in h-analytics i === 3 is the
 * bar at v 67, the shortest at 26.
 */
const hiring = {
  hiring: stage(person(94, 22, 1.3), person(38, 40, 1.3), briefcase(48, 44)),
  'h-home': page(
    each([87, 49, 11], u => card(u, 20, 33, 22, text(u + 6, 28, 12, 'text'), text(u + 6, 34, 20))),
    row(54),
    row(69),
    person(98, 66, 1.2, 'violet'),
  ),
  'h-jobs': page(
    card(70, 20, 50, 28, lines(77, 29, 34, 3)),
    card(11, 20, 50, 28, lines(18, 29, 34, 3)),
    card(11, 55, 50, 28, lines(18, 64, 34, 3)),
    briefcase(76, 62),
  ),
  'h-cands': page(
    each([87, 49, 11], (u, i) =>
      card(
        u,
        26,
        33,
        50,
        person(u + 17, 44, 1, i === 1 ? 'violet' : 'plain'),
        text(u + 7, 62, 19, 'text'),
        text(u + 7, 68, 12),
      ),
    ),
  ),
  'h-calls': page(
    card(70, 22, 50, 40, person(95, 46, 1.2)),
    card(11, 22, 50, 40, person(36, 46, 1.2)),
    button(66, 76, 'phone', 10),
  ),
  'h-analytics': page(
    each([100, 74, 50, 26], (width, i) =>
      block(12, 22 + i * 15, width, 10, 8, { radius: 2, tone: i === 3 ? 'violet' : 'plain' }),
    ),
  ),
  'h-careers': page(
    rect('cell', 12, 19, 108, 24),
    text(22, 28, 44, 'text'),
    text(22, 35, 28),
    each([54, 66, 78], v => text(14, v, 40, 'text') + text(90, v, 28)),
    pointer(76, 50, 1.1),
  ),
}

/**
 * The stairs in the first picture touch because the step in u equals the block width, 15; their
 * heights are 36, 27, 18 and 9. The coins stand on the first one: 89.5, 46 is the middle of its 15
 * by 32 top, and raise takes its height, 36. A new height for that block needs the same number in
 * raise, or the coins float or sink. In i-people the index that sets the option apart, 1, belongs
 * to the row at v 44.
 */
const incentives = {
  incentives: stage(
    times(4, i => block(82 - i * 15, 30, 15, 32, 36 - i * 9, { radius: 1 })),
    raise(36, coins(89.5, 46, 2, 'violet', 8)),
  ),
  'i-home': page(
    lines(14, 28, 34, 3),
    coins(104, 36, 8),
    coins(84, 46, 5),
    coins(64, 56, 11, 'violet'),
    coins(44, 66, 3),
  ),
  'i-statements': page(
    papers(
      14,
      20,
      66,
      62,
      2,
      times(5, i => text(22, 30 + i * 9, 26) + text(60, 30 + i * 9, 12)),
      text(22, 76, 50, 'text'),
    ),
    coins(102, 56, 6, 'violet', 9),
  ),
  'i-people': page(
    each([40, 30, 44, 34], (width, i) => face(18, 28 + i * 16) + option(28, 28 + i * 16, width, 72, i === 1)),
  ),
  'i-questions': page(papers(14, 22, 62, 58, 2, lines(22, 32, 44, 6)), button(102, 48, 'question', 16)),
}

/**
 * In l-journey the route and the list of cylinders hold the same six points in a different order,
 * so a moved stop has to change in both. In l-list the rows stand at 24, 35, 46 and so on; the
 * risen strip starts at 41, is 10 deep and repeats the four columns of the row at 46 in the ink
 * for violet ground. The loop still draws that row too, so the columns of both must agree.
 */
const leads = {
  leads: stage(person(98, 28, 1.2), person(62, 20, 1.2), person(32, 42, 1.2), button(70, 58, 'phone', 20)),
  'l-today': page(
    row(25, { figure: 10 }),
    row(42, { figure: 10 }),
    row(59, { figure: 10 }),
    row(76, { figure: 10 }),
    button(92, 50, 'phone', 13),
  ),
  'l-journey': page(
    route([
      [16, 70],
      [40, 70],
      [40, 34],
      [72, 34],
      [72, 62],
      [108, 62],
    ]),
    each(
      [
        [108, 62],
        [72, 34],
        [72, 62],
        [40, 34],
        [40, 70],
        [16, 70],
      ],
      ([u, v]) => cylinder(u, v, 6, 3),
    ),
    person(72, 59, 1.1, 'violet'),
  ),
  'l-list': page(
    times(
      6,
      i =>
        text(14, 24 + i * 11, 30, 'text') +
        text(56, 24 + i * 11, 18) +
        text(86, 24 + i * 11, 10) +
        text(106, 24 + i * 11, 12),
    ),
    risen(
      9,
      41,
      114,
      10,
      text(14, 46, 30, 'onviolet'),
      text(56, 46, 18, 'onviolet'),
      text(86, 46, 10, 'onviolet'),
      text(106, 46, 12, 'onviolet'),
    ),
  ),
  'l-team': page(
    block(86, 36, 28, 28, 10, { radius: 2 }),
    raise(10, person(100, 50, 1.1)),
    block(54, 36, 28, 28, 18, { radius: 2, tone: 'violet' }),
    raise(18, person(68, 50, 1.1)),
    block(22, 36, 28, 28, 5, { radius: 2 }),
    raise(5, person(36, 50, 1.1)),
  ),
  'l-score': page(
    arc('track', 66, 54, 30, 0.6, 1.4),
    arc('vtrack', 66, 54, 30, 0.6, 1.15),
    glyph('star', 66, 54, 26, 'hand'),
  ),
  'l-ads': page(
    each([30, 20, 26, 14], (height, i) => column(108 - i * 16, 24, height)),
    text(14, 76, 40),
    coins(40, 60, 3),
    megaphone(82, 66, 1.1),
  ),
  'l-setup': page(
    each(
      [28, 44, 60, 76],
      (v, i) =>
        times(3, j => disc('dot', 14, v - 3 + j * 3, 0.9)) +
        cylinder(28, v, 5, 3, i === 2 ? 'violet' : 'plain') +
        text(40, v, 36, 'text') +
        toggle(100, v, i === 2),
    ),
  ),
}

/**
 * The month callback in m-close returns an empty string for days from 20 on, which adds no mark to
 * those cells. The two routes of m-rules meet at 66, 50, and the branches end at u 94, inside the
 * cards that start at 86, so the cards come later to cover the ends. The path in m-review is
 * written from the corner of its 38 by 32 piece and moved by 14, 32; its 19 is half of 38. In
 * m-reports i % 3 is 0 for rows 0, 3 and 6, which start further out and use the text ink.
 */
const money = {
  money: stage(
    column(90, 14, 20),
    column(75, 21, 34),
    column(60, 28, 28),
    column(45, 35, 50, 'violet'),
    coins(90, 58, 6),
    coins(72, 70, 3),
  ),
  'm-home': page(
    curtain(14, 34, 104, [12, 18, 14, 24, 20, 28, 32]),
    each([87, 49, 11], u => card(u, 52, 33, 28, text(u + 6, 62, 14, 'text'), text(u + 6, 69, 20))),
  ),
  'm-places': page(
    raise(0, bankCard(58, 16)),
    raise(5, bankCard(40, 28)),
    raise(10, bankCard(22, 40, 'violet')),
  ),
  'm-owed': page(
    coins(92, 36, 9),
    glyph('up', 92, 62, 22, 'hand'),
    coins(40, 36, 5, 'violet'),
    glyph('down', 40, 62, 22, 'vline'),
    route(
      [
        [66, 22],
        [66, 80],
      ],
      'line',
    ),
  ),
  'm-review': page(
    block(62, 24, 58, 50, 4, { radius: 4 }),
    raise(4, papers(68, 30, 46, 38, 3, lines(75, 38, 30, 4))),
    risen(14, 32, 38, 32, trace('mark', 'M2 2L19 19L36 2', 14, 32)),
  ),
  'm-import': page(
    times(6, i => text(14, 26 + i * 10, 30, 'text') + text(54, 26 + i * 10, 34) + text(100, 26 + i * 10, 16)),
    risen(42, 32, 46, 36, glyph('down', 65, 50, 24)),
  ),
  'm-done': page(
    each([26, 40, 54, 68], v => check(17, v, true) + text(28, v, 44) + text(84, v, 14)),
    glyph('spark', 110, 34, 16, 'vline'),
    glyph('spark', 112, 60, 28, 'vtop'),
  ),
  'm-rules': page(
    route([
      [30, 50],
      [66, 50],
      [66, 32],
      [94, 32],
    ]),
    route([
      [66, 50],
      [66, 70],
      [94, 70],
    ]),
    card(86, 22, 34, 20, lines(92, 29, 22, 2)),
    risen(86, 60, 34, 20, text(92, 67, 22, 'onviolet'), text(92, 73, 14, 'onviolet')),
    card(12, 38, 38, 24, lines(19, 46, 24, 2)),
  ),
  'm-invoices': page(
    papers(
      14,
      19,
      72,
      64,
      2,
      text(22, 28, 22, 'text'),
      text(66, 28, 12),
      times(4, i => text(22, 42 + i * 8, 30) + text(66, 42 + i * 8, 12)),
      text(54, 76, 24, 'text'),
    ),
    notes(80, 50, 2, 'violet'),
  ),
  'm-close': page(
    month((u, v, day) => (day < 20 ? glyph('tick', u + 6.5, v + 6, 8, 'hand') : '')),
    padlock(92, 62),
  ),
  'm-tax': page(calculator(18, 20), lines(74, 28, 40, 3), button(96, 60, 'percent', 16)),
  'm-reports': page(
    times(
      7,
      i =>
        text(i % 3 ? 20 : 14, 24 + i * 9, i % 3 ? 26 : 34, i % 3 ? 'soft' : 'text') +
        text(60, 24 + i * 9, 12, i % 3 ? 'soft' : 'text'),
    ),
    column(112, 56, 22),
    column(99, 58, 34),
    column(86, 60, 48, 'violet'),
  ),
  'm-packs': page(
    book(58, 20, 'plain', 56, 36),
    raise(7, book(56, 22, 'plain', 56, 36)),
    book(14, 44, 'violet', 56, 36),
    raise(7, text(22, 54, 28, 'onviolet'), text(22, 60, 18, 'onviolet')),
  ),
  'm-settings': page(
    slider(14, 30, 66, 0.3),
    slider(14, 50, 66, 0.75, 'violet'),
    slider(14, 70, 66, 0.45),
    coins(104, 48, 5, 'plain', 10),
  ),
}

/**
 * Each glyph is placed by its own formula beside that of its card: in o-plans the card starts at
 * 88 - i * 37 and the glyph sits at 103 - i * 37, 15 further on, which is half of 30. The step
 * must change in both. In o-activity the rows at 26, 42 and 74 skip 58, where the violet cylinder
 * and the bubble take the place of a row.
 */
const outreach = {
  outreach: stage(envelope(74, 18, 36, 26), phone(44, 12), bubble(20, 50, 40, 20, 'violet')),
  'o-plans': page(
    route([
      [24, 50],
      [112, 50],
    ]),
    each(['mail', 'chat', 'phone'], (sign, i) =>
      card(88 - i * 37, 36, 30, 30, glyph(sign, 103 - i * 37, 51, 17, 'hand')),
    ),
    flag(112, 44, 30),
  ),
  'o-activity': page(
    route(
      [
        [18, 24],
        [18, 80],
      ],
      'line',
    ),
    each([26, 42, 74], v => cylinder(18, v, 4, 2) + text(30, v - 2.5, 46, 'text') + text(30, v + 2.5, 30)),
    cylinder(18, 58, 4, 2, 'violet'),
    bubble(32, 50, 66, 18, 'violet'),
  ),
  'o-setup': page(
    each(['mail', 'chat', 'phone'], (sign, i) =>
      card(
        87 - i * 38,
        22,
        33,
        54,
        glyph(sign, 103 - i * 38, 38, 18, 'hand'),
        toggle(95 - i * 38, 64, i === 1),
      ),
    ),
  ),
}

/**
 * The cards of so-campaigns start at 16, 41, 66 and 91 and are 20 wide, so the last ends at 111,
 * just short of the route's end at 112. In so-accounts the first row differs by ink and the second
 * by its toggle, which is the one given false.
 */
const social = {
  social: stage(megaphone(78, 46, 1.1), bubble(14, 30, 34, 18, 'violet'), bubble(22, 62, 30, 16)),
  'so-plan': page(
    month(),
    each([3, 9, 12, 18], day => {
      // Corner of the day's cell, used as the bubble's own start. Day 9 is set apart twice, by its
      // tone and by a raise of 5; the others pass through raise with 0, so one expression serves
      // all four.
      const [u, v] = dayAt(day)
      return raise(day === 9 ? 5 : 0, bubble(u, v, 15, 10, day === 9 ? 'violet' : 'plain', 3))
    }),
  ),
  'so-campaigns': page(
    route([
      [20, 66],
      [112, 66],
    ]),
    times(4, i => card(16 + i * 25, 30, 20, 26, text(20 + i * 25, 38, 12, 'text'), text(20 + i * 25, 44, 8))),
    flag(114, 58, 34),
  ),
  'so-accounts': page(
    each(
      [28, 50, 72],
      (v, i) => face(24, v) + text(36, v, 40, i ? 'soft' : 'text') + toggle(96, v - 4, i !== 1),
    ),
  ),
}

/**
 * Whoever stands on a block is raised by that block's height. In p-grades the heights are 24, 17,
 * 10 and 3; the violet one, i = 1, starts at u 66, so its person goes up by 17 at 77, 43, the
 * middle of the 22 by 34 top. In p-join the heights fall from 22 by 5 each, and the person on the
 * third step goes up by 12. The cylinders of p-me and p-docs are 3 high, hence raise(3). In p-dir
 * the risen row fills the slot at 57 between 41 and 73.
 */
const people = {
  people: stage(person(98, 26, 1.3), person(54, 26, 1.4), person(78, 50, 1.7, 'violet'), person(38, 62, 1.3)),
  'p-dir': page(row(25), row(41), row(73), risen(9, 49, 114, 16, row(57, { violet: true }))),
  'p-me': page(
    rect('cell', 12, 19, 108, 20),
    lines(60, 52, 50, 4, 8),
    cylinder(36, 52, 20, 3),
    raise(3, person(36, 52, 1.5, 'violet')),
  ),
  'p-grades': page(
    times(4, i =>
      block(92 - i * 26, 26, 22, 34, 24 - i * 7, { radius: 2, tone: i === 1 ? 'violet' : 'plain' }),
    ),
    raise(17, person(77, 43, 1.1, 'violet')),
    each([92, 66, 40, 14], u => text(u, 72, 20, 'text') + text(u, 78, 12)),
  ),
  'p-join': page(
    times(5, i => block(94 - i * 19, 34, 16, 26, 22 - i * 5, { radius: 2 })),
    raise(22, flag(104, 42, 28, 'plain')),
    raise(12, person(64, 47, 1.1, 'violet')),
  ),
  'p-docs': page(
    raise(0, papers(52, 20, 62, 46, 4, lines(60, 28, 46, 5))),
    cylinder(32, 60, 15, 3),
    raise(3, person(32, 60, 1.2, 'violet')),
  ),
  'p-sent': page(
    papers(
      14,
      26,
      58,
      52,
      2,
      lines(22, 35, 40, 5),
      trace('hand', 'M24 70C28 62 32 64 30 70C34 66 38 68 44 68'),
    ),
    trace('place', 'M62 62C84 74 98 66 104 48'),
    paperPlane(100, 34, 1.05),
  ),
}

/**
 * In the first picture four blocks 26 wide stand 28 apart. The violet one starts at 56, 32,
 * halfway between their starts in both directions, and raise(32) leaves it 12 above their tops at
 * 20. In pj-calendar a bar over n days is n * 16 - 3 long: 16 is the pitch of the cells and the
 * last gap of 3 is dropped, so three days give 45 and four give 61.
 */
const projects = {
  projects: stage(
    block(70, 18, 26, 26, 20, { radius: 2 }),
    block(42, 18, 26, 26, 20, { radius: 2 }),
    block(70, 46, 26, 26, 20, { radius: 2 }),
    block(42, 46, 26, 26, 20, { radius: 2 }),
    raise(32, block(56, 32, 26, 26, 20, { radius: 2, tone: 'violet' })),
  ),
  'pj-items': page(
    each([1, 2, 3], (count, i) => {
      // Column starts are 87, 49 and 11. The risen ticket after this loop is tied to the middle
      // one: its 52 is 49 + 3, the inset the tickets use as well.
      const u = 87 - i * 38
      // Tickets sit 19 apart from v 23, so the middle column, with two, fills 23 and 42 and leaves
      // 61 open for the risen one. A third ticket there would land beneath it.
      return rect('cell', u, 20, 33, 62) + times(count, j => ticket(u + 3, 23 + j * 19))
    }),
    risen(52, 61, 27, 15, text(56, 67, 16, 'onviolet'), text(56, 71.5, 10, 'onviolet')),
  ),
  'pj-calendar': page(
    month(),
    each(
      [
        [2, 3],
        [8, 4],
        [14, 3],
        [23, 3],
      ],
      ([day, days]) =>
        block(dayAt(day)[0], dayAt(day)[1] + 3, days * 16 - 3, 7, 4, {
          radius: 3,
          tone: day === 8 ? 'violet' : 'plain',
        }),
    ),
  ),
  'pj-list': page(
    each([30, 18, 38], (done, i) => {
      // The three cards start at 22, 43 and 64; 16 deep with a step of 21, they keep 5 between
      // them.
      const v = 22 + i * 21
      // The same line twice from u 68: first the whole length of 44, then the done part over it.
      // The order matters, as the longer line would otherwise cover the shorter. done has to stay
      // within 0 to 44; 18 in the middle row shows about 41 percent.
      const progress = text(68, v + 8, 44) + text(68, v + 8, done, i === 1 ? 'bar' : 'text')
      return card(12, v, 108, 16, text(20, v + 8, 34, 'text'), progress)
    }),
  ),
  'pj-goals': page(
    cylinder(70, 52, 32, 3),
    raise(3, disc('ring', 70, 52, 21), disc('cell', 70, 52, 10), flag(70, 52, 40)),
  ),
  'pj-insights': page(
    each([6, 10, 18, 22, 30, 34], (height, i) => column(108 - i * 17, 22, height, 'plain', 9)),
    curtain(14, 66, 104, [40, 34, 30, 20, 16, 8, 4]),
  ),
  'pj-settings': page(
    each([44, 32, 52], (width, i) =>
      block(14, 22 + i * 18, width, 12, 4, { radius: 6, tone: i === 1 ? 'violet' : 'plain' }),
    ),
    each(
      [
        [108, 30],
        [92, 42],
        [108, 58],
      ],
      ([u, v]) => person(u, v),
    ),
  ),
}

/**
 * In s-conn the routes cross at 66, 52, which is also the middle of the risen piece (52 + 14, 40 +
 * 12), and each card is shifted by half its size to centre on a route end. In s-company the marks
 * on the wall are written from its foot upward: the minus sign is fixed text before 10, 21 and 32,
 * so those numbers must stay positive, and below the block's height of 44. The anchor 74, 54 is
 * the block's u and its far v edge, 24 + 30. In s-fields every field starts 4 after its label, the
 * risen one included.
 */
const settings = {
  settings: stage(slider(28, 26, 76, 0.7), slider(28, 46, 76, 0.35, 'violet'), slider(28, 66, 76, 0.6)),
  's-fields': page(
    each([22, 42], v => text(14, v, 20, 'text') + block(14, v + 4, 104, 9, 1.5, { radius: 2 })),
    text(14, 62, 20, 'text'),
    risen(14, 66, 104, 11, glyph('plus', 66, 71.5, 11)),
  ),
  's-prices': page(box(82, 20, 28), box(44, 26, 28), raise(0, box(70, 54, 24)), tag(44, 76)),
  's-ads': page(
    times(5, i => text(14, 24 + i * 12, 28, 'text') + rect('cell', 56, 20 + i * 12, 22, 7)),
    coins(104, 40, 7, 'violet', 9),
    coins(100, 68, 3, 'plain', 9),
  ),
  's-conn': page(
    route([
      [28, 30],
      [104, 74],
    ]),
    route([
      [104, 30],
      [28, 74],
    ]),
    each(
      [
        [104, 30],
        [28, 30],
        [104, 74],
        [28, 74],
      ],
      ([u, v]) => card(u - 12, v - 10, 24, 20, disc('dot', u, v, 4)),
    ),
    risen(52, 40, 28, 24, glyph('spark', 66, 52, 18)),
  ),
  's-vexo': page(
    each([34, 26, 38, 30], (width, i) => option(14, 28 + i * 16, width, 46, i !== 2)),
    risen(88, 34, 32, 32, glyph('spark', 104, 50, 26)),
  ),
  's-notify': page(
    each([34, 26, 38, 30], (width, i) => option(14, 28 + i * 16, width, 46, i === 1)),
    bell(102, 48, 1.5),
  ),
  's-company': page(
    block(74, 24, 34, 30, 44, { radius: 1 }),
    times(3, i =>
      onWall('soft', `M5 -${10 + i * 11}L12 -${10 + i * 11}M22 -${10 + i * 11}L29 -${10 + i * 11}`, 74, 54),
    ),
    lines(14, 28, 46, 5, 9),
    stamp(108, 76),
  ),
  's-account': page(
    cylinder(34, 44, 18, 3),
    raise(3, person(34, 44, 1.3)),
    lines(62, 34, 46, 4, 8),
    padlock(84, 66),
  ),
}

/**
 * In tm-home the seven texts of length 0.1 come out as dots, because previews.ts gives paths round
 * line caps. In tm-att a check gets false where i + j * 2 divides by 5: row 0 at columns 0 and 5,
 * row 1 at 2, row 2 at 4 and row 3 at 1. In tm-hol the risen piece spans two day cells and the gap
 * of 3 between them, so its star sits 14.5 in, half of the 29 that a cell width of 13 gives; a
 * change to DAY.width has to reach these offsets by hand.
 */
const time = {
  time: stage(clock(66, 46, 36, 'violet')),
  'tm-home': page(
    rect('cell', 12, 66, 108, 10),
    block(30, 66, 62, 10, 4, { radius: 2 }),
    times(7, i => text(13 + i * 17.5, 82, 0.1)),
    lines(72, 30, 44, 3, 8),
    clock(38, 40, 17, 'violet'),
  ),
  'tm-leave': page(month(), parasol(66, 56, 1.2)),
  'tm-cal': page(
    each([44, 34, 70, 54], (start, i) => {
      // Middle line of the row, at 28, 43, 58 and 73. The lane and the shift are both 8 deep and
      // start at v - 4, so they centre on it with the face.
      const v = 28 + i * 15
      // The lane runs from 30 to 118 and a shift is 42 long, so start must lie between 30 and 76
      // to stay on it; the largest here, 70, ends at 112.
      const shift = block(start, v - 4, 42, 8, 4, { radius: 2, tone: i === 2 ? 'violet' : 'plain' })
      // The shift is joined last, since SVG paints later markup over earlier and the lane would
      // hide it.
      return face(18, v) + rect('cell', 30, v - 4, 88, 8) + shift
    }),
  ),
  'tm-att': page(
    each([26, 40, 54, 68], (v, i) => face(18, v) + times(6, j => check(38 + j * 15, v, (i + j * 2) % 5 > 0))),
    button(112, 76, 'tick', 9),
  ),
  'tm-loc': page(
    trace('road', 'M4 34L60 34L60 88M60 56L128 56M22 20L22 88M96 20L96 88'),
    pin(96, 34),
    pin(60, 50, 1.4, 'violet'),
    pin(22, 70),
  ),
  'tm-hol': page(
    month(),
    each([3, 19], day => glyph('star', dayAt(day)[0] + 6.5, dayAt(day)[1] + 6, 12, 'hand')),
    risen(
      dayAt(8)[0],
      dayAt(8)[1],
      DAY.width * 2 + 3,
      DAY.depth,
      glyph('star', dayAt(8)[0] + 14.5, dayAt(8)[1] + 6, 12),
    ),
  ),
  'tm-setup': page(
    each([30, 24, 34, 26], (width, i) => option(14, 28 + i * 16, width, 40, i === 2)),
    clock(100, 50, 18),
  ),
}

/**
 * Each book in a pile lifts the next thing by 7, so the mortarboard on two books needs raise(14).
 * In t-home the second line starts where the first does and covers 38 of its 66. In t-board the j
 * < 4 test leaves out the connector after the last of the five stops; the violet stop, i = 1 and j
 * = 2, is at 74, 44. In t-templates the blocks use the route's five points in another order, so i
 * === 2 means the third entry of their own list, 66, 66, and not the third point of the route. The
 * flag goes up by 5, the height of the block it stands on.
 */
const training = {
  training: stage(book(44, 32), raise(7, book(46, 30)), raise(14, mortarboard(54, 34, 26))),
  't-home': page(
    block(12, 22, 66, 44, 4, { radius: 4 }),
    raise(4, rect('cell', 16, 26, 58, 36), button(45, 44, 'play', 11)),
    text(12, 78, 66),
    text(12, 78, 38, 'bar'),
    each([28, 42, 56], (v, i) => check(90, v, i === 0) + text(98, v, 20, 'text')),
  ),
  't-reviews': page(
    papers(
      14,
      20,
      70,
      62,
      2,
      lines(22, 30, 50, 4),
      each([28, 42, 56, 70], u => glyph('star', u, 68, 11, 'hand')),
    ),
    button(104, 54, 'tick', 15),
  ),
  't-board': page(
    each(
      [28, 44, 60, 76],
      (v, i) =>
        face(18, v) +
        times(
          5,
          j =>
            (j < 4 ? text(38 + j * 19, v, 15) : '') +
            cylinder(36 + j * 19, v, 4, 2.5, i === 1 && j === 2 ? 'violet' : 'plain'),
        ),
    ),
  ),
  't-courses': page(
    book(74, 20, 'plain', 42, 26),
    raise(7, book(72, 22, 'plain', 42, 26)),
    book(16, 24, 'plain', 42, 26),
    book(46, 54, 'violet', 42, 26),
    raise(7, glyph('play', 67, 67, 14)),
  ),
  't-templates': page(
    route([
      [24, 30],
      [24, 66],
      [66, 66],
      [66, 34],
      [106, 34],
    ]),
    each(
      [
        [106, 34],
        [66, 34],
        [66, 66],
        [24, 30],
        [24, 66],
      ],
      ([u, v], i) => block(u - 9, v - 8, 18, 16, 5, { radius: 3, tone: i === 2 ? 'violet' : 'plain' }),
    ),
    raise(5, flag(106, 34, 28, 'plain')),
  ),
}

/**
 * The ids must differ across all the tables: on a clash the later spread wins without an error,
 * and the earlier picture is lost. previews.ts walks this object and writes two files for each
 * entry, so a table missing here draws nothing.
 */
export const scenes: Record<string, string> = {
  ...alone,
  ...compliance,
  ...hiring,
  ...incentives,
  ...leads,
  ...money,
  ...outreach,
  ...people,
  ...projects,
  ...settings,
  ...social,
  ...time,
  ...training,
}

/**
 * Must stay a function declaration. The projects table calls it while the module loads, further
 * up, which works because declarations are hoisted; a const arrow here would throw at that point.
 */
function ticket(u: number, v: number) {
  // The risen ticket in pj-items copies these numbers by hand: 27 by 15, with texts at 4 across
  // and 6 and 10.5 down (52 + 4, 61 + 6, 61 + 10.5). Change them in both places, or the violet
  // ticket no longer matches the plain ones.
  return card(u, v, 27, 15, text(u + 4, v + 6, 16, 'text'), text(u + 4, v + 10.5, 10))
}
