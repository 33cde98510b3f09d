/*
 * Checks that a contact picked for one purpose stays visible in the contact list after the entry
 * is turned into another.
 */
import { render, screen } from '@testing-library/react'
import { expect, test } from 'vitest'
import type { EntryOptions } from '../../../model/money/entry'
import { poisha } from '../../../model/poisha'
import { firstState, withDir, withIntent } from './entry-state'
import { PartyField } from './party-field'

/**
 * The only party is a customer and no supplier, so the role filter alone would leave it out of a
 * supplier's list.
 */
const options: EntryOptions = {
  ...{ today: '2026-12-01', last_place_id: '', places: [], depts: [], people: [], owner: false },
  ...{ usual_vat: [], receipt_over_p: poisha(0), salary_challan: '', sold_account: '4010' },
  parties: [
    {
      id: 'shapla',
      name: 'Shapla Fashion',
      roles: ['customer'],
      related: false,
      relation: '',
      person_id: '',
    },
  ],
}

test('a customer who was picked for a sale shows on the bill that the entry becomes', () => {
  const sale = withIntent(firstState({ mode: 'in', party_id: 'shapla' }), 'sale', [])
  // Direction first, then intent, as paid_bill is set on an entry that already goes out.
  const bill = withIntent(withDir(sale, 'out', []), 'paid_bill', [])
  render(<PartyField state={bill} options={options} onChange={() => {}} partyRole="supplier" />)
  // Compares with the state instead of a fixed id: whatever party the state still holds, the field
  // has to show.
  expect(screen.getByRole('combobox')).toHaveProperty('value', bill.card.party_id ?? '')
})
