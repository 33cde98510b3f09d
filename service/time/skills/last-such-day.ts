/*
 * Answers when somebody was last late or absent, and reads the questions that ask it. lastDayAsked
 * and onlySuch return words as typed; lastSuchDay takes a person with an id plus such a word and
 * searches their recent record. The patterns are in NFKC, and the functions don't normalise their
 * text, so callers have to pass it in that form.
 */
import { addDays, shortDay } from '../../../model/dates'
import { durationText } from '../../../model/durations'
import type { Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { cantSee } from './has-left'

/** "When was she last late?": no month that they would name tells it. */
export async function lastSuchDay(work: Work, who: { id: string; name: string }, what: string) {
  // Whatever holds no word for late counts as absent, “missing” included.
  const status = IS_LATE.test(what) ? 'late' : 'absent'
  const period = { from: addDays(work.today, -LOOKED_BACK), to: work.today }
  const record = await whereOpen(work.ask('time.person.record', who.id, period))
  // Without a period there is nothing to search, which must not be told as “wasn't late”.
  if (!record?.period) return cantSee(work, who, period)
  const isOwn = who.id === work.me.id
  const name = isOwn ? 'You' : work.person(who.id, who.name)
  // Gives the latest such day only while the days run from old to new.
  const day = record.period.days.findLast(one => one.status === status)
  const page = work.link('Attendance', 'time.attendance')
  if (!day)
    return `${name} ${isOwn ? 'weren’t' : 'wasn’t'} ${status} in the last ${LOOKED_BACK} days. Each day is in ${page}.`
  const came = day.lateMin ? `, by ${durationText(day.lateMin)}` : ''
  return `${name} ${isOwn ? 'were' : 'was'} last ${status} on **${shortDay(day.d, true)}**${came}. Each day is in ${page}.`
}

const LOOKED_BACK = 90

/** "When was Jahanara last late?", "Rokeya shesh kobe absent chilo": of whom, and which of both */
export function lastDayAsked(text: string) {
  const { who = '', what = '' } = LAST_SUCH_DAY.map(form => form.exec(text)).find(Boolean)?.groups ?? {}
  // Pronouns name nobody who could be looked up.
  if (!what || OF_NOBODY.test(who)) return undefined
  return { last: what, ...(!IS_ASKER.test(who) && { who }) }
}

/** "When did Mizanur leave yesterday?" asks for no leave, and without a day for nobody's last one */
export function leftWorkWhen(text: string) {
  const { who, when = '' } = LEFT_WORK.exec(text)?.groups ?? {}
  return who ? { ...(!IS_ASKER.test(who) && { who }), when } : undefined
}
/**
 * The lookahead refuses “he” or “they” as whole words but lets a name such as Helal through.
 */
const LEFT_WORK =
  /^(?:(?:and|at) )?(?:when|what time) did (?<who>(?!(?:s?he|they|we|everybody|everyone|people)(?!\p{L}))[\p{L}. ]{1,40}?) (?:leave|go)(?: (?:work|home|the (?:office|factory)))? (?:on )?(?<when>(?:to|yester)day|(?:last )?(?:sun|mon|tues|wednes|thurs|fri|satur)day)[^\p{L}\p{N}]*$/iu

const read = (form: string) => new RegExp(form.normalize('NFKC'), 'iu')

const SUCH =
  '(?<what>late|let|deri|absent|missing|onupost?h?it|লেট|দেরি|অনুপস্থিত|অ্যাবসেন্ট|এবসেন্ট)(?![\\p{L}\\p{M}])'
/**
 * The name is matched lazily, so “rokeya apa shesh kobe late” gives “rokeya” and leaves “apa” to
 * the optional title.
 */
const LAST_SUCH_DAY = [
  `^(?:and )?when (?:was|were|did) (?<who>[\\p{L}\\p{M} ]{1,40}?) last (?:come (?:in )?)?${SUCH}`,
  `^(?:(?:and|when was the) )*last time (?:that )?(?<who>[\\p{L}\\p{M} ]{1,40}?) (?:was|were|came(?: in)?) ${SUCH}`,
  `^(?<who>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)??)(?: (?:apa|apu|bh?ai|vai|আপা|আপু|ভাই))? (?:(?:last|sh?esh|শেষ|লাস্ট) (?:kobe|kokhon|কবে|কখন)|(?:kobe|কবে) (?:last|sh?esh|শেষ|লাস্ট)) ${SUCH}`,
].map(form => read(form))
/** "And absent?" right after it */
export const onlySuch = (text: string) => ONLY_SUCH.exec(text)?.groups?.what
const ONLY_SUCH = read(`^(?:(?:and|or|ar|r|আর) )?${SUCH}[^\\p{L}\\p{N}]*$`)
export const IS_LATE = read('late|let|deri|লেট|দেরি')
const IS_ASKER = read('^(?:i|ami|আমি)$')
const OF_NOBODY = read('^(?:s?he|they|we|it|anybody|anyone|who|ke|se|o|কে|সে|ও)$')
