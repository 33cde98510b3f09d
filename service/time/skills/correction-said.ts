import { TIME_OF_DAY } from '../../kernel/time-of-day'

const word = (such: string) => `(?<![\\p{L}\\p{M}])(?:${such})(?![\\p{L}\\p{M}])`
const said = (...forms: string[]) => new RegExp(forms.join('|').normalize('NFKC'), 'iu')

const TIME = `(?:${TIME_OF_DAY.source}|(?<=${word('until|till?|at|to|from')} )\\d{1,2}(?![\\p{L}\\p{N}:/%.]))`

/** What stands there now: "not 17:11", "5:11 na", "it says 9:15", "5:11 likha" */
const NOTED_BEFORE = `${word('not|and not|says?|shows?|instead of|from')} (?:at )?(?=\\d)`
const NOTED_BEHIND = `(?=,? ?${word('(?:e )?(?:na|noy|likha|lekha|dekha(?:y|cch?e|itese)?)|না|নয়|(?:লেখা|লিখা|দেখা)[\\p{L}\\p{M}]*')}| (?:theke|থেকে)(?![\\p{L}\\p{M}]))`
const NOTED = said(`(?:${NOTED_BEFORE})${TIME}`, `${TIME}${NOTED_BEHIND}`)

/** That wants a time changed, whichever words tell it */
const WANTS_IT = [
  said(
    `^(?:(?:please|pls|can you) )*(?:correct|fix|change|adjust|update|edit|set|make|put|add) `,
    `[,;.।] *(?:(?:so|and|please|pls) )*(?:correct|fix|change|adjust|update) (?:it|that|this|my)`,
    `${word('thik|shothik|sothik|ঠিক|সঠিক')} (?:k[ou]r|কর)`,
    `${word('kore|koira|করে')} (?:d(?:ao|aw|en|in|iyo|iyen)|দ(?:াও|েন|িন|িয়েন|িও))(?![\\p{L}\\p{M}])`,
    `${TIME} (?:hobe|হবে)(?![\\p{L}\\p{M}])`,
  ),
  NOTED,
]

const LEFT = said(
  word('left|stayed|(?:check|clock|punch)(?:ed)?[- ]?out|out ?time|worked (?:until|till?|to)|out'),
  word(
    'ber|(?:porjonto|prjnto|porzonto) (?:chh?il|sil|kaj)\\p{L}*|বের|পর্যন্ত (?:ছিল|কাজ)[\\p{L}\\p{M}]*|(?:চেক[- ]?)?আউট',
  ),
)
const CAME = said(
  word('came|arrived|reached|(?:check|clock|punch)(?:ed)?[- ]?in|in ?time'),
  word(
    '(?:ash?|esh?e?)(?:chh?(?:i|en?)|s(?:i|en?)|chh?il(?:am|o))|dh?uk\\p{L}*|(?:এসে|আস)(?:ছি|ছেন?|ছিল(?:াম|ো))|ঢুক[\\p{L}\\p{M}]*|(?:চেক[- ]?)?ইন',
  ),
)

const DAY = said(
  word(
    [
      'yesterday|last night|(?:goto ?)?ka?l(?:ke)?|gotokal(?:er|ke)?|(?:গত ?)?কাল(?:কে|কের)?|গতকালের',
      'today|this morning|aa?j(?:ke)?|ajker|আজ(?:কে|কের)?',
      '(?:on |last )*(?:satur|sun|mon|tues|wednes|thurs|fri)day|(?:sh?oni|robi|sh?om|mongol|budh|brih[a-z]*|sh?ukro)bar|(?:শনি|রবি|সোম|মঙ্গল|বুধ|বৃহস্পতি|শুক্র)বার',
      '(?:on )?(?:the )?\\d{1,2}(?:st|nd|rd|th)|\\d{1,2} ?(?:jan|feb|mar|apr|may|jun|jul|aug|sep|oct|nov|dec)[a-z]*',
    ].join('|'),
  ),
)

