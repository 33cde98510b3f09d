import type { Boot } from '../../../model/shell/boot'
import { userForArea } from '../../core/access'
import { meets } from '../../core/needs'
import { gatesOf, isRegistered, type Navigation, pageFact } from './navigation'
import { onboardingAllows } from './onboarding-lock'

/** Whether this person may open a page: the one rule that every way to a page asks. */
export function allows(navigation: Navigation, boot: Boot, page: string) {
  const may = pageFact(navigation, page, 'may')
  const person = userForArea(boot.me, may?.area)
  if (!isRegistered(navigation, page) || !person || !meets(may, person, boot)) return false
  if (isStillClosed(boot, page)) return false
  const gates = gatesOf(navigation, page)
  return !gates.length || gates.some(gate => meets(gate, person, boot))
}

/** In place of a page that doesn't open: what still keeps somebody new from it stands on their own onboarding. */
export const insteadOf = (navigation: Navigation, boot: Boot, page: string) =>
  isStillClosed(boot, page) && allows(navigation, boot, 'training.home') ? 'training.home' : 'home'

const isStillClosed = ({ training }: Boot, page: string) => !onboardingAllows(page, training?.onboarding)
