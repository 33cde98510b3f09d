/*
 * Rewrites an English or Bangla sentence into a narrow sort of English, so that patterns elsewhere
 * need to know few wordings. Every step feeds the next, so their order matters: Bangla becomes
 * English before the English phrases are evened out, and number words become figures before
 * lengths are added up. So "sixteen weeks plus eight days" turns into "16 weeks plus 8 days" and
 * then, by 16 × 7 + 8, into "120 days". The result is for matching only, as places in it don't fit
 * the sentence it came from.
 */
import { latinDigits } from '../../../../model/bangla-digits'

/**
 * The place in each of these three lists gives the number, so none may be left out or moved.
 */
const ONES = ['one', 'two', 'three', 'four', 'five', 'six', 'seven', 'eight', 'nine']
const TEENS = 'ten eleven twelve thirteen fourteen fifteen sixteen seventeen eighteen nineteen'.split(' ')
const TENS = ['twenty', 'thirty', 'forty', 'fifty', 'sixty', 'seventy', 'eighty', 'ninety']
/**
 * Holds 1 to 99, the compound ones with a hyphen. "forty-two" has `at` 2 and `more` 1, which makes
 * 20 + 21 + 1 = 42.
 */
const NUMBERS = new Map([
  ...ONES.map((word, at) => [word, at + 1] as const),
  ...TEENS.map((word, at) => [word, at + 10] as const),
  ...TENS.flatMap((ten, at) => [
    [ten, at * 10 + 20] as const,
    ...ONES.map((one, more) => [`${ten}-${one}`, at * 10 + 21 + more] as const),
  ]),
])
/**
 * Compounds stand before single words, or "twenty-one" would stop at "twenty". The hundred is part
 * of the match, so "one hundred and twenty" is replaced as a whole by 100 + 20 = 120. A blank in
 * place of the hyphen is allowed here and turned into one for the lookup.
 */
const NUMBER_WORDS = new RegExp(
  String.raw`\b(?:(one )?hundred(?: and)? )?((?:${TENS.join('|')})[- ](?:${ONES.join('|')})|${[...NUMBERS.keys()].filter(word => !word.includes('-')).join('|')})\b`,
  'g',
)

/** As far as contracts write them in words. */
const BANGLA_NUMBERS = ['এক', 'দুই', 'তিন', 'চার', 'পাঁচ', 'ছয়', 'সাত', 'আট', 'নয়', 'দশ', 'এগারো', 'বারো'].map(
  (word, at) =>
    [
      new RegExp(`(?<![\\u0980-\\u09ff])${word.normalize('NFC')} ?(?=ঘণ্টা|ঘন্টা|দিন|সপ্তাহ|মাস|বছর)`, 'g'),
      `${at + 1} `,
    ] as const,
)