/** Told to somebody else, only asked, or what is still to come */
const SAYS_OTHER = said(
  `^(?:(?:please|pls|can you) )*(?:tell|ask|write|remind|let|message|inform|who|when|what|how|did|does|was|is|can|may|why)(?!\\p{L})`,
  word(
    'bol(?:o|en|un|iyen|ben|be)|janao|janan|jiggesh|mone kor\\p{L}*|tomorrow|agami(?:kal)?|বল(?:ো|েন|ুন)|জানাও|জানান|মনে করি\\S*|আগামী\\S*',
  ),
)

/**
 * "I left at 19:00 yesterday, not 17:11", "amar kal er checkout 7 ta kore dao": the day and the time that is right. A time alone is no
 * wish; one of two is that which nobody says to be wrong.
 */
export function correctionSaid(text: string) {
  if (text.length > LONGEST || SAYS_OTHER.test(text) || !WANTS_IT.some(wants => wants.test(text)))
    return undefined
  const [day] = DAY.exec(text) ?? []
  const isOut = LEFT.test(text)
  const isIn = CAME.test(text)
  const right = text.replace(new RegExp(NOTED, 'giu'), ' ')
  const [time, ...others] = right.match(new RegExp(TIME, 'giu')) ?? []
  // "Sumi came at 8:05 but the machine says 9:05, please correct it" is asked on which day
  if (!(day || ENDS_IN_WISH.test(text)) || !time || others.length || isOut === isIn) return undefined
  const [noted] = NOTED_WRONG.exec(text) ?? []
  return {
    ...(day ? { day } : noted && { noted }),
    which: isOut ? ('check out' as const) : ('check in' as const),
    [isOut ? 'left' : 'came']: time,
  }
}
const LONGEST = 300

/** "I came at 8:05, the machine says 9:05": of whichever day that is, it isn't one that lacks a time. */
export const NOTED_WRONG = said(
  word('says?|shows?|showed|showing|(?:likh?a|lekha|dekha|লিখা|লেখা|দেখা)[\\p{L}\\p{M}]*'),
)

const ENDS_IN_WISH = said(
  `[,;.।]* *(?:(?:so|and|please|pls|tai|তাই) )*(?:(?:correct|fix|change|adjust|update) (?:it|that|this)(?: please| pls)?|(?:thik|shothik|sothik|ঠিক|সঠিক) (?:k[ou]r|কর)[\\p{L}\\p{M}]*(?: (?:d|দ)[\\p{L}\\p{M}]+)?)[\\s.!।]*$`,
)
export const withoutWishBehind = (text: string) => text.replace(ENDS_IN_WISH, '')

/** Bangla says “I” by its verb: "asole 6 tay ber hoisi" */
const I_DID = '(?:ho(?:ye|i)?|ge|dh?uk|ash?|esh?e)(?:chh?|s)i|(?:হ(?:য়ে|ই)|গে|গিয়ে|ঢুক|ঢুকে|আস|এসে)ছি'
const ABOUT_ONESELF = said(`^(?:[^,]* )?(?:i|my|ami|amar|আমি|আমার|${I_DID})(?![\\p{L}\\p{M}'’])`)
export const isOwnCorrection = (text: string) => ABOUT_ONESELF.test(text)

/** Whose it is: "moriom's checkout", "add 2 hours to shahin", "hasina kal 7 ta porjonto chilo", "Moriom stayed until 6:30" */
const WHOSE = [
  said(
    "^(?:(?:please|pls|can you) )*(?:correct|fix|change|adjust|update|edit|set|make|put) (?<who>\\p{L}+(?: \\p{L}+)?)['’]s? ",
  ),
  said(
    "^(?:(?:please|pls|can you) )*add [^,]{1,25} to (?<who>\\p{L}+(?: (?!for |on |of )\\p{L}+)?)(?=['’ ])",
  ),
  said(
    `^(?<who>[\\p{L}\\p{M}]+)(?=(?: (?:apa|bhai|er|r|আপা|ভাই|এর))? (?:(?:only|actually) )?(?:stayed|left|came|arrived|worked|(?:check|clock|punch)ed|kal|gotokal|aj|ajke|কাল|গতকাল|আজ)(?![\\p{L}\\p{M}]))`,
  ),
]
export const whoseCorrection = (text: string) => WHOSE.map(form => form.exec(text)?.groups?.who).find(Boolean)
