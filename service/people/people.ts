import type { Person } from '../../model/people/person'
import { kind } from '../kernel/store/kind'
import { notePosition } from './positions'

export const People = kind<Person>('person', {
  area: 'people',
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
  onChange: notePosition,
  history: true,
  columns: ['name', 'status', 'profileId', 'newEmail', 'removed'],
  indexes: [['name'], ['profileId'], ['newEmail']],
  about: 'id',
  foundBy: {
    texts: ['name', 'preferredName', 'nameBangla', 'jobTitle', 'email'],
    phones: ['phone', 'whatsapp'],
  },
})
