import { MONTH_ABBR } from '../../../../model/dates'
import { ALL_OF_IT, type Skill } from '../../../kernel/skill'
import { DEPARTMENTS_CALLED } from '../../../people'
import { isCorrection, OOPS } from '../cards/what-is-right'
import { changes } from '../changes'
import { isOneBefore } from '../days/one-before'
import { timeOf } from '../days/time-before'
import { timesCompared } from '../days/times-compared'
import type { Said, Turn, Use } from '../engine'
import { likelySkillsFor } from '../learned'
import { groupAsked, groupNamed, isOwnTeam } from '../names/groups-named'
import { choiceIn, stemsIn, stemsOf } from '../reading/choices'
import { ALMOST_NOTHING, asFor } from '../reading/match-skill'
import type { Request } from '../reading/read-request'
import { asks, comparable, saysLittle, wordsOf } from '../reading/read-words'
import { slotsOf, timesOf, toUse } from '../reading/slots-of'
import { inSpan, isAmong } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { isJustBefore, isOpen, lastUses, unansweredWith, usesIn } from './how-it-stands'
import { justLookedUp, lastSkill, lookedUp } from './last-used'
import { peopleListed } from './people-listed'
import { lastTold } from './points-told'

/** "And next week?", "what about Karim": the last again, with what is new. */
export function followUp(thinking: Thinking): Use[] {
  const { call, turn, request } = thinking
  const isShown = ({ skill: name }: Use) =>
    turn.skills.some(skill => skill.name === name && !changes(call, skill))
  if (GIVES_ON.test(request.text) && lastUses(turn.messages).some(isShown)) return []
  const several = forSeveralMore(thinking)
  if (several.length) return several
  const together = onAllOfLast(thinking)
  if (together.length) return together
  const uses = onLast(thinking)
  if (uses.length) return uses
  const other = onOneOfLast(thinking)
  return other.length ? other : doneToAnother(thinking)
}

/** "Ar Faisal Chowdhury ke Tasnim ke dao" is a wish of its own, and no other name to look up. */
const GIVES_ON = writtenSo(
  '[\\p{L}\\p{M}] ?(?:ke|কে) [^,;?]{2,40} ?(?:ke|কে) (?:(?:diye|দিয়ে) )?(?:d(?:ao|en|in)|দ(?:াও|েন|িন))[^\\p{L}\\p{M}]*$',
)

/** "Move the collar to Sunday", "the costing too": the same is done with that. */
function doneToAnother({ call, turn, last, request }: Thinking): Use[] {
  const { other = '', thing = other, kaj = thing } = THING_TOO.exec(request.text)?.groups ?? {}
  const skill = turn.skills.find(({ name }) => name === last?.skill)
  if (!last || !skill || !kaj || !changes(call, skill) || !isJustBefore(turn, last)) return []
  const [slot, ...others] = slotsOf(skill).filter(
    ([name, { kind, names }]) => kind === 'text' && names && last.values[name],
  )
  if (!slot || others.length || request.people.length || request.days.length) return []
  const { record: _, corrects: __, ...values } = last.values
  return [toUse(skill, { ...values, [slot[0]]: kaj })]
}
const THING_TOO = writtenSo(
  '^(?:(?:and|also|plus|then) )*(?:the )?(?<other>[^,;.?]{2,40}?)(?: one)? (?:too|as well|also)[\\s.!]*$',
  '|^(?:and|also|plus) (?:also )?the (?<thing>[^,;.?]{2,40}?)(?: one)?[\\s.!]*$',
  '|^(?:(?:ar|আর) )?(?<kaj>[^,;.?]{2,40}?) ?(?:ta|টা) ?(?:o|ও)[\\s.!।]*$',
)

/** "What did salaries and rent cost in October?", "and in August?", "how many are in, and who is off?", "and in sewing only?": both of them */
export function onAllOfLast(thinking: Thinking): Use[] {
  const { call, turn, request } = thinking
  const before = usesTogether(turn.messages)
  const named = [...request.days, ...request.groups]
  const isOnlyOther =
    named.length > 0 &&
    request.words.every(word => isAmong(named, word) || saysLittle(word) || ONLY_THERE.test(` ${word.typed}`))
  const isLookedUp = ({ skill: name }: Use) =>
    turn.skills.some(skill => skill.name === name && !changes(call, skill))
  if (before.length < 2 || !isOnlyOther || !before.every(isLookedUp)) return []
  const there = thinking.asIf(request.text.replace(ONLY_THERE, ''))
  const each = before.map(last => onLast({ ...there, last }))
  return each.every(uses => uses.length === 1) ? each.flat() : []
}

