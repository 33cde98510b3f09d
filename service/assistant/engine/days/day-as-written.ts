/*
 * Rewrites a newly said day so that it fits where an older one stood, in the old one's writing and
 * with the ending or moddhe that the place needs. dayAsWritten has partsOf turn both texts into
 * positions, looks those up in DAYS and PARTS under the old writing, and then adds the endings.
 * NEAR and NAMED_PARTS give these positions, so their order must stay that of the table rows.
 */
import { WEEKDAY_NAMES } from '../../../../model/dates'
import { SHORT_WEEKDAY } from '../../../../model/weekdays-said'
import { writtenSo } from '../reading/written-so'
import { MODDHE, weekdayCalled } from './day-words'

/**
 * "Send it by Wednesday", "না, বৃহস্পতিবার" is by Thursday, and "budhbarer moddhe", "brihospotibar" is "brihospotibarer moddhe": the new day
 * in the language and the form of the old one. Nothing where either holds more than that, or where it fits as it is.
 */
export function dayAsWritten(old: string, anew: string, behind = ''): string | undefined {
  const [was, now] = [partsOf(old), partsOf(anew)]
  if (!was || !now) return undefined
  const isSameForm = was.isOf === now.isOf && Boolean(was.moddhe) === Boolean(now.moddhe)
  if (was.writing === now.writing && isSameForm) return undefined
  const day = DAYS[now.day]?.[was.writing] ?? ''
  // A new day without a part has -1 there and takes over the old part: "tomorrow morning" and "আজ"
  // give today and morning, and so "this morning".
  const part = PARTS[now.part < 0 ? was.part : now.part]?.[was.writing]
  // ENDINGS has no entry for English, so English has to leave before it is looked up.
  if (was.writing === ENGLISH) return inEnglish(day, part)
  const isUntil = Boolean(was.moddhe || now.moddhe)
  const { of, at } = ENDINGS[was.writing]
  // "রাত ৮টায়" has its ending behind the hour
  const isAtPart = part && !/^\s*[\d০-৯]/u.test(behind)
  // Only the last word takes an ending; with a part, the day in front of it stays bare.
  const last = part ?? day
  const whole = isUntil || was.isOf ? of(last) : isAtPart ? at(last) : last
  // Where only the new text has moddhe, the word is supplied in the old writing; otherwise the old
  // spelling is kept.
  const moddhe = isUntil ? ` ${was.moddhe || ['', 'মধ্যে', 'moddhe'][was.writing]}` : ''
  return `${part ? `${day} ` : ''}${whole}${moddhe}`
}

const inEnglish = (day: string, part = '') =>
  day === 'today' && part
    ? part === 'night'
      ? 'tonight'
      : `this ${part}`
    : [day, part].filter(Boolean).join(' ')

/**
 * These numbers are also the columns of DAYS and PARTS.
 */
const [ENGLISH, BANGLA, LATIN] = [0, 1, 2] as const
type Writing = typeof ENGLISH | typeof BANGLA | typeof LATIN

/** In English, in Bangla, and in Bangla with Latin letters */
const DAYS = [
  ...['রবিবার', 'সোমবার', 'মঙ্গলবার', 'বুধবার', 'বৃহস্পতিবার', 'শুক্রবার', 'শনিবার'].map((inBangla, day) => [
    WEEKDAY_NAMES[day] ?? '',
    inBangla,
    ['robibar', 'shombar', 'mongolbar', 'budhbar', 'brihospotibar', 'shukrobar', 'shonibar'][day] ?? '',
  ]),
  ['today', 'আজ', 'aj'],
  ['tomorrow', 'কাল', 'kal'],
  ['the day after tomorrow', 'পরশু', 'porshu'],
]
const PARTS = [
  ['morning', 'সকাল', 'shokal'],
  ['noon', 'দুপুর', 'dupur'],
  ['afternoon', 'বিকাল', 'bikal'],
  ['evening', 'সন্ধ্যা', 'shondha'],
  ['night', 'রাত', 'rat'],
]

