import type { ExplainRequest } from '../../model/assistant/streams'
import { dayMonthShort, isDay } from '../../model/dates'
import { percentOf, sumOf } from '../../model/numbers'
import { plural } from '../../model/words'
import { refuse } from '../kernel/refusal'
import { type Figure, figureIn, writeFigure } from './figures'

/** What a chart's table shows, worked out from its rows: the finding first, then a line for what stands behind it. */
export function explainChart({
  title,
  cols = [],
  rows = [],
  desc = '',
  text = '',
}: Pick<ExplainRequest, 'title' | 'cols' | 'rows' | 'desc'> & { text?: string }) {
  if (!cols.length) return tellText(text, [title, desc])
  const [main, ...others] = columnsOf(cols, rows)
  if (!main) return [`${plain(title)} has no figures yet.`]
  return [
    ...(STAGES.test(cols[0] as string)
      ? tellStages(main)
      : main.isOrdered
        ? tellCourse(main)
        : tellParts(main)),
    ...others.slice(0, 4).map(tellBriefly),
  ]
}

/** A card without a table is told as it reads: its figures by name, else what stands at its top. */
function tellText(text: string, heads: string[]) {
  const lines = text
    .split('\n')
    .map(plain)
    .filter(line => line && !heads.map(plain).includes(line))
  const [first, ...others] = lines
  if (!first) return refuse('This card shows nothing yet that Vexo can read.')
  const named = lines.flatMap((line, place) => {
    const label = lines[place - 1]
    return label && figureIn(line) && !figureIn(label) ? [`${bold(label)}: ${line}`] : []
  })
  // names that come back belong to groups, which a flat text doesn't tell apart
  const isClear = new Set(named.map(one => one.split(':')[0])).size === named.length
  if (named.length > 1 && isClear)
    return named.slice(0, 6).map((figure, place) => `${place ? '- ' : ''}${figure}.`)
  return [others.length ? `At the top: ${[bold(first), ...others.slice(0, 2)].join(', ')}.` : first]
}

interface Point extends Figure {
  label: string
}

interface Column {
  name: string
  points: Point[]
  /** its rows follow one another, as months or stages do */
  isOrdered: boolean
  highest: number
  lowest: number
  /** none where a sum says nothing, as of rates or of people month by month */
  total?: number
}

function columnsOf(cols: string[], rows: (string | number)[][]): Column[] {
  const [header = '', ...names] = cols
  const parts = rows.filter(([label]) => !/^(total|all)\b/i.test(String(label)))
  const isOrdered = ORDERED.test(header) || parts.every(([label]) => PERIOD.test(String(label)))
  return names.flatMap((name, place) => {
    const cells = parts.filter(row => !/^[–—-]?$/.test(String(row[place + 1] ?? '').trim()))
    const points = cells.flatMap(row => {
      const figure = figureIn(row[place + 1])
      return figure ? { ...figure, label: placeOf(row[0]) } : []
    })
    const units = new Set(points.map(({ style }) => style.before + style.after))
    if (!points.length || points.length < cells.length || units.size > 1) return []

    const values = points.map(({ value }) => value)
    const addsUp =
      !units.has('%') && !RATES.test(name) && !(isOrdered && (STAGES.test(header) || LEVELS.test(name)))
    return {
      name: plain(name),
      points,
      isOrdered,
      highest: Math.max(...values),
      lowest: Math.min(...values),
      total: addsUp ? sumOf(values) : undefined,
    }
  })
}

const STAGES = /^(stage|step)/i
const ORDERED = /^(month|week|day|date|quarter|year|period|stage|step)/i
const PERIOD =
  /^(\d{1,2} )?(jan|feb|mar|apr|may|jun|jul|aug|sep|oct|nov|dec)|^\d{4}(-\d\d)*$|^q[1-4]\b|^w(eek )?\d/i
const RATES = /average|median|rate|share|score|\bper\b/i
const LEVELS = /people|headcount|staff|members|balance|stock|open|waiting|overdue|outstanding/i

/** How a figure went from the first period or stage to the last. */
function tellCourse(column: Column) {
  const { name, points, highest, lowest, total } = column
  const [first, last] = [points[0] as Point, points.at(-1) as Point]
  if (points.length === 1) return [`${name}: ${first.text} in ${first.label}.`]
  if (highest === lowest) return [`${name} stayed at ${first.text} from ${first.label} to ${last.label}.`]

  const average = bold(writeFigure(sumOf(points.map(({ value }) => value)) / points.length, first.style))
  const run = lastRun(points)
  return [
    changeOf(name, first, last),
    `- Highest: ${placesOf(column, highest)}. Lowest: ${placesOf(column, lowest)}.`,
    total === undefined
      ? `- On average ${average}.`
      : `- Together ${bold(writeFigure(total, first.style))}, on average ${average}.`,
    ...(Math.abs(run) > 1 ? [`- ${run > 0 ? 'Up' : 'Down'} ${Math.abs(run)} times in a row.`] : []),
  ]
}

