/*
 * Tests that DetailList at first shows only rows with a value and adds the empty ones once its
 * button is pressed. The helper reads each term with the element after it, so labels, values and
 * their order are compared together.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test } from 'vitest'
import { DetailList } from './detail-list'

const shown = () =>
  screen.queryAllByRole('term').map(term => [term.textContent, term.nextElementSibling?.textContent])

test('what is empty waits behind a button', async () => {
  render(
    <DetailList
      rows={[
        ['Phone', '01711 000000'],
        ['Rate', 0],
        ['Bank', ''],
        ['Branch', undefined],
      ]}
    />,
  )
  // A rate of 0 is a value and stays, while the empty string and undefined count as empty.
  expect(shown()).toEqual([
    ['Phone', '01711 000000'],
    ['Rate', '0'],
  ])
  await userEvent.click(screen.getByRole('button', { name: 'Show 2 empty fields' }))
  expect(shown().slice(2)).toEqual([
    ['Bank', 'Not added'],
    ['Branch', 'Not added'],
  ])
  expect(screen.queryByRole('button')).toBeNull()
})

test('a list without any value says so', () => {
  render(<DetailList rows={[['Bank', '']]} />)
  expect(screen.getByText('Nothing added yet.')).toBeTruthy()
  expect(screen.getByRole('button', { name: 'Show 1 empty field' })).toBeTruthy()
})
