import type { DocumentKind } from '../../../model/documents/hub'
import { normText } from '../../../model/words'

/** What people call the papers that they look for, read or sign. */
export const PAPERS_CALLED = [
  'contract',
  'agreement',
  'policy',
  'code of conduct',
  'handbook',
  'licence',
  'certificate',
  'letter',
  'lease',
  'passport',
  'NID',
  'manual',
  'CV',
  'statement',
  'audit report',
  'inspection report',
  'clearance',
  'ছাড়পত্র',
  'অডিট রিপোর্ট',
  'চুক্তি',
  'লাইসেন্স',
  'সার্টিফিকেট',
  'নীতিমালা',
  'নিয়োগপত্র',
  'এনআইডি',
  'পাসপোর্ট',
]

/** A paper that somebody has, as part of a form */
export const PAPER =
  '(?:(?:[\\w-]+ ){0,3}(?:letter|certificate|contract|agreement|pay ?slips?|nid(?: card)?|passport|cv|licen[cs]e|ni[yj]og ?potro|নিয়োগ ?পত্র|চুক্তি ?পত্র|এনআইডি|সার্টিফিকেট|পাসপোর্ট)|(?:[\\p{L}\\p{M}]+ )?(?:লেটার|চিঠি))'

/** A search finds what holds every word. */
export function tellingWords(what: string) {
  const named = IN_ENGLISH.reduce((text, [bangla, name]) => text.replace(bangla, ` ${name} `), normText(what))
  const words = named.split(/\s+/).filter(Boolean)
  const telling = words.filter(word => !SAYS_NOTHING.includes(word))
  return telling.length ? telling : words
}

/** "Chakrir contract" is the contract, and “the company's new leave policy” the leave policy: what else would they be about? */
const SAYS_NOTHING = [
  ...'a an the on for our my their his her latest last newest new updated current copy of file document paper please'.split(
    ' ',
  ),
  ..."company company's companys staff employee employees".split(' '),
  ...'er r ta kopi kagoj kagojta chakrir এর র টা কপি কাগজ কাগজটা চাকরির'.split(' '),
]

/** Papers are mostly titled in English, whatever people call them. */
const IN_ENGLISH = (
  [
    ['নিয়োগ ?পত্র|ni[yj]og ?potro', 'appointment letter'],
    ['চুক্তি(?: ?পত্র)?|chukti(?: ?potro)?', 'contract'],
    ['এন ?আই ?ডি(?: কার্ড)?|জাতীয় পরিচয় ?পত্র|ভোটার আইডি|nid card', 'nid'],
    ['পাসপোর্ট', 'passport'],
    ['ইনক্রিমেন্ট', 'increment'],
    ['প্রমোশন', 'promotion'],
    ['অ্যাপয়েন্টমেন্ট', 'appointment'],
    ['লেটার|চিঠি', 'letter'],
    ['অডিট', 'audit'],
    ['রিপোর্ট|প্রতিবেদন', 'report'],
    ['ট্রেড লাইসেন্স', 'trade licence'],
    ['ফায়ার লাইসেন্স', 'fire licence'],
    ['পরিবেশ(?:ের|গত)? ছাড়পত্র|poribesh(?:er)? chh?arpotro', 'environmental clearance'],
    ['জীবন ?বৃত্তান্ত|সিভি', 'cv'],
    ['license', 'licence'],
    ['লাইসেন্স', 'licence'],
    ['ফ্যাক্টরি|কারখানা', 'factory'],
    ['সার্টিফিকেট|সনদ(?:পত্র)?', 'certificate'],
    ['ছুটি', 'leave'],
    ['নীতিমালা|নীতি(?![\\p{L}\\p{M}])|পলিসি', 'policy'],
    ['(?<!\\p{L})chh?ut+i(?:r|(?= ))(?= (?:niti|policy))', 'leave'],
    ['(?<!\\p{L})niti(?: ?mala)?(?!\\p{L})', 'policy'],
  ] as const
).map(
  ([bangla, name]) =>
    [new RegExp(`(?:${bangla})(?:ট[াি]র?|ের|র|ে|তে)?`.normalize('NFKC'), 'gu'), name] as const,
)

/** The kind that is called just so, else the one that they name among other words. */
export const kindCalled = (kinds: readonly DocumentKind[], words: string[]) =>
  kinds.find(kind => isCalled(kind, words)) ??
  kinds.find(({ label }) => words.some(word => word.replace(/s$/, '') === asOneWord(label)))

export const isCalled = ({ label }: DocumentKind, words: string[]) =>
  words.join('').replace(/s$/, '') === asOneWord(label)

export const asOneWord = (text: string) => normText(text).replaceAll(' ', '')
