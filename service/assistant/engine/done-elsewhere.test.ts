/*
 * Checks which answer `doneElsewhere` picks for a message by looking for a few words that stand in
 * that answer alone. Each table mixes wishes that must be caught with close neighbours that must
 * slip through, so a pattern made wider or narrower shows up here. Rewording an answer in the
 * table can break these tests although its pattern still fits.
 */
import { expect, test } from 'vitest'
import { doneElsewhere } from './done-elsewhere'

/**
 * Reached only where the entry that fits has a second answer, as those for turning down requests
 * do. A sentence here that began to match one of them would fail with this error instead of
 * passing by chance.
 */
const call = { ask: () => Promise.reject(new Error('these go by what was said alone')) }

test.each([
  ['at 5 tell my team to go home', true],
  ['5 tay amar team ke bolo bari jete', true],
  ['tell shirin on sunday that the audit is on monday', true],
  ['send hasina a message on sunday morning: happy birthday', true],
  ['remind rubel in an hour to send the bundles', true],
  ['shirin ke mone koriye dio 1 ghonta por line check korte', true],
  // the time is what they read
  ['tell shirin to check line 3 in 2 hours', false],
  ['amake mone koriye dio 1 ghonta por line check korte', false],
  ['tell shirin that the audit is on monday', false],
  ['tell my team to come at 5', false],
  ['nusrat ke bolo 5 tay ashte', false],
  ['on sunday tell me who is late', false],
])('“%s” would have to be sent later: %s', async (text, isLater) => {
  // No match gives undefined, which counts as false, and so does the answer of another entry. Two
  // answers hold “later”: the one about messages to others and the one about telling the person
  // themselves.
  expect((await doneElsewhere(call, text))?.includes('later') ?? false).toBe(isLater)
})

test.each([
  ['delete my last comment', true],
  ['remove my comment on the collar item', true],
  ['amar last comment ta muche dao', true],
  // that is work called so
  ['delete the comments task', false],
  ['comment on mer-5: send it', false],
])('“%s” is no order to delete work: %s', async (text, isComment) => {
  expect((await doneElsewhere(call, text))?.includes('comments') ?? false).toBe(isComment)
})

test.each([
  ['make mer-5 high priority', true],
  ['set priority of mer-5 to high', true],
  ['change mer-5 priority to low', true],
  ['priority of mer-5 high koro', true],
  ['mer-5 er priority high koro', true],
  ['mer-5 ke urgent kore dao', true],
  ['mer-5 এর প্রায়োরিটি হাই করো', true],
  ['mer-5 er priority barao', true],
  // whoever asks wants to know it, and what is done is no priority
  ['what is the priority of mer-5', false],
  ['mer-5 er priority ki', false],
  ['mer-5 er priority ke high korse', false],
  ['mer-5 done koro', false],
  ['mer-5 urgent dorkar', false],
])('“%s” is set on the item itself: %s', async (text, isPriority) => {
  expect((await doneElsewhere(call, text))?.includes('How urgent') ?? false).toBe(isPriority)
})

test.each([
  ['give shirin 2 more days of casual leave', true],
  ['please grant shirin sultana an extra day of leave', true],
  ["add 2 days of casual leave to shirin's balance", true],
  ["increase shirin's sick leave by 2 days", true],
  ['shirin er casual chutir balance e 2 din jog koro', true],
  // these are to be away
  ['give me 2 more days of casual leave', false],
  ['give shirin 2 more days of casual leave from sunday', false],
  ['give shirin her leave', false],
  ["what is shirin's leave balance", false],
])('“%s” changes how much leave somebody has: %s', async (text, isBalance) => {
  expect((await doneElsewhere(call, text))?.includes('How many days of leave') ?? false).toBe(isBalance)
})

test.each([
  ["move Priya Saha's leave to sunday", true],
  ["please shift sumi's sick leave on Mon 11 Jan to Tuesday", true],
  ['priya r chuti robibar e niye jao', true],
  ['প্রিয়ার ছুটি রবিবারে নিয়ে যাও', true],
  ['move my leave to sunday', false],
  ['amar chuti robibar e niye jao', false],
  ["approve priya's leave", false],
  ['priya r chuti kobe theke', false],
])('“%s” moves what somebody else asked for: %s', async (text, isOfOther) => {
  // The patterns are normalized to NFKC and `doneElsewhere` doesn't normalize what it gets, so a
  // letter such as “য়”, which can be stored in two ways, has to be brought into the same form
  // first.
  const told = await doneElsewhere(call, text.normalize('NFKC'))
  expect(told?.includes('somebody else') ?? false).toBe(isOfOther)
})
