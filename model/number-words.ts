/** How numbers are said in English, in Bangla, and in Bangla with Latin letters. */

type Spelled = ReadonlyMap<string, number>

const spelled = (numbers: Record<string, string>): Spelled =>
  new Map(
    Object.entries(numbers).flatMap(([value, words]) =>
      words
        .normalize('NFKC')
        .split(',')
        .map(word => [word, Number(value)] as const),
    ),
  )

/** All of them, as a part of a pattern */
export const anyOf = (...lists: Spelled[]) => lists.flatMap(list => [...list.keys()]).join('|')

export const UNITS = spelled({
  1e7: 'crore,crores,koti,কোটি',
  1e6: 'million',
  1e5: 'lakh,lakhs,lac,lacs,lak,hundred thousand,লাখ,লক্ষ',
  1000: 'thousand,hajar,hazar,hajaar,hazaar,হাজার',
  100: 'hundred,sho,shoto,শ,শো,শত',
  0.01: 'poisha,paisa,পয়সা',
})

/** Only behind digits: "1.5L", "10k", "5so" */
export const SHORT_UNITS = spelled({ 1e7: 'cr', 1e5: 'l', 1000: 'k', 100: 'so' })

export const WHOLE = spelled({
  1: 'one,a ,ek,এক',
  2: 'two,dui,du,দুই,দু',
  3: 'three,tin,তিন',
  4: 'four,char,চার',
  5: 'five,pach,panch,পাঁচ,পাচ',
  6: 'six,choy,chhoy,ছয়',
  7: 'seven,sat,saat,সাত',
  8: 'eight,aat,আট',
  9: 'nine,noy,নয়',
  10: 'ten,dosh,দশ',
  11: 'eleven,egaro,এগারো,এগার',
  12: 'twelve,baro,বারো,বার',
  13: 'thirteen,tero,তেরো,তের',
  14: 'fourteen,choddo,চৌদ্দ',
  15: 'fifteen,ponero,পনেরো,পনের',
  16: 'sixteen,sholo,ষোলো,ষোল',
  17: 'seventeen,sotero,সতেরো,সতের',
  18: 'eighteen,atharo,আঠারো,আঠার',
  19: 'nineteen,unish,উনিশ',
  20: 'twenty,bish,বিশ',
  25: 'pochish,পঁচিশ,পচিশ',
  30: 'thirty,trish,tirish,ত্রিশ,তিরিশ',
  40: 'forty,chollish,challish,চল্লিশ',
  50: 'fifty,ponchash,panchash,পঞ্চাশ',
  60: 'sixty,shat,ষাট',
  70: 'seventy,shottor,sottor,সত্তর',
  80: 'eighty,ashi,আশি',
  90: 'ninety,nobboi,নব্বই',
})

const A_QUARTER_MORE = 'sowa,soya,soa,sawa,showa,shoya,shoa,shawa,সোয়া,সওয়া,শোয়া'
const A_QUARTER_LESS = 'poune,pouney,paune,pauney,pone,poney,পৌনে,পোনে'

export const IN_PARTS = spelled({
  0.5: 'half a,half,adha,আধা',
  0.75: A_QUARTER_LESS,
  1.25: A_QUARTER_MORE,
  1.5: 'der,derh,দেড়',
  2.5: 'arai,aarai,আড়াই',
})

/** "Sare tin" is three and a half. */
export const ADDED = spelled({
  0.5: 'sare,saare,shaare,sarhe,sharhe,saray,sharay,sarey,sharey,সাড়ে,সারে',
  0.25: A_QUARTER_MORE,
  '-0.25': A_QUARTER_LESS,
})

/** Whatever a number may be told in, but for digits */
export const NUMBER_WORDS = anyOf(UNITS, SHORT_UNITS, WHOLE, IN_PARTS, ADDED)
