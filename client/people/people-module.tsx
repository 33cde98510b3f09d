/*
 * Picks the People page to show by its id, inside the provider that loads the data these pages
 * read through `usePeople`. An id that no branch knows leads to the Directory, except that members
 * and guests with a record of their own land on their profile.
 */
import type { PageProps } from '../core/client-module'
import { Page } from '../ui/page'
import { EmptyState } from '../ui/states'
import { DirectoryPage } from './directory/directory-page'
import { JoiningPage } from './joining/joining-page'
import { LeavingChecklistPage } from './leaving/leaving-checklist-page'
import { PeopleProvider } from './people-provider'
import { ProfilePage } from './profile/profile-page'
import './tours'
import { usePeople } from './use-people'

export function PeopleModule(props: PageProps) {
  return (
    <PeopleProvider>
      <PeoplePages {...props} />
    </PeopleProvider>
  )
}

function PeoplePages({ page, params: { id = '', part } }: PageProps) {
  const { role, me } = usePeople().boot
  // The key makes React build the page afresh for each person, so nothing typed or opened for one
  // carries over to the next.
  if (page === 'people.profile') return <ProfilePage key={id} id={id} part={part} />
  if (page === 'people.me') return <OwnProfile />
  if (page === 'people.joining') return <JoiningPage />
  if (page === 'people.offboard') return <LeavingChecklistPage key={id} id={id} />
  const startsWithOwn = page !== 'people.directory' && ['member', 'guest'].includes(role)
  return startsWithOwn && me ? <OwnProfile /> : <DirectoryPage />
}

function OwnProfile() {
  const { me } = usePeople().boot
  if (me) return <ProfilePage id={me.id} mine />
  return (
    <Page width="read">
      <EmptyState title="Your People record isn't set up yet" body="Ask the People admin." />
    </Page>
  )
}
