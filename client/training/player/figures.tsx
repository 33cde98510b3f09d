/*
 * Shows earned numbers as a definition list, where Figures is the list and each Figure one term
 * with its value. PointsAndBadges brings two figures but no list, so it belongs inside Figures.
 */
import type { ReactNode } from 'react'
import { PointsCoin } from './points-pill'
import type { Player } from './use-player'

/** What somebody earned, large, each over what it is. */
export const Figures = ({ children }: { children: ReactNode }) => (
  <dl className="num my-2 flex flex-wrap justify-center gap-x-10 gap-y-4">{children}</dl>
)

/**
 * The markup keeps the term before its value, as a definition list needs, and the reversed column
 * puts the value on top.
 */
export const Figure = ({ label, coin, children }: { label: string; coin?: boolean; children: ReactNode }) => (
  <div className="flex flex-col-reverse items-center">
    <dt className="text-compact text-muted">{label}</dt>
    <dd className="flex items-center gap-2 font-semibold text-foreground text-xl">
      {coin && <PointsCoin size={22} />}
      {children}
    </dd>
  </div>
)

export const PointsAndBadges = ({ player: { points, path } }: { player: Player }) => (
  <>
    <Figure coin label={`of ${points.total} points`}>
      {points.earned}
    </Figure>
    <Figure label="badges">
      {path.filter(({ isDone }) => isDone).length} of {path.length}
    </Figure>
  </>
)
