/*
 * Works out what the joiners board shows, without fetching or rendering. `boardFigures` takes the
 * whole board and hands back its active plans with the counts made from them. `shownPlans` then
 * narrows those plans by the chosen filter, and `joinersTable` turns rows into an export. The
 * figures are made before filtering, so a choice doesn't change them.
 */
import type { RowTable } from '../../../model/csv'
import { EVERYONE_TRACK } from '../../../model/journeys/journey'
import type { JoinerBoard, JoinerBoardRow, PlanRisk } from '../../../model/journeys/plan'
import { stageTitleOf } from '../../../model/journeys/vocabulary'
import { sumOf } from '../../../model/numbers'

export interface JoinerFilter {
  /** a role of a journey, or any */
  track: string
  risk: PlanRisk['level'] | 'all'
  stage: string
}
/**
 * The track uses 'any' because 'all' is itself the id of a track.
 */
export const EVERY_JOINER: JoinerFilter = { track: 'any', risk: 'all', stage: 'all' }

export const roleTitle = ({ role }: Pick<JoinerBoardRow, 'role'>) => role?.t ?? 'All roles'

const trackLabel = ({ track, role }: JoinerBoardRow) =>
  role?.t ?? (track === EVERYONE_TRACK ? 'All roles' : track)

export const stageOf = ({ stageTitle, stage }: JoinerBoardRow) => stageTitle || stageTitleOf(undefined, stage)

/** What the board tells of its joiners, before anybody filters. */
export function boardFigures({ plans, stages }: JoinerBoard) {
  const active = plans.filter(({ status }) => status === 'Active')
  const tracks = new Map<string, { id: string; label: string; n: number }>()
  for (const plan of active) {
    const known = tracks.get(plan.track)
    // Setting a known key keeps its place in the map, so tracks stay in the order first met, while
    // the label is that of the last plan counted.
    tracks.set(plan.track, { id: plan.track, label: trackLabel(plan), n: (known?.n ?? 0) + 1 })
  }
  const atRisk = (level: PlanRisk['level']) => active.filter(({ risk }) => risk.level === level).length
  return {
    active,
    tracks: [...tracks.values()],
    stages: stages.map(({ id }) => ({
      id,
      label: stageTitleOf(stages, id),
      n: active.filter(({ stage }) => stage === id).length,
    })),
    risks: { red: atRisk('red'), amber: atRisk('amber'), green: atRisk('green') },
    waiting: sumOf(active, ({ pending }) => pending),
    reasons: worstReasons(active),
    /** none where no journey leads to live leads */
    daysToLive: plans.some(({ leadsGate }) => leadsGate) && { median: medianDays(plans) },
  }
}

export type BoardFigures = ReturnType<typeof boardFigures>

const MOST_REASONS = 4

function worstReasons(plans: JoinerBoardRow[]) {
  // One entry per signal, so a joiner with several can take several of the places.
  const all = plans.flatMap(({ pid, name, risk }) => risk.signals.map(signal => ({ pid, name, ...signal })))
  const isRed = ({ level }: { level: string }) => level === 'red'
  // Red goes first, and board order is kept within each group, before the cut.
  return [...all.filter(isRed), ...all.filter(signal => !isRed(signal))].slice(0, MOST_REASONS)
}

function medianDays(plans: JoinerBoardRow[]) {
  // `?? []` drops null but keeps 0. Without the comparator numbers would sort as text, 10 before
  // 4.
  const days = plans.flatMap(({ daysToLive }) => daysToLive ?? []).sort((one, other) => one - other)
  // For an even count this is the upper middle value: [4, 7] gives 7. No days give undefined,
  // which differs from the falsy `daysToLive` of a board where no plan has a `leadsGate`.
  return days[Math.floor(days.length / 2)]
}

export const shownPlans = (active: JoinerBoardRow[], { track, risk, stage }: JoinerFilter) =>
  active.filter(
    plan =>
      (track === 'any' || plan.track === track) &&
      (risk === 'all' || plan.risk.level === risk) &&
      (stage === 'all' || plan.stage === stage),
  )

export function joinersTable(plans: JoinerBoardRow[]): RowTable {
  // Cells match the headings by position, eleven in each row, so a new column has to go into both
  // lists at the same place.
  return [
    [
      ...['Joiner', 'Track', 'Manager', 'Stage', 'Days in stage', 'Plan %', 'Waiting for review'],
      ...['Quiz %', 'Pitch %', 'Risk', 'Reason'],
    ],
    ...plans.map(plan => [
      ...[plan.name, trackLabel(plan), plan.manager, stageOf(plan), plan.daysInStage, plan.pct, plan.pending],
      ...[plan.scores.quiz, plan.scores.pitch, plan.risk.level],
      plan.risk.signals.map(({ why }) => why).join(' | '),
    ]),
  ]
}