/** What contracts in Bangla say, in the words that are looked for; a form of a word may go on in other letters. */
const BANGLA = (
  [
    [/(?:কোনো |কোন )?সাপ্তাহিক ছুটি/g, 'weekly holiday'],
    [/মাতৃত্ব(?:কালীন|জনিত)? ছুটি|প্রসূতি ছুটি/g, 'maternity leave'],
    [/নৈমিত্তিক ছুটি/g, 'casual leave'],
    [/(?:অসুস্থতা(?:জনিত|র)?|পীড়া|চিকিৎসা) ছুটি/g, 'sick leave'],
    [/উৎসব(?:ের)? ছুটি/g, 'festival leave'],
    [/(?:শিক্ষানবিশ|শিক্ষানবিস|প্রবেশন)[\u0980-\u09ff]*/g, 'probation'],
    [/(?:সকাল|ভোর) (\d{1,2})(?::(\d\d))? ?টা?/g, '$1:$2 am'],
    [/(?:দুপুর|বিকাল|বিকেল|সন্ধ্যা|রাত) (\d{1,2})(?::(\d\d))? ?টা?/g, '$1:$2 pm'],
    [/থেকে|হতে/g, 'to'],
    // up to a day, work is counted; by a day, wages are paid
    [
      /(?:পরের|পরবর্তী) মাসের (?:(\d+) ?(?:তারিখ )? *(to|-|–) *)?(\d+) তারিখ(?:ে|ের (?:মধ্যে|ভেতর|ভিতর)[\u0980-\u09ff]*)?(?![\u0980-\u09ff])(?!\s*(?:পর্যন্ত|to\b))/g,
      'by the $1 $2 $3th of the next month',
    ],
    [
      /মাস(?:ের)? শেষ(?:ে|ের)?(?: হ(?:ওয়ার|বার|লে))?(?: পর(?:ে|ের|বর্তী)?)? (\d+) ?(?:কর্ম|কার্য)?দি(?:ন|বস)ের (?:মধ্যে|ভেতর|ভিতর)/g,
      'within $1 days after the month',
    ],
    [/(?<!\d)(\d+) ?(?:ঘণ্টা|ঘন্টা)[\u0980-\u09ff]*/g, '$1 hours'],
    [/(?<!\d)(\d+) ?দিন[\u0980-\u09ff]*/g, '$1 days'],
    [/(?<!\d)(\d+) ?সপ্তাহ[\u0980-\u09ff]*/g, '$1 weeks'],
    [/(?<!\d)(\d+) ?বছর[\u0980-\u09ff]*/g, '$1 years'],
    [/(?<!\d)(\d+) ?মাস[\u0980-\u09ff]*/g, '$1 months'],
    [/প্রতিদিন|দৈনিক|দিনে/g, 'daily'],
    [/প্রতি সপ্তাহে|সপ্তাহে|সাপ্তাহিক/g, 'weekly'],
    [/বছরে|বার্ষিক/g, 'yearly'],
    [/বেতন|মজুরি/g, 'salary'],
    [/(?:কাজ|ডিউটি)[\u0980-\u09ff]*/g, 'work'],
    [/(?:ওভারটাইম|অতিরিক্ত সময়)[\u0980-\u09ff]*/g, 'overtime'],
    [/(?:নোটিশ|কারণ)(?: দর্শানো| দেখানো)? ছাড়া[\u0980-\u09ff]*/g, 'without notice'],
    [/নোটিশ[\u0980-\u09ff]*/g, 'notice'],
    [/বরখাস্ত|ছাঁটাই|চাকরিচ্যুত|(?:চাকরি|চুক্তি) (?:শেষ|বাতিল)/g, 'terminate'],
    [/নেই|(?:দেওয়া|দেয়া) হ(?:বে|য়) না|পাবেন না|থাকবে না/g, 'is not given'],
  ] as const
).map(([words, meant]) => [new RegExp(words.source.normalize('NFC'), 'g'), meant] as const)

/** A sentence in small letters, with numbers as figures, so that one pattern finds what can be written in many ways. */
export function inPlainWords(sentence: string) {
  // Text and Bangla patterns are both brought to NFC, as some Bangla letters can be coded in two
  // ways and would not match otherwise. Digits have to be Latin by now, since the patterns look
  // for `\d`. Number words go before units: "তিন মাস" becomes "3 মাস" and then "3 months". In the
  // list of phrases the longer ones go first, so that a weekly holiday isn't cut down to "weekly",
  // nor "without notice" to "notice". Blanks put around each meaning keep words apart, and the
  // last step shrinks them to one.
  const text = latinDigits(sentence.normalize('NFC')).toLowerCase().replaceAll('’', "'")
  const counted = BANGLA_NUMBERS.reduce((words, [bangla, number]) => words.replaceAll(bangla, number), text)
  const english = BANGLA.reduce((words, [bangla, meant]) => words.replaceAll(bangla, ` ${meant} `), counted)
  return (
    english
      .replaceAll(/(\d):(?= [ap]m)/g, '$1')
      .replaceAll(/\bno one\b/g, 'nobody')
      .replaceAll(/\bfirst (?=(?:month|year)\b)/g, 'first 1 ')
      .replaceAll(NUMBER_WORDS, (written, _one, word: string) =>
        String((written.includes('hundred') ? 100 : 0) + (NUMBERS.get(word.replace(' ', '-')) ?? 0)),
      )
      .replaceAll(/(\d|weeks?) ?\([^)]{0,40}\)/g, '$1')
      // "16 weeks, plus 8 days" is one length; "1 week and 10 days casual leave" are two
      .replaceAll(
        /\b(\d{1,3}) weeks?,? *(?:plus|\+|(?:and|&|ও|এবং|)(?= *\d{1,3} days?(?! (?:of )?(?:\w+ )?(?:leave|holiday)))) *(\d{1,3}) days?\b/g,
        (_written, weeks: string, days: string) => `${Number(weeks) * 7 + Number(days)} days`,
      )
      .replaceAll(/\ba (?=(?:day|week|month|year)(?:'s)? (?:notice|probation))/g, '1 ')
      .replaceAll(/\b(?:not?|never) more than\b|\ba maximum of\b|\bat most\b|\bup to\b/g, 'max')
      .replaceAll(/\b(?:extra|additional) (?:hours|time)\b/g, 'overtime')
      .replaceAll(/\band (?:ends?|finish(?:es)?) (?:at|by)\b/g, 'to')
      .replaceAll(/\s+/g, ' ')
  )
}
