import { UsersRound } from 'lucide-react'
import type { ClientModule, Need } from '../core/client-module'

const notGuest: Need = ({ role }) => role !== 'guest'

export const people: ClientModule = {
  name: 'people',
  pages: {
    people: {
      area: 'people',
      load: () => import('./people-module').then(({ PeopleModule }) => PeopleModule),
    },
  },
  navigation: [
    {
      section: 'People',
      at: 1,
      id: 'people',
      label: 'People',
      icon: UsersRound,
      desc: 'Everyone, joining and leaving',
      children: [
        { at: 1, id: 'p-dir', label: 'Directory', page: 'people.directory', need: notGuest },
        { at: 2, id: 'p-me', label: 'My profile', page: 'people.me', need: notGuest },
      ],
    },
  ],
  subpages: {
    'people.profile': { under: 'people.directory', detail: 'Profile', noun: 'the profile', need: notGuest },
  },
}
