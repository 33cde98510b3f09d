import { latinDigits } from '../../../../model/bangla-digits'
import { ordinalWord } from '../../../../model/ordinals'
import { writtenSo } from '../reading/written-so'

/**
 * "ছয়তলার কাজ কতদূর এগোলো?", "6 tala r kaj kotodur?": the sixth floor, as work is called in English. What others read keeps the words
 * in which it was said.
 */
export const withFloorCalled = (text: string) =>
  text
    .replace(FLOOR, (all, floor: string, whose = '') => {
      const counted = Number(latinDigits(floor)) || FLOORS.findIndex(one => one.test(floor)) + 1
      const called = ordinalWord(counted)
      return called ? `${called} floor${whose && ' er'}` : all
    })
    // else “the 6th” is a day
    .replace(
      FLOOR_IN_FIGURES,
      (all, before: string, floor: string) =>
        `${before}${ordinalWord(Number(floor)) ?? all.slice(before.length)}`,
    )

const FLOOR_IN_FIGURES =
  /^((?:and |so )?(?:how|what|who|when|why|which|where|is|are|will|did)(?!\p{L})[^,;:]{0,60}? )(\d{1,2})(?:st|nd|rd|th)(?= floor(?!\p{L}))/iu
const FLOORS = [
  'ek|prothom|এক|প্রথম',
  'du?i|do|ditiyo|দুই?|দো|দ্বিতীয়',
  'tin|tritiyo|তিন|তৃতীয়',
  'ch?ar|chotu?rtho|চার|চতুর্থ',
  'pan?ch|ponchom|পাঁচ|পাচ|পঞ্চম',
  'ch?h?o[iy]?|sh?o[sh]+[td]h?o|ছয়?|ষষ্ঠ',
  'sh?aa?t|soptom|সাত|সপ্তম',
  'aa?t|o[sh]+tom|আট|অষ্টম',
  'no[iy]|nobom|নয়?|নবম',
  'do[sh]h?|doshom|দশ|দশম',
].map(form => writtenSo(`^(?:${form})$`))

const HOW_FAR =
  'koto?|kemon|kobe|kon|ki|obost\\w*|[ae]go\\w*|aga\\w*|egiy\\w*|late|khobor|keno|atk\\w*|কত|কেমন|কবে|কোন|কী|কি|অবস্থা|এগ|এগি|আগা|লেট|খবর|কেন|আটক'
const FLOOR = writtenSo(
  '^(?<floor>[\\d০-৯]{1,2}|[\\p{L}\\p{M}]{2,10}?) ?(?:tala|tola|তলা)(?<whose> ?(?:e?r|এর|র)(?= ))?',
  `(?= (?:(?:kaj|project|কাজ|প্রজেক্ট|প্রকল্প)\\S* )?(?:\\S+ ){0,3}?(?:${HOW_FAR})[^,;:।]{0,40}$)`,
)
