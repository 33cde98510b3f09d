/*
 * Turns the located sides of a reviewed day into map points and shows them with the offices. The
 * points share one row key, which is also the picked one.
 */
import { useMemo } from 'react'
import type { CheckInReview } from '../../../model/time/reviews'
import type { Office } from '../../../model/time/settings'
import { onClock } from '../../core/own-clock'
import { type MapPoint, pinKindOf } from '../../ui/map/group-points'
import { LazyPinMap } from '../../ui/map/lazy-pin-map'
import { useTimeBoot } from '../use-time-boot'
import { sidesOf } from './review-words'

const ROW = 'rv'
/**
 * A constant rather than a new [] per render, so the prop keeps its identity until the offices are
 * there.
 */
const NO_OFFICES: Office[] = []

/** The check-in and the check-out of a reviewed day, with how exact they are. */
export function WhereMap({ review }: { review: CheckInReview }) {
  const { boot } = useTimeBoot()
  // The same review object keeps the same array, so other renders don't hand the map new points.
  const points = useMemo(() => pointsOf(review), [review])
  return (
    <LazyPinMap
      points={points}
      offices={boot?.settings.offices ?? NO_OFFICES}
      picked={ROW}
      onPick={() => {}}
      className="h-50"
    />
  )
}

const pointsOf = (review: CheckInReview) =>
  sidesOf(review).flatMap(({ kind, at, where: w }): MapPoint[] => {
    // An empty array vanishes in flatMap, so a side without a location adds no point.
    if (!w) return []
    const time = onClock(at)
    const { personId, name, day } = review
    const side = kind === 'in' ? 'in' : 'out'
    const label = `${side === 'in' ? 'In' : 'Out'} ${time}`
    return [
      { key: `${ROW}|${side}`, rowKey: ROW, personId, name, side, time, day, w, kind: pinKindOf(w), label },
    ]
  })
