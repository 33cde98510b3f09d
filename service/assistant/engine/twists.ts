import { BUT, LEAVES_OUT, LEFT_OUT_IN_BANGLA, WITHOUT } from '../../kernel/left-out'
import type { Skill } from '../../kernel/skill'
import { changes } from './changes'
import type { Use } from './engine'
import { isSaidFor } from './learned'
import { isHeard } from './names/meant-by-name'
import { choiceIn, stemsIn } from './reading/choices'
import type { Request } from './reading/read-request'
import { comparable, isNot, saysLittle, wordsOf } from './reading/read-words'
import { slotsOf, toUse } from './reading/slots-of'
import { isAmong } from './reading/spans'
import { ORDER } from './sorted-as-asked'
import type { Thinking } from './thinking'

/**
 * What makes another question of one, though all else in it stays: "Who was her manager before me?" isn't answered by who that is
 * now, nor "Who is in except Rubel?" by how Rubel is. Only a skill that people ask for with such a word tells of it.
 */
export function twistIn({ index, request }: Pick<Thinking, 'index' | 'request'>, skill: Skill) {
  const day = besideDay(request)
  if (day) return day
  const found = [...LEAVE_OUT, ...TWISTS]
    .map(twist => twist.exec(request.text))
    .find(twist => {
      const words = wordsOf(twist?.groups?.word ?? '')
      const isOfDay = (at: number) => isAmong(request.days, { at, end: at + 1 })
      return (
        twist &&
        !slotsOf(skill).some(([, { form }]) => form?.test(twist[0])) &&
        !isOfDay(twist.index + twist[0].indexOf(twist.groups?.word ?? '')) &&
        !words.some(word => isSaidFor(index, word, skill))
      )
    })
  return found?.[0].trim()
}

/** "Before 2018", "5 tarikher age": a skill that takes days takes them for those very ones. */
function besideDay({ text, days }: Request) {
  for (const { at, end } of days) {
    const [before] = /(?<![\p{L}\p{M}])(?:before|after)\s+(?:the\s+)?$/iu.exec(text.slice(0, at)) ?? []
    if (before) return text.slice(at - before.length, end)
    const [after] = BESIDE_IN_BANGLA.exec(text.slice(end)) ?? []
    if (after) return text.slice(at, end + after.length)
  }
  return undefined
}

const BESIDE_IN_BANGLA = /^(?:\s?er|ের|র)?\s(?:age|ag[ae]i|pore?|আগে|পরে?)(?![\p{L}\p{M}])/iu

/** "Everything but Hasina's leave", "hasina bade sobar" */
export const exceptionIn = (text: string) => LEAVE_OUT.map(out => out.exec(text)?.[0]).find(Boolean)

/** "How much did we pay suppliers without Meghna?" isn't about Meghna: the answer tells of all, and says so. */
export function notOfExcepted(thinking: Thinking, use: Use): Use {
  const { call, turn, index, request, close } = thinking
  const skill = turn.skills.find(({ name }) => name === use.skill)
  const [except] = WITHOUT.exec(request.text) ?? []
  if (!except || !skill || changes(call, skill)) return use
  const rest = request.text.replace(except, '')
  // "who is without a TIN?" asks for just that
  const isOfLack = index.phrasesOf.get(skill)?.some(({ words }) => words.some(isNot))
  const isExcepted = (value: unknown) =>
    wordsOf(comparable(String(value))).some(
      own => !saysLittle(own) && wordsOf(except).some(word => isHeard(word, own)),
    )
  const excepted = slotsOf(skill).flatMap(([name, { kind, names, options }]) => {
    const value = use.values[name]
    const isOut = options
      ? !isOfLack &&
        choiceIn(options, stemsIn(except)) === value &&
        choiceIn(options, stemsIn(rest)) !== value
      : (kind === 'person' || kind === 'group' || names?.includes('contacts')) && isExcepted(value)
    return value && isOut ? [[name, undefined]] : []
  })
  // "how much did customers other than Jamuna pay us?" isn't for what tells of one of them
  const isOfOne = excepted.some(([name]) => skill.takes[String(name)]?.question)
  const other = isOfOne
    ? close.find(match => match.misses < ONE_WORD && leavesOut(thinking, match.skill))
    : undefined
  if (other) return toUse(other.skill, other.values)
  return excepted.length ? { ...use, values: { ...use.values, ...Object.fromEntries(excepted) } } : use
}

