/*
 * Shows a person's Leads level and saves a new one as soon as it is pressed. The help text and the
 * disabled state both depend on role and sign-in: owners and people who can't sign in see the
 * control but can't change it.
 */
import { firstName } from '../../../model/names'
import { type LeadsLevel, leadsOf } from '../../../model/people/access-levels'
import { LEADS_ABOUT, LEADS_LABELS, LEADS_SEGMENTS, setLeadsLevel } from './leads-levels'
import { LevelSegments } from './level-segments'
import type { PersonSectionProps } from './person-section-props'
import { SheetSection } from './sheet-section'

/** Which leads the person works. */
export function LeadsSection({ person, locked, save }: PersonSectionProps) {
  const { id, name, role, signIn, leads } = person
  const isOwner = role === 'owner'
  // The toast text is made before saving: Assigner gives "Leads, own and unassigned" after the
  // first name, while Off has a sentence of its own.
  function choose(level: LeadsLevel) {
    const first = firstName(name)
    const done =
      level === 'Off' ? `Leads off for ${first}.` : `${first}: Leads, ${LEADS_LABELS[level].toLowerCase()}.`
    void save(person, done, () => setLeadsLevel(id, level))
  }
  return (
    <SheetSection
      title="Leads"
      help={
        isOwner ? 'Owners manage every lead.' : signIn ? LEADS_ABOUT[leads] : 'Switch their sign-in on first.'
      }
    >
      <LevelSegments
        label="Leads access"
        value={leadsOf(person)}
        options={LEADS_SEGMENTS}
        disabled={locked || isOwner || !signIn}
        onChange={choose}
      />
    </SheetSection>
  )
}
