/*
 * Tells somebody how far they are with their first steps, and saves what they tick. Ticks are kept
 * for each person, while the focus belongs to the company and is kept in its details.
 */
import { outranks } from '../../model/access'
import type { StartChange, StartState } from '../../model/shell/methods'
import type { ChangeCall, ReadCall } from '../kernel/call'
import { companyDetails, DETAILS_ID, Details } from '../kernel/company-details'
import { kind } from '../kernel/store/kind'

/** How far somebody is with their first steps; the record has the person's id. */
export const Starts = kind<Omit<StartChange, 'focus'>>('start', { area: 'start', about: 'id' })

export function startState(call: ReadCall): StartState {
  const { supportPhone, supportEmail } = call.office.settings
  // Whoever has saved nothing yet has no record, and everything counts as not done.
  const { welcome, tour, dismissed, cmdk } = call.records(Starts).get(call.me.id) ?? {}
  return {
    welcome: Boolean(welcome),
    tour: Boolean(tour),
    dismissed: Boolean(dismissed),
    focus: companyDetails(call).focus,
    items: [
      ...call.modules.list.flatMap(module => module.firstSteps?.(call) ?? []),
      {
        id: 'cmdk',
        label: 'Find anything',
        hint: 'Press ⌘K (Ctrl K on Windows) and type a name, a page or a document.',
        done: Boolean(cmdk),
      },
    ],
    support: { phone: supportPhone, email: supportEmail },
  }
}

export function saveStart(call: ChangeCall, { focus, ...steps }: StartChange) {
  call.records(Starts).put({ id: call.me.id, ...steps })
  // Only a role above admin sets the focus; from anybody else it is left out silently, while their
  // own steps are saved all the same.
  if (focus !== undefined && outranks(call.me.role, 'admin'))
    call.records(Details).change(DETAILS_ID, { focus })
}