/** Of several questions in one message, each may have been answered by itself. */
function usesTogether(messages: Said[]) {
  const all = usesIn(messages)
  const parts = all.slice(all.findLastIndex(({ apart }) => !apart || !GOES_ON.test(apart.said)))
  return parts.length > 1 ? parts : lastUses(messages)
}

const ONLY_THERE = writtenSo(' (?:only|just|sh?udhu|শুধু)(?=[^\\p{L}\\p{M}]*$)')

/** "And Hasina and Moriom": one for each, along with what is still to be answered. */
function forSeveralMore({ turn, last, request, asIf }: Thinking): Use[] {
  const { people } = request
  if (!last || people.length < 2 || !isOneMore(request)) return []
  const each = people.map(({ text }) => onLast(asIf(`and ${text}`)).at(-1))
  const uses = each.filter(use => use !== undefined)
  return uses.length === people.length ? [...unansweredWith(last, turn.messages), ...uses] : []
}

/** "How much does Jamuna owe us, and who is late today?", "and Nakshi Bazar?" goes on with the first of both. */
function onOneOfLast({ call, turn, request }: Thinking): Use[] {
  for (const use of lastUses(turn.messages).slice(0, -1).toReversed()) {
    const skill = turn.skills.find(({ name }) => name === use.skill)
    const uses = skill && !changes(call, skill) ? aboutAnother(skill, use, request) : []
    if (uses.length) return uses
  }
  return []
}

function onLast(thinking: Thinking): Use[] {
  const { call, turn, last, index } = thinking
  const skill = lastSkill(thinking)
  if (!last || !skill || goesOnWhole(skill) || (changes(call, skill) && !isOneMore(thinking.request)))
    return []
  // the last answer says nothing of another time that it is held against
  if (timesCompared(thinking.request)) return []
  // "what about" and "only" ask for nothing
  const text = thinking.request.text.replace(GOES_ON, 'and').replace(ONLY, '')
  const request = thinking.readOn(text, skill)
  const anew = asFor(call, index, request, skill)
  if (!anew) return []
  const whose = slotsOf(skill).find(([, { kind }]) => kind === 'person')?.[0]
  if (whose && request.words.at(-1)?.typed === 'me') anew.values[whose] ??= 'me'
  const isNew = Object.keys(anew.values).length > 0
  const isAboutIt = request.words.some(
    word =>
      !saysLittle(word) &&
      !asks(word) &&
      !isAmong(request.days, word) &&
      index.wordsOf.get(skill)?.has(word.stem),
  )
  const other = isAboutIt ? likelierThan(thinking, skill) : undefined
  if (other) return [toUse(other, asFor(call, index, request, other)?.values ?? {})]
  // "Goto mashe koto chilo?"
  const saysNoMore = request.words.every(word => inSpan(request, word) || saysLittle(word) || asks(word))
  const goesOn = GOES_ON.test(request.text) || request.words.length < FEW || saysNoMore
  const fits =
    (isNew && anew.misses < ALMOST_NOTHING) || (isAboutIt && !changes(call, skill) && anew.misses < ONE_WORD)
  // "and Monday" is one more, and one day, also after "no, 2 days"
  const isNext = skill.takes.corrects && { corrects: undefined, count: undefined }
  // "and Sunday?" (open), "and when is Eid?" isn't asked of that Sunday
  const before = asksForDay(thinking, skill) ? withoutTime(skill, last.values) : last.values
  const next = toUse(skill, {
    ...withoutOtherTime(skill, before, anew.values),
    ...isNext,
    ...anew.values,
  })
  // "Decline Sumi's leave", "Why?", "Shirin's as well": the first is still wanted
  if (goesOn && fits)
    return changes(call, skill) || isNext ? [...unansweredWith(last, turn.messages), next] : [next]
  return changes(call, skill) ? [] : aboutAnother(skill, last, request)
}

const asksForDay = (thinking: Thinking, skill: Skill) =>
  WHICH_DAY.test(thinking.request.text) && isOfOneDay(thinking, skill)

