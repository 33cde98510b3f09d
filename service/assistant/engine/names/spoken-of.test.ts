/*
 * Checks whom “her”, “the winner” and “that” stand for after an earlier answer. Some tests hand
 * made-up messages straight to spokenOf or withWinnerNamed, so the layout of the list lines
 * matters there; the others run whole conversations through the assistant.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { Member } from '../../../kernel/caller'
import { People } from '../../../people'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'
import type { Turn } from '../engine'
import { spokenOf } from './spoken-of'
import { withWinnerNamed } from './winner-named'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

const LATE = 'late on 3 days'

// The level is how many names share the first one's figure. “Absent on 1 day and late on 3 days”
// still ties with “late on 3 days”, and 9 against 11 calls doesn't break a tie at 2 customers.
test.each([
  ['who was late most', [LATE, `absent on 1 day and ${LATE}`, 'late on 1 day'], 2],
  ['who was late most', [LATE, 'late on 2 days'], 1],
  ['who sold the most', ['**2 customers**, 9 calls', '**2 customers**, 11 calls'], 2],
  ['sobcheye beshi late ke', [LATE, LATE], 2],
])('after “%s” and %j, “her” may be any of the first %i', (asked, figures, level) => {
  const names = ['Lipi Akter', 'Nila Das', 'Rafi Islam'].slice(0, figures.length)
  const list = figures.map((figure, place) => `- [${names[place]}](people:${place}): ${figure}`)
  // The question has to come before the last message, since spokenOf leaves that one out when it
  // looks for what was asked.
  const messages: Turn['messages'] = [
    { who: 'person', text: asked },
    { who: 'skill', use: 'one', text: `Those were late:\n${list.join('\n')}` },
    { who: 'person', text: 'tell her' },
  ]
  const likely = company.inside(call => {
    const me = call.modules.members.byEmail(call, 'ayesha@meghna.test') as Member
    // The caller must be a real member, because their own name is taken out of those “her” may
    // mean. Nobody is passed as named, which lets a “who … most” question reach the comparison of
    // figures.
    return spokenOf(call.inNameOf(me), { messages, skills: [] }, []).likely
  })
  expect(likely).toEqual(names.slice(0, level))
})

// Here the largest figure wins wherever it stands: with 1 call before 3, the second person is
// named. Without figures to compare, or where “first” belongs to a shift, the text stays as typed.
test.each([
  [['**3 calls**', '**1 call**'], 'tell the winner well done', 'tell Lipi well done'],
  [['**1 call**', '**3 calls**'], 'tell the winner well done', 'tell Nila well done'],
  // of two who are level, they say which
  [['**3 calls**', '**3 calls**'], 'tell the winner well done', 'tell Lipi or Nila well done'],
  [['busy', 'free'], 'tell the winner well done', 'tell the winner well done'],
  [['**3 calls**', '**1 call**'], 'tell the first shift we start at 7', 'tell the first shift we start at 7'],
])('after %j, “%s” is read as “%s”', (figures, typed, read) => {
  const list = figures.map(
    (figure, place) => `- [${['Lipi Akter', 'Nila Das'][place]}](people:${place}): ${figure}`,
  )
  const messages: Turn['messages'] = [
    { who: 'skill', use: 'one', text: `Calls made:\n${list.join('\n')}` },
    { who: 'person', text: typed },
  ]
  const turn = company.inside(call => withWinnerNamed(call, { messages, skills: [] }))
  expect(turn.messages.at(-1)?.text).toBe(read)
})

test('of the one task that was found, “her” is whoever has it', () => {
  const found = '**Items**\n- [QA-2 Skipped stitches](projects:1): In progress · Lipi Akter'
  const told = (text: string) =>
    company.inside(call => {
      const me = call.modules.members.byEmail(call, 'ayesha@meghna.test') as Member
      const messages: Turn['messages'] = [{ who: 'skill', use: 'one', text }]
      return spokenOf(call.inNameOf(me), { messages, skills: [] }, []).likely
    })
  expect(told(found)).toEqual(['Lipi Akter'])
  // With a second task there are two holders and no telling which is meant, so nobody is likely.
  expect(told(`${found}\n- [QA-3 Loose buttons](projects:2): To do · Rafi Islam`)).toEqual([])
})

test('where “her” may be several of a list, they choose who gets the message', async () => {
  const { id: tanvir } =
    company.inside(call => call.records(People).first({ email: 'tanvir@meghna.test' })) ?? {}
  company.add({ name: 'Shapla Rani', role: 'member', managerId: tanvir, gender: 'Female' })
  const { thread } = await runVexo(company, 'tanvir', 'who reports to me')
  // The thread carries the list from the answer before; without it “her” would have nobody to
  // refer to.
  const { reply } = await runVexo(company, 'tanvir', { text: 'tell her to come at 7', thread })
  const options = reply.ask?.questions[0]?.options.map(({ label }) => label)
  expect(options).toEqual(['Tell Rafi Islam to come at 7', 'Tell Shapla Rani to come at 7'])
})

test('“that” stays where it is what a message is about', async () => {
  const { events } = await runVexo(company, 'ayesha', 'tell rafi that must stop')
  const [card] = events.flatMap(event => (event.t === 'confirm' ? event : []))
  expect(card?.args?.find(({ k }) => k === 'Message')?.v).toBe('That must stop')
})
