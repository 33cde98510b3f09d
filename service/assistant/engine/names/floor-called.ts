import { latinDigits } from '../../../../model/bangla-digits'
import { writtenSo } from '../reading/written-so'

/**
 * "ছয়তলার কাজ কতদূর এগোলো?", "6 tala r kaj kotodur?": the sixth floor, as work is called in English. What others read keeps the words
 * in which it was said.
 */
export const withFloorCalled = (text: string) =>
  text.replace(FLOOR, (all, floor: string, whose = '') => {
    const counted = Number(latinDigits(floor)) || FLOORS.findIndex(one => one.test(floor)) + 1
    return counted ? `${counted}${SUFFIXES[counted] ?? 'th'} floor${whose && ' er'}` : all
  })

const SUFFIXES: Record<number, string> = { 1: 'st', 2: 'nd', 3: 'rd' }
const FLOORS = [
  'ek|এক',
  'du?i|do|দুই?|দো',
  'tin|তিন',
  'ch?ar|চার',
  'pan?ch|পাঁচ|পাচ',
  'ch?h?o[iy]?|ছয়?',
  'sh?aa?t|সাত',
  'aa?t|আট',
  'no[iy]|নয়?',
  'do[sh]h?|দশ',
].map(form => writtenSo(`^(?:${form})$`))

const HOW_FAR =
  'koto?|kemon|kobe|kon|ki|obost\\w*|[ae]go\\w*|aga\\w*|egiy\\w*|late|কত|কেমন|কবে|কোন|কী|কি|অবস্থা|এগ|এগি|আগা|লেট'
const FLOOR = writtenSo(
  '^(?<floor>[\\d০-৯]{1,2}|[\\p{L}\\p{M}]{2,5}?) ?(?:tala|tola|তলা)(?<whose> ?(?:e?r|এর|র)(?= ))?',
  `(?= (?:(?:kaj|project|কাজ|প্রজেক্ট|প্রকল্প)\\S* )?(?:\\S+ ){0,2}?(?:${HOW_FAR})[^,;:।]{0,40}$)`,
)