function isOfOneDay({ call, turn, last }: Thinking, skill: Skill) {
  const asked = skill.module === 'time' ? timeOf(call, turn.skills, last) : undefined
  return asked !== undefined && asked.from === asked.to
}
const WHICH_DAY = writtenSo(
  "(?<!\\p{L})when(?:[’']?s| is| are)(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:kobe|কবে)[^\\p{L}\\p{M}]*$",
)

function withoutTime(skill: Skill, values: Use['values']) {
  const times = new Set(timesOf(skill).map(([name]) => name))
  return Object.fromEntries(Object.entries(values).filter(([name]) => !times.has(name)))
}

/** Where a skill takes any text, a short one is no message in place of the last: it was added to that, or is for something else. */
export const goesOnWhole = (skill: Skill) => slotsOf(skill).some(([, { goesOn, form }]) => goesOn && form)

/** "Only Fahim's" */
export const ONLY = /^(?:only|just|sh?udhu|শুধু)\s+/iu

/** "Salaries of November", "and last year?": a slot for months still has the one, and another takes the year. */
function withoutOtherTime(skill: Skill, before: Use['values'], anew: Use['values']) {
  const kinds = new Set(timesOf(skill).flatMap(([name, { kind }]) => (anew[name] ? kind : [])))
  const others = timesOf(skill).flatMap(([name, { kind }]) => (kinds.size && !kinds.has(kind) ? name : []))
  return Object.fromEntries(
    Object.entries(withoutOthers(before, anew)).filter(([name]) => !others.includes(name)),
  )
}

/** "Tell them to come", "Tasnim also": she takes the place of none of them, so those who got the same aren't written to again. */
export const withoutOthers = ({ others, ...before }: Use['values'], anew: Use['values']) =>
  others && !anew.who ? { ...before, others } : before

/** "What do we pay Production", "and Sales?": the last again for that department, whatever else "sales" may be. */
export function forOtherDepartment(thinking: Thinking): Use[] {
  const { call, request } = thinking
  const { text } = request
  const some = placeOfSome(text)
  const told = some ? justLookedUp(thinking) : undefined
  const group = slotsOf(told?.skill).find(([, { kind }]) => kind === 'group')?.[0]
  // "nusrat's line" is her team
  const place = some?.replace(
    /(?<=\p{L})(?:['’]?s|s['’]| (?:er|r)|ের|র) (?:line|team|section|লাইন|টিম)$/iu,
    '’s team',
  )
  if (told && group && place && groupNamed(call, place))
    return [toUse(told.skill, { ...told.values, [group]: place })]
  // "How many are away on Sunday?", "sewing theke koyjon"
  const alone = PLACE_ALONE.exec(text)?.slice(1).find(Boolean)
  const before = alone ? justLookedUp(thinking) : lookedUp(thinking)
  // "Who is late today?", "and in sales only?"
  const isNarrower = alone || IN_PLACE.test(text)
  const slot = slotsOf(before?.skill).find(
    ([name, { kind, such }]) =>
      (before?.values[name] || isNarrower) && (kind === 'group' || such === DEPARTMENTS_CALLED),
  )?.[0]
  if (!before || !slot || !(alone || GOES_ON.test(text))) return []
  const other = (alone ? ` ${alone}` : text)
    .replace(GOES_ON, '')
    .replace(/ only(?=[^\p{L}]*$)/iu, '')
    .replace(AROUND_DEPARTMENT, '')
  return !isOwnTeam(other) && groupAsked(call, other.trim())
    ? [toUse(before.skill, { ...before.values, [slot]: other })]
    : []
}

/** "How much leave do I have left", "and sick leave?": the last again with that choice, whatever else is asked with such a word. */
export function withOtherChoice(thinking: Thinking): Use[] {
  const { index, request, readOn } = thinking
  const before = justLookedUp(thinking)
  const goesOn = GOES_ON.test(request.text) || request.text.endsWith('?') || ONE_WORD_ALONE.test(request.text)
  if (!before || !goesOn) return []
  const { skill, values } = before
  const { words } = readOn(request.text.replace(GOES_ON, ''), skill)
  const telling = words.filter(word => !saysLittle(word) && !MOST_IN_BANGLA.test(word.typed))
  // "and who is sick?" is about others
  if (!telling.length || request.words.some(asks)) return []
  for (const [name, { options = {} }] of slotsOf(skill)) {
    const [key, ...others] = Object.entries(options).flatMap(([key, said]) => {
      const own = new Set([key, ...said].flatMap(text => stemsIn(text).split(' ')))
      return telling.every(word => [word.stem, ...index.meant(word)].some(stem => own.has(stem))) ? key : []
    })
    // "how many casual leaves did Moriom take?", "and sick?": a word of it is enough in place of another
    const isOther = values[name] !== undefined && !others.length
    const said = choiceIn(options, stemsOf(words))
    const other = isOther ? key : [key, ...others].find(one => one === said)
    if (other) return [toUse(skill, { ...values, [name]: other })]
  }
  return []
}

