/*
 * Draws the line between messages that make sense on their own and those that need the talk before
 * them. Both lists go through one helper, which reads each phrase as the same member of a shared
 * company. Many phrases have a near twin in the other list, so a pattern widened for one list can
 * easily catch something in the other.
 */
import { afterAll, beforeAll, expect, test } from 'vitest'
import type { Member } from '../../../kernel/caller'
import { openStaffedCompany, type StaffedCompany } from '../../../testing'
import { ofWhatUnsaid } from './of-what-unsaid'

let company: StaffedCompany
beforeAll(() => {
  company = openStaffedCompany()
})
afterAll(() => company.close())

const saysIt = (what: string) =>
  company.inside(call => {
    const me = call.modules.members.byEmail(call, 'ayesha@meghna.test') as Member
    // Whichever reason comes back counts as unsaid, so a phrase that moves from “work” to “matter”
    // still passes.
    return ofWhatUnsaid(call.inNameOf(me), what) === undefined
  })

// In “2 din age shesh korte” the span “2 din age” is cut out first, and “shesh korte” asks for
// work without naming it. “A reminder: ” is dropped before reading, which leaves “before
// Wednesday” as a mere deadline. Bangla script and Latin spelling, as in “সামলাতে” and “samlate”,
// must give the same answer.
test.each([
  ...[
    'only one day is ok',
    'I need two more days',
    'why so early',
    'if he needs more',
    'it will be Saturday',
  ],
  ...['i agree', 'ami raji', 'I want to come along', 'i want to join'],
  ...['A reminder: before Wednesday', "that's not ok", 'I take one', "it's urgent", "it's fine"],
  ...['onno din nite', 'pore nite', 'ekdin er beshi hobe na', 'robibar er moddhe', 'ar jeno na hoy'],
  ...['bank er jonno lagbe', 'hobe na, onek kaj', 'ami parbo na', 'joldi dite', 'kal pabe'],
  ...['say yes', 'the same for January', 'both said yes', "I can't, I'm at the dentist", 'on Monday'],
  ...[
    'take over',
    "she's in charge",
    'shes covering',
    'done',
    'no',
    "that's all",
    'call b4 12',
    'call before 12',
  ],
  ...['সামলাতে', 'samlate', 'দায়িত্ব নিতে', 'cover korte'],
  ...['feedback dite', 'time change korte', 'ready thakte'],
  ...['send a sample', '5% discount dite', 'ekta sample pathate', 'ami o jabo', "I'll come along", 'ki holo'],
  ...['ajke shob clear korte', 'আজকে তুলে ফেলতে', 'রসিদটা দিতে', 'find a cheaper one'],
  ...['peye gese', 'পেয়ে গেছে'],
  ...['finish two days earlier', '2 din age shesh korte', 'দুই দিন আগে শেষ করতে'],
  ...['if she can', 'why so late', "I can't come that early", 'if he can go instead of me', "I'm coming too"],
  ...["I'm worried", 'we need 3 more days', 'do the leave ones', 'eto taka kise', 'ঠিক আছে কিনা'],
  ...['কেন কমলো', 'কেন কম', 'অন্যদিন নিতে', 'একদিন দেরি হবে', 'ঈদের আগে নিতে'],
])('“%s” doesn’t say what it is about', what => {
  expect(saysIt(what)).toBe(false)
})

// “take over the packing” passes because the bare form has to end after “over”. A single “ok” is
// exempt although it only judges, and “list dite” passes because “list” counts as a thing to send.
test.each([
  ...[
    'come at 7',
    'see me after lunch',
    'if everything is ok',
    'get well soon',
    'thank you',
    'call me today',
    "I'm sick",
    'ok',
    "I'm fine",
  ],
  ...["don't be late", 'you can take Sunday off', 'take the key', 'I need help', 'the courier comes at 2'],
  ...[
    'taratari ashte',
    '6 ta porjonto thakte',
    'deri na korte',
    'amar deri hobe',
    'ami 4 tay ber hobo',
    'ashte hobe',
    'amake phone dite',
  ],
  ...['send a sample to Nordhem', 'uttara mart ke sample pathate', 'clear the table'],
  ...["she's in charge of line 4", 'take over the packing', 'no lunch break today', 'line 4 samlate'],
  ...[
    'if she can bring the key',
    "I'm coming at 4",
    "I'm happy with the new label",
    'why so many bobbins broke',
  ],
  ...['thik ache', 'desk ready rakhte', 'amar chuti lagbe', 'ami jabo', 'list dite'],
  ...['পরশু ৭টায় আসতে', 'আমার দেরি হবে', 'আমি দেখে রাখব', 'ধন্যবাদ', 'মার্কারটা আজ শেষ করতে'],
])('“%s” says it', what => {
  expect(saysIt(what)).toBe(true)
})
