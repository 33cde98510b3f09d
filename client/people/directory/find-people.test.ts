/*
 * Pins down how people are ordered, searched, counted and offered as filter choices, using a few
 * made-up people and no server. Most cases go through a helper that orders and then filters, as
 * the page does. The grade cases build their own people, since grades appear only once somebody
 * else's is visible.
 */
import { expect, test } from 'vitest'
import type { DirectoryPerson } from '../../../model/people/profile'
import { choicesOf, departmentsOf, findPeople, gradeChoices, inOrder, whoWorksHere } from './find-people'

/**
 * The id is the name, so names must differ within a test. The defaults describe an active person
 * with everything else blank.
 */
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

/**
 * Deliberately out of order: the one who left stands first and must end up last. The blank between
 * two commas in a department must not become a choice.
 */
const people = [
  person('Abul Kashem', { status: 'Left', department: 'Sales' }),
  person('Salma Khatun', { preferredName: 'Shumi', department: 'Sales, , People', function: 'People' }),
  person('Babul Miah', { jobTitle: 'Cutter', function: 'Production', email: 'babul@padma.test' }),
]
/**
 * An empty string means that filter is off, so each case names just what it sets.
 */
const all = { search: '', department: '', function: '', grade: '', status: '' }
const namesFor = (filters: Partial<typeof all>) =>
  findPeople(inOrder(people), { ...all, ...filters }).map(({ name }) => name)

// The search for 'undefined' guards against a missing email or grade being joined into the
// searched text as that word.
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
  // Five people, less one who left, one only invited and one guest, makes 2.
  const all = [...people, person('Mehedi', { status: 'Invited' }), person('Adnan', { isGuest: true })]
  expect(whoWorksHere(all, 'Padma')).toBe('2 people at Padma.')
})

test('a filter offers what there is to choose from, counted over everybody', () => {
  expect(choicesOf(people, departmentsOf)).toEqual([
    { id: 'People', label: 'People', n: 1 },
    { id: 'Sales', label: 'Sales', n: 2 },
  ])
  // The two people left are both Active, and a single value is no choice.
  expect(choicesOf(people.slice(1), ({ status }) => [status])).toEqual([])
})

test('grades are offered track by track from the top, and to nobody who sees only their own', () => {
  // A higher rank is more senior, so rank 3 is offered before rank 1.
  const on = (level: string, rank: number, track = 'Staff') => ({
    grade: { level, title: `Level ${rank}`, track, rank, of: 3, tone: 0 },
  })
  const graded = [
    person('Rafi', { ...on('S1', 1), you: true }),
    person('Nadia', on('S3', 3)),
    person('Salma', on('M1', 1, 'Management')),
    person('Imran', on('S1', 1)),
  ]
  // Tracks go by name, Management before Staff. S1 counts 2 because Rafi and Imran share it.
  expect(gradeChoices(graded).map(({ label, n }) => [label, n])).toEqual([
    ['M1 Level 1', 1],
    ['S3 Level 3', 1],
    ['S1 Level 1', 2],
  ])
  // Rafi is the only one with a grade here and is also the viewer, so there is nothing to offer.
  expect(gradeChoices([...people, ...graded.slice(0, 1)])).toEqual([])
  expect(findPeople(graded, { ...all, grade: 'S1' })).toHaveLength(2)
})
