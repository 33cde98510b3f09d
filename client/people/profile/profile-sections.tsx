import { CONTACT_FIELDS, PERSONAL_FIELDS, WORK_FIELDS } from '../../../model/people/profile-fields'
import { CustomFieldsPanel } from '../../fields'
import { ProfileParts } from '../../shell'
import { EmergencySection } from './emergency-section'
import { FieldsSection } from './fields-section'
import { IdentitySection } from './identity-section'
import { JoiningSection } from './joining-section'
import { PaySection } from './pay-section'
import { useProfile } from './use-profile'

/** Who works on leads is for the pages of leads to say. */
const WORK = WORK_FIELDS.filter(({ key }) => key !== 'worksLeads')

export function ProfileSections() {
  const { profile, seesAll, seesEverything, isOwn } = useProfile()
  const { id, scope, sentBack, sensitive } = profile
  return (
    <div className="grid gap-5 lg:grid-cols-2">
      {isOwn && sentBack && (
        <p role="note" className="rounded-md bg-warn-soft px-4 py-3 text-sm text-warn lg:col-span-2">
          Sent back by {sentBack.by}: {sentBack.note}
        </p>
      )}
      <FieldsSection title="Work" fields={WORK} tour="profile-work" wide />
      {scope !== 'directory' && (
        <>
          <FieldsSection title="Contact" fields={CONTACT_FIELDS} tour="profile-contact" />
          <EmergencySection />
          <div data-tour="profile-more" className="min-w-0 empty:hidden lg:col-span-2">
            <CustomFieldsPanel entity="person" id={id} />
          </div>
        </>
      )}
      {seesEverything && <FieldsSection title="About" fields={PERSONAL_FIELDS} wide />}
      {seesEverything && sensitive && (
        <>
          <IdentitySection sealed={sensitive} />
          <PaySection sealed={sensitive} />
        </>
      )}
      {seesAll && <JoiningSection />}
      {scope !== 'directory' && <ProfileParts personId={profile.id} name={profile.name} isOwn={isOwn} />}
    </div>
  )
}
