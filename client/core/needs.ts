import { lackOf } from '../../model/right'
import { type Boot, type BootUser, standingIn } from '../../model/shell/boot'
import type { Need } from './client-module'

/** Whether something is for this person, as the page's area sees them. */
export const meets = (need: Need | undefined, person: BootUser, boot: Boot) =>
  typeof need === 'function' ? need(person, boot) : !need || !lackOf(need, standingIn(boot, person))
