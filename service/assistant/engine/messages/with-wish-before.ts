import { upperFirst } from '../../../../model/words'
import type { Skill } from '../../../kernel/skill'
import { changes } from '../changes'
import type { Use } from '../engine'
import { inOtherWords } from '../in-other-words'
import { wantsItDone } from '../learned'
import { slotsOf, toUse } from '../reading/slots-of'
import { isTime } from '../reading/spans'
import type { Thinking } from '../thinking'
import { tellsToDo } from './message-first'

/** "Imran leave ok, tell him to enjoy it", "need leave tomorrow, inform Nusrat": both are wanted, where "I am sick" only says why. */
export function withWishBefore(
  { call, turn, index, request, asIf }: Thinking,
  understand: (wish: Thinking) => Use[],
): Use[] {
  const wish = request.before ? asIf(request.before) : undefined
  if (!wish) return []
  const { text, words } = wish.request
  // "Can't come tomorrow, tell Nusrat": where that alone prepares something, telling somebody doesn't take its place
  const isDated = (skill: Skill, values: Use['values']) =>
    slotsOf(skill).some(([name, { kind }]) => isTime(kind) && values[name])
  const prepared = turn.skills.flatMap(skill => {
    const values = skill.guides && skill.hears?.(text)
    return values && isDated(skill, values) ? [toUse(skill, values)] : []
  })
  if (!prepared.length)
    prepared.push(
      ...understand(wish).filter(use =>
        turn.skills.some(
          one => one.name === use.skill && one.guides && index.isForAsker(one) && isDated(one, use.values),
        ),
      ),
    )
  if (prepared[0]) {
    const [reader] = request.people
    const isWhole = request.text.startsWith(`message ${reader?.text}: `)
    // "I can't come on Sunday, tell Tanvir and ask him who takes over": he reads both
    const { why = request.before ?? '' } = TOLD_AS_WELL.exec(request.before ?? '')?.groups ?? {}
    const asked = ASKED.exec(request.text)?.groups?.asked
    const also = why !== request.before && asked ? `${upperFirst(asked)}? ` : ''
    const letter =
      reader && !isWhole ? `message ${reader.text}: ${also}${also ? upperFirst(why) : why}` : request.text
    return [prepared[0], ...understand(asIf(letter))]
  }
  const isOnlyTold = !tellsToDo(text) && (words.some(({ isPast }) => isPast) || TELLS_HOW_IT_IS.test(text))
  if (isOnlyTold || !(wantsItDone(index, wish.request) || DECIDES.test(text))) return []
  const understood = understand(wish)
  const wanted = understood.length ? understood : inOtherWords(wish)
  const isWanted = ({ skill, values }: Use) =>
    turn.skills.some(
      one =>
        one.name === skill &&
        one.module !== 'chat' &&
        changes(call, one) &&
        // "size set ta courier e diye disi, Nadia ke janao" wishes no state of it
        slotsOf(one).every(([name, { kind, question }]) => kind !== 'choice' || !question || values[name]) &&
        // "I'm sick today, tell Nusrat"
        !(index.isForAsker(one) && one.hears?.(text)),
    )
  const told = wanted.length && wanted.every(isWanted) ? understand(asIf(request.text)) : []
  // nobody reads that Shirin's leave is ok where none of hers waits
  const isOfOthers = wanted.every(use =>
    turn.skills.some(one => one.name === use.skill && !index.isForAsker(one)),
  )
  return told.length
    ? [...wanted, ...told.map(use => (isOfOthers ? { ...use, isOnlyAfter: true as const } : use))]
    : []
}

const TOLD_AS_WELL = /^(?<why>.{4,}?)[\s,;.]+(?:tell|inform|let) \p{L}+(?: know)?$/isu
const ASKED = /^ask .+? (?<asked>(?:who|what|when|where|how|which)(?!\p{L}).+)$/isu

/** "Rafi is sick today, let his manager know", "she forgot to check out, tell her" */
const TELLS_HOW_IT_IS =
  /(?<!\p{L})(?:(?:is|are|am|was|were|has)(?! (?:ok|okay|fine)(?!\p{L}))|forgot|osust?ho|অসুস্থ)(?!\p{L})/iu

const DECIDES = /(?<!\p{L})(?:approve|reject|decline)(?!\p{L})/iu
