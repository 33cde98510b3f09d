import { changes } from '../changes'
import type { Use } from '../engine'
import { meantOf } from '../names/spoken-of'
import { asks, comparable, meansOther, saysLittle } from '../reading/read-words'
import { slotsOf, toUse } from '../reading/slots-of'
import { inSpan } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import type { Thinking, UsesFor } from '../thinking'
import { GOES_ON, ONLY } from './follow-up'
import { isJustBefore } from './how-it-stands'
import { justLookedUp, lastSkill } from './last-used'

/**
 * "Which of my tasks are late?", "and Nadia's?": the same of her, by whichever skill tells it of others, or nothing: what else is
 * asked with her name is another subject.
 */
export async function ofSomebodyElse(
  typed: Thinking,
  usesFor: UsesFor,
): Promise<Use[] | { unknown: string } | undefined> {
  // "just Shahin", "shudhu shahin er ta"
  const thinking = ONLY.test(typed.request.text)
    ? typed.asIf(typed.request.text.replace(ONLY, 'and '))
    : typed
  const { call, turn, request, asIf } = thinking
  const last = justLookedUp(thinking)
  const [who, ...others] = request.people
  const [goesOn = ''] = GOES_ON.exec(request.text) ?? []
  // "My basic pay?", "Nusrat apar koto?"
  const isHowMuch = !goesOn && HOW_MUCH.test(request.text)
  const isAll = request.words.every(
    word =>
      word.end <= goesOn.length ||
      inSpan(request, word) ||
      saysLittle(word) ||
      // "and Nadia hers?"
      meansOther(word) ||
      (isHowMuch && asks(word)),
  )
  if (!last || !who || others.length || !isAll || request.days.length) return undefined
  if (!goesOn && !isHowMuch) return undefined
  const { skill, values: before } = last
  const whose = slotsOf(skill).find(([, { kind }]) => kind === 'person')?.[0]
  if (whose) return [toUse(skill, { ...before, [whose]: who.text })]
  // it names what tells the same of one person
  if (skill.ofOne) return undefined

  const isTold = ({ skill: name, values }: Use) =>
    Object.values(values).includes(who.text) &&
    turn.skills.some(
      one => one.name === name && one.module === skill.module && !one.guides && !changes(call, one),
    )
  const said = turn.messages.slice(0, -1).findLast(one => one.who === 'person')?.text ?? ''
  const asked = OWN.reduce((text, [own, hers]) => text.replace(own, hers.replace('NAME', who.text)), said)
  for (const one of [...(asked === said ? [] : [asIf(asked)]), thinking]) {
    const { uses } = await usesFor(one)
    if (uses.length && uses.every(isTold)) return uses
  }
  return { unknown: who.text }
}

/** "What is Nusrat's salary?", "and mine?": what they had asked, of themselves, also where hers wasn't open to them. */
export async function ofAskerAsWell(thinking: Thinking, usesFor: UsesFor): Promise<Use[]> {
  const { turn, last, request, asIf } = thinking
  const before = turn.messages.slice(0, -1).findLast(one => one.who === 'person')?.text
  if (!before || !AND_MINE.test(request.text)) return []
  const { text, people } = asIf(before).request
  const [who, ...others] = people
  const skill = lastSkill(thinking)
  const whose = slotsOf(skill).find(([, { kind }]) => kind === 'person')?.[0]
  const ofAsker =
    last && skill && whose && last.values[whose] && isJustBefore(turn, last)
      ? [toUse(skill, { ...last.values, [whose]: 'me' })]
      : []
  // "who approves her leave?" names nobody either
  if (!who || others.length) return others.length ? [] : ofAsker
  const asked = OF_HERS.reduce(
    (all, [hers, own]) => all.replace(hers, own),
    `${text.slice(0, who.at)}NAME${text.slice(who.end)}`,
  )
  const { uses } = await usesFor(asIf(asked))
  // “who approved hers?” is asked of her again
  const isHers = whose && uses.some(({ values }) => values[whose] === last?.values[whose])
  return uses.length && !isHers ? uses : ofAsker
}

/** "Who has a birthday next?", "and mine?": no question for one's own work. */
export async function isMineOfOther(thinking: Thinking, usesFor: UsesFor) {
  const last = AND_MINE.test(thinking.request.text) ? justLookedUp(thinking) : undefined
  const { uses } = last ? await usesFor(thinking) : { uses: [] }
  const isOfLast = ({ skill: name }: Use) =>
    thinking.turn.skills.some(({ name: one, module }) => one === name && module === last?.skill.module)
  return uses.length > 0 && !uses.some(isOfLast)
}

/** "Who is Rubel's manager?", "and his?": the same of whom that told. */
export function ofWhomTold(thinking: Thinking): Use | undefined {
  const { call, spoken, asked } = thinking
  const last = AND_HIS.test(comparable(asked.text).trim()) ? justLookedUp(thinking) : undefined
  const whose = slotsOf(last?.skill).find(([, { kind }]) => kind === 'person')?.[0]
  const who = spoken && meantOf(call, spoken, asked.text)
  return last && whose && who && who !== last.values[whose]
    ? toUse(last.skill, { ...last.values, [whose]: who })
    : undefined
}

const AND_HIS = writtenSo(
  '^(?:and|what about|how about|ar|আর) (?:his|hers?|theirs?|tar|[ou]nar|or|তার|ওর|[ওউ]নার)(?: ?(?:ta|টা))?[^\\p{L}\\p{M}]*$',
)

const AND_MINE =
  /^(?:(?:and|what about|how about|ar|r|আর)[\s,]+)?(?:mine|my own|amar ?(?:nijer ?)?(?:ta|koto)?|আমার ?(?:নিজের ?)?(?:টা|কত)?)[^\p{L}\p{M}]*$/iu

const OF_HERS: [RegExp, string][] = [
  [/\b(?:does|has|did) NAME\b(?!')/, 'do I'],
  [/\b(?:is|was) NAME\b(?!')/, 'am I'],
  [/\bof NAME\b/, 'of mine'],
  [/NAME(?:['’]s|(?= (?:salary|pay|leave|attendance|overtime)\b))/, 'my'],
  [/NAME ?(?:er|r|ের|র|এর)(?![\p{L}\p{M}])/u, 'amar'],
  [/NAME/, 'I'],
]

const HOW_MUCH = /(?<![\p{L}\p{M}])(?:koto|কত)[^\p{L}\p{M}]*$/iu

/** What says that a question is about whoever asks it, or about anybody, and the same of somebody else. */
const OWN: [RegExp, string][] = [
  [/\bwho(?:['’]?s| is| was)\b/i, 'is NAME'],
  [/\bwho (?:came|comes)\b/i, 'did NAME come'],
  [/\bwho (?=(?:works|worked|left|asked|joined|leaves)\b)/i, 'NAME '],
  [/(?<![\p{L}\p{M}])(?:ke ke|কে কে)(?![\p{L}\p{M}])/iu, 'NAME'],
  [/\bof mine\b/i, 'of NAME'],
  [/\b(?:my(?: own)?|mine)\b/i, "NAME's"],
  [/\b(?:am|do|have) i\b/i, 'does NAME'],
  [/\bi\b/i, 'NAME'],
  [/(?<![\p{L}\p{M}])(?:amar|আমার)(?![\p{L}\p{M}])/iu, 'NAME er'],
  [/(?<![\p{L}\p{M}])(?:ami|আমি)(?![\p{L}\p{M}])/iu, 'NAME'],
]
