/*
 * Runs whole sentences through the assistant to see whose leave is meant: that of a colleague, of
 * somebody unknown who has to be asked about, or of the speaker. One staffed company, with two
 * more members under Tanvir, is opened before all cases and shared by them. Each case goes through
 * asked, which boils the run down to the one line that is compared.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
  company.add({ name: 'Mizanur Rahman', role: 'member', managerId: company.ids.tanvir })
  company.add({ name: 'Moriom Akter', role: 'member', managerId: company.ids.tanvir })
})
afterAll(() => company.close())

/**
 * Takes the title of the first confirm card if there is one, then the first question asked back,
 * and the plain reply text last. So an expected “Enter 1 day…” proves that a card was shown, not
 * just that the reply says so.
 */
async function asked(who: string, text: string) {
  const { reply, events } = await runVexo(company, who, { text })
  const [card] = events.flatMap(event => (event.t === 'confirm' ? event.title : []))
  return card ?? reply.ask?.questions[0]?.question ?? reply.text
}

// “Mizan” is only part of “Mizanur Rahman”, so the answer asks back instead of entering anything.
// “2 days off” has a count but no date, which still makes it new leave to enter and leads to
// “Which days?”.
test.each([
  ['give mizan 1 day leave on sunday, casual', 'Do you mean Mizanur Rahman?'],
  ['মিজানকে রবিবার ক্যাজুয়াল ছুটি দেন', 'Do you mean Mizanur Rahman?'],
  ['casual leave for mizan on monday', 'Do you mean Mizanur Rahman?'],
  ["cancel mizan's leave on monday", 'Do you mean Mizanur Rahman?'],
  ['give my assistant 1 day sick leave tomorrow', "I can't find anybody called “my assistant”. Who is it?"],
  ['give rafi 2 days off', 'Which days?'],
  ['rafi ke 2 din chuti dao', 'Which days?'],
  ['casual leave for rafi on monday', 'Enter 1 day of leave for Rafi Islam'],
  ['rafir meye osustho, kal sick leave lagbe', 'Enter 1 day of leave for Rafi Islam'],
  ['মরিয়মের মেয়ে অসুস্থ, কালকে ওর ছুটি লাগবে, ক্যাজুয়াল', 'Enter 1 day of leave for Moriom Akter'],
  ['মরিয়ম আজ আসেনি, ওর জন্য সিক লিভ লিখে দাও', 'Enter 1 day of leave for Moriom Akter'],
  ['rafir jonno kal sick leave dao', 'Enter 1 day of leave for Rafi Islam'],
  ['moriom has a fever, she needs sick leave tomorrow', 'Enter 1 day of leave for Moriom Akter'],
])('“%s” is no leave of whoever says so', async (text, answer) => {
  expect(await asked('tanvir', text)).toBe(answer)
})

// A name or “apa” at the start is who is spoken to, and “amar” or “amake” makes the leave the
// speaker's own, even where a relative is the one who is ill.
test.each([
  'tanvir bhai, kal casual chuti lagbe',
  'apa amake kal casual chuti den',
  'amar meye osustho, kal casual chuti lagbe',
  'casual leave for dentist on monday',
])('“%s” still is', async text => {
  expect(await asked('rafi', text)).toBe('Ask for 1 day of casual leave')
})

// Tanvir may enter leave for others, so “for …” could be a name here. The leading “i” is enough to
// make “shopping” a reason; “exam” has no such start and depends on being a word already known.
test.each(['i need casual leave for shopping on monday', 'casual leave for exam on monday'])(
  '“%s” says why, also to whoever leads others',
  async text => {
    expect(await asked('tanvir', text)).toBe('Ask for 1 day of casual leave')
  },
)
