/*
 * Rewrites messages in which somebody reports days already missed and wants them put down as leave
 * into a plain request with its dates. Each message of the person in the turn goes through
 * leaveMissed, and others' messages are kept. The result is a new turn; the one passed in isn't
 * changed. A message is rewritten only if it names leave, an absence or illness, a wish and one
 * period that is over.
 */
import type { ReadCall } from '../../../kernel/call'
import { everyone } from '../../../people'
import { clockOf } from '../days/company-clock'
import { daysIn, oneAfterAnother } from '../days/read-days'
import { onDays } from '../days/time-before'
import type { Turn } from '../engine'
import { peopleNamed } from '../names/people-named'
import { comparable, wordsOf } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'

/**
 * "Kal jor chilo, ashte pari nai, sick leave diye den", "I was sick on Sunday, put it down as leave": what is wanted comes now, while the
 * days are over.
 */
export const withDaysMissed = (call: ReadCall, turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map(said =>
    said.who === 'person' ? { ...said, text: leaveMissed(call, said.text) } : said,
  ),
})

function leaveMissed(call: ReadCall, typed: string) {
  const text = comparable(typed).trim()
  const leave = LEAVE.exec(text)
  if (!leave || !MISSED.test(text) || !WISH.test(text) || OTHERWISE.test(text)) return typed
  // Days are read as past ones here, and the check below lets through only a period that ended
  // before today; one that reaches today is left as typed.
  const clock = clockOf(call, 'past')
  const [day, ...others] = oneAfterAnother(text, daysIn(text, clock))
  if (!day || others.length || day.to >= clock.today) return typed
  // The part of the sentence around the day, from the separator before it to the next one after
  // it. “Kal jor chilo, ashte pari nai, …” gives “kal jor chilo”, which later also supplies the
  // reason.
  const clause = (CLAUSE_BEFORE.exec(text.slice(0, day.at))?.[0] ?? '') + text.slice(day.at).split(BETWEEN)[0]
  // "I need leave on Sunday, my son was ill" plans ahead
  if (!MISSED.test(clause) && NEEDS.test(text)) return typed
  // A kind that was named wins over this. Otherwise illness makes it sick leave, but not where a
  // relative is mentioned.
  const isSick = ILL.test(text) && !OF_FAMILY.test(text)
  const on = `${leave.groups?.kind ?? (isSick ? 'sick' : '')} leave ${onDays(day.from, day.to)}`
  // Only when nothing marks it as the speaker's own does the first word that fits exactly one
  // person decide whose leave it is.
  const whose = OWN.test(text) ? undefined : wordsOf(text).flatMap(({ typed }) => onlyOne(call, typed))[0]
  if (whose) return `put ${whose} on ${on}`
  // Without the day and words such as “sorry” or “sir”, what stands before “couldn't come” is the
  // reason. It is kept only if it tells of illness: “kal jor chilo” leaves “jor chilo”. The
  // pattern is built anew because replaceAll throws on one without the g flag.
  const told = clause.replace(text.slice(day.at, day.end), ' ').replaceAll(new RegExp(BESIDE_WHY, 'giu'), ' ')
  const [why = ''] = told.split(NOT_COME)
  const reason = ILL.test(why) ? `, ${why.replaceAll(/\s+/g, ' ').trim()}` : ''
  return `I need ${on}${reason}`
}

/**
 * Gives the full name, or an empty list that flatMap drops, so a word that fits two people names
 * nobody.
 */
function onlyOne(call: ReadCall, typed: string) {
  const { people, isOther } = peopleNamed(call, typed)
  const [one, ...others] = people
  return one && !others.length && !isOther ? everyone(call).nameOf(one.id) : []
}

const LEAVE = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?<kind>sick|medical|casual|earned|annual|unpaid) )?(?:leave|chh?uti|ছুটি|লিভ)',
)
const ILL = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:sick|ill|unwell|fever|flu|(?:head|tooth|stomach|back|belly) ?ache|jw?or|[ao]sh?ustho|(?:pet|sh?orir) kharap|\\S+ b[ae]y?tha|অসুস্থ|জ্বর|(?:পেট|শরীর) খারাপ|\\S+ ব্যথা)',
)
const NOT_COME = writtenSo(
  "\\s*(?:(?:and|so|ar|tai|তাই|আর) )?(?<![\\p{L}\\p{M}])(?:(?:i )?(?:could|did)(?:n['’]?t| not) (?:come|make it|attend|work)",
  '|(?:(?:office|kaj|অফিস|কাজ) ?(?:e|ে) )?(?:(?:a(?:sh|s)te|jete) par|a(?:sh|s))[ei] ?n(?:i|ai)|(?:(?:অফিস|কাজ)ে )?(?:(?:আসতে|যেতে) পার|আস)[িে] ?(?:নি|নাই))',
)
/** Whoever stayed with them isn't ill themselves. */
const OF_FAMILY = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:sons?|daughter|child|kids?|baby|wife|husband|mother|father|mom|mum|dad|parents|chh?ele|me[yi]e|bac?cha|bou|ma|amma|abba|baba|ছেলে|মেয়ে|বাচ্চা|বউ|মা|আম্মা|আব্বা|বাবা)(?:r|ta|র|টা)?(?![\\p{L}\\p{M}])',
)
const BESIDE_WHY = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:sorry|out(?= (?:sick|ill))|(?:and|so) .*|(?:sir|apa|bh?ai|স্যার|আপা|ভাই) )(?![\\p{L}\\p{M}])',
)
const WAS = '(?<![\\p{L}\\p{M}])(?:was|had|got|felt|(?:chh?|s)il(?:o|am|en)|ছিল(?:াম|েন|ো)?)(?![\\p{L}\\p{M}])'
/**
 * Illness and the past word must share a clause, in either order: “jor chilo” or “was sick”. Flags
 * aren't part of source, so they are given again.
 */
const MISSED = new RegExp(
  `${NOT_COME.source}|(?:${ILL.source})[^,;.।]*${WAS}|${WAS}[^,;.।]*(?:${ILL.source})`,
  'iu',
)
const WISH = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:please|pls|plz|put|enter|add|give|apply|mark|log|record|note|book|count|take|need|want',
  '|d(?:en|ao|in|io|iyen)|kor(?:o|en|un)|ni(?:b|t)o|nite|lagbe|chai|dorkar|দেন|দাও|দিন|দিও|কর(?:ো|েন|ুন)|নি?ব|নেব|নিতে|নাও|নেন|লাগবে|চাই|দরকার)(?![\\p{L}\\p{M}])',
)
const NEEDS = writtenSo('(?<![\\p{L}\\p{M}])(?:need|want|lagbe|chai|dorkar|লাগবে|চাই|দরকার)(?![\\p{L}\\p{M}])')
/** Asked about, told to somebody, or still to come */
const OTHERWISE = writtenSo(
  "\\?|(?<![\\p{L}\\p{M}])(?:tell|inform|will|won['’]?t|can['’]?t|cannot|(?:bol|janao|par[bv]o|thakbo|বল|জানাও|পারব|থাকব)[\\p{L}\\p{M}]*)(?![\\p{L}\\p{M}])",
)
/**
 * Bangla verbs carry the speaker in their ending, so “chilam” or “pari nai” means oneself even
 * without “ami”.
 */
const OWN = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:i|my|ami|amar|আমি|আমার)(?![\\p{L}\\p{M}])|(?:chh?|s)ilam|par[iy]? ?n(?:i|ai)|ছিলাম|পারি ?(?:নি|নাই)',
)
const BETWEEN = /[,;.।!]/u
const CLAUSE_BEFORE = /[^,;.।!]*$/u
