import { usePresence } from '../../core/presence'
import { isUnanswered } from '../../core/rpc'
import { Avatar } from '../../ui/avatar'
import { Page } from '../../ui/page'
import { RecordTitle } from '../../ui/record-title'
import { ErrorState } from '../../ui/states'
import { useArrivalAt } from '../../ui/use-arrival-at'
import { PictureButton } from '../picture/picture-button'
import { usePeople } from '../use-people'
import { ProfileHead } from './profile-head'
import { ProfileMenu } from './profile-menu'
import { ProfileSections } from './profile-sections'
import { HeadSkeleton, SectionsSkeleton } from './profile-skeleton'
import { ProfileContext, useProfile, useProfileData } from './use-profile'

interface ProfilePageProps {
  id: string
  mine?: boolean
  /** what somebody was led here for, such as their warnings */
  part?: string | undefined
}

/** What the company holds about one person, as far as whoever looks may see it. */
export function ProfilePage({ id, mine = false, part }: ProfilePageProps) {
  useArrivalAt(part && `profile-${part}`)
  const { people } = usePeople()
  const { data, error, failure, ...store } = useProfileData(id)
  const { people: alsoHere } = usePresence(mine || !id ? '' : `person:${id}`)
  // the directory knows enough for the head to stand before the profile has come
  const person = data?.profile ?? people.find(person => person.id === id)

  // a lost connection takes no page from under somebody who types
  if (error && !(data && isUnanswered(failure)))
    return (
      <Page>
        <ErrorState error={error} retry={store.reload} />
      </Page>
    )
  return (
    <ProfileContext value={data && { ...data, ...store }}>
      <Page>
        {!mine && <RecordTitle t={person?.name} />}
        {person ? (
          <ProfileHead
            person={person}
            mine={mine}
            alsoHere={alsoHere}
            picture={data && <ProfilePicture />}
            menu={data && <ProfileMenu />}
          />
        ) : (
          <HeadSkeleton />
        )}
        {error && <ErrorState compact title="The newest didn't load" error={error} retry={store.reload} />}
        {data ? <ProfileSections /> : <SectionsSkeleton />}
      </Page>
    </ProfileContext>
  )
}

function ProfilePicture() {
  const { profile, seesEverything, isOwn } = useProfile()
  return seesEverything ? (
    <PictureButton person={profile} isOwn={isOwn} />
  ) : (
    <Avatar id={profile.id} name={profile.name} size={64} />
  )
}
