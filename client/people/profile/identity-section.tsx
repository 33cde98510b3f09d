/*
 * Shows a person's identity fields and lets whoever has the reveal right open full numbers one at
 * a time. The button of a row puts its field into asked, which hands it to RevealNumberDialog. The
 * number that comes back goes into revealed and from then on stands in place of the masked text.
 */
import { Eye } from 'lucide-react'
import { useState } from 'react'
import type { SealedDetails } from '../../../model/people/profile'
import { IDENTITY_FIELDS, type IdentityKey } from '../../../model/people/profile-fields'
import { DetailList, type DetailRow } from '../../ui/form/detail-list'
import { DisclosuresDialog } from './disclosures-dialog'
import { EditFields } from './fields-section'
import { ProfileSection } from './profile-section'
import { isMasked, profileValueText } from './profile-texts'
import { RevealNumberDialog } from './reveal-number-dialog'
import { useProfile } from './use-profile'

/**
 * Taken from the table itself, so a field added there fits here without a second list.
 */
type IdentityField = (typeof IDENTITY_FIELDS)[number]

/** What lies sealed; numbers that were shown stay readable until the page is left. */
export function IdentitySection({ sealed }: { sealed: SealedDetails }) {
  const { profile } = useProfile()
  // A key that is missing hasn't been shown yet; canReveal and identityRow both go by that.
  const [revealed, setRevealed] = useState<Partial<Record<IdentityKey, string>>>({})
  // Undefined means that no number is being asked for; closing the dialog sets it back.
  const [asked, setAsked] = useState<IdentityField>()
  // The viewer needs the right, the stored value has to be masked, and it mustn't be on screen in
  // full already. So the button of a row goes once its number is shown, and a value that came
  // unmasked has none.
  const canReveal = ({ key }: IdentityField) =>
    profile.can?.reveal && isMasked(sealed[key]) && revealed[key] === undefined
  const identityRow = (field: IdentityField): DetailRow => [
    field.label,
    revealed[field.key] ?? profileValueText(field, profile),
    canReveal(field) && <ShowButton label={field.label} onClick={() => setAsked(field)} />,
  ]

  return (
    <>
      <ProfileSection
        title="Identity"
        tour="profile-identity"
        info="Only the owners and the People admin see these. Showing a full number is logged."
        action={<EditFields title="Identity" fields={IDENTITY_FIELDS} />}
      >
        <DetailList
          two
          rows={[
            ...IDENTITY_FIELDS.map(identityRow),
            ['NID photos', sealed.hasNidPhotos && 'Front and back added'],
            ['NID verified', sealed.nidVerified ? 'Yes' : 'Not yet'],
          ]}
        />
        {profile.can?.reveal && <DisclosuresDialog person={profile} />}
      </ProfileSection>
      <RevealNumberDialog
        field={asked}
        onClose={() => setAsked(undefined)}
        onShown={(key, value) => setRevealed({ ...revealed, [key]: value })}
      />
    </>
  )
}

/**
 * The icon is hidden from screen readers, so the button gets its name from the label. It names the
 * field because several of these can stand in one list.
 */
function ShowButton({ label, onClick }: { label: string; onClick(): void }) {
  return (
    <button
      type="button"
      aria-label={`Show ${label}`}
      title={`Show ${label}`}
      onClick={onClick}
      className="hit grid size-5 place-items-center rounded-sm text-muted transition-colors hover:text-foreground"
    >
      <Eye className="size-4" aria-hidden="true" />
    </button>
  )
}
