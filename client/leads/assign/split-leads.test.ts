/*
 * Checks that splitLeads sorts by heat before it deals; ids are places, counted from 1.
 */
import { expect, test } from 'vitest'
import type { Heat } from '../../../model/leads/lead'
import { splitLeads } from './split-leads'

const leads = (...heats: Heat[]) => heats.map((heat, place) => ({ id: `${place + 1}`, heat }))

test('hot leads are dealt out first, in turn', () => {
  expect(splitLeads(leads('Hot', 'Cold', 'Warm', 'Hot', 'Cold'), ['A', 'B'])).toEqual({
    ...{ 1: 'A', 4: 'B', 3: 'A', 2: 'B', 5: 'A' },
  })
  // The cold lead has turn 3, and 3 % 3 is 0, so A again.
  expect(splitLeads(leads('Hot', 'Hot', 'Hot', 'Cold'), ['A', 'B', 'C'])['4']).toBe('A')
})