function changeOf(name: string, first: Point, last: Point) {
  const change = last.value - first.value
  const span = `from ${first.label} to ${last.label}`
  const inPoints = first.style.after === '%'
  const size = inPoints ? Math.round(Math.abs(change)) : percentOf(Math.abs(change), first.value)
  if (!change || (!size && first.value > 0))
    return `${name} ended about where it began: ${first.text} in ${first.label}, ${last.text} in ${last.label}.`
  const by = first.value > 0 ? ` by ${bold(inPoints ? plural(size, 'point') : `${size}%`)}` : ''
  return `${name} ${change > 0 ? 'rose' : 'fell'}${by} ${span}, from ${first.text} to ${last.text}.`
}

/** How many times in a row the figure rose up to now, or below zero how many times it fell. */
function lastRun(points: Point[]) {
  const steps = points.slice(1).map(({ value }, index) => Math.sign(value - (points[index] as Point).value))
  const direction = steps.at(-1) ?? 0
  const turn = steps.findLastIndex(step => step !== direction)
  return direction * (steps.length - 1 - turn)
}

/** How many got from the first stage to the last, and where most were lost. */
function tellStages({ points }: Column) {
  const [first, last] = [points[0] as Point, points.at(-1) as Point]
  const steps = points.slice(1).map((to, index) => ({ from: points[index] as Point, to }))
  const lossOf = ({ from, to }: (typeof steps)[number]) => from.value - to.value
  const [worst] = steps.toSorted((one, other) => lossOf(other) - lossOf(one))
  return [
    `${bold(`${percentOf(last.value, first.value)}%`)} got from ${first.label} to ${last.label}: ${last.text} of ${first.text}.`,
    ...(worst && lossOf(worst) > 0
      ? [
          `- Most were lost between ${bold(worst.from.label)} (${worst.from.text}) and ${bold(worst.to.label)} (${worst.to.text}).`,
        ]
      : []),
  ]
}

/** Which part is the largest, and how the others compare. */
function tellParts(column: Column) {
  const { points, highest, lowest, total } = column
  const [first, second, third] = points.toSorted((one, other) => other.value - one.value) as [
    Point,
    ...Point[],
  ]
  const share = ({ value }: Point) => (total && lowest >= 0 ? `${percentOf(value, total)}%` : '')
  const told = (point: Point) =>
    `${bold(point.label)} with ${point.text}${share(point) && ` (${share(point)})`}`

  if (!second) return [`${bold(first.label)}: ${first.text}.`]
  if (highest === lowest) return [`Each is at ${first.text}.`]
  return [
    second.value === highest
      ? `Highest: ${placesOf(column, highest)}.`
      : `${bold(first.label)} leads with ${first.text}${share(first) && `, ${share(first)} of all`}.`,
    ...(second.value === highest
      ? []
      : [`- Then ${[second, third].flatMap(one => (one ? told(one) : [])).join(' and ')}.`]),
    ...(points.length > 3 ? [`- Lowest: ${placesOf(column, lowest)}.`] : []),
    ...(total === undefined ? [] : [`- Together ${bold(writeFigure(total, first.style))}.`]),
  ]
}

function tellBriefly(column: Column) {
  const { name, points, highest, lowest, total } = column
  const { text, style } = points[0] as Point
  if (highest === lowest) return `- ${bold(name)}: ${text}${points.length > 1 ? ' throughout' : ''}.`
  const sum = total === undefined ? '' : `, together ${writeFigure(total, style)}`
  return `- ${bold(name)}: highest ${placesOf(column, highest)}, lowest ${placesOf(column, lowest)}${sum}.`
}

/** Where a column has a value: by name, or counted when many share it. */
function placesOf({ points }: Column, value: number) {
  const there = points.filter(point => point.value === value)
  const text = there[0]?.text
  if (there.length > 2) return `${text} in ${there.length} of ${points.length}`
  return `${there.map(({ label }) => bold(label)).join(' and ')} (${text})`
}

/** What a row stands for; a day reads as it does on the chart. */
const placeOf = (cell: string | number | undefined) => {
  const text = plain(String(cell))
  return isDay(text) ? dayMonthShort(text) : text
}

/** Names may hold the marks we write bold with. */
const plain = (text: string) => text.replaceAll('*', '').trim()
const bold = (text: string) => `**${text}**`