const ONE_WORD_ALONE = /^\S+$/

/** "আর সবচেয়ে কম?" is the least. */
const MOST_IN_BANGLA = new RegExp('^(?:sh?obch[ea]y?e|সবচেয়ে|সবচাইতে)$'.normalize('NFKC'))

/** "Which applicants were turned down?", "and for merchandiser?", "আর ট্রেড লাইসেন্স?": the last again for that, whatever else is called so. */
export function withOtherName(thinking: Thinking): Use[] {
  const { text } = thinking.request
  const before = GOES_ON.test(text) ? justLookedUp(thinking) : undefined
  if (!before || thinking.request.words.length > FEW + 1) return []
  const said = text.replace(GOES_ON, '').replace(AROUND_DEPARTMENT, '').trim()
  if (!said) return []
  const isSuch = (one: string) => ` ${stemsIn(said)} `.includes(` ${stemsIn(one)} `)
  const slot = slotsOf(before.skill).find(([, { kind, such }]) => kind === 'text' && such?.some(isSuch))?.[0]
  // "are we open on Sunday?", "and Eid?" is on another day
  const values = isOfOneDay(thinking, before.skill) ? withoutTime(before.skill, before.values) : before.values
  return slot ? [toUse(before.skill, { ...values, [slot]: said })] : []
}

/** "How many are absent in Sewing?", "ke ke?": the last again, where it lists them by name. So is "what time?" or "koto minute?", where it tells that. */
export function namedAgain(thinking: Thinking): Use | undefined {
  const { call, turn, asked, request } = thinking
  const before = justLookedUp(thinking)
  if (before?.skill.next?.(request.text, before.values)) return undefined
  // "how late was she?" reads with her name by now
  const said = [request.text, comparable(asked.text).trim()]
  if (before && said.some(text => isDetailOf(text, told(turn)))) return toUse(before.skill, before.values)
  if (!before || !asksForNames(request.text)) return undefined
  // “nobody” tells who it was as well
  const isTold = peopleListed(call, turn).length || NOBODY.test(told(turn))
  return isTold ? toUse(before.skill, before.values) : undefined
}

/** "By how many days?", "with whom?": whether what was told holds that */
export const isDetailOf = (text: string, told: string) =>
  DETAILS.some(([asked, answer]) => asked.test(text) && answer.test(told))

const told = ({ messages }: Turn) => lastTold(messages)
const NOBODY = /^(?:nobody|none)\b/i

