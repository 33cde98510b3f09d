/*
 * Tells people who can see their own pay, contact details, identity, time records or documents.
 * `hears` lets a question through only if it is about the asker's own things and about seeing
 * them, then finds the topic. The topic keys of `KEPT` tie the parts together: they name the
 * patterns, the choices in `takes` and the answers in `SEEN_BY`, so a new topic has to be added in
 * all three.
 */
import { joinNames } from '../../../model/names'
import { needed, oneOf, skill, type Work } from '../../kernel/skill'
import { namesOfAble } from './able-named'
import { answeringManager } from './answering-manager'

/** What is kept of people, in the order in which it is looked for, as they name it. */
const KEPT = {
  pay: 'salar|earn|pay(?!slip)|wage|income|payslip|beton|taka pai|বেতন|পে স্লিপ',
  identity:
    'address|nid|passport|tin|birth|blood|religion|mother|father|bank|account|bkash|personal (?:details|info)|thikana|jonmo|ঠিকানা|জন্ম|এনআইডি|ব্যাংক|বিকাশ|একাউন্ট',
  contact: 'phone|mobile|(?:my|amar) number|whats ?app|e-?mail|nom?bor|number|ফোন|মোবাইল|নম্বর|ইমেইল',
  time: 'attend|hajira|check-?\\s?(?:in|out)|hours|late|leave|chh?uti|হাজিরা|ছুটি|সময়',
  documents: 'documents?|papers?|files?|contract|certificate|cv|kagoj|কাগজ|ডকুমেন্ট',
} as const
type Kept = keyof typeof KEPT

/**
 * Only the start of a word is guarded, so a stem such as `salar` also finds "salaries". A caller
 * that needs a whole word has to close the pattern itself, as `MINE` does.
 */
const wordOf = (words: string) => new RegExp(`(?<![\\p{L}\\p{M}])(?:${words})`.normalize('NFKC'), 'iu')
const NAMED = Object.entries(KEPT).map(([what, words]) => [what, wordOf(words)] as const)

/** "Who can see my salary?", "can Hasina see my address?", "amar beton ke ke dekhte pare?": not whether they themselves may. */
const WHO_SEES = [
  '^(?:(?:and|but|so|ok|hi|vexo)[, ]+)*(?:who|(?:can|could|may|does|do|is|are|will) (?!i |we |you |u |there ))(?:(?!\\bi\\b)[^?])*(?<!\\p{L})(?:sees?|knows?|look at|read|open|visible|private|secret|hidden|shown)(?!\\p{L})',
  '(?<![\\p{L}\\p{M}])(?:dekhte|jante|porte|দেখতে|জানতে|পড়তে) (?:ki |কি )?(?:par(?:e|en|be|ben)|পার(?:ে|েন|বে|বেন))(?![\\p{L}\\p{M}])',
  '(?<![\\p{L}\\p{M}])(?:ke|kara|keu|কে|কারা|কেউ) (?:dekhe|jane|দেখে|জানে)(?![\\p{L}\\p{M}])',
].map(said => new RegExp(said.normalize('NFKC'), 'iu'))
/**
 * The lookahead closes the word, so "my" is not found at the start of a longer one such as "myth".
 */
const MINE = wordOf('(?:my|amar|amr|আমার)(?![\\p{L}\\p{M}])')

/** "Who in my line has not read the leave policy?" is about that. */
const HAS_READ =
  /(?<!\p{L})(?:(?:has|have|had|did|already|never|not)|\p{L}+n['’]?t)(?: \p{L}+)? (?:read|seen?|opened)(?!\p{L})/iu

export const whoSeesYours = skill({
  name: 'seen_by',
  title: 'Say who can see what is kept about you',
  module: 'people',
  by: 'people.dir',
  guides: true,
  hearsFirst: true,
  asked: [
    'Who can see my salary?',
    'Can everybody see my phone number?',
    'Who can see my attendance?',
    'Who can see my address?',
    'আমার বেতন কে কে দেখতে পারে?',
  ],
  hears(text) {
    if (!MINE.test(text) || HAS_READ.test(text) || !WHO_SEES.some(said => said.test(text))) return undefined
    // The first match in the order of `KEPT` wins: "bank account number" fits both identity and
    // contact, and becomes identity. Reordering the keys changes such answers.
    const what = NAMED.find(([, words]) => words.test(text))?.[0]
    return what ? { what } : undefined
  },
  takes: {
    what: needed(
      oneOf('what of theirs', {
        pay: ['salary', 'pay', 'বেতন'],
        contact: ['phone number', 'number', 'email', 'ফোন নম্বর'],
        identity: ['address', 'NID', 'bank account', 'ঠিকানা'],
        time: ['attendance', 'leave', 'hours', 'হাজিরা', 'ছুটি'],
        documents: ['documents', 'papers', 'কাগজ'],
      }),
      'What do you mean: your pay, your phone number, your address, your attendance or your documents?',
    ),
  },
  // The cast holds because the choices offered in `takes` have the same five keys as `KEPT`.
  run: async (work, { what }) => ({ text: await SEEN_BY[what as Kept](work) }),
})

/**
 * Typed by `Kept`, so a topic without an answer does not compile. The sentences state access rules
 * in fixed words; only the names are looked up when asked, so a change in who may see something
 * has to be made here too.
 */
const SEEN_BY: Record<Kept, (work: Work) => Promise<string>> = {
  // The two keys stand behind the two groups the sentence mentions, so words and keys have to
  // change together.
  pay: async work =>
    `What you earn is seen by you and by those who do the salaries or set grades: ${joinNames(await namesOfAble(work, 'legacy:apiPayLoad', 'grades.person.set'))}. Nobody else here can look it up.`,
  contact: async work =>
    `Your phone number and email are seen by you, by ${await leaders(work)}, and by People admins. Other colleagues don’t see them.`,
  // Two audiences in one answer: the names looked up belong only to the bank account and TIN, not
  // to the address or NID.
  identity: async work =>
    `Your address, NID and the like are seen by you and by People admins. Your bank account and TIN are seen by those who do the salaries as well: ${joinNames(await namesOfAble(work, 'legacy:apiPayReveal'))}. Nobody else here can look them up.`,
  time: async work =>
    `Your attendance and leave are seen by you, by ${await leaders(work)}, and by People admins. Colleagues see no more than whether you are away, and never why.`,
  // Nothing is looked up here; it is `async` only to fit the shape the other answers have.
  documents: async () =>
    'Your documents are seen by you and by People admins. Whoever leads you sees those that are meant for managers, and whoever does the salaries those about your pay.',
}

/**
 * Returns a phrase that must read on after "by" in the contact and time answers, such as
 * "**Hasina**, your manager, and whoever stands above". When no manager is found, the general
 * wording keeps the sentence whole.
 */
async function leaders(work: Work) {
  const manager = await answeringManager(work, work.me.id)
  return manager ? `**${manager}**, your manager, and whoever stands above` : 'whoever leads you'
}
