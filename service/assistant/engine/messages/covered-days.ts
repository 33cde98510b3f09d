import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import {
  DAYS_POINTED_AT,
  daysSaidBefore,
  mayBeThose,
  onDays,
  timeOf,
  withDaysTold,
} from '../days/time-before'
import type { Use } from '../engine'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'

/**
 * "I need leave on Sunday", "tell Nadia she covers for me": she reads on which day. Where that isn't known, `covers` has the skill ask.
 */
export function withCoveredDays(thinking: Thinking, use: Use, all: Use[]): Use {
  const { call, turn, last } = thinking
  const { what } = use.values
  const takesDays = turn.skills.some(({ name, takes }) => name === use.skill && takes.covers)
  if (!takesDays || typeof what !== 'string' || daysIn(what, clockOf(call)).length) return use
  // "I'm away 6 to 8 Feb" (not understood), "tell Shirin she leads the line those days"
  const isSince = turn.messages.filter(({ who }) => who === 'person').length > 1
  if (isSince && POINTED_AT.test(what)) {
    const said = daysSaidBefore(call, turn.messages)
    const covers = said && mayBeThose(what, said) ? onDays(said.from, said.to) : 'unsaid'
    return { ...use, values: { ...use.values, covers } }
  }
  const { about, isOnlyThen } = IN_MY_PLACE.find(({ form }) => form.test(what)) ?? {}
  if (!about) return use
  const isAbout = (one?: Use) =>
    turn.skills.some(
      ({ name, title }) =>
        name === one?.skill && (about.test(title) || about.test(`look up your ${one.values.about}`)),
    ) && [undefined, 'me'].includes(one?.values.who as string)
  const [asked] = all.flatMap(one => (isAbout(one) ? (timeOf(call, turn.skills, one) ?? []) : []))
  const told = isAbout(last) ? withDaysTold(call, THOSE_DAYS, turn) : THOSE_DAYS
  if (isOnlyThen && !asked && told === THOSE_DAYS) return use
  const covers = asked ? onDays(asked.from, asked.to) : told === THOSE_DAYS ? 'unsaid' : told.trim()
  return { ...use, values: { ...use.values, covers } }
}

const POINTED_AT = writtenSo(`(?<=\\s)${DAYS_POINTED_AT}`)
const THOSE_DAYS = ' those days'
const END = '[^\\p{L}\\p{N}]*$'
/** What somebody else may do, and what a list or a wish that tells its days is called */
const IN_MY_PLACE = [
  {
    form: writtenSo(
      `(?<!\\p{L})(?:(?:covers?|covering|stands? in|fills? in|steps? in|takes? over) for me|(?:do|does|takes?|covers?|handles?) my (?:work|job|shift|duty|place|line))${END}`,
      '|(?<![\\p{L}\\p{M}])(?:amar|আমার) (?:bodole|jaygay|kaj|duty|বদলে|জায়গায়|কাজ|ডিউটি) ',
      `(?:(?:kaj|duty|কাজ|ডিউটি) )?(?:kor|dekh|ash|as|thak|sh?amla|কর|দেখ|আস|থাক|সামলা)[\\p{L}\\p{M}]+${END}`,
    ),
    about: /^(?:(?:ask for|look up your|move your) leave|look up when somebody was on leave)\b/i,
  },
  {
    form: writtenSo(
      `(?<!\\p{L})(?:do|does|takes?|covers?|holds?|handles?) my interviews?${END}`,
      `|(?<![\\p{L}\\p{M}])(?:amar|আমার) (?:interview|ইন্টারভিউ) ?(?:gul[ao]|গুল[াো])? (?:n|kor|ন|কর)[\\p{L}\\p{M}]+${END}`,
    ),
    about: /\binterviews?\b/i,
  },
  {
    // on any other day, nobody says when
    form: writtenSo(
      `^(?:(?:that|to|please|s?he|you|should|must|will|can) )*(?:looks? after|watch(?:es)?|runs?|manages?) (?:the|our) (?:line|floor|team|section|store|shop|office)${END}`,
      `|^(?:(?:ektu|একটু) )?(?:line|floor|team|section|store|লাইন|ফ্লোর|টিম|সেকশন|স্টোর) ?(?:ta|টা)? (?:dekh|sh?amla|দেখ|সামলা)[\\p{L}\\p{M}]+${END}`,
    ),
    about: /^(?:ask for|look up your|move your) leave\b/i,
    isOnlyThen: true,
  },
]
