/*
 * Checks how the list of people is cut, grouped and searched, by rendering it and typing into it
 * as a user would.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { beforeAll, expect, test, vi } from 'vitest'
import { fakeScreen } from '../../core/testing'
import { PeopleList } from './people-list'

beforeAll(() => {
  fakeScreen()
  // Test DOMs such as jsdom don't implement this, so a call to it would throw.
  Element.prototype.scrollIntoView = () => {}
})

/**
 * With the two others this makes 252 people, 52 more than are listed at once.
 */
const SEWING = Array.from({ length: 250 }, (_, place) => ({
  id: `s${place}`,
  name: `Sewer ${place}`,
  group: 'Sewing',
}))
/**
 * The order isn't the one expected on screen: Finance sorts before Sewing, and the cutter, having
 * no group, comes last and falls past the cut until he is searched for.
 */
const PEOPLE = [
  { id: 'karim', name: 'Karim Uddin', title: 'Cutter', group: '' },
  ...SEWING,
  { id: 'rina', name: 'Rina Das', title: 'Accountant', group: 'Finance', words: 'VX-0042' },
]
const names = () => screen.getAllByRole('option').map(option => option.textContent)

test('among many, the first of each group are listed and the rest is found by typing', async () => {
  const choose = vi.fn()
  render(<PeopleList people={PEOPLE} value="" onChange={choose} anyone="Everyone" />)
  expect(names().slice(0, 3)).toEqual(['Everyone', 'Rina DasAccountant', 'Sewer 0'])
  screen.getByText('52 more. Type a name or department to find them.')

  // Two spaces and capitals on purpose: the words are split on any run of spaces and compared in
  // lower case, one here fitting the name and the other the title.
  await userEvent.type(screen.getByLabelText('Find a person'), 'uddin  CUT')
  expect(names()).toEqual(['Karim UddinCutter'])
  await userEvent.keyboard('{Enter}')
  expect(choose).toHaveBeenCalledWith('karim')
})

test('people are found by what only their record says; nobody is said so', async () => {
  render(<PeopleList people={PEOPLE} value="" onChange={() => {}} nobody={typed => `No ${typed}.`} />)
  const search = screen.getByLabelText('Find a person')
  await userEvent.type(search, 'vx-0042')
  expect(names()).toEqual(['Rina DasAccountant'])
  // Typed after what is already there, so the search becomes "vx-00429".
  await userEvent.type(search, '9')
  screen.getByText('No vx-00429.')
})