/** What may be asked of an answer that tells it, whatever else has minutes or hours */
const DETAILS = (
  [
    [
      '(?:at |from )?(?:what time|when exactly|(?:koy|koto|ko)tay|(?:কয়|কত)টায়|(?:(?:koy|koto) ?ta|(?:কয়|কত) ?টা)(?= (?:theke|থেকে)))(?: (?:theke|থেকে))?(?: (?:sh?uru|শুরু))?|(?:(?:kokhon|কখন)(?: (?:ash?ch?h?e|esh?ech?h?e|ge(?:ch?h?e|se|lo)|আসছে|এসেছে|গে(?:ছে|ল)))?)',
      /\d:\d\d/,
    ],
    // "what time did I come yesterday?", "and leave?"
    [
      '(?:when did (?:i|s?he|they) )?(?:leave|left|go|go home|out)|(?:(?:koytay|kokhon|কয়টায়|কখন) )?(?:ber h|ge[sc]h?|বের হ|গে)[\\p{L}\\p{M}]*',
      /\bleft at \d/,
    ],
    // "when does my shift start?", "and end?"
    [
      '(?:when does (?:it|that) )?(?:start|begin|end|finish)s?|(?:(?:eta|ota|এটা|ওটা) )?(?:(?:sh?uru|sh?esh|শুরু|শেষ)(?: (?:koytay|kokhon|kobe|কয়টায়|কখন|কবে))?|(?:kokhon|kobe|কখন|কবে) (?:sh?uru|sh?esh|porj?onto|শুরু|শেষ|পর্যন্ত))',
      new RegExp(`\\d:\\d\\d|\\d (?:${MONTH_ABBR.join('|')})\\b`),
    ],
    // what somebody else has to do is told in that order
    [
      '(?:which|what)(?: one)?(?: (?:is|comes|should be))?(?: (?:due|done))? (?:first|next|(?:the )?most urgent)|(?:konta|kon ta|কোনটা) (?:sh?obar )?(?:age|আগে)',
      /^\[[^\]]+\]\(people:\d+\) has \d+ open item/,
    ],
    [
      '(?:by )?(?:how many|kot[ao]|koy|কত|কয়) ?(?:minutes?|mins?|minit|মিনিট|hours?|ghonta|ঘণ্টা|ঘন্টা)(?: (?:late|deri|লেট|দেরি))?',
      /\d[hm]\b/,
    ],
    [
      '(?:by |for )?(?:how many|how much|kot[ao]|koy|কত|কয়) ?(?:days?|din|দিন)(?: (?:er|ের))?(?: (?:late|overdue|deri|লেট|দেরি))?(?: (?:is|are) (?:it|that|this|they))?',
      // of work and leads, each line has the day since when it is
      /\d days? late\b|\bwas due\b|^(?=[\s\S]*\blate\b)[\s\S]*\]\((?:projects|leads|money):/,
    ],
    [
      '(?:from|by) whom?|whom? (?:from|by)|who (?:asked|asks|wants|wanted)(?: (?:for )?(?:it|this|that|them))?|(?:ke|কে) (?:cheyech?h?e|chaise|চেয়েছে|চাইছে)',
      /\basks? /,
    ],
    [
      'who (?:holds|takes|does|conducts|interviews) (?:it|this|that|them|those)|(?:ke|kara|কে|কারা) (?:ne?ibe|nicch?h?e|নিবে|নেবে|নিচ্ছে)(?:n|ন)?',
      /\bheld by \p{Lu}/u,
    ],
    [
      '(?:and |so )?what (?:is|was|are) (?:it|that|they|those)(?: called)?|(?:eta|ota|এটা|ওটা) (?:ki|কি|কী)',
      /./,
    ],
    // "how much VAT do we pay for January?", "শেষ তারিখ কবে?"
    [
      "(?:(?:what(?:[’']s| is) )?the )?(?:(?:last|due) (?:date|day)|deadline)(?: (?:kobe|koto))?|by when|(?:sh?esh|শেষ) (?:date|tarikh|ডেট|তারিখ|দিন)(?: (?:kobe|koto|কবে|কত))?",
      /\bdue\b[^\n]* \d/,
    ],
    // "which leave is there?", "how many days a year?"
    [
      '(?:how many|kot[ao]|koy|কত|কয়) ?(?:days?|din|দিন)(?: (?:do|can) (?:i|we) (?:get|take))? (?:a|per|every|in a) year|(?:bochh?ore|বছরে) (?:koy|kot[ao]|কয়|কত) ?(?:din|দিন)(?: (?:pa|ne|ni|পা|নে|নি)[\\p{L}\\p{M}]*)?',
      /\*\* a year/,
    ],
    // "what do we pay for rent?", "last kobe disi": each payment has its day
    [
      'when did (?:we|they) (?:last )?pay(?: (?:it|that|them|us))?|(?:(?:last|sh?esh)(?: (?:time|bar))? )?(?:kobe|koto tarikhe) (?:di(?:ch?h?i|ye?ch?h?i|si|lam)|pay kor(?:s|ch?h?)i)|(?:শেষ(?: ?বার)? )?কবে দি(?:য়েছি|ছি|লাম)',
      /^- \d{1,2} \p{Lu}\p{Ll}{2} \d{4}, .*৳/mu,
    ],
    // "was Rubel late?", "for how long?", "by how much?"
    [
      '(?:for |by )?how (?:long|much|late)(?: (?:is|was|were|are) (?:s?he|they|it))?|koto(?: ?k(?:kh?|h)on| (?:deri|late))?|কত(?: ?ক্ষণ| (?:দেরি|লেট))?',
      /\d[hm] late\b|\blate on [^\n]*, by \d+[hm]/,
    ],
    // "when is Sumi away?", "koydin?"
    [
      '(?:for )?how (?:long|many days)(?: off)?(?: (?:is|was) (?:it|that)| are we (?:off|closed)| do we (?:get|have)(?: off)?)?|(?:(?:mot|total|মোট) )?(?:koto|koy|ko|কত|কয়) ?(?:din|দিন)(?: ?(?:er|ের))?(?: (?:bondho|off|chh?uti|বন্ধ|ছুটি))?(?: (?:thakbe|pabo|থাকবে|পাবো?))?',
      /\blasts \d+ days?\b|\bleave, \d+ days?\b|\basks for \p{Ll}+ leave, |^- \*\*\p{Lu}\p{Ll}{2} \d+ \p{Lu}|\d \p{Lu}\p{Ll}{2}\b[^\n]*: \p{Ll}+ leave\b/mu,
    ],
    ['with whom?|(?:kar|কার) (?:sh?ath?e|sh?onge|সাথে|সঙ্গে)', /\]\((?:hiring|leads):/],
    [
      "who (?:leads|runs|heads|manages)(?: (?:it|this|that))?|who(?:[’']s| is) (?:the )?(?:lead(?:er)?|responsible|in charge)|(?:ke|কে) (?:lead|লিড)(?: (?:kore|korche|korse|dey|dicche|করে|করছে|দেয়|দিচ্ছে))?(?:n|ন)?",
      /\bLed by \p{Lu}/u,
    ],
    ['where(?: (?:is|was) (?:it|that))?|(?:eta |ota )?(?:kothay|kothai|কোথায়)', /\]\(/],
    [
      '(?:(?:to|for|from|of) )?how many people(?: (?:is|was|are|were) (?:it|that|this|they|those|there))?(?: (?:in (?:all|total)|altogether))?|(?:(?:mot|total|মোট) )?(?:koto?|koy|কত|কয়) ?(?:jon|জন)(?: ?(?:ke|কে|er|ের))?',
      // "4 late on Monday:" lists them
      /\b\d+ (?:people|persons?)\b|^\**\d+\b[^\n]*:\n- \[[^\]]+\]\(people:/,
    ],
    // "who has no contract on file?", "how many is that?"
    [
      'how many (?:is|are|was|were) (?:it|that|they|those|there)(?: (?:in (?:all|total)|altogether))?|(?:(?:eta|ota|এটা|ওটা) )?(?:mot|total|মোট) (?:koy|koto|কয়|কত) ?(?:ta|ti|jon|টা|টি|জন)',
      /^\**\d+\b/,
    ],
    // "who called the most?", "how many?"
    ['(?:how many|(?:koy|koto|কয়|কত) ?(?:ta|টা))', /^- .*: \**\d+ \p{Ll}/mu],
    [
      '(?:for|of|in) which (?:month|year|time|period)|(?:kon|কোন) (?:mash|mas|মাস)(?:er|ের)?',
      new RegExp(`\\b(?:${MONTH_ABBR.join('|')})`),
    ],
    ['how (?:many|much)(?: days)? (?:did|have) i (?:take|taken|use|used)', /\btaken\b/],
    [
      'who (?:must|has to|should|needs to|will|can) (?:do|approve) (?:it|this|that)|(?:eta )?(?:ke korbe|কে করবে)(?:n|ন)?',
      /\bapproves it: \p{Lu}/u,
    ],
    [
      "(?:how much|what)(?:[’']s| is| are)? (?:still )?(?:left|remaining|to be paid(?: back)?|open)(?: (?:to pay|to be paid|now))?(?: (?:in total|altogether|in all))?|(?:(?:total|mot|মোট) )?(?:ar |আর )?(?:koto|কত)(?: (?:taka|টাকা))? (?:baki|বাকি)(?: (?:ach?h?e|ase|আছে))?",
      /\b(?:left|to go|still to be paid|remaining|owed?)\b/,
    ],
    [
      "who(?:[’']s| is) (?:responsible|in charge)(?: (?:for|of) (?:it|this|that|them|those|these))?|whose (?:job|work|duty) is (?:it|this|that)|who (?:must|has to|should|needs to|will) (?:do|file|pay|send) (?:it|this|that)|(?:ke|কে) (?:korbe|dibe|joma dibe|করবে|দিবে|দেবে)(?:n|ন)?|(?:(?:eta|egulo|এটা|এগুলো)r? )?(?:(?:dayitt?o|দায়িত্ব) ?(?:e|ে)? (?:ke|kar|কে|কার)|(?:kar|কার) (?:dayitt?o|দায়িত্ব))(?: (?:achh?e|ase|আছে))?",
      /, \p{Lu}[\p{L}.]+ \p{Lu}[\p{L}. ]+$/mu,
    ],
  ] as const
).map(
  ([asked, answer]) =>
    [
      new RegExp(`^(?:(?:and|so|ar|আর) )?(?:${asked})[^\\p{L}\\p{M}]*$`.normalize('NFKC'), 'iu'),
      answer,
    ] as const,
)

