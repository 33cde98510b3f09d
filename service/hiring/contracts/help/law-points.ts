import type { LawTopic } from '../../../../model/hiring/contract-help'
import { sumOf } from '../../../../model/numbers'

/** What the Labour Act gives somebody at least, and how words read that may stay below it. */
export interface LawPoint {
  id: LawTopic
  title: string
  explain: string
  cite: string
  /** figures tell; the others need somebody to read them */
  severity: 'high' | 'review'
  /** of a sentence as `inPlainWords` has it */
  isBelow(text: string): boolean
}

const DAYS: Record<string, number> = { day: 1, week: 7, month: 30, year: 365 }
const LENGTH = String.raw`(?<![\d.,])(\d{1,3})[- ](?:(?:calendar|working|full|paid|clear) )*(day|week|month|year)(?:'s|s'|s)?(?![\w'])`
/** What stands between a right and its figure: "casual leave | is limited to a total of | 5 days". */
const LINK =
  '(?:[ :,–-]+(?:is|are|lasts?|runs?|will|shall|can|be|of|for|only|just|a|the|in|total|annual|entitlement|allowance|max|limited|to|per|yearly|period|given|granted|allowed|with|full|pay)\\b)*[ :,–-]+'

/** In days: the lengths of time that patterns find, where L stands for one. */
const lengths = (text: string, ...patterns: string[]) =>
  patterns.flatMap(pattern =>
    [...text.matchAll(new RegExp(pattern.replace('L', LENGTH), 'g'))].map(
      ([, count, unit = 'day']) => Number(count) * (DAYS[unit] ?? 1),
    ),
  )

/** The numbers that patterns find, where N stands for one. */
const figures = (text: string, ...patterns: string[]) =>
  patterns.flatMap(pattern =>
    [...text.matchAll(new RegExp(pattern.replace('N', String.raw`(?<![\d.,])(\d{1,3})`), 'g'))].map(
      ([, count]) => Number(count),
    ),
  )

/** Also where it stands there several times, such as a part of it beside the whole. */
const isUnder = (least: number, found: number[]) => found.length > 0 && Math.max(...found) < least
const isOver = (most: number, found: number[]) => found.some(one => one > most)

const AT_ONCE = 'at a time|at once|in a row'

/** Less of a leave than the law gives, none at all, or without its pay. */
function isShortLeave(text: string, leave: string, least: number) {
  const given = lengths(
    text,
    // how long it may be at once, or what it takes, is no limit of a year
    String.raw`(?<!\b(?:after|than|over) )\bL (?:of )?(?:paid )?(?:${leave})\b(?! (?:${AT_ONCE}))`,
    `(?:${leave})${LINK}L(?! (?:${AT_ONCE}|or more|before|after|in advance))`,
  )
  // "8 casual leaves", but for the number of a heading
  const counted = figures(text, String.raw`(?<=\S )N (?:paid )?(?:${leave})(?<=s)\b`)
  const none = String.raw`\b(?:no|unpaid|without(?: any)?|not (?:get|have|give|given|grant|offer|entitled to)(?: any)?) (?:paid )?(?:${leave})\b(?! (?:is|are|can be|may be)? ?(?:carried|cashed|encashed|lost|cut))`
  const refused = String.raw`(?:${leave})\b[^.,]{0,12}\bnot (?:paid|given|allowed|applicable)\b(?! (?:out|without|unless|if|for|before|in|to|during)\b)`
  // what goes beyond a leave may well be without pay
  const unpaid = String.raw`(?<!\b(?:after|beyond|over|than)\b[^.,]{0,20})(?:${leave})${LINK}(?:${LENGTH}${LINK})?(?:unpaid(?! (?:leave|days?))|without (?:any )?(?:pay|salary|wages))\b(?! (?:if|unless|for)\b)`
  return isUnder(least, [...given, ...counted]) || new RegExp([none, refused, unpaid].join('|')).test(text)
}

const TIME = String.raw`(\d{1,2})(?:[:.](\d\d))?(?: ?([ap])\.?m\b\.?| (?:in the|at) (morning|afternoon|evening|night))?`
const SPAN = new RegExp(
  String.raw`(?<![\d.,:])${TIME} ?(?:to|till|until|-|–) ?${TIME}(?![\d:]| ?(?:%|days?|weeks?|months?|years?|hours?|minutes?|people)\b)`,
)

