/*
 * Declares the calls behind checking in and out, each with the right it needs and the arguments it
 * takes, and hands the work to the punch and handoff functions. A handoff starts on one device,
 * which can ask for its status by token, while the phone opens it with the same token and finishes
 * it with a position.
 */
import { z } from 'zod'
import type { PunchMethods } from '../../../model/time/punch'
import { as, orNull, text } from '../../kernel/arguments'
import { change, type MethodsOf, read } from '../../kernel/method'
import { FIX } from '../places/position'
import { finishHandoff, handoffOf, startHandoff } from './handoff'
import { punchFrom } from './punch-from'

const area = 'time'
const direction = as('direction', z.enum(['in', 'out', 'break', 'back']))
const code = text('code', 100)

export const punchMethods: MethodsOf<PunchMethods> = {
  'time.punch': change({
    title: 'Check in or out',
    may: { area, role: 'member' },
    takes: [direction, orNull(as('position', FIX))],
    // `position` may be null here, so a missing one reaches `punchFrom`, which refuses it in its
    // own words; finishing a handoff demands one.
    run: (call, dir, fix) => punchFrom(call, dir, fix),
  }),
  'time.punch.handoff': change({
    title: 'Check in or out with the phone',
    may: { area, role: 'member' },
    takes: [direction],
    run: startHandoff,
  }),
  'time.punch.handoff.status': read({
    title: 'See whether the phone is done',
    may: { area, role: 'member' },
    takes: [code],
    // Leaves out the direction, which the waiting device chose itself.
    run(call, token) {
      const { done, expired } = handoffOf(call, token)
      return { done, expired }
    },
  }),
  'time.punch.handoff.get': read({
    title: 'Open what the phone is to finish',
    may: { area, role: 'member' },
    takes: [code],
    run(call, token) {
      const { dir, done, expired } = handoffOf(call, token)
      return { dir, done, expired }
    },
  }),
  'time.punch.handoff.finish': change({
    title: 'Finish a check-in or check-out on the phone',
    may: { area, role: 'member' },
    takes: [code, as('position', FIX)],
    run: finishHandoff,
  }),
}
