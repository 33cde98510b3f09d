/*
 * Draws the top of a profile page: face, name, job line, status and the buttons beside them. It
 * needs no full profile: the page passes a directory entry until the profile has come, and the
 * picture and menu follow with it. Until then the avatar stands in and the place of the menu is
 * empty.
 */
import type { ReactNode } from 'react'
import type { PresencePerson } from '../../../model/kernel/live'
import type { DirectoryPerson, PersonProfile } from '../../../model/people/profile'
import { useApp } from '../../core/app-context'
import { AskVexoButton } from '../../ui/ask-vexo-button'
import { Avatar } from '../../ui/avatar'
import { BackButton } from '../../ui/page-header'
import { PresenceAvatars } from '../../ui/presence'
import { TourButton } from '../../ui/tour-button'
import { PersonStatusText } from '../person-status-text'
import { jobLine } from './profile-texts'

interface ProfileHeadProps {
  /**
   * Either shape will do, so what is read here has to be in both.
   */
  person: DirectoryPerson | PersonProfile
  mine: boolean
  alsoHere: PresencePerson[]
  /** in place of their face, for whoever may change it */
  picture?: ReactNode
  menu: ReactNode
}

/**
 * The floated buttons stand before the h1 in the markup, because a line of text flows round a
 * float that comes ahead of it. The h1 is inline so that, where there is room, the faces can
 * follow the last word of the name.
 */
export function ProfileHead({ person, mine, alsoHere, picture, menu }: ProfileHeadProps) {
  const { back } = useApp()
  // An empty preferredName falls back to name in the heading, while the avatar and the ask button
  // get the full name. Without a job line the email is shown, and "Active" is the one status that
  // isn't written out.
  const { id, name, preferredName, email, status } = person
  return (
    <header data-tour="profile-head" className="relative mb-8 flex items-center gap-4">
      {!mine && <BackButton onClick={() => back('people.directory')} className="max-sm:hidden" />}
      {picture ?? <Avatar id={id} name={name} size={64} />}
      <div className="min-w-0 grow">
        <div className="text-xl leading-tight sm:text-2xl">
          {/* no higher than a line, so that the rest of a long name has the whole width */}
          <div className="float-right ml-3 flex h-4 items-center gap-2 sm:h-6">
            <TourButton compact />
            <AskVexoButton
              compact
              item={{ source: 'people', id, title: name, what: 'person' }}
              className="max-sm:hidden"
            />
            {menu}
          </div>
          <h1 data-hero-to="" className="wrap-anywhere inline font-semibold tracking-[-0.02em]">
            {preferredName || name}
          </h1>
          {/* phones have no room for faces beside a name: it would wrap as somebody comes */}
          <PresenceAvatars
            people={alsoHere}
            className="inline-flex align-middle max-sm:absolute max-sm:top-full max-sm:right-0 max-sm:mt-1 sm:ml-2"
          />
        </div>
        <p className="wrap-anywhere text-muted text-reading">{jobLine(person) || email}</p>
        {status !== 'Active' && (
          <p className="text-sm">
            <PersonStatusText status={status} />
          </p>
        )}
      </div>
    </header>
  )
}
