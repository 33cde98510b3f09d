/*
 * Lists how a person was invited and approved, what they agreed to and who their references are.
 * The rows are built from the profile, and the helpers below join the parts that are there and
 * leave out the rest.
 */
import { shortDate } from '../../../model/dates'
import type { ContactEntry } from '../../../model/people/person'
import { DetailList } from '../../ui/form/detail-list'
import { ProfileSection } from './profile-section'
import { agreementSignedText } from './profile-texts'
import { useProfile } from './use-profile'

/** How they came to the company, and what they agreed to. */
export function JoiningSection() {
  const { profile } = useProfile()
  // A profile may come without references; the empty list keeps the map below from failing.
  const { invitedBy, invitedAt, consentAt, approvedBy, approvedAt, approvedAlone, references = [] } = profile
  return (
    <ProfileSection title="Joining and agreement">
      <DetailList
        rows={[
          ['Invited', byAndWhen(invitedBy, invitedAt)],
          ['Privacy consent', consentAt && `Agreed ${shortDate(consentAt)}`],
          ['Agreement signed', agreementSignedText(profile.agreementSignedAt, profile.agreementSignedAs)],
          [
            'Approved',
            approvedBy &&
              `${byAndWhen(approvedBy, approvedAt)}${approvedAlone ? ', alone: nobody else could' : ''}`,
          ],
          ['References', references.map(contactLine).join('\n')],
        ]}
      />
    </ProfileSection>
  )
}

/**
 * Name "Ann", no relation and phone "555" give "Ann, 555".
 */
const contactLine = ({ name, relation, phone }: ContactEntry) =>
  [name, relation, phone].filter(Boolean).join(', ')

/**
 * Without a name the result is falsy, even if the moment is known. A date that comes out empty
 * leaves no comma behind, just "by Ann".
 */
const byAndWhen = (name?: string, moment?: string) =>
  name && `by ${[name, shortDate(moment)].filter(Boolean).join(', ')}`
