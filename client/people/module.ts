/*
 * Describes the People part of the app as data: its pages and how they load, its place in the
 * navigation, its subpages and what search finds. The page code sits behind dynamic imports, so it
 * is fetched when `load` is called and not with this description. Ids such as `people.directory`
 * tie navigation, subpages and search together, so renaming one means changing it wherever it
 * appears.
 */
import { ShieldCheck, UserRound, UsersRound } from 'lucide-react'
import type { ClientModule } from '../core/client-module'

export const people: ClientModule = {
  name: 'people',
  pages: {
    people: {
      may: { area: 'people' },
      // One component serves the whole `people.*` family and picks the page by its id. A new id
      // needs a branch in `PeopleModule` as well, or it ends up on the Directory or the viewer's
      // own profile. The `then` unwraps the named export, so that `load` yields the component
      // itself.
      load: () => import('./people-module').then(({ PeopleModule }) => PeopleModule),
    },
    access: { load: () => import('./access/access-page').then(({ AccessPage }) => AccessPage) },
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
        { at: 1, id: 'p-dir', label: 'Directory', page: 'people.directory', need: 'member' },
        { at: 2, id: 'p-me', label: 'My profile', page: 'people.me', need: 'member' },
        { at: 3, id: 'p-join', label: 'Joining', page: 'people.joining', need: 'manager' },
      ],
    },
    {
      section: 'Admin',
      at: 1,
      id: 'access',
      label: 'Roles and access',
      page: 'access',
      icon: ShieldCheck,
      need: 'owner',
    },
  ],
  subpages: {
    'people.profile': {
      under: 'people.directory',
      detail: 'Profile',
      noun: 'the profile',
      need: 'member',
      found: { icon: UserRound, tone: 'info' },
    },
    'people.offboard': { under: 'people.directory', detail: 'Leaving', need: 'admin' },
  },
  search: {
    actions: [
      {
        at: 5,
        label: 'Invite someone',
        words: 'new employee add person colleague staff hire joiner',
        page: 'people.joining',
      },
    ],
    pages: [
      { at: 14, label: 'People', words: 'colleagues directory', page: 'people.directory' },
      { at: 15, label: 'My profile', words: 'photo character address bank account bKash', page: 'people.me' },
      { at: 16, label: 'Joining', page: 'people.joining' },
      { at: 26, label: 'Roles and access', words: 'permissions', page: 'access' },
      {
        at: 26,
        label: 'Departments',
        words: 'teams sections',
        page: 'access',
        params: { tab: 'departments' },
        need: 'owner',
      },
    ],
  },
}
