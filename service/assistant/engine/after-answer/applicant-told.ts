/*
 * Turns a follow-up that speaks of an applicant only as “she” or “তার” into full questions that
 * carry a name. The text is held against three whole-message forms, and the first that fits
 * supplies the wording. The names come from the hiring links in the last answer, one question for
 * each name.
 */
import type { Turn } from '../engine'
import { slotsOf } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Asked } from '../thinking'
import { lastUses } from './how-it-stands'
import { LINK, lastTold, pointsTold } from './points-told'

/**
 * "Who am I interviewing tomorrow?", "what did she do before?", "where can I see her CV?": that, asked of each of those applicants it may be
 * about, and of no colleague.
 */
export function applicantsTold({ messages, skills }: Turn, { text, task }: Asked): string[] {
  // A request that has a task is left alone. NFKC gives one spelling to letters that can be typed
  // in two ways, such as য়, which may be one code point or two.
  const ask = task ? undefined : OF_THEM.find(([form]) => form.test(text.normalize('NFKC')))?.[1]
  if (!ask) return []
  // One lookup among the last uses is enough, if a slot of its skill takes names of candidates.
  // Otherwise `told` stays empty, and no link in that answer is read.
  const isOfApplicants = lastUses(messages).some(use =>
    slotsOf(skills.find(({ name }) => name === use.skill)).some(([, { names }]) =>
      names?.includes('candidates'),
    ),
  )
  // elsewhere than in a list, it is a page
  const told = isOfApplicants ? lastTold(messages) : ''
  // The pattern has no groups, so spreading its match adds just the opening line, and nothing when
  // the answer begins otherwise.
  const lines = [...pointsTold(told), ...(TELLS_OF_ONE.exec(told) ?? [])]
  const names = lines.flatMap(line => Array.from(line.matchAll(APPLICANT), ([, name = '']) => name))
  // Nothing here picks one of several: after a list of three applicants, “her cv” gives three
  // questions, in the order of the list. A name linked twice is asked about once.
  return [...new Set(names)].map(ask)
}

