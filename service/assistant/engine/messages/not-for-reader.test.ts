/*
 * Sends whole orders through the assistant and checks how each one is split between its reader and
 * the assistant. The words for the reader must stand on the confirm cards, and the rest must be
 * quoted back in the reply.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

test.each([
  ['tell Lipi the bus is late and pin it', ['The bus is late.'], 'pin it'],
  ["tell Lipi the bus is late and give her Rafi's number", ['The bus is late.'], "give her Rafi's number"],
  ['tell Lipi and Rafi the bus is late and call them', ['The bus is late.', 'The bus is late.'], 'call them'],
  ['lipi ke bolo bus late ar take phone koro', ['Bus late'], 'take phone koro'],
  // somebody else is meant, or all of it is to be done by its reader
  ['tell Lipi the buyer comes at 3 and give him tea', ['The buyer comes at 3 and give him tea.'], ''],
  ['tell Lipi to call Rafi and give him the list', ['Call Rafi and give him the list.'], ''],
  ['tell Lipi to close the gate and lock it', ['Close the gate and lock it.'], ''],
])('of “%s”, they read %j', async (text, read, left) => {
  const { events } = await runVexo(company, 'ayesha', text)
  const cards = events.flatMap(event => (event.t === 'confirm' ? event : []))
  // Each reader gets a card of their own, so an order to Lipi and Rafi is expected to give the
  // same message twice.
  expect(cards.map(({ args }) => args?.find(({ k }) => k === 'Message')?.v)).toEqual(read)
  // Joined first, so that a sentence spread over two text events still matches below.
  const said = events.flatMap(event => (event.t === 'text' ? event.d : [])).join('')
  expect(/I left out “([^”]+)”/.exec(said)?.[1] ?? '').toBe(left)
})
