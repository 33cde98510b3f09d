import { type Skill, somePart } from '../../../kernel/skill'
import type { Use } from '../engine'
import { strangeWords } from '../left-out'
import type { Thinking } from '../thinking'
import { stemsIn } from './choices'
import { meansOther, saysMuch, type Word } from './read-words'
import { slotsOf } from './slots-of'
import { inSpan, isAmong, type Span } from './spans'
import { writtenSo } from './written-so'

/**
 * "Give Tasnim's late leads to Fahim", "approve it only for the morning": a skill that does all of it or nothing is told what the
 * wish is narrowed down by.
 */
export function withPart(thinking: Thinking, use: Use, others: Use[] = []): Use {
  const { text, people, groups: named, numbers, days } = thinking.request
  const skill = thinking.turn.skills.find(({ name }) => name === use.skill)
  const [slot] = slotsOf(skill).find(([, one]) => one === somePart) ?? []
  // what reads all of a wish knows what narrows it down
  if (!skill || !slot || skill.readsAll?.(text)) return use
  const isOfGroup = slotsOf(skill).some(([name, { kind }]) => kind === 'group' && use.values[name])
  const groups = isOfGroup ? [] : named
  // "only Sumi's leave" is all of it
  const isOfPerson = ({ end }: Word) => people.some(({ at }) => at >= end && !text.slice(end, at).trim())
  const reason = REASON.exec(text)?.index ?? text.length
  // "… and tell her to come back": those are words of the next wish
  const isOfOther = (word: Word) =>
    others.some(other => {
      const does = thinking.turn.skills.find(({ name }) => name === other.skill)
      return other !== use && does && !strangeWords(thinking, does, other).includes(word)
    })
  // "her leads in Dhaka", which may sound like a word that people ask with
  const isPlace = (word: Word) =>
    (IN_PLACE.test(text.slice(0, word.at)) || AS_PAID.test(text.slice(0, word.end))) &&
    saysMuch(word) &&
    !inSpan(thinking.request, word) &&
    !thinking.index.wordsOf.get(skill)?.has(word.stem)
  const strange = new Set(strangeWords(thinking, skill, use))
  const words = thinking.request.words
    .filter(word => strange.has(word) || isPlace(word))
    .filter(
      word =>
        !isOfOther(word) &&
        !(isOfGroup && isAmong(named, word)) &&
        word.at < reason &&
        !meansOther(word) &&
        !INSTEAD.test(word.typed) &&
        !isOfPerson(word) &&
        !isChosen(thinking, skill, use, word),
    )
  // the leave that is meant may be the one of 2 days
  const isOfDays = ({ end }: Span) => /^ ?(?:days?|din|দিন)/i.test(text.slice(end))
  // "Ask Rafi if he can stay till 8 and approve his leave"
  const isRead = ({ at, end }: Span) =>
    others.some(
      other =>
        other !== use &&
        Object.values(other.values).some(value => {
          const from = text.indexOf(String(value))
          return from >= 0 && from <= at && end <= from + String(value).length
        }),
    )
  const some = SOME.exec(text)
  // "only for 8 December", however often "only" is said of something else
  const onlyThen = days.flatMap(day => {
    const { index: at, groups } = ONLY.exec(text.slice(0, day.at)) ?? {}
    return at === undefined ? [] : [{ at, end: at + (groups?.only ?? '').length }]
  })
  const parts = [
    ...onlyThen,
    ...[...words, ...groups, ...numbers.filter(number => !isOfDays(number) && !isRead(number))],
    ...(some ? [{ at: some.index, end: some.index + some[0].length }] : []),
  ]
  if (!parts.length) return use
  const [at, end] = [Math.min(...parts.map(one => one.at)), Math.max(...parts.map(one => one.end))]
  const [only = ''] = ONLY.exec(text.slice(0, at)) ?? []
  return { ...use, values: { ...use.values, [slot]: text.slice(at - only.length, end) } }
}

/** "Shudhu shokale", "only for the morning" */
const ONLY = writtenSo('(?<![\\p{L}\\p{M}])(?<only>only|sh?udhu|শুধু) (?:(?:for|on|in|from) )?(?:the )?$')

const IN_PLACE = writtenSo(' (?:in|near|around|sh?udhu|শুধু) $')
/** "Approve it as unpaid"; "her unpaid leave" is what she asked for. */
const AS_PAID = / as (?:un)?paid$/i

/** "No, approve it instead", "Tasnim ke diye dao" */
const INSTEAD = /^(?:instead|rather|anyway|after|di(?:ye|y?a)|দিয়(?:ে|া))$/

/** "Leave without pay" is a kind of leave. */
const isChosen = ({ index }: Thinking, skill: Skill, { values }: Use, word: Word) =>
  slotsOf(skill).some(([name, { options }]) =>
    options?.[String(values[name])]?.some(
      // "chithi" is চিঠি
      words => words.split(' ').includes(word.typed) || index.meant(word).includes(stemsIn(words)),
    ),
  )

/** "…, she deserves it" */
const REASON = / (?:because|since|while|as long as) |, ?(?:(?:s?he|it)(?:['’]?s)?|they|i|i['’]?m|we) /i

const SOME =
  /(?<![\p{L}\p{M}])(?:(?:some|one|any|few) of|just(?= (?:for|on) )|kichu|kisu|কিছু)(?![\p{L}\p{M}])/iu
