/*
 * Writes the guided tour for a single stage out of what the stage holds at the moment. It explains
 * the stage's purpose, sums up the steps by kind and by owner, adds a warning if the role has
 * known mistakes, and ends at the place for adding a step. Both summaries rest on the same
 * counting helper, and an empty stage gets advice in their place.
 */
import type { JourneyRole, JourneyStage, JourneyStep } from '../../../../model/journeys/journey'
import { ownerLabel, type StepKind, stepKindOf } from '../../../../model/journeys/vocabulary'
import type { TourSpec } from '../../../ui/tours'

/**
 * Used when the stage has no hint of its own. A stage whose id isn't listed here gets a prompt to
 * describe it.
 */
const STAGE_PURPOSES: Record<string, string> = {
  pre: 'Paperwork and set-up before day 1.',
  day1: 'Welcome and access on their first day.',
  week1: 'Learning the basics.',
  cert: 'Practice and sign-off before real work.',
  live: 'First real work, with support.',
  review: 'Settling in and confirming the role.',
}

/**
 * Keyed by StepKind, so a newly added kind won't compile until it has a plural here.
 */
const KIND_PLURALS: Record<StepKind, string> = {
  task: 'to-dos',
  document: 'documents',
  meeting: 'meetings',
  course: 'courses',
  quiz: 'quizzes',
  practice: 'practice',
  review: 'sign-offs',
  milestone: 'milestones',
  gate: 'checkpoints',
}

/**
 * Caps the kinds listed, so a stage with five kinds names its three most common.
 */
const MOST_KINDS = 3

interface GuidedStage {
  stage: JourneyStage
  /**
   * Zero-based place among the stages; the title adds one.
   */
  at: number
  /** those on the screen */
  steps: JourneyStep[]
  role: JourneyRole | undefined
}

/** What a stage is for, told from what it holds. */
export function stageGuideTour({ stage: { id, t, hint }, at, steps, role }: GuidedStage): TourSpec {
  // Several stops of the tour point at the same cards; the ids here must match the anchors on the
  // board.
  const cards = `stg-${id}-cards`
  return {
    title: `Stage ${at + 1}: ${t}`,
    steps: [
      {
        at: `stg-${id}-head`,
        title: `What “${t}” is for`,
        body: hint || (STAGE_PURPOSES[id] ?? 'Name what this stage is for in its ⋯ menu › Rename.'),
        result: "Stages run in order on the joiner's track.",
      },
      {
        at: cards,
        title: 'What belongs here',
        body: steps.length ? contentText(steps) : 'Nothing yet. Short steps with a clear owner work best.',
        result: 'Drag cards to reorder them, or across to another stage.',
      },
      {
        at: cards,
        title: 'Who acts',
        body: steps.length ? ownersText(steps) : 'Pick who does each step in the step editor.',
        result: 'Each person sees their steps in their own list.',
      },
      ...(role?.mistakes.length
        ? [
            {
              at: cards,
              title: `Watch out (${role.t})`,
              body: role.mistakes.slice(0, 2).join(' '),
              result: 'Add a step or a check that heads these off.',
            },
          ]
        : []),
      {
        at: `stg-${id}-add`,
        title: 'Add to this stage',
        body: 'Add a step here, or drag a tile from the left.',
        result: 'It opens in the editor so you can name it.',
      },
    ],
  }
}

function contentText(steps: JourneyStep[]) {
  // Two tasks and a meeting give "Mostly to-dos (2), meetings (1)."
  const kinds = mostCommon(steps.map(stepKindOf)).slice(0, MOST_KINDS)
  // Looked for among all the steps, so a lone checkpoint is mentioned even when its kind misses
  // the top three.
  const checkpoint = steps.find(step => stepKindOf(step) === 'gate')
  const mostly = `Mostly ${kinds.map(([kind, count]) => `${KIND_PLURALS[kind]} (${count})`).join(', ')}.`
  return checkpoint ? `${mostly} The checkpoint “${checkpoint.t || 'Untitled'}” closes the stage.` : mostly
}

const ownersText = (steps: JourneyStep[]) =>
  `${mostCommon(steps.map(({ owner }) => ownerLabel(owner)))
    .map(([owner, count]) => `${owner}: ${count}`)
    .join(' · ')}.`

/** Each with how often it's there; equal ones in the order in which they first come. */
function mostCommon<Item>(items: Item[]) {
  const counts = new Map<Item, number>()
  for (const item of items) counts.set(item, (counts.get(item) ?? 0) + 1)
  // A Map keeps insertion order and the sort is stable, which settles ties: a, b, b, a, c gives a
  // 2, b 2, c 1.
  return [...counts].sort(([, one], [, other]) => other - one)
}
