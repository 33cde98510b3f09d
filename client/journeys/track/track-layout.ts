import { clamp } from '../../../model/numbers'
import type { TrackNode, TrackProps } from './track-node'

export const TRACK_HEIGHT = 316
/** The road winds round this height. */
export const ROAD_MIDDLE = 182
const roadHeight = (x: number) => ROAD_MIDDLE + 36 * Math.sin(x / 160)

const BETWEEN_STOPS = 148
const BEFORE_FIRST = 92

export interface TrackStop {
  node: TrackNode
  /** from 0, over all stages */
  place: number
  stageTitle: string
  x: number
  y: number
  label: { side: 'above' | 'below'; width: number }
}

/** Where everything of the desktop drawing stands, in px. */
export function layoutTrack({ stages, nodes }: Pick<TrackProps, 'stages' | 'nodes'>) {
  let width = 0
  const placed: Omit<TrackStop, 'label' | 'place'>[] = []
  const columns = stages.map(stage => {
    const own = nodes.filter(node => node.stage === stage.id)
    const column = { ...stage, left: width, width: columnWidth(own.length), isEmpty: own.length === 0 }
    for (const [index, node] of own.entries()) {
      const x = column.left + (own.length === 1 ? column.width / 2 : BEFORE_FIRST + BETWEEN_STOPS * index)
      placed.push({ node, stageTitle: stage.t, x, y: roadHeight(x) })
    }
    width += column.width
    return column
  })
  const sides = labelSides(placed.map(({ node }) => node))
  const stops: TrackStop[] = placed.map((stop, place) => ({
    ...stop,
    place,
    label: { side: sides[place] as 'above' | 'below', width: labelWidth(placed, sides, place) },
  }))
  return { columns, stops, width: Math.max(1, width) }
}

const columnWidth = (stops: number) =>
  Math.max(stops ? 260 : 210, 2 * BEFORE_FIRST + BETWEEN_STOPS * (stops - 1))

/** They take turns, but for where a checkpoint has its flag and the current stop its pill. */
function labelSides(nodes: TrackNode[]) {
  const isBelow = (place: number) =>
    Boolean(nodes[place]?.gate || nodes[place]?.state === 'current' || nodes[place - 1]?.gate)
  const sides: ('above' | 'below')[] = []
  for (const place of nodes.keys()) {
    const giveWay = isBelow(place + 1) || sides[place - 1] === 'below'
    sides.push(!isBelow(place) && giveWay ? 'above' : 'below')
  }
  return sides
}

/** As far as the next labels on the same side let it. */
function labelWidth(stops: { x: number }[], sides: string[], place: number) {
  const x = stops[place]?.x ?? 0
  const room = stops.flatMap((other, index) =>
    index !== place && sides[index] === sides[place] ? Math.abs(other.x - x) - 14 : [],
  )
  return clamp(Math.min(...room), 112, 184)
}

/** The road from one place to another, as the points of a line. */
export const desktopRoad = (from: number, to: number) => roadPoints(from, to, x => [x, roadHeight(x)])
export const phoneRoad = (from: number, to: number) => roadPoints(from, to, y => [phoneRoadX(y), y])
export const phoneRoadX = (y: number) => 32 + 12 * Math.sin(y / 95)

function roadPoints(from: number, to: number, pointAt: (at: number) => [number, number]) {
  const steps = Array.from({ length: Math.ceil((to - from) / 10) }, (_, index) => from + 10 * index)
  return [...steps, to]
    .map(at =>
      pointAt(at)
        .map(value => value.toFixed(1))
        .join(),
    )
    .join(' ')
}

/** The parts of the road that are behind somebody: each finished stop has half the way to its neighbours. */
export function finishedStretches(stops: { at: number; node: TrackNode }[], end: number) {
  const stretches: { from: number; to: number }[] = []
  for (const [index, { at, node }] of stops.entries()) {
    if (node.state !== 'done') continue
    const [before, after] = [stops[index - 1], stops[index + 1]]
    const from = before ? (before.at + at) / 2 : 0
    const to = after ? (at + after.at) / 2 : end
    const last = stretches.at(-1)
    if (last && from - last.to < 0.5) last.to = to
    else stretches.push({ from, to })
  }
  return stretches
}

/** Where somebody is on the way, or came last. */
export const startingStop = (nodes: TrackNode[]) =>
  nodes.find(({ state }) => state === 'current') ?? nodes.findLast(({ state }) => state === 'done')

const PHONE_HEAD = 50
export const PHONE_ROW = 72
const MARGIN = 8

/** Where everything of the phone drawing is, in px: each stage's head, and its stops below. */
export function layoutPhoneTrack({ stages, nodes }: Pick<TrackProps, 'stages' | 'nodes'>) {
  let end = MARGIN
  const stops: { node: TrackNode; at: number }[] = []
  const heads = stages.map(stage => {
    const top = end
    const own = nodes.filter(node => node.stage === stage.id)
    end += PHONE_HEAD
    for (const node of own) {
      stops.push({ node, at: end + PHONE_ROW / 2 })
      end += PHONE_ROW
    }
    return { ...stage, top, count: own.length }
  })
  return { heads, stops, height: end + MARGIN }
}
