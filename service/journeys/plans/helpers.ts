import type { ReadCall } from '../../kernel/call'
import { keptWhile } from '../../kernel/kept-while'
import { Plans } from './plans'

/** Also for the courses of whoever is on a plan. */
export const helpers = keptWhile(
  [Plans],
  (call: ReadCall) =>
    new Map(
      call
        .records(Plans)
        .find({ status: 'Active' })
        .map(({ person, buddy, reviewer }) => [person, { buddy, reviewer }]),
    ),
)