export const asksForNames = (text: string) => WHO_THEY_ARE.test(text.normalize('NFKC'))

const WHO_THEY_ARE = new RegExp(
  `^(?:${[
    '(?:(?:tell|give|show|say|list|what are|and|me|please|pls) )*(?:(?:their|the|all) )*names?(?: (?:please|pls))?',
    'who(?: exactly| all)?(?: (?:are|were|is) (?:they|those|these|it))?',
    '(?:(?:tara|ora|তারা|ওরা) )?(?:ke ke|kara(?: kara)?|কে কে|কারা(?: কারা)?)',
    '(?:(?:tader|oder|baki ?der|তাদের|ওদের|বাকি ?দের) )?(?:na+m|নাম) ?(?:gul[aoi]|গুলা|গুলো|গুলি)?(?: (?:ki|কি|কী|bol|d|dekh|likh|বল|দ|দেখ|লিখ)[\\p{L}\\p{M}]*)*',
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)

const PLACE_ALONE = new RegExp(
  [
    '^(?:(?:and|how many|who|only|just) )*(?:in|from) (?:the )?(\\S+(?: (?:department|section|line))?)(?: only)?[^\\p{L}\\p{M}]*$',
    '^(?:(?:ar|r|আর) )?(\\S+)(?: (?:e|te|theke|থেকে)(?: (?:koy ?jon|koto ?jon|ke ke|kara|কয় ?জন|কত ?জন|কে কে|কারা))?)[^\\p{L}\\p{M}]*$',
    '^(?:আর )?([\\u0980-\\u09ff]+ে) (?:কয় ?জন|কত ?জন|কে কে|কারা)[^\\p{L}\\p{M}]*$',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/** "Give me only those from sewing", "and who in cutting has not?", "nusrater line er kara baki?": the last again, for fewer */
const SOME_OF = [
  "^(?:(?:and|so|ok|but)[\\s,]+)*(?:(?:please |can you )?(?:give|show|tell|list)(?: me)? )?(?:only |just )?(?:those|the ones|people|who(?: all)?|which ones)(?: only)? (?:in|from|of|on) (?:the )?(?<place>[\\p{L}’' ]{2,30}?)(?: (?:has|have|did|does|is|are)(?: ?n['’]?t| not| still)?(?: (?:done|finished|left|missing|yet|it|that|to do|so))*)?(?: only| please)?[^\\p{L}]*$",
  '^(?:(?:ar|আর) )?(?:(?:sh?udhu|শুধু) )?(?<place>[\\p{L}\\p{M}]+(?:(?: er| r|ের|র) (?:line|team|section|লাইন|টিম))?)(?: (?:er|r)|ের|র) (?:ke ke|kara|koy ?jon|gula|কে কে|কারা|কয় ?জন|গুলা|গুলো)(?: (?:ekhono |এখনো )?(?:baki|kore ?(?:ni|nai)|dey ?(?:ni|nai)|pore ?(?:ni|nai)|বাকি|করে ?(?:নি|নাই)|দেয় ?(?:নি|নাই)|পড়ে ?(?:নি|নাই)))?(?: (?:dao|den|dekhao|bolo|দাও|দেন|দেখাও|বলো))?[^\\p{L}\\p{M}]*$',
].map(form => writtenSo(form))

export const placeOfSome = (text: string) => SOME_OF.map(form => form.exec(text)?.groups?.place).find(Boolean)

/** "And in sales", "ar sewing e", "আর সেলাইয়ে" */
const IN_PLACE =
  /^\S+ (?:(?:only )?in (?:the )?\S+(?: \S+)?|\S+ (?:e|te|এ)|[\u0980-\u09ff]+ে)[^\p{L}\p{M}]*$/iu
const AROUND_DEPARTMENT = /^\s+(?:(?:in|for|of|from|the)\s+)*|(?:'s|\s+(?:er|e|te|r|এর|এ))?[^\p{L}\p{M}]*$/giu

/** "And costs?" after the profit of a month: not that profit again, though it has the word. */
function likelierThan({ call, turn, request, index }: Thinking, skill: Skill) {
  const [{ skill: best, chance = 0 } = {}] = likelySkillsFor(index, request)
  const isOther = best !== skill && chance > HALF && [best, skill].every(one => timesOf(one).length)
  return isOther && best && turn.skills.includes(best) && !changes(call, best) ? best : undefined
}

export const FEW = 4
const HALF = 0.5

/** "How much does Jamuna owe us", "and Nakshi Bazar?": the last again, with that in place of what they had named. */
function aboutAnother(skill: Skill, { values }: Use, { text, words }: Request): Use[] {
  const [named, ...others] = slotsOf(skill).flatMap(([name, { kind, form }]) =>
    kind === 'text' && !form && values[name] ? name : [],
  )
  const other = text
    .replace(GOES_ON, '')
    .replace(/^\s*the\b|[\s?.!]+$/gi, '')
    .replace(/ (?:e?r|এর)$/iu, '')
    .trim()
  const isName =
    other &&
    !isOneBefore(text) &&
    words.length <= FEW + 2 &&
    wordsOf(other).length <= FEW &&
    !wordsOf(other).some(asks)
  return named && !others.length && GOES_ON.test(text) && isName
    ? [toUse(skill, { ...values, [named]: other })]
    : []
}

/** "What about sick leave?" is told by the whole list, though it knows no "sick". */
const ONE_WORD = 0.9

export const GOES_ON =
  /^(?:(?:ok|so|and(?= what about))[\s,]+)*(?:and|what about|how about|wat about|hw about|also|a?r|আর)(?![\p{L}\p{M}])/iu

/** "I need Sunday off", "cancel the leave": that one */
export function asJustShown(thinking: Thinking, use: Use): Use {
  const { turn, last, request } = thinking
  const shown = lastSkill(thinking)
  const time = timesOf(shown)[0]?.[0]
  const isSame = shown?.cancelledBy === use.skill && !request.days.length && isJustBefore(turn, last)
  return last && time && isSame
    ? { ...use, values: { ...use.values, [time]: last.values[time], whole: ALL_OF_IT } }
    : use
}

/** "And tell Rakib too", "no wait, tell Rakib instead": the same as was written to Nadia. */
export function sameAgain({ turn, last, request }: Thinking, use: Use): Use {
  const isInstead = INSTEAD.test(request.text)
  if (!isInstead && !GOES_ON.test(request.text) && !AS_WELL.test(request.text)) return use
  const skill = turn.skills.find(({ name }) => name === use.skill)
  const before = last?.skill === use.skill ? last.values : {}
  const values = { ...use.values }
  for (const [name, { kind, question }] of slotsOf(skill))
    if (kind === 'text' && question && ONLY_AS_WELL.test(String(values[name] ?? ''))) {
      delete values[name]
      if (before[name] && !wasCorrected(turn.messages, last)) values[name] = before[name]
    }
  // of several cards, each may know already which one it replaces
  const isInItsPlace = isInstead && !use.insteadOf && last?.skill === use.skill && isOpen(last, turn.messages)
  return { ...use, values, ...(isInItsPlace && { insteadOf: last.id }) }
}

/** "Tell Nadia it costs 4.20", "no, less": what came of that may be wrong, so it isn't written to anybody else. */
const wasCorrected = (messages: Said[], last: Use | undefined) => {
  const begun = messages.findLastIndex(
    said => said.who === 'vexo' && said.uses?.some(({ id }) => id === last?.id),
  )
  return messages.slice(begun + 1, -1).some(({ who, text }) => who === 'person' && isCorrection(text))
}

const AS_WELL = /(?<![\p{L}\p{M}])(?:too|also|as well)(?![\p{L}\p{M}])/iu
const INSTEAD = new RegExp(
  `^(?:no+|nope|wait|instead|na|না|${OOPS})(?![\\p{L}\\p{M}])|(?<!\\p{L})instead[\\s.!]*$`,
  'iu',
)
/** It belongs to the order, and is nothing to read. */
const ONLY_AS_WELL = /^(?:(?:too|also|as well|the same|instead|that|it)(?:[\s.!]+|$))*$/i

/** "And Karim", "also on Monday": nothing but whom or when else. */
export const isOneMore = (request: Request) =>
  GOES_ON.test(request.text) &&
  !request.isQuestion &&
  request.words.every(word => inSpan(request, word) || ONE_MORE.has(word.typed))

const ONE_MORE = new Set('and also for to on the too please pls ar o আর ও'.split(' '))