/** "কালকের", "সকালের", "রাতে" */
const ENDINGS = {
  [BANGLA]: {
    // আজ and কাল take কের, a word ending in া or ু takes just র, and others take ের: আজকের, পরশুর,
    // সকালের.
    of: (word: string) =>
      /^(?:আজ|কাল)$/.test(word) ? `${word}কের` : /[াু]$/u.test(word) ? `${word}র` : `${word}ের`,
    at: (word: string) => (word.endsWith('া') ? `${word}য়` : `${word}ে`),
  },
  [LATIN]: {
    of: (word: string) =>
      /^(?:aj|kal)$/.test(word) ? `${word}ker` : /[aeiou]$/.test(word) ? `${word}r` : `${word}er`,
    at: (word: string) => (word.endsWith('a') ? `${word}y` : `${word}e`),
  },
}

const OF = '(?:k?er|r|কের|ের|র)'
/**
 * The closing ke is taken only where no r follows, so that "kalker" leaves its ker to be read as
 * the ending by OF.
 */
const DAY = `(?<weekday>${WEEKDAY_NAMES.join('|')}|(?:${SHORT_WEEKDAY})(?:bar|বার))|(?<near>to?day|to?morrow|tmrw?|(?:the )?day after tomorrow|aa?j|ka?l|porsh?u|parshu|আজ|কাল|আগামীকাল|পরশু)(?:ke(?!r)|কে(?!র))?`
const PART =
  '(?<part>morning|noon|afternoon|evening|night|sh?okal|dupur|bik[ae]l|sh?ondh?a|rat|সকাল|দুপুর|বিকা?ল|বিকেল|সন্ধ্যা|রাত)'
const WHOLE = writtenSo(
  `^(?:${DAY})(?<dayOf>${OF})?(?: ${PART}(?:e|y|ে|য়)?(?<partOf>${OF})?)?(?: (?<moddhe>${MODDHE}))?$`,
)
/**
 * The position found is added to the number of weekdays: "kal" matches at 1, and 7 + 1 = 8 is the
 * row of tomorrow.
 */
const NEAR = [/^(?:to?day|aa?j|আজ)/iu, /^(?:to?mo|tm|ka?l|কাল|আগামী)/iu, /^(?:the|day|p|প)/iu]
const NAMED_PARTS = [
  /^(?:mo|sh?ok|স(?:ক))/iu,
  /^(?:no|du|দু)/iu,
  /^(?:af|bi|বি)/iu,
  /^(?:ev|sh?on|সন)/iu,
  /^(?:ni|ra|রা)/iu,
]

function partsOf(text: string) {
  const { weekday, near, part, dayOf, partOf, moddhe } = WHOLE.exec(text.trim())?.groups ?? {}
  const named = weekday ?? near
  if (!named) return undefined
  // The day word alone decides the writing, so "kal morning" counts as Bangla in Latin letters.
  const writing: Writing = /[\u0980-\u09ff]/.test(named)
    ? BANGLA
    : /^(?:to|tm|the|day)|day$/i.test(named)
      ? ENGLISH
      : LATIN
  // The ending that counts is the one on the last word, and beside moddhe it doesn't count, as
  // moddhe itself calls for it.
  return {
    writing,
    day: weekday ? weekdayCalled(weekday) : WEEKDAY_NAMES.length + NEAR.findIndex(one => one.test(named)),
    part: part ? NAMED_PARTS.findIndex(one => one.test(part)) : -1,
    isOf: Boolean((part ? partOf : dayOf) && !moddhe),
    moddhe,
  }
}

/** What stands right behind a day and belongs to it: "কাল" + " সকালের মধ্যে" */
export const BEHIND_DAY = writtenSo(
  `^(?: ${PART.replace('?<part>', '?:')}(?:e|y|ে|য়|${OF})?)?(?: ${MODDHE})?(?![\\p{L}\\p{M}])`,
)