/** Hours between two times of a day: of "8 am to 8.30 pm", 12.5; of "9 to 6", 9. */
function clockHours(text: string) {
  const found = SPAN.exec(text)
  if (!found) return 0
  const [, hour1, minutes1 = '0', half1, part1, hour2, minutes2 = '0', half2, part2] = found
  const isPm = (half?: string, part?: string) => half === 'p' || (part !== undefined && part !== 'morning')
  const at = (hour: string | undefined, minutes: string, half?: string, part?: string) =>
    (half || part ? (Number(hour) % 12) + (isPm(half, part) ? 12 : 0) : Number(hour)) + Number(minutes) / 60
  const from = at(hour1, minutes1, half1, part1)
  const to = at(hour2, minutes2, half2, part2)
  const isPlain = !(half2 || part2) && from <= 12 && to <= 12
  // "9 to 6" ends in the evening
  return isPlain ? (to - from + 12) % 12 || 12 : (to - from + 24) % 24
}

const EVERY = '(?:a|per|each|every|in a)'
const isOfOthers = (text: string) => /\b(nobody|never)\b|\b(needn't|not have to)\b/.test(text)

/** What a day and a week may have at most, breaks and overtime aside. */
function isTooLong(text: string) {
  const withMore = /overtime/.test(text)
  const withBreak = /\b(break|lunch|meal|rest|interval)/.test(text)
  const ofWeek = figures(
    text,
    String.raw`\bN[- ]hours? ${EVERY} week`,
    String.raw`\bN[- ]hours? (?:weekly|(?:working )?week\b)`,
    String.raw`\b(?:weekly|${EVERY} week|week (?:has|is|of))\b[^.\d]{0,25} N hours`,
    String.raw`\bweekly (?:working )?hours[^.\d]{0,10} N(?![\d:]|\.\d| ?(?:to|-|[ap]m)\b)`,
  )
  const ofDay = figures(
    text,
    String.raw`\bN[- ]hours? ${EVERY} (?:day|shift)`,
    String.raw`\bN[- ]hours? (?:daily|shifts?|duty|duties|(?:working )?days?\b)`,
    String.raw`\b(?:daily|${EVERY} day|shifts? of)(?: [a-z]+){0,3} (?<!\b(?:within|after|before) )N hours`,
  ).filter(hours => hours < 24) // a factory may run all day, with several shifts
  return (
    isOver(withMore ? 60 : 48, ofWeek) ||
    isOver(withMore || withBreak ? 10 : 8, ofDay) ||
    // breaks stand between them, and a shop may be open for longer than anybody works
    (!/\b(open|closed)\b/.test(text) && clockHours(text) > 10)
  )
}

const hasNoDayOff = (text: string) =>
  /\b(no|without a|without any|not (get|have) (a|any)) (weekly |paid )*(holidays?|days? off|off days?|weekends?|rest days?|day of rest)\b(?! (is|are|will be|work|pay))/.test(
    text,
  ) ||
  /\bweekly (holiday|day off)[^.,]{0,8}\bnot (given|allowed)/.test(text) ||
  /\bwork(s|ing)?\b[^.]{0,60}\b(7 days (a|per|each|every|of the) week|every day of the week)|\bweekly 7 days work/.test(
    text,
  )

const isPaidTwice = (text: string) => /\b(twice|double|2 ?(times|x)|200 ?%)/.test(text)

/** Overtime at the usual rate, or at less than twice of it. */
const isCheapOvertime = (text: string) =>
  !isPaidTwice(text) &&
  /\b(at|for overtime,? you get) (\w+ )?(normal|ordinary|usual|regular|same|standard|basic|flat)\b[^.]{0,25}\b(rate|wage|pay)|\bsingle (rate|time|pay|wage)|\b(1|time) and a half\b|\b1\.\d+ ?(times|x\b)|\b1\d\d ?(%|per ?cent)/.test(
    text,
  )

const isFreeOvertime = (text: string) =>
  /\bno (\w+ )?(pay|payment|money|wages?|allowance|compensation)\b[^.]{0,25}\bovertime|\bnot (be )?(entitled|eligible|paid|pay|get|receive)\b[^.]{0,30}\bovertime|\bovertime\b[^.]{0,40}\b(included in|not (be )?(paid|given)|unpaid|without pay)\b|\b(salary|pay|wages?) (already )?(includes?|covers?)\b[^.]{0,30}\bovertime|\bno overtime (pay|allowance|is paid|will be paid)/.test(
    text,
  )

const isLongProbation = (text: string) => {
  const found = lengths(
    text,
    String.raw`(?<!\b(?:after|once|since) (?:your |the )?)probation[^.\d]{0,40}\bL`,
    String.raw`\bL (?:of |are |is |as )*(?:a |on |your )*probation`,
  )
  const more = /\bexten/.test(text)
    ? lengths(text, String.raw`\b(?:another|further|by) (?:another |further )?L`)
    : []
  return isOver(183, [...found, Math.max(0, ...found) + Math.max(0, ...more)])
}

/** Whoever leaves may go sooner than a company may send them. */
const isByWorker = (text: string) =>
  /\b(you|employees?|workers?) (may|can|could) (resign|leave|quit|go|end)\b/.test(text) &&
  !/\b(company|employer|management|we|either|both)\b/.test(text)

const SENDS_AWAY =
  /\b(terminat|dismiss|discharg|sack(ed)?\b|fired\b|fire (you|an|any|employees|workers|staff)\b|remov\w* (you|an|any|employees|workers|staff)\b|(end|cancel) (this|the|your|any) (contract|agreement|employment|job|service)|(contract|agreement|employment|job|service) (can|may|will) (be )?end)/

const ENDS =
  /\b(terminat|dismiss|discharg|releas|sack|fire|remov|end(s|ed|ing)?\b|either (side|party)|notice period|period of notice|employment|resign)/

const isShortNotice = (text: string) =>
  ENDS.test(text) &&
  !/probation/.test(text) &&
  !isByWorker(text) &&
  isUnder(
    120,
    lengths(text, String.raw`\bL (?:of )?(?:prior |written |advance )*notice`, `notice(?: period)?${LINK}L`),
  )

const isSudden = (text: string) =>
  SENDS_AWAY.test(text) &&
  !isOfOthers(text) &&
  !isByWorker(text) &&
  !/probation|\babsent|\bnot be (terminated|dismissed|discharged)|\b(after|following) (an |the |a )*(inquiry|hearing)|\bconvicted/.test(
    text,
  ) &&
  /\bwithout (any |a |prior |giving |written |further )*(notice|reason|cause|inquiry|hearing|explanation|warning)|\b(with immediate effect|immediately|instantly|on the spot|at once)\b/.test(
    text,
  )

/** "the 20th of the next month", "20 days after the month ends"; not the day to which a month's work is counted. */
const NEXT_MONTH = new RegExp(
  [
    String.raw`(?<!\b(?:to|from|until|till) (?:the )?)\b(\d{1,2})(?:`,
    '(?:st|nd|rd|th)?(?: day)? of (?:the )?(?:(?:next|following|subsequent|succeeding) month|month after)|',
    ' (?:working |calendar )?days (?:after|of|from|following) (?:the )?(?:end of )?(?:the |each |every |next |following )*(?:month|(?:wage|pay) period))',
  ].join(''),
  'g',
)
const ANY_DAY = /(?<!\b(?:to|from|until|till) (?:the )?)\b(\d{1,2})(?:st|nd|rd|th)\b/g
const LAST_MONTH = '(?:the )?(?:month before|(?:previous|preceding|last|past) month)'
const OF_LAST_MONTH = new RegExp(
  String.raw`\b(?:salary|wages?|pay) (?:for|of) ${LAST_MONTH}|\bmonth,? for ${LAST_MONTH}|\b${LAST_MONTH}'s (?:salary|wages?|pay)\b`,
)
/** What a day may be said of: the wages, or something else that is paid. */
const PAID =
  /\b(?:(salary|salaries|wages?|pay|payday)|advances?|bonus\w*|bills?|dues|allowances?|commissions?|overtime|expenses?|reimbursements?|loans?|rent|tax\w*|gratuity|settlement|encashment|attendance)\b/g
const IS_PAID_ON =
  /^[ :,]*(?:(?:is|on|by|within|before|the)\b ?)*$|\b(?:paid|payable|payment|given|comes?|sent|transferred|credited|deposited|disbursed|made|released|provided|date)\b(?:(?!\b(?:and|but|if|when|unless|you|we)\b)[^;])*$/

/** "60 days before the birth and 60 days after it" are one leave. */
const isAroundBirth = (text: string) =>
  /\bbefore\b|আগে/.test(text) && /\bafter\b|পরে/.test(text) && lengths(text, 'L').length === 2

/** Letters in which a day's subject stands; a sentence may be as long as a book. */
const NEAR = 200

/** "between the 15th and 20th", "15 to 20 days": the last day says how late it may be. */
const SPAN_OF_DAYS =
  /\b(?:between (?:the )?(\d{1,2})(?:st|nd|rd|th)? and|(?:from (?:the )?)?(\d{1,2})(?:st|nd|rd|th)? ?(?:to|-|–)) ?(?:the )?(?=(\d{1,2})(?!\d))/g
/** Longer ones are the days that are paid for. */
const LONGEST_SPAN = 10

const toLastDay = (text: string) =>
  text.replaceAll(SPAN_OF_DAYS, (written, one, other, last) => {
    const length = Number(last) - Number(one ?? other)
    return length > 0 && length <= LONGEST_SPAN ? 'by the ' : written
  })

/** By when wages are paid. */
function isLatePay(sentence: string) {
  const text = toLastDay(sentence)
  const isOfLastMonth = OF_LAST_MONTH.test(text) && !/\b(?:leave|leaves|resign\w*|terminat\w*)\b/.test(text)
  const days = [...text.matchAll(NEXT_MONTH), ...(isOfLastMonth ? text.matchAll(ANY_DAY) : [])]
  return (
    days.some(({ 0: found, 1: day, index }) => {
      const before = text.slice(Math.max(0, index - NEAR), index)
      const about = [...before.matchAll(PAID)].at(-1)
      const isOfWages = about
        ? about[1] && IS_PAID_ON.test(before.slice(about.index + about[0].length))
        : /^ (?:your |the )?(?:salary|wages?)\b/.test(text.slice(index + found.length))
      return Number(day) > 12 && isOfWages
    }) || /\b(salary|wages?)\b[^.]{0,15}\b(paid|given)\b[^.]{0,15}\bevery (2|3) months/.test(text)
  )
}

export const LAW_POINTS: LawPoint[] = [
  {
    id: 'probation',
    title: 'Probation longer than the law allows',
    explain:
      'A worker is on probation for three months, or six in clerical work. For skilled work that could not be judged in that time, three more months are possible.',
    cite: 'Labour Act 2006, s. 4',
    severity: 'high',
    isBelow: isLongProbation,
  },
  {
    id: 'hours',
    title: 'More hours than a working week has',
    explain:
      'An adult works up to 8 hours a day and 48 hours a week, with at least one day off. What goes beyond that is overtime, up to 10 hours a day and 60 a week.',
    cite: 'Labour Act 2006, ss. 100, 102, 103 and 108',
    severity: 'high',
    isBelow: text => hasNoDayOff(text) || (!isOfOthers(text) && isTooLong(text)),
  },
  {
    id: 'overtime',
    title: 'Overtime without its full pay',
    explain:
      'Whoever has a right to overtime under the Act gets twice their ordinary rate of basic wage and dearness allowance for it.',
    cite: 'Labour Act 2006, s. 108',
    severity: 'review',
    isBelow: text => /\bovertime\b/.test(text) && (isCheapOvertime(text) || isFreeOvertime(text)),
  },
  {
    id: 'casual',
    title: 'Less casual leave than the law gives',
    explain: 'Everybody has at least 10 days of casual leave with full wages in a calendar year.',
    cite: 'Labour Act 2006, s. 115',
    severity: 'high',
    isBelow: text => isShortLeave(text, 'casual leaves?|casual days', 10),
  },
  {
    id: 'sick',
    title: 'Less sick leave than the law gives',
    explain: 'Everybody has at least 14 days of sick leave with full wages in a calendar year.',
    cite: 'Labour Act 2006, s. 116',
    severity: 'high',
    isBelow: text =>
      isShortLeave(text, 'sick leaves?|sick days|medical leaves?|sickness leave', 14) ||
      /\b(?:no|half) (pay|salary|wages?)\b[^.]{0,40}\b(sick|ill)\b/.test(text),
  },
  {
    id: 'festival',
    title: 'Fewer festival holidays than the law gives',
    explain: 'Everybody has at least 13 days of festival holidays with wages in a calendar year.',
    cite: 'Labour Act 2006, s. 118',
    severity: 'high',
    isBelow: text => isShortLeave(text, 'festival (?:leaves?|holidays?)|leave for festivals', 13),
  },
  {
    id: 'maternity',
    title: 'Less maternity leave than the law gives',
    explain: 'Maternity leave with its benefit is at least 60 days before the birth and 60 days after it.',
    cite: 'Labour Act 2006, s. 46',
    severity: 'high',
    isBelow: text =>
      /\bmaternity (?:leave|benefit)/.test(text) && isAroundBirth(text)
        ? sumOf(lengths(text, 'L')) < 120
        : !/\b(?:male|men)\b/.test(text) && isShortLeave(text, 'maternity (?:leave|benefit)', 120),
  },
  {
    id: 'payday',
    title: 'Wages that come too late',
    explain: 'Wages are paid before the seventh working day after the month has ended is over.',
    cite: 'Labour Act 2006, s. 123',
    severity: 'high',
    isBelow: isLatePay,
  },
  {
    id: 'notice',
    title: 'Notice that may be too short',
    explain:
      'A company that ends the job of a permanent worker gives 120 days of written notice where they are paid by the month, and 60 days otherwise, or wages in place of it.',
    cite: 'Labour Act 2006, s. 26',
    severity: 'review',
    isBelow: isShortNotice,
  },
  {
    id: 'dismissal',
    title: 'Dismissal without notice or hearing',
    explain:
      'A dismissal for misconduct takes a written charge, time to answer it and an inquiry. Any other ending by the company takes notice, or wages in its place.',
    cite: 'Labour Act 2006, ss. 23, 24 and 26',
    severity: 'review',
    isBelow: isSudden,
  },
]
