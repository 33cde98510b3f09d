/*
 * Decides which sections a profile page has, in what order, and whether a rail stands beside them.
 * The answers come from useProfile: the outer component picks the layout by scope, and Sections,
 * used in both layouts, adds more the further the viewer's reach goes. Rights to edit aren't
 * looked at here.
 */
import { CONTACT_FIELDS, PERSONAL_FIELDS, WORK_FIELDS } from '../../../model/people/profile-fields'
import { ProfileParts } from '../../core/profile-parts'
import { CustomFieldsPanel } from '../../fields'
import { MySignature } from '../../signing'
import { RailLayout } from '../../ui/layout'
import { NoteBox } from '../../ui/note-box'
import { Together } from '../../ui/together'
import { EmergencySection } from './emergency-section'
import { FieldsSection } from './fields-section'
import { IdentitySection } from './identity-section'
import { JoiningSection } from './joining-section'
import { PaySection } from './pay-section'
import { useProfile } from './use-profile'

/** A colleague's profile is short; every other has what papers say about them beside it. */
export function ProfileSections() {
  const { profile, isOwn } = useProfile()
  const { id, name, scope } = profile
  if (scope === 'directory') return <Sections />
  // ProfileParts is placed twice for these viewers, here with inRail and once more in Sections
  // without it; that flag tells the two places apart.
  return (
    <RailLayout
      rail={
        <div className="grid grid-cols-1 gap-5">
          <Together>
            <ProfileParts inRail personId={id} name={name} isOwn={isOwn} />
          </Together>
        </div>
      }
    >
      <Sections />
    </RailLayout>
  )
}

function Sections() {
  // seesAll means scope 'all', while seesEverything also holds for 'self'. So people on their own
  // profile get About, Identity and Pay, but not JoiningSection.
  const { profile, seesAll, seesEverything, isOwn } = useProfile()
  // sensitive can be missing, so the two sealed sections check for it as well as for
  // seesEverything. The wrapper of the custom fields hides itself while empty, so that it leaves
  // no gap in the grid.
  const { id, name, scope, sentBack, isForgotten, sensitive } = profile
  return (
    <div className="grid grid-cols-1 gap-5">
      {isOwn && sentBack && (
        <p role="note" className="rounded-md bg-warn-soft px-4 py-3 text-sm text-warn">
          Sent back by {sentBack.by}: {sentBack.note}
        </p>
      )}
      {isForgotten && (
        <NoteBox tone="violet">
          They deleted their account, and go on working here. To list them by name again, choose Rename
          everywhere under ⋯. If they want to sign in, an owner then adds their email below, and switches
          their sign-in on in Roles and access.
        </NoteBox>
      )}
      <FieldsSection title="Work" fields={WORK_FIELDS} tour="profile-work" two />
      {scope !== 'directory' && (
        <>
          <FieldsSection title="Contact" fields={CONTACT_FIELDS} tour="profile-contact" />
          <EmergencySection />
          <div data-tour="profile-more" className="empty:hidden">
            <CustomFieldsPanel entity="person" id={id} />
          </div>
        </>
      )}
      {isOwn && (
        <div data-tour="profile-signature">
          <MySignature compact />
        </div>
      )}
      {seesEverything && <FieldsSection title="About" fields={PERSONAL_FIELDS} two />}
      {seesEverything && sensitive && (
        <>
          <IdentitySection sealed={sensitive} />
          <PaySection sealed={sensitive} />
        </>
      )}
      {scope !== 'directory' && <ProfileParts personId={id} name={name} isOwn={isOwn} />}
      {seesAll && <JoiningSection />}
    </div>
  )
}
