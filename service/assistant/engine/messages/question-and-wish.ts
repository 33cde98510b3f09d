import { nextOf } from '../after-answer/asked-next'
import { changes } from '../changes'
import type { Use } from '../engine'
import { isOnlyNearest } from '../how-sure'
import { isSupported, likelySkillsFor } from '../learned'
import { wayAsked } from '../reading/asks-way'
import { heard } from '../reading/heard'
import { KE_BOLO } from '../reading/ke-bolo'
import { asks, comparable } from '../reading/read-words'
import { asksFirst, slotsOf } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Found, Thinking, UsesFor } from '../thinking'
import { beginsWish, STATES, TO_MANY } from './end-of-message'
import { writesToOthers } from './says-nothing'
import { isChange } from './wishes-in-turn'

type Both = Found & { thinking: Thinking; isEach: true; leaves?: string }

/**
 * "When is salary? My phone number changed to 01711223344", "where is Hasina and tell her to come": what they ask is answered, and what
 * they want is prepared, each as if it were all; nothing where only one of them is there.
 */
export async function questionAndWish(thinking: Thinking, usesFor: UsesFor): Promise<Both | undefined> {
  const halves = halvesOf(thinking)
  if (!halves) return undefined
  const { question, wish, isFirst } = halves
  // "find out why the lift stops, make it a task for Mizanur": what is written down asks nothing
  const whole = heard(thinking)
  const isWritten = Object.values(whole?.values ?? {}).some(value => value?.includes(question.asked.text))
  if (whole && isWritten && changes(thinking.call, whole.skill)) return undefined
  const wanted = (await usesFor(wish)).uses
  // "Has anyone called Rokhsana Parvin? Give her to Fahim": what answers the question knows who that is
  const lacks = ({ skill: name, values }: Use) =>
    asksFirst(
      wish.turn.skills.find(skill => skill.name === name),
      values,
    )
  const onIt = isFirst && wanted.every(lacks) ? (await usesFor(question)).uses : []
  const next = onIt.some(use => isChange(thinking, use)) ? [] : nextOf(wish, onIt)
  if (next.length && next.every(use => isChange(thinking, use)))
    return { thinking, uses: [...onIt, ...next], isFound: false, isEach: true }
  const isToTellIt = isFirst && !question.asked.text.endsWith('?') && TELLS_ONLY.test(wish.asked.text)
  if (isToTellIt && wanted.every(use => lacksText(wish, use))) {
    const { uses } = await usesFor(question)
    const leaves = `I left out “${wish.asked.text}”: ask me for that by itself, with what the message should say.`
    const isAnswer = uses.length > 0 && !uses.some(use => isChange(thinking, use))
    return isAnswer ? { thinking: question, uses, isFound: false, isEach: true, leaves } : undefined
  }
  if (!wanted.length || !wanted.every(use => isWanted(wish, use))) return undefined
  const found = (await usesFor(question)).uses
  if (found.some(use => isChange(thinking, use))) return undefined
  const both = { isFound: false, isEach: true } as const
  if (found.length && !isOnlyNearest(question, found))
    return { ...both, thinking, uses: isFirst ? [...found, ...wanted] : [...wanted, ...found] }
  const leaves = `I left out “${question.asked.text}”: ask me for that by itself.`
  return isFirst ? { ...both, thinking: wish, uses: wanted, leaves } : undefined
}

interface Halves {
  question: Thinking
  wish: Thinking
  /** whether the question comes first */
  isFirst: boolean
}

function halvesOf({ asked, asIf }: Thinking): Halves | undefined {
  const text = comparable(asked.text).trim()
  const [toMany = ''] = TO_MANY.exec(text) ?? []
  if (text.length > LONG || (!toMany && (beginsWish(text) || wayAsked(text)))) return undefined
  const asksIt = ({ request }: Thinking) => request.isQuestion || request.words.some(asks)
  for (const { 0: gap, index } of text.matchAll(GAP)) {
    const [before, after] = [text.slice(0, index), text.slice(index + gap.length)]
    const said = before.slice(toMany.length).trim()
    const isNotice = toMany && (STATES.test(said) || IN_BANGLA.test(said)) && !ASKS.test(said)
    if (isNotice ? ASKS.test(after) : !toMany && OF_ONESELF.test(before) && !OF_IT.test(after)) {
      const question = asIf(after)
      if (asksIt(question)) return { question, wish: asIf(before), isFirst: false }
    }
    const isMarked = /[?？]/.test(gap)
    if (toMany || !(isMarked || beginsWish(after) || OF_ONESELF.test(after))) continue
    const question = asIf(isMarked ? `${before}?` : before)
    const [whom, ...others] = question.request.people
    const wish = asIf(after, others.length ? undefined : whom?.text)
    return asksIt(question) && !wish.request.isQuestion ? { question, wish, isFirst: true } : undefined
  }
  return undefined
}

/** "Is Ripon off on Sunday? I need a car" only says why, and "who is late? Tell Nusrat" is what she is to read. */
function isWanted(wish: Thinking, use: Use) {
  const { turn, index, request } = wish
  const skill = turn.skills.find(({ name }) => name === use.skill)
  if (!skill || !isChange(wish, use)) return false
  if (writesToOthers(skill)) return !lacksText(wish, use)
  const [likely] = likelySkillsFor(index, request)
  return (
    Boolean(skill.hears?.(request.text)) || (likely?.skill === skill && isSupported(index, request, skill))
  )
}

/** "How much leave does Sumi have left and tell her": what she is to read isn't known before it is answered. */
const lacksText = ({ turn }: Thinking, use: Use) => {
  const skill = turn.skills.find(({ name }) => name === use.skill)
  return (
    skill !== undefined &&
    writesToOthers(skill) &&
    !slotsOf(skill).some(([name, { kind }]) => kind === 'text' && use.values[name])
  )
}
const TELLS_ONLY = writtenSo(
  `^(?:(?:tell|inform|message|text|notify|let) |[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)? ?${KE_BOLO})`,
)

/** "Tell my team lunch is at 1:30 and who is absent": “can you come?” is for them. */
const ASKS = writtenSo(
  "^(?:who(?:se)?|how (?:many|much)|when|where|what|which|ke ke|koyjon|কে কে|কয়জন)(?:['’]?s)? (?!.*(?<!\\p{L})(?:you|your|we|they|he|she|it)(?!\\p{L}))",
)

const IN_BANGLA = /[\u0980-\u09ff]/
/** "I need Monday off, is it ok?" is one wish. */
const OF_IT = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:it|its|that|this|then|eta|ota|seta|এটা|ওটা|সেটা)(?![\\p{L}\\p{M}])',
)
/** "I need Monday off", "my number changed", "sombar chuti lagbe" */
const OF_ONESELF = writtenSo(
  "^(?:(?:also|and|please|pls) )*(?:(?:i|i'm|my|ami|amar|amake|আমি|আমার|আমাকে) |need )",
  '|(?<![\\p{L}\\p{M}])(?:lagbe|chai|dorkar|লাগবে|চাই|দরকার)$',
)
/** Who writes so much tells more than they ask. */
const LONG = 300

const GAP = new RegExp(
  writtenSo(
    '(?<!\\s)(?:\\s*[?？]+\\s*|\\s*[,;.।]\\s*|\\s+(?=(?:and|then|also|n|ar|r|ebong|আর|এবং)\\s))(?:(?:and|then|also|n|ar|r|ebong|আর|এবং|please|pls)\\s+)*(?=\\p{L})',
  ),
  'giu',
)
