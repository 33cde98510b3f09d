import type { Skill } from '../../kernel/skill'
import { changes } from './changes'
import type { Piece, Use } from './engine'
import { isWish } from './is-wish'
import { asFor } from './match-skill'
import type { Request } from './read-request'
import { comparable, denies, type Word, wordsOf } from './read-words'
import { slotsOf, type Thinking, toUse } from './thinking'
import { exceptionIn } from './twists'
import { nearest } from './unsure'
import { tellsToChange } from './wishes'

/**
 * "Don't close the job", "approve everything but Hasina's leave": what somebody rules out has all the words of a wish for it, and is
 * neither prepared nor offered.
 */
export function answerToRuledOut(thinking: Thinking, uses: Use[]): Piece[] {
  const { call, turn, index, request } = thinking
  const { text, words, isQuestion } = request
  const denied = DENIED.map(one => one.exec(text)).find(Boolean)
  const not = denied?.[0] ?? exceptionIn(text) ?? leftOutOfWish(request)
  if (!not || isQuestion) return []
  const skills = uses.length
    ? turn.skills.filter(({ name }) => uses.some(({ skill }) => skill === name))
    : nearest(thinking)
  const changing = skills.filter(skill => changes(call, skill) && !isWritten(thinking, skill, uses, not))
  const [verb] = wordsOf(denied?.groups?.verb ?? '')
  const isOut = verb
    ? changing.some(skill => isAskedWith(thinking, skill, verb))
    : skills[0]
      ? changing[0] === skills[0]
      : isWish(index, request)
  if (!isOut) return []
  // "Approve Hasina's leave, but don't approve Sumi's" wants something done as well
  if (denied && !tellsToChange({ text: text.slice(0, denied.index) }))
    return [{ text: 'All right, I leave that as it is.' }]
  // whoever sees what waits can name the rest
  const waiting = turn.skills.find(({ name }) => name === 'approvals_waiting')
  return waiting && words.some(({ stem }) => stem === 'approv')
    ? [{ text: 'I prepared nothing yet: name those that you want approved.' }, { use: toUse(waiting, {}) }]
    : [{ text: "I can't leave anything out, so I prepared nothing. Name what you want done, one by one." }]
}

/** "Tell Sumi not to come", "add item: all but the buttons": it belongs to what somebody is to read. */
function isWritten({ call, index, request }: Thinking, skill: Skill, uses: Use[], not: string) {
  const use = uses.find(one => one.skill === skill.name)
  const values = use?.values ?? asFor(call, index, request, skill)?.values ?? {}
  return slotsOf(skill).some(
    ([name, { kind, names }]) =>
      kind === 'text' && !names && comparable(String(values[name] ?? '')).includes(not),
  )
}

/** "Close the job {job}", and not "Stop taking applications": who says "don't take any" wants just that. */
const isAskedWith = ({ index }: Thinking, skill: Skill, verb: Word) =>
  index.phrasesOf.get(skill)?.some(({ words }) =>
    words.some(({ stem }, place) => {
      const before = words[place - 1]
      const isSame = stem === verb.stem || index.meant(verb).includes(stem)
      return isSame && !(before && (denies(before) || before.typed === 'stop'))
    }),
  )

/** "Don't forget to …" wants it done. */
const DENIED = [
  "(?<=^|[,;.:!–-]\\s?|(?:^|\\s)(?:please|pls|and|but|so|vexo|no)\\s)(?:do not|don'?t|never)\\s+(?!forget|let|worry|mind)(?<verb>\\p{L}+)",
  '(?<verb>\\S{1,30}) (?:kor(?:o|io|iyo|en|ben|ba)|koiro|করো|কোরো|করবেন|করবা|কইরো|করেন) (?:na|না)[\\s.!।]*$',
].map(denied => new RegExp(denied.normalize('NFKC'), 'iu'))

/** "Approve all leave without Imran", "approve everything, not the payroll"; "leave without pay" is a kind of leave. */
const leftOutOfWish = (request: Request) =>
  tellsToChange(request) ? OUT_OF_WISH.exec(request.text)?.[0] : undefined

const OUT_OF_WISH =
  /(?<!\p{L})without (?!delay|fail|(?<=(?:leave|off|days?) without )(?:pay|salary))[\p{L}\p{N}]+|(?<=\s(?:all|every\p{L}*)(?!\p{L}).{0,60}(?:[,;–-]\s?|\s(?:but|and) ))(?:not|skip|keep|leave (?:out|the|my|(?=\p{L}+'s))) ?[\p{L}\p{N}]+/iu
