/*
 * Tells words for a position, a kind of work or a group from words that name a person. Text
 * without a single letter counts as a role at once; then come the fixed lists, which are the same
 * for every company, and last the words of the job titles held in this one.
 */
import { remembered } from '../../../../model/remembered'
import type { ReadCall } from '../../../kernel/call'
import { keptWhile } from '../../../kernel/kept-while'
import { wordsIn } from '../../../kernel/store/letters'
import { departmentCalled, everyone, JOBS_CALLED, KINDS_OF_WORK, People } from '../../../people'
import { meansOther, wordsOf } from '../reading/read-words'

/** Whether a word says what somebody is, such as “boss”, “HR”, “apa”, “line 3” or a job here, rather than who. */
export const isRole = (call: ReadCall, word: string) =>
  !/\p{L}/u.test(word) || isRoleAnywhere(word) || jobWords(call).has(workCalled(word))

const jobWords = keptWhile(
  [People],
  call => new Set(everyone(call).list.flatMap(one => wordsIn(one.jobTitle))),
)

const isRoleAnywhere = remembered((typed: string) => {
  const [word] = wordsOf(typed)
  // Text that yields no word is no role here, and of several words only the first is looked up in
  // ROLES.
  return (
    word !== undefined &&
    (ROLES.has(word.stem) ||
      JOBS.test(workCalled(typed)) ||
      KINDS_OF_WORK.has(workCalled(typed)) ||
      // somebody may be called Tara, which is also “they”
      (meansOther(word) && typed !== 'tara'))
  )
})

const workCalled = remembered(departmentCalled)

const JOBS = new RegExp(`^(?:${JOBS_CALLED})s?$`)

/**
 * Stems are compared with stems, so the list goes through the same wordsOf as the typed word.
 */
const ROLES = new Set(
  wordsOf(
    `manager owner malik maleek chairman ceo cfo coo cto md gm agm dgm director head lead leader chief incharge president
    secretary admin hr accounts cashier doctor police bank office company management buyer supplier staff team line floor section department everybody
    all me myself vexo bhai vai bhaiya apa apu sir saheb shaheb madam mam
    মালিক ওনার চেয়ারম্যান সিইও এমডি জিএম ডিরেক্টর পরিচালক প্রধান হেড লিডার চিফ ইনচার্জ অ্যাডমিন এডমিন এইচআর হিসাবরক্ষক ক্যাশিয়ার
    ডাক্তার পুলিশ ব্যাংক অফিস কোম্পানি ম্যানেজমেন্ট আমি আমাকে আমার ভাই আপা আপু স্যার সাহেব ম্যাডাম`.normalize('NFKC'),
  ).map(({ stem }) => stem),
)
