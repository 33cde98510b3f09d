/*
 * Reduces plans to when each began, whether it is finished and whether the person can work alone,
 * grouped by person so that figures over many hires don't query for each one.
 */
import { groupBy } from '../../../model/group-by'
import type { CheckpointLetter } from '../../../model/journeys/vocabulary'
import { keptWhile } from '../../kernel/kept-while'
import type { Onboarded } from '../../kernel/module'
import { Plans } from './plans'

/**
 * One of these signed is enough, and a finished plan counts as ready without them.
 */
const WORK_ALONE: CheckpointLetter[] = ['L', 'E', 'O']

/** The plans of everybody, the oldest first: figures of thousands of hires ask for each. */
export const onboardedPeople = keptWhile([Plans], call =>
  groupBy(
    call
      .records(Plans)
      .pick({}, ['person', 'approvedOn', 'status', 'signed'])
      .map(([, person, begun, status, signed]): Onboarded => {
        const hasFinished = status === 'Done'
        return {
          ...{ person, begun, hasFinished },
          isReady: hasFinished || WORK_ALONE.some(letter => signed[letter]),
        }
      })
      .sort((one, other) => (one.begun < other.begun ? -1 : 1)),
    ({ person }) => person,
  ),
)
