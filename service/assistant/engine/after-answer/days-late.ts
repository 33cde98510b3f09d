/*
 * Answers “how many times late?” after somebody's attendance was told, by a use of hours_worked
 * that keeps the person and the days. The question must consist of known words alone, so one with
 * another name in it isn't taken. A day in the question goes before the time told last, and words
 * like “I” or “my” drop the person.
 */
import { timeOf } from '../days/time-before'
import type { Use } from '../engine'
import { toUse } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { justLookedUp } from './last-used'

/**
 * "Nadia's attendance last month", "how many times late?", "koydin absent chilo": the same days of the same person, where those words
 * alone ask for everybody, or for this month.
 */
export function daysLate(thinking: Thinking): Use | undefined {
  const { call, turn, last, request } = thinking
  const before = justLookedUp(thinking)
  const [day, ...others] = request.days
  // The day is cut out first, as HOW_OFTEN allows no words beyond its lists; the space keeps the
  // words on both sides apart.
  const asked = day ? `${request.text.slice(0, day.at)} ${request.text.slice(day.end)}` : request.text
  const worked = turn.skills.find(({ name }) => name === 'hours_worked')
  const wasTold = before?.skill === worked || before?.skill.name === 'attendance_mine'
  // "was I late?", "how often?"
  const [question] = turn.messages.filter(({ who }) => who === 'person').slice(-2)
  // “How often?” alone doesn't say of what, so the question before it must have had a word like
  // “late” or “absent”.
  const isOften = HOW_OFTEN.test(asked) || (COUNTS_ALONE.test(asked) && CAME.test(question?.text ?? ''))
  if (!before || !worked || !wasTold || others.length || !isOften) return undefined
  const { who, when } = before.values
  // If the last answer was for a single day, from equals to, and its time isn't carried over.
  const told = timeOf(call, turn.skills, last)
  // nobody is late several times on one day
  const then = day?.text ?? (told && told.from < told.to ? when : undefined)
  const whose = OWN.test(asked) ? undefined : who
  const values = Object.entries({ who: whose, when: then }).filter(([, value]) => value)
  return toUse(worked, Object.fromEntries(values))
}

/**
 * These lists are bare alternatives: without a group around them, as inFull gives, their bars
 * would split the whole pattern.
 */
const COUNTS =
  '(?:(?:for|on) )?how (?:many (?:days?|times?)|often)|(?:koto|koy|ko) ?(?:din|bar)|(?:কত|কয়) ?(?:দিন|বার)'
const HOW_THEY_CAME = 'late|absent|present|deri|(?:on)?uposthit|লেট|অ্যাবসেন্ট|এবসেন্ট|দেরি|দেরী|(?:অনু|উ)পস্থিত'
const OWN_WORDS = 'i|my|ami|amar|chh?ilam|kor(?:s|chh?|echh?|es)i|eshe?chh?i|আমি|আমার|ছিলাম|কর(?:ছ|স|েছ)ি|এসেছি'
const OTHER_WORDS = [
  'and|so|ar|was|were|am|did|have|has|been|come|came|in|total|ki|mot|chh?il[oe]n?|ho(?:y|ise|iche|yechh?e)|kor(?:s|chh?|echh?|es)en?|kore|a(?:s|sh|chh?)en?|e(?:s|sh)echh?en?',
  'আর|কি|মোট|ছিল(?:ো|েন)?|হ(?:য়|ইছে|ইসে|য়েছে)|কর(?:ছ|স|েছ)েন?|করে|এসেছেন?|আস(?:ছ|স)েন?',
].join('|')
const inFull = (words: string) => `(?<![\\p{L}\\p{M}])(?:${words})(?![\\p{L}\\p{M}])`
/**
 * The two lookaheads want a count and a word like “late” in either order; the rest lets nothing
 * but listed words through, as in “koydin absent chilo”.
 */
const HOW_OFTEN = writtenSo(
  `^(?=.*${inFull(COUNTS)})(?=.*${inFull(HOW_THEY_CAME)})(?:${inFull([COUNTS, HOW_THEY_CAME, OWN_WORDS, OTHER_WORDS].join('|'))}[^\\p{L}\\p{M}\\p{N}]*)+$`,
)
const COUNTS_ALONE = writtenSo(`^(?:(?:and|so|ar|আর) )?(?:${COUNTS})[^\\p{L}\\p{M}\\p{N}]*$`)
const CAME = writtenSo(inFull(HOW_THEY_CAME))
const OWN = writtenSo(inFull(OWN_WORDS))
