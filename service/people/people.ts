/*
 * Sets how a person is stored: which fields are personal, what is unique, indexed or searched, and
 * what is noted on each change. Other code leans on the history kept here: payout checks look up
 * earlier phone numbers, and former positions are rebuilt from past changes.
 */
import type { Person } from '../../model/people/person'
import { kind } from '../kernel/store/kind'
import { noteWithoutAccount } from './deletion/without-account'
import { notePosition } from './positions'

export const People = kind<Person>('person', {
  area: 'people',
  // colleagues know of each other: what they learn of somebody, `scopeOf` says
  seenBy: () => ({}),
  unique: ['email'],
  personal: [
    'name',
    'preferredName',
    'email',
    'newEmail',
    'phone',
    'whatsapp',
    'presentAddress',
    'permanentAddress',
    'emergency',
    'nameBangla',
    'gender',
    'maritalStatus',
    'nationality',
    'bloodGroup',
    'religion',
    'languages',
    'education',
    'lastEmployer',
    'references',
  ],
  opens: [
    'role',
    'access',
    'profileId',
    'abilities',
    'leads',
    'compliance',
    'managerId',
    'otherManagerIds',
    'status',
  ],
  // `notePosition` goes first, and its result is the later state handed to `noteWithoutAccount`,
  // so a former position it adds is already in there.
  onChange: (before, after, now) => noteWithoutAccount(before, notePosition(before, after, now), now),
  history: true,
  columns: ['name', 'status', 'profileId', 'newEmail'],
  indexes: [['name'], ['status'], ['profileId'], ['newEmail']],
  about: 'id',
  foundBy: {
    texts: ['name', 'preferredName', 'nameBangla', 'jobTitle', 'email'],
    phones: ['phone', 'whatsapp'],
    within: ['id', 'status'],
    unless: 'removed',
  },
})
