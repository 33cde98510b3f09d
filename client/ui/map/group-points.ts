import { distanceMetres } from '../../../model/time/judge-where'
import type { CheckInWhere } from '../../../model/time/where'

/** What colours a pin. */
export type PinKind = 'home' | 'office' | 'away' | 'unset'

/** One check-in or check-out on the map. */
export interface MapPoint {
  key: string
  /** somebody's day: both of its points have the same */
  rowKey: string
  personId: string
  name: string
  side: 'in' | 'out'
  time: string
  day: string
  w: CheckInWhere
  kind: PinKind
  label: string
}

/** Points so close together that they share a pin. */
export interface PinGroup {
  key: string
  lat: number
  lng: number
  points: MapPoint[]
  kind: PinKind
}

/** Metres from a group's first point within which others join it. */
const JOINS = 80

export function groupPoints(points: MapPoint[]): PinGroup[] {
  const groups: Omit<PinGroup, 'kind'>[] = []
  for (const point of points) {
    const near = groups.find(group => distanceMetres(group, point.w) < JOINS)
    if (near) near.points.push(point)
    else groups.push({ key: point.key, lat: point.w.lat, lng: point.w.lng, points: [point] })
  }
  return groups.map(group => ({ ...group, kind: mostFrequentKind(group.points) }))
}

/** The first of equals. */
function mostFrequentKind(points: MapPoint[]): PinKind {
  const counts = new Map<PinKind, number>()
  for (const { kind } of points) counts.set(kind, (counts.get(kind) ?? 0) + 1)
  const [[kind] = ['unset' as const]] = [...counts].sort(([, a], [, b]) => b - a)
  return kind
}

export const pinKindOf = ({ at }: CheckInWhere): PinKind => (at === 'elsewhere' ? 'away' : at)
