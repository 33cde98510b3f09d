import type { Person } from '../../model/people/person'
import { kind } from '../kernel/store/kind'

export const People = kind<Person>('person', {
  area: 'people',
  fields: ['name'],
  unique: ['email'],
  personal: ['name', 'email', 'title'],
  history: true,
})