/** "This is what [Sumaiya Haque], Merchandiser, answered in the application:" */
const TELLS_OF_ONE = /^This is what \[[^\n]+/

/**
 * Only the target part of LINK is swapped, by its literal source text. If LINK spells that part
 * differently, nothing is replaced and links of every kind would match. `matchAll` throws without
 * the `g` flag.
 */
const APPLICANT = new RegExp(LINK.source.replace('\\([^)]*\\)', '\\(hiring:\\d+\\)'), 'g')

const PAST =
  '(?:experience|background|work history|career|(?:last|previous|old|former|earlier) (?:job|work|company|employer)s?)'
const PAST_IN_BANGLA = '(?:experience|ob?h?iggota|অভিজ্ঞতা|এক্সপেরিয়েন্স)'
/**
 * Here `or` is ওর in Latin letters, so the forms keep it beside a noun such as “cv” or
 * “interview”.
 */
const THEIR_IN_BANGLA = '(?:tar|taar|or|[uo]nar|তার|ওর|তাঁর|[উও]নার)'
/**
 * The whole message has to fit: in “and what did she do before?” the prefix takes “and”, and the
 * tail takes the question mark. “What did she do” alone fails, for that form needs a word such as
 * “before”.
 */
const OF_THEIR_PAST = writtenSo(
  `^\\s*(?:(?:and|so|ok|ar|আর)[\\s,]+)*(?:${[
    '(?:what|where) (?:did|has|had|was) (?:s?he|they) (?:do|work|done|worked|doing|working)(?: (?:before|earlier|until now|so far|previously|last))+(?: (?:this|that|applying))?',
    'where (?:did|has) (?:s?he|they) work(?:ed)?',
    `(?:(?:tell me|what|how|show me)(?:['’]?s| is| was| are| were)? (?:(?:more )?about )?)?(?:his|her|their) (?:work )?${PAST}`,
    '(?:(?:how much|what|how many years(?: of)?|which) (?:work )?experience (?:does|do|has|have) (?:s?he|they)(?: (?:have|got))?|(?:does|do|has) (?:s?he|they) (?:have|got)? ?(?:any )?(?:work )?experience)',
    `${THEIR_IN_BANGLA} (?:(?:ager|kajer|আগের|কাজের) )*${PAST_IN_BANGLA}(?: (?:ki|koto|kemon|koy|bochor(?:er)?|ase|ache|bolo|কী|কি|কত|কেমন|কয়|বছর(?:ের)?|আছে|বলো))*`,
    '(?:(?:s?he|sey|uni|o|সে|উনি|ও) )?(?:age|আগে) (?:(?:s?he|sey|uni|সে|উনি) )?(?:ki|kothay|kon company te|কী|কি|কোথায়) (?:(?:kaj|chakri|job|কাজ|চাকরি|জব) )?(?:kor[a-z]+|chh?il[a-z]+|কর[\\p{M}\\p{L}]+|ছিল[\\p{M}\\p{L}]*)',
  ].join('|')})[^\\p{L}\\p{N}]*$`,
)

const OF_THEIR_CV = writtenSo(
  '^\\s*(?:(?:and|so|ok|ar|আর)[\\s,]+)*(?:',
  "(?:(?:where|how) (?:can|do|could) (?:i|we) (?:see|find|read|get|open) |(?:can|could) (?:i|you) (?:see|show me|send me|open) |(?:please )?(?:show|send|give|open)(?: me)? |where(?:['’]?s| is) |what(?:['’]?s| is) )?(?:his|her|their) (?:cv|resume|application|phone(?: number)?|number|e?-?mail|test (?:score|result))(?: please)?",
  `|(?:cv|application|phone|mobile|number|e?mail|সিভি|আবেদন|ফোন|মোবাইল|নম্বর|ইমেইল)(?: ?(?:ta|টা|number|নম্বর))*(?: (?:dao|den|dekhao|lagbe|koto|দাও|দেন|দেখাও|লাগবে|কত))* ${THEIR_IN_BANGLA}`,
  `|${THEIR_IN_BANGLA} (?:cv|application|phone|number|e?mail|সিভি|আবেদন|ফোন|নম্বর|ইমেইল)(?: ?(?:ta|টা|number|নম্বর))*(?: (?:kothay|dekhao|dekhan|dao|den|koto|ki|কি|কী|কোথায়|দেখাও|দেখান|দাও|দেন|কত))*`,
  ')[^\\p{L}\\p{N}]*$',
)

/** "Is she coming on Saturday?", "o ki ashbe?", "when do I meet her?" */
const OF_THEIR_INTERVIEW = writtenSo(
  '^\\s*(?:(?:and|so|ok|ar|আর)[\\s,]+)*(?:',
  '(?:is|will|does|can) s?he (?:still )?(?:com(?:e|ing)|be there|attend(?:ing)?)(?: (?:to|for) (?:the|her|his) interview)?(?: (?:on |this |next )?\\p{L}+)?',
  '|(?:has|did) s?he (?:confirm(?:ed)?|answer(?:ed)?|accept(?:ed)?|sa(?:y|id) yes)(?: (?:it|yet|already))*',
  '|(?:s?he|sey|uni|o|সে|উনি|ও) (?:ki |কি )?(?:confirm|answer|uttor|কনফার্ম|উত্তর) (?:kor|di|কর|দি)[\\p{L}\\p{M}]+(?: (?:ki|naki|কি|নাকি))?',
  "|(?:when|what time|which day)(?:['’]?s| is| do| does| are| will)?(?: (?:i|we|you))? (?:(?:meet|meeting|see|seeing|interview|interviewing) (?:him|her)|(?:his|her) interview)",
  '|(?:(?:s?he|sey|uni|o|সে|উনি|ও) )(?:ki |কি )?(?:(?:[\\p{L}\\p{M}]+bare?|[\\p{L}\\p{M}]+বারে?|kal(?:ke)?|কাল(?:কে)?) )?(?:ash?(?:be|ben|tese|che)|আস(?:বে|বেন|ছে|ছেন))(?: (?:ki|to|কি|তো))?',
  `|${THEIR_IN_BANGLA} (?:interview|ইন্টারভিউ)(?: ?(?:ta|টা))? (?:kobe|kokhon|koytay|কবে|কখন|কয়টায়)`,
  ')[^\\p{L}\\p{N}]*$',
)

/**
 * `as const` keeps each pair a tuple, so that `[1]` is known to be a function and can be called.
 */
const OF_THEM = [
  [OF_THEIR_INTERVIEW, (name: string) => `When is ${name}’s interview?`],
  [OF_THEIR_PAST, (name: string) => `What did the applicant ${name} do before?`],
  [OF_THEIR_CV, (name: string) => `Look up the applicant ${name}`],
] as const
