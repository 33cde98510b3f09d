import { changes } from '../changes'
import type { Turn, Use } from '../engine'
import { comparable } from '../reading/read-words'
import { toUse } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { justListed, MOST } from './each-of-those'
import { answerBefore } from './just-told'
import { LINK, pointsTold } from './points-told'

/**
 * "Any new leads?", "split them between Fahim and Tasnim", "fahim ar tasnim ke bhag kore dao", "give one to Fahim and one to Tasnim": each of
 * those listed goes to whoever has fewest of them. What one of them has already stays there.
 */
export function sharedOut(
  { call, turn, asked, asIf, read }: Thinking,
  understand: (thinking: Thinking) => Use[],
): Use[] {
  // as they said it: “the first one” has become its name elsewhere
  const text = comparable(asked.text).trim()
  const form = SHARED.find(one => one.test(text))
  if (!form) return []
  const names = [...new Set(read(text).people.map(({ text }) => text))]
  const listed = justListed(turn)
  const things = listed?.leads ?? listed?.items ?? []
  // "one to Fahim and one to Tasnim" says nothing of a third
  const isEach = form === ONE_EACH && things.length !== names.length
  if (names.length < 2 || things.length < 2 || things.length > MOST || isEach) return []
  const gives = turn.skills.find(({ name }) => name === 'lead_assign')
  const shares = shared(things, names, linesTold(turn))
  const uses = shares.flatMap(({ thing, who }) =>
    !listed?.leads
      ? understand(asIf(`give ${thing} to ${who}`))
      : gives
        ? [toUse(gives, { lead: thing, who })]
        : [],
  )
  const isChange = ({ skill }: Use) => turn.skills.some(one => one.name === skill && changes(call, one))
  return uses.length === shares.length && uses.every(isChange) ? uses : []
}

function shared(things: string[], names: string[], lines: string[]) {
  const hasNow = (thing: string) =>
    names.find(name => lines.some(line => line.includes(thing) && line.replace(thing, '').includes(name)))
  const counts = new Map(names.map(name => [name, things.filter(thing => hasNow(thing) === name).length]))
  return things.flatMap(thing => {
    if (hasNow(thing)) return []
    const [who = ''] = names.toSorted((one, other) => (counts.get(one) ?? 0) - (counts.get(other) ?? 0))
    counts.set(who, (counts.get(who) ?? 0) + 1)
    return { thing, who }
  })
}

const linesTold = (turn: Turn) =>
  pointsTold(answerBefore(turn) ?? '').map(line => line.replaceAll(LINK, '$1'))

const POLITELY = '^(?:(?:please|pls|ok|okay|now|then|and|so|just|can you|could you)[\\s,]+)*'
const THEM = '(?:them|these|those|it|all(?: of (?:them|these|those))?|the (?:leads|tasks|items))'
const ONE_EACH = writtenSo(
  `${POLITELY}(?:give|assign|hand) (?:one|the first(?: one)?) (?:over )?to \\S+(?: \\S+)?,? and (?:one|the (?:other|second|last)(?: one)?) to \\S+(?: \\S+)?[\\s.!]*$`,
  `|${POLITELY}(?:(?:give|assign|hand) (?:them )?)?one each to .+$`,
)
const SHARED = [
  writtenSo(
    `${POLITELY}(?:split|divide|share|distribute|spread)(?: out| up)? ${THEM}(?: (?:out|up|evenly|equally|fairly|half and half|50[/-]50))* (?:between|among(?:st)?|to|with) .+$`,
  ),
  writtenSo(
    '^[^,;?]{3,60}? ?(?:ke|er (?:mod[dh]*h?[ey]|majh?e)|কে|(?:এর|ের|র) (?:মধ্যে|মাঝে)) (?:(?:egula|ogula|sh?ogula|sh?oman|sh?omanbhabe|equally|এগুলো|ওগুলো|সমান|সমানভাবে) )*(?:bh?ag|ভাগ) (?:(?:bh?ag|ভাগ) )?(?:kore|koira|করে) (?:d|দ)[\\p{L}\\p{M}]+[\\s.!।]*$',
  ),
  ONE_EACH,
]
