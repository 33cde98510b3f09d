/*
 * Checks the two trimming steps in a row: the typed message goes through withoutHowToPutIt, and
 * what is left goes as a note through withoutKeepIt. The first table expects the tail to be cut
 * off, the second expects the text back untouched.
 */
import { expect, test } from 'vitest'
import type { Turn } from '../engine'
import { withoutHowToPutIt, withoutKeepIt } from './words-for-assistant'

/**
 * The skill and the use share the name “it”, as withoutKeepIt looks the skill up by name to see
 * what it does.
 */
const asRead = (text: string, by = '') => {
  const turn = { messages: [{ who: 'person', text }], skills: [{ name: 'it', by }] } as unknown as Turn
  return withoutKeepIt(turn, {
    id: '',
    skill: 'it',
    values: { note: withoutHowToPutIt(turn).messages[0]?.text ?? '' },
  }).values.note
}

// “. write that down” is matched with the full stop before it, so 17 characters go and “polos”
// ends the note. A cut text comes back in NFKC, hence the same form for the expected one.
test.each([
  ['tell rubel the fabric is late, make it polite', 'tell rubel the fabric is late'],
  ['remind nusrat of the service on monday, she always forgets', 'remind nusrat of the service on monday'],
  ['ask rubel when they are cut, ayesha wants to know', 'ask rubel when they are cut'],
  ['decline it, we ship on the 8th, explain it to him nicely', 'decline it, we ship on the 8th'],
  ['he wants a price for 300 polos. write that down', 'he wants a price for 300 polos'],
  ['lab needs two more days, note it in the file please', 'lab needs two more days'],
  [
    'babul er chuti hobe na, cutting er chap ache, bujhay bolo',
    'babul er chuti hobe na, cutting er chap ache',
  ],
  ['300 polo shirt er dam chay, likhe rakho', '300 polo shirt er dam chay'],
  ['রুবেলকে বলো কাপড় আসতে দেরি হবে, একটু বুঝিয়ে বলো', 'রুবেলকে বলো কাপড় আসতে দেরি হবে'],
])('nobody reads all of “%s”', (typed, read) => expect(asRead(typed)).toBe(read.normalize('NFKC')))

// “, and note it” would be cut from a plain note; with “chat.send” it has to stay, as part of the
// task.
test.each([
  'tell nusrat the rule is new, explain it to the team',
  'tell rubel to count the rolls and write the number down',
  'oke bujhiye bolo',
  'rubel ke bolo notun niyom ta operator der bujhiye bolte',
  'tell rubel to count the rolls and write it down',
  'tell rubel to count the rolls, and note it',
  'tell nusrat to call rubel and explain it to him',
])('“%s” is all theirs', typed => expect(asRead(typed, 'chat.send')).toBe(typed))
