import type { Boot } from '../../../model/shell/boot'
import { userForArea } from '../../core/access'
import { gatesOf, isRegistered, type Navigation, pageFact } from './navigation'

/** Whether this person may open a page: the one rule that every way to a page asks. */
export function allows(navigation: Navigation, boot: Boot, page: string) {
  const needed = pageFact(navigation, page, 'companyModule')
  if (!isRegistered(navigation, page)) return false
  if (needed && !boot.company.plan.modules.includes(needed)) return false
  const person = userForArea(boot.me, pageFact(navigation, page, 'area'))
  if (!person) return false
  const gates = gatesOf(navigation, page)
  return !gates.length || gates.some(gate => gate(person, boot))
}
