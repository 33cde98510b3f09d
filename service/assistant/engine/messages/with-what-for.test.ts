/*
 * Types whole requests to the assistant as one person and compares the message on the card she is
 * asked to confirm with the text its reader should get. The rows mix English, Bangla in Latin
 * letters and Bangla script, since the code under test has patterns for all three. One company is
 * opened before the rows run and shared by them until it is closed.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import { openStaffedCompany, runVexo, type StaffedCompany } from '../../../testing'

/**
 * Filled in beforeAll, which runs after the table of rows has been built, so a row can't use it;
 * the test body can.
 */
let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

/**
 * Expected with and without the comma after “broke”. STATE_FIRST in withWhatFor needs a sign
 * between the state and the order, so it can't split the row that has none.
 */
const BLADE = 'The blade broke. Can you tell me if you have another one?'
// “i am at the bank tomorrow, tell rafi to take my place” splits at the comma, and withWhatFor
// joins it again as “message rafi: i am at the bank tomorrow. Take my place”. Bangla orders keep a
// comma there instead. What is said of rafi turns to “you” or “apnar”, and words that tell when to
// pass it on, as in “before he prints it”, are left out.
test.each([
  [
    'nobody has called anando kids yet, tell rafi to call today',
    'Nobody has called anando kids yet. Call today.',
  ],
  [
    'anando kids ke ekhono keu call dey nai, rafi re bolo aj e call dite',
    'Anando kids ke ekhono keu call dey nai, aj e call diben.',
  ],
  ['আনন্দ কিডসকে এখনো কেউ কল দেয়নি, রাফিকে বলো আজই কল দিতে', 'আনন্দ কিডসকে এখনো কেউ কল দেয়নি, আজই কল দেবেন।'],
  ['i am at the bank tomorrow, tell rafi to take my place', 'I am at the bank tomorrow. Take my place.'],
  ['machine 4 nosto, rafi ke bolo notun belt lagate', 'Machine 4 nosto, notun belt lagaben.'],
  ['মেশিন ৪ নষ্ট, রাফিকে বলো নতুন বেল্ট লাগাতে', 'মেশিন ৪ নষ্ট, নতুন বেল্ট লাগাবেন।'],
  ['anando kids keno taka dey nai, rafi ke jiggesh koro', 'Anando kids keno taka dey nai?'],
  ['rafi aj deri korse, take bolo kal 8 tay ashte', 'Kal 8 tay ashben.'],
  [
    'i need a new cutter, ours leaves in march. tell rafi to open a job',
    'I need a new cutter, ours leaves in march. Open a job.',
  ],
  [
    'the fabric is late again. tell rafi we start with the polo order',
    'The fabric is late again. We start with the polo order.',
  ],
  ['the press is down, let rafi know we stop at 3', 'The press is down. We stop at 3.'],
  ['the price changed, tell rafi before he prints it', 'The price changed'],
  [
    "I'm in Dhaka till Sunday. Tell Rafi he can sign for me",
    "I'm in Dhaka till Sunday. You can sign for me.",
  ],
  ['blades are finished, tell rafi to send 10', 'Blades are finished. Send 10.'],
  ['rafi passed with 100%, tell him well done', 'You passed with 100%. Well done.'],
  ['we have a buyer on sunday, tell rafi to clean the floor', 'We have a buyer on Sunday. Clean the floor.'],
  ['ami baire thakbo, rafi ke bolo gate khulte', 'Ami baire thakbo, gate khulben.'],
  ['the blade broke, ask rafi if he has another one', BLADE],
  ['the blade broke ask rafi if he has another one', BLADE],
  ['i need 5 polo samples, ask rafi for them', 'I need 5 polo samples. Can I have them, please?'],
  ['i have a cold, tell rafi i work from home', 'I have a cold. I work from home.'],
  ['amar matha betha rafi ke bolo ami 3 tay jabo', 'Amar matha betha, ami 3 tay jabo.'],
  ['rafi ke niye jabo, oke bolo', 'Apnake niye jabo'],
  [
    "i can't give rafi leave on the 8th, too much work. tell him to take the 15th",
    "I can't give you leave on the 8th, too much work. Take the 15th.",
  ],
  ['rafi er kaj valo hoise, take janao', 'Apnar kaj valo hoise.'],
  // what is said of something of his own is news to him
  ['rafi’s son is sick, tell him to go home', 'Your son is sick. Go home.'],
  ['rafi r chele osustho, oke bolo bari chole jete', 'Apnar chele osustho, bari chole jaben.'],
  ['রাফির ছেলে অসুস্থ, ওকে বলো বাড়ি চলে যেতে', 'আপনার ছেলে অসুস্থ, বাড়ি চলে যাবেন।'],
  ['rafi r machine thik hoise, oke janao', 'Apnar machine thik hoise.'],
  ['rafi wants to leave at 3, ok by me. tell him', 'You want to leave at 3, ok by me.'],
  ['rafi needs thread, tell him it is in the store', 'You need thread. It is in the store.'],
  // he knows that he is late
  ['rafi’s late again, tell him to come on time', 'Come on time'],
  ['rafi is late again, tell rafi to hurry', 'Hurry'],
])('of “%s”, he reads “%s”', async (text, message) => {
  const { events } = await runVexo(company, 'ayesha', text)
  // A confirm event may come without args. Where no card comes at all the list stays empty, and
  // the row fails on undefined.
  const told = events.flatMap(event => (event.t === 'confirm' ? (event.args ?? []) : []))
  // Bangla letters such as য় can be typed as one code point or as two; NFC gives both sides the
  // same form.
  expect(told.find(({ k }) => k === 'Message')?.v.normalize('NFC')).toBe(message.normalize('NFC'))
})
