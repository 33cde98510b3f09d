import type { LevelBenefits } from '../../../model/grades/framework'
import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { ladders } from '../frameworks/frameworks'
import { CurrentGrades } from './entries'

/** What comes with somebody's level beside pay; nothing is said of whoever has no grade. */
export function benefitsOf(call: ReadCall) {
  const { levels } = ladders(call)
  const levelOf = levelOfEach(call)
  return (person: string): Partial<LevelBenefits> =>
    levels.get(levelOf.get(person) ?? '')?.level.benefits ?? {}
}

const levelOfEach = keptWhile(
  [CurrentGrades],
  call => new Map(call.records(CurrentGrades).pick({}, ['level'])),
)
