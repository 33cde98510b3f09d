import { isCallStep, type StepBlock, type TestStep } from '../../../model/hiring/steps'
import type { JobEdition } from '../jobs/editions'
import type { StoredApplication } from './applications'

/** How what was sent stands with the marks that its job asks for. */
export interface Passing {
  /** of a hundred, by test; none where nothing was marked */
  scores: Record<string, number>
  /** tests below their pass mark */
  failed: TestStep[]
  /** below the score to recommend */
  isTooLow: boolean
}

export function passingOf(
  { marks }: Pick<StoredApplication, 'marks'>,
  { steps, settings }: Pick<JobEdition, 'steps' | 'settings'>,
): Passing {
  const scores: Passing['scores'] = {}
  const failed: TestStep[] = []
  let [gotInAll, mostInAll] = [0, 0]
  for (const step of steps) {
    if (isCallStep(step)) continue
    const [got, most] = pointsOf(step.blocks, marks)
    if (!most) continue
    gotInAll += got
    mostInAll += most
    const score = (got / most) * 100
    scores[step.id] = score
    if (score < (step.passMark ?? 0)) failed.push(step)
  }
  const isTooLow = mostInAll > 0 && (gotInAll / mostInAll) * 100 < (settings.autoPassMark ?? 0)
  return { scores, failed, isTooLow }
}

/** Many good people never learned to type Bangla: it counts for reviewers, and keeps nobody from passing. */
function pointsOf(blocks: StepBlock[], marks: StoredApplication['marks']) {
  let [got, most] = [0, 0]
  for (const { id, type, lang, points = 1 } of blocks) {
    const mark = marks[id]
    if (mark === undefined || (type === 'typing' && lang === 'bn')) continue
    got += mark * points
    most += points
  }
  return [got, most] as const
}
