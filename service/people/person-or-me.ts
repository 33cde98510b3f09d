import { type Argument, person } from '../kernel/arguments'

/** Somebody by id; an empty one is the caller. */
export const personOrMe: Argument<string> = {
  name: 'person',
  check: (value, call) => (value || !call ? person('person').check(value, call) : call.me.id),
}
