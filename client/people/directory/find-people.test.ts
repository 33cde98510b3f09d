import { expect, test } from 'vitest'
import type { DirectoryPerson } from '../../../model/people/profile'
import { choicesOf, departmentsOf, findPeople, inOrder, whoWorksHere } from './find-people'

const person = (name: string, more: Partial<DirectoryPerson> = {}): DirectoryPerson => ({
  id: name,
  name,
  preferredName: '',
  jobTitle: '',
  department: '',
  function: '',
  reportsTo: '',
  status: 'Active',
  startDate: '',
  you: false,
  ...more,
})

const people = [
  person('Abul Kashem', { status: 'Left', department: 'Sales' }),
  person('Salma Khatun', { preferredName: 'Shumi', department: 'Sales, , People', function: 'People' }),
  person('Babul Miah', { jobTitle: 'Cutter', function: 'Production', email: 'babul@padma.test' }),
]
const all = { search: '', department: '', function: '', status: '' }
const namesFor = (filters: Partial<typeof all>) =>
  findPeople(inOrder(people), { ...all, ...filters }).map(({ name }) => name)

test.each([
  [{}, ['Babul Miah', 'Salma Khatun', 'Abul Kashem']],
  [{ search: ' SHUMI ' }, ['Salma Khatun']],
  [{ search: 'babul@' }, ['Babul Miah']],
  [{ search: 'undefined' }, []],
  [{ department: 'Sales' }, ['Salma Khatun', 'Abul Kashem']],
  [{ department: 'People', search: 'salma' }, ['Salma Khatun']],
  [{ department: 'Sales', status: 'Active' }, ['Salma Khatun']],
  [{ function: 'Production' }, ['Babul Miah']],
])('people found by %j', (filters, names) => expect(namesFor(filters)).toEqual(names))

test('the head of the list counts who works here', () => {
  const all = [...people, person('Mehedi', { status: 'Invited' })]
  expect(whoWorksHere(all, 'Padma')).toBe('2 people at Padma.')
})

test('a filter offers what there is to choose from, counted over everybody', () => {
  expect(choicesOf(people, departmentsOf)).toEqual([
    { id: 'People', label: 'People', n: 1 },
    { id: 'Sales', label: 'Sales', n: 2 },
  ])
  expect(choicesOf(people.slice(1), ({ status }) => [status])).toEqual([])
})
