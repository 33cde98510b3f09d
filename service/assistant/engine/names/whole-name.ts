import { changes } from '../changes'
import type { Use } from '../engine'
import { comparable, wordsOf } from '../reading/read-words'
import { isInCode } from '../reading/record-codes'
import { slotsOf } from '../reading/slots-of'
import { isAmong } from '../reading/spans'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { isHeard, tellingWords } from './meant-by-name'

/**
 * "Delete the repair the fans task", "fan meramoter kaj ta muche dao": all that stands there is its name, and “Clean the fans”, which
 * shares a word with it, is other work. The skill looks for what they said, and asks where nothing is called so.
 */
export function withWholeName({ call, turn, request }: Thinking, use: Use): Use {
  const skill = turn.skills.find(({ name }) => name === use.skill)
  const [slot] = slotsOf(skill).find(([, { names }]) => names?.includes('items')) ?? []
  const value = slot && use.values[slot]
  if (!skill || typeof value !== 'string' || !changes(call, skill)) return use
  const text = request.text
  const name = CALLED.map(form => form.exec(text)?.groups?.name).find(Boolean)
  if (!name) return use
  const at = text.indexOf(name)
  const named = request.words.filter(word => word.at >= at && word.end <= at + name.length)
  // "give Sumi the cutting task", "delete the PRO-9 task"
  if (named.some(word => isAmong([...request.people, ...request.days], word) || isInCode(text, word)))
    return use
  const own = wordsOf(comparable(value))
  // "check" says little elsewhere, and tells here what the work is
  const does = wordsOf(DOES_IT.exec(name)?.[0] ?? '')
  return [...does, ...tellingWords(name)].every(word => own.some(one => isHeard(word, one)))
    ? use
    : { ...use, values: { ...use.values, [slot as string]: name } }
}

/** "Check the samples" */
const DOES_IT = /^(?!(?:about|for|with|from|all)(?!\p{L}))\p{L}{3,}(?= (?:the|an?|my|our) )/iu

const FIRST = '^(?:(?:please|pls|ok|okay|now|then|and|just|can you|could you)[\\s,]+)*'
const DOES =
  '(?:delete|remove|erase|cancel|drop|close|finish|complete|archive|reopen|mark|move|put off|postpone|push|give|assign|hand|pass)'
const CALLED = [
  `${FIRST}${DOES} (?:(?:the|my|our|that|this) )?(?<name>(?!(?:the|my|our|that|this) )[^,:;?“”"]{3,80}?) (?:task|item|to-?do|reminder)(?!\\p{L})`,
  `${FIRST}${DOES} (?:(?:the|my|our|that|this) )?(?:task|item|to-?do|reminder) (?:(?:called|named|to|about) )?(?<name>[^,:;?“”"]{3,80}?)(?= (?:to|until|till|as|by) |[\\s.!]*$)`,
  `${FIRST}(?<name>[^,:;?“”"]{3,80}?)(?: ?(?:er|r|এর|ের|র))? (?:kaj|task|কাজ|টাস্ক) ?(?:ta|ti|টা|টি)(?![\\p{L}\\p{M}])`,
].map(form => writtenSo(form))
