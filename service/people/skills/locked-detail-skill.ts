/*
 * Looks up a single personal detail of somebody, such as an NID number or the account for their
 * pay. The words in LOCKED are built into the sentence patterns of ASKED; hears runs these over
 * the text and hands on the name and the label of the detail. The same labels are the choices of
 * the what value, which brings run back to the key in LOCKED, and with it run reads the field of
 * that name from the sensitive part of the profile.
 */
import { writtenSo } from '../../assistant'
import { needed, oneOf, skill, somebody } from '../../kernel/skill'
import { peopleStaff } from './whom-to-ask-skill'

/** Each by its name on the profile, with what people call it */
const LOCKED = {
  nid: {
    label: 'NID number',
    words: ['nid', 'national id', 'voter id', 'এনআইডি', 'জাতীয় পরিচয়পত্র', 'ভোটার আইডি'],
  },
  passport: { label: 'passport number', words: ['passport', 'পাসপোর্ট'] },
  tin: { label: 'TIN', words: ['tin', 'e-?tin', 'টিন', 'ই-টিন'] },
  dateOfBirth: {
    label: 'date of birth',
    words: ['date of birth', 'birth date', 'dob', 'j[ao]n?mo tarikh', 'জন্ম ?তারিখ'],
  },
  accountNumber: { label: 'account for the pay', words: ['(?:bank )?account', '(?:ব্যাংক )?একাউন্ট'] },
}
type Detail = keyof typeof LOCKED
const DETAILS = Object.keys(LOCKED) as Detail[]

/**
 * The words are pieces of a pattern and joined as they are, so a new one with a special character
 * has to be escaped. The name of the group is what hears reads.
 */
const SOME_DETAIL = `(?<what>${DETAILS.flatMap(key => LOCKED[key].words).join('|')})`
const NUMBER = '(?:number|no|nombor|nam?ber|নম্বর|নাম্বার)'
/**
 * One or two words, taken as short as possible so that an ending stays outside the name: “sumi r
 * nid number ta lagbe” gives “sumi”. A name can't begin with “the”, “our” or “company”, which
 * keeps out questions about the company's own papers.
 */
const NAMED =
  '(?<who>(?!(?:the|our|company|amader|আমাদের)(?![\\p{L}\\p{M}]))[\\p{L}\\p{M}.]+?(?: [\\p{L}\\p{M}.]+?)?)'
const ENDS = '[^\\p{L}\\p{M}]*(?:$|[,;.?!।])'
/** "What is Sadia's NID number?", "Sumi r nid number ta lagbe", but no copy or photo of it, which is a paper */
const ASKED = [
  `^(?:(?:please|pls|can you|hi)[\\s,]+)*(?:(?:what(?:['’]?s| is)|give me|tell me|show(?: me)?|i need|need|i want) )${NAMED}(?:['’]s|s)? ${SOME_DETAIL}(?: ${NUMBER})?(?: (?:for|to|please|pls)(?!\\p{L})[^?]{0,60})?${ENDS}`,
  `^${NAMED}(?:['’]?s)? ${SOME_DETAIL} ${NUMBER}${ENDS}`,
  // not “a copy of the passport of Nadia”
  `^(?:(?:please|pls|what(?:['’]?s| is)|give me|tell me|i need|need|the)[\\s,]+)*${SOME_DETAIL} ${NUMBER} of ${NAMED}${ENDS}`,
  `^${NAMED}(?: ?(?:er|r|এর)|ের|র) ${SOME_DETAIL}(?: ${NUMBER})?(?: ?(?:ta|টা))? (?:koto|ki|lagbe|dorkar|dao|den|din|bolo|bolen|কত|কী|কি|লাগবে|দরকার|দাও|দেন|দিন|বলো|বলেন)${ENDS}`,
].map(form => writtenSo(form))

export const lockedDetail = skill({
  name: 'person_locked_detail',
  title: 'Look up somebody’s NID, passport, TIN or birth date',
  module: 'people',
  by: 'people.get',
  asked: [
    "What is {who}'s NID number?",
    "I need {who}'s TIN number",
    "What is {who}'s date of birth on file?",
    '{who} এর এনআইডি নম্বর কত?',
  ],
  hears(text) {
    const { who, what = '' } = ASKED.map(form => form.exec(text)?.groups).find(Boolean) ?? {}
    // The matched words are tested again, whole, against each detail to find its key: “voter id”
    // leads to nid. With no match, what is empty and fits none of them.
    const detail = DETAILS.find(key => writtenSo(`^(?:${LOCKED[key].words.join('|')})$`).test(what))
    // “amar nid koto” arrives here as “ama”, because the r was taken for the ending of a name.
    // That is why the last letter is optional.
    return who && detail
      ? { who: /^(?:my|amar?|আমার?)$/iu.test(who) ? 'me' : who, what: LOCKED[detail].label }
      : undefined
  },
  takes: {
    who: needed(somebody('whose'), 'Whose?'),
    what: needed(
      oneOf('which detail', Object.fromEntries(DETAILS.map(key => [key, [LOCKED[key].label]]))),
      'Which detail?',
    ),
  },
  async run(work, { who, what }) {
    const detail = what as Detail
    const { label } = LOCKED[detail]
    const { sensitive, can } = await work.ask('people.get', who.id)
    const isOwn = who.id === work.me.id
    const profile = isOwn ? work.link('My profile', 'people.me') : work.person(who.id, who.name)
    // Whether the asker may see it shows in the profile they get: without its sensitive part they
    // are sent to others, before anything is said of a value being there or not.
    if (!sensitive)
      return { text: `The ${label} of ${profile} isn’t open to you: ask ${await peopleStaff(work)}.` }
    // Pay may go to a mobile wallet instead of a bank, so its number stands in where no account
    // number is entered. If both are there, the bank account is told.
    const value = sensitive[detail] || (detail === 'accountNumber' ? sensitive.mfsNumber : '')
    if (!value)
      return {
        text: isOwn
          ? `No ${label} of yours is on file in ${profile}.`
          : `No ${label} is on file for ${profile}. It is entered on that profile.`,
      }
    // the whole of it is shown there alone, and to nobody who doesn't say why
    const rest = value.startsWith('•') && can?.reveal ? ' All of it is shown there, under Identity.' : ''
    return { text: `${profile}: the ${label} is **${value}**.${rest}`, isWritten: true }
  },
})
