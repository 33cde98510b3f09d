/*
 * Runs withOneToldNamed on a short talk: a question about who is missing, a skill use, the answer
 * it told, and then a request. With one person in that answer, the request has to come back with
 * their name in place of the phrase, in English, Bangla in Latin letters or Bangla script. With
 * two, it has to stay as typed. One company serves all cases.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { Member } from '../../../kernel/caller'
import { openStaffedCompany, type StaffedCompany } from '../../../testing'
import { withOneToldNamed } from './one-told-of'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

const ONE = '1 not here yet:\n- [Rafi Islam](people:1): not checked in yet'
const TWO = `${ONE}\n- [Lipi Akter](people:2): not checked in yet`
test.each([
  [ONE, 'ask the one who isn’t here if he is sick', 'ask Rafi Islam if he is sick'],
  [ONE, 'je ashe nai tar machine e nila ke boshte bolo', 'Rafi Islam er machine e nila ke boshte bolo'],
  [ONE, 'যে আসেনি তাকে ফোন দিতে বলো', 'Rafi Islam কে ফোন দিতে বলো'],
  // either may be meant
  [TWO, 'ask the one who isn’t here if he is sick', 'ask the one who isn’t here if he is sick'],
])('after “%s”, “%s” is “%s”', (told, text, read) => {
  const turn = company.inside(call => {
    const me = call.modules.members.byEmail(call, 'ayesha@meghna.test') as Member
    return withOneToldNamed(call.inNameOf(me), {
      messages: [
        { who: 'person', text: 'who isn’t in yet?' },
        { who: 'vexo', text: '', uses: [{ id: 'one', skill: 'attendance', values: {} }] },
        { who: 'skill', use: 'one', text: told },
        { who: 'person', text },
      ],
      skills: call.modules.skills,
    })
  })
  // Just the expected text is normalized; the result is compared as it comes.
  expect(turn.messages.at(-1)?.text).toBe(read.normalize('NFKC'))
})