const leavesOut = ({ call, turn, request }: Thinking, skill: Skill) =>
  turn.skills.includes(skill) &&
  !changes(call, skill) &&
  slotsOf(skill).some(([, { form }]) => form === WITHOUT && form.test(request.text))

const ONE_WORD = 0.9

const patterns = (all: string[]) =>
  all.map(
    one => new RegExp(`(?<![\\p{L}\\p{M}\\p{N}])${one}(?![\\p{L}\\p{M}\\p{N}])`.normalize('NFKC'), 'iu'),
  )

const LEAVE_OUT = patterns([
  `(?<word>${LEAVES_OUT}|${BUT})(?: for)? (?:the |my )?[\\p{L}\\p{M}\\p{N}]+`,
  `[\\p{L}\\p{M}\\p{N}]+ (?<word>${LEFT_OUT_IN_BANGLA})`,
])

const TWISTS = patterns([
  ORDER,
  '(?:export|local|domestic|foreign) (?:sales?|revenue|income)',
  '(?:from|through|on|of) (?:(?:the|our|local|online) )*(?:exports?|online|retail|wholesale)',
  '(?:fixed|variable) (?:monthly )?(?:costs?|expenses?)',
  // what is owed on a day says nothing of it
  '(?:pa(?:y|id)|g[ia]ven?|get|got) (?:(?:me|us|him|her|them) )?back',
  // of places only leads, applicants and papers tell
  '(?:in|from|near) (?:dhaka|ga[jz]ipur|savar|narayanganj|chatt?ogram|chittagong|sylhet|khulna|rajshahi|bogura|uttara)',
  // "if I take 3 days, how many are left?", "3 din chuti nile koto thakbe"
  '(?:if|when|once|after) [\\p{L}]+ (?:takes?|took) (?:[^,;.?]{2,40}? off|[\\d০-৯]+(?: (?:days?|casual|sick|earned))?)',
  '[\\d০-৯]+ ?(?:ta|din|টা|দিন) (?:chh?uti |ছুটি )?(?:nile|নিলে)',
  // "the bank balance minus what we owe": nobody takes one from the other here
  'minus (?:what (?:we|i) [\\p{L}]+|(?:(?:the|our|all|my) )*[\\p{L}\\p{M}]+)',
  '(?<word>without) (?:the |my )?[\\p{L}\\p{M}\\p{N}]+',
  // "before I go home" is only today
  '(?<word>before|after) (?!(?:i|we) (?:go|leave|head|close|log)(?!\\p{L}))(?:(?:the|my|our|last|next) )*[\\p{L}\\p{M}]+',
  '[\\p{L}\\p{M}]+ (?:bhai |vai |apa |apu |sir )?(?:er|ের) (?<word>age|por|pore|আগে|পর|পরে)',
  // where people work isn't what tells who came
  '(?:from|at) (?<word>home)',
  '(?<word>remotely|wfh|home office)',
  '(?<word>(?:bash?a|bari)|বাসা|বাড়ি) ?(?:theke|থেকে)',
  '(?<word>previous|former|agh?er|আগের) [\\p{L}\\p{M}]+',
  // "Who was my supervisor when I joined?"
  '(?<=^(?:who|what|which|where|how)\\s.{0,200})when (?:i|we|he|she|they) (?:first )?(?:joined|started|came|left|was|were)',
  // "who applied for the sewing job and lives near Gazipur"
  '(?<=^(?:who|which|how many|any)\\s.{0,200}\\s(?:and|who|that)\\s)(?<word>lives?|speaks?|studied) [^,?]{3,40}',
  // “who changed the date of MER-9?” isn’t answered by when that is
  'who (?<word>changed|moved|edited|renamed|updated|deleted)',
  // "who has O negative?"
  '(?:ab|[abo])(?:[+-]| ?(?:positive|negative|পজিটিভ|নেগেটিভ))',
  // "what did we spend per person", "how much is 10% of his salary"
  '(?:per|for (?:each|every)) (?<word>person|head|worker|employee|piece|hour)',
  '(?<word>[\\d০-৯]{1,3} ?(?:%|percent|শতাংশ)) (?:of|er)',
  '(?<word>twice|dui ?bar|দুইবার|দুবার|second|2nd|ditiyo|দ্বিতীয়)',
])
