/*
 * Lists a person's emergency contacts on the profile and offers the dialog for changing them to
 * whoever has seesEverything.
 */
import { DetailList } from '../../ui/form/detail-list'
import { EmergencyContactsDialog } from './emergency-contacts-dialog'
import { EditLink, ProfileSection } from './profile-section'
import { useProfile } from './use-profile'

export function EmergencySection() {
  const { profile, seesEverything } = useProfile()
  // A missing list reads as an empty one and ends in the same "None added yet." text. A contact
  // without a relation is labelled by its place, so the second becomes "Contact 2".
  const contacts = profile.emergency ?? []
  return (
    <ProfileSection
      title="Emergency contacts"
      tour="profile-emergency"
      action={
        seesEverything && (
          <EditLink what="Emergency contacts">{form => <EmergencyContactsDialog {...form} />}</EditLink>
        )
      }
    >
      {contacts.length ? (
        <DetailList
          rows={contacts.map(({ name, relation, phone }, index) => [
            relation || `Contact ${index + 1}`,
            <>
              {name} <span className="num text-muted">{phone}</span>
            </>,
          ])}
        />
      ) : (
        <p className="py-2 text-muted text-sm">None added yet.</p>
      )}
    </ProfileSection>
  )
}
