/*
 * Shows a table of profile fields as a section and offers a form for those the viewer may change.
 * Seeing and changing are decided apart: the list is filtered by isSeen, while EditFields gets the
 * whole table and filters it by mayChange. EditFields also works without the section, as the
 * identity section uses it.
 */
import {
  isSeen,
  mayChange,
  type ProfileFieldDef,
  type ProfileKey,
} from '../../../model/people/profile-fields'
import { DetailList } from '../../ui/form/detail-list'
import { usePeople } from '../use-people'
import { ProfileFieldsDialog } from './profile-fields-dialog'
import { EditLink, ProfileSection } from './profile-section'
import { type AnyField, profileValueText } from './profile-texts'
import { useProfile } from './use-profile'

interface FieldsSectionProps {
  title: string
  fields: ProfileFieldDef<ProfileKey>[]
  tour?: string
  /** in two columns where there is room */
  two?: boolean
}

/** The part of a table of fields that this person may see, and the form for what they may change. */
export function FieldsSection({ title, fields, tour, two = false }: FieldsSectionProps) {
  const { profile } = useProfile()
  const seen = fields.filter(({ key }) => isSeen(key, profile.scope))
  return (
    <ProfileSection title={title} tour={tour} action={<EditFields title={title} fields={fields} />}>
      <DetailList two={two} rows={seen.map(field => [field.label, profileValueText(field, profile)])} />
    </ProfileSection>
  )
}

export function EditFields({ title, fields }: { title: string; fields: AnyField[] }) {
  const { isOwner } = usePeople().boot
  const { profile } = useProfile()
  // worksLeads needs more than mayChange: for a person whose function is "Design" it is offered to
  // an owner alone. The function is the one in the profile, so a switch to Sales has to be saved
  // before the field appears.
  const editable = fields.filter(
    field =>
      mayChange(field, profile.scope, isOwner) &&
      (field.key !== 'worksLeads' || isOwner || profile.function === 'Sales'),
  )
  // Without this the link would open a form with no fields.
  if (!editable.length) return null
  return (
    <EditLink what={title}>
      {form => <ProfileFieldsDialog {...form} title={title} fields={editable} />}
    </EditLink>
  )
}
