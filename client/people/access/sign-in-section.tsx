/*
 * Shows whether a person can sign in and lets that be switched. The current state picks the call
 * to make, and both go through the save function from the props. The text underneath is chosen by
 * helpFor from the person's state.
 */
import { letterDate } from '../../../model/letters/letter-texts'
import { firstName } from '../../../model/names'
import type { AccessPerson } from '../../../model/people/access-page'
import { hasStarted } from '../../../model/people/person'
import { rpc } from '../../core/rpc'
import { ToggleSwitch } from '../../ui/form/toggle-switch'
import { askToLetIn } from './ask-to-let-in'
import type { PersonSectionProps } from './person-section-props'
import { SheetSection } from './sheet-section'

export function SignInSection({ person, locked, save }: PersonSectionProps) {
  const { id, name, signIn, role } = person
  const first = firstName(name)
  // Switching off saves straight away. Switching on asks first through askToLetIn, and without a
  // yes nothing is sent.
  const toggle = async () => {
    if (signIn) await save(person, `${first} can no longer sign in.`, () => rpc('legacy:apiTeamOff', id))
    else if (await askToLetIn(person))
      await save(person, `${first} can sign in again.`, () => rpc('legacy:apiTeamLink', id))
  }
  return (
    <SheetSection title="Sign-in" help={helpFor(person)}>
      <div className="flex items-center gap-3 rounded-lg border border-line px-3 py-2.5 text-sm">
        <span className="grow">{signIn ? 'Can sign in' : "Can't sign in"}</span>
        <ToggleSwitch
          label={`Sign-in for ${name}`}
          on={signIn}
          disabled={locked || role === 'owner'}
          onChange={toggle}
        />
      </div>
    </SheetSection>
  )
}

/**
 * The first case that fits wins, so the order matters. The viewer's own account comes before the
 * general sign-in text, and someone who has left gets the advice to bring them back even if a
 * deletion date is set.
 */
function helpFor({ you, signIn, hr, deletion }: AccessPerson) {
  if (you) return "You can't switch off your own sign-in."
  if (signIn) return 'They sign in with their email. Switching it off signs them out everywhere at once.'
  if (hr === 'Left') return "They've left. Bring them back in People to switch it on."
  if (!deletion) return "Off: they can't open VexoKX at all."
  // Reached only with sign-in off and a deletion date set. Whether the person has started decides
  // between naming that date and saying that the account stays once they join again.
  return hasStarted({ status: hr })
    ? `Off: they asked to delete their account. Their details are erased on ${letterDate(deletion)}.`
    : 'Off: they asked to delete their account. It stays once they join again.'
}
