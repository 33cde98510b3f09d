/*
 * Puts a name where the last message speaks of somebody absent, such as "the one who isn't here".
 * That message must be a person's and hold such a phrase, their question before it must be about
 * absence, and the answer told right before must give exactly one person. Otherwise the same turn
 * comes back.
 */
import type { ReadCall } from '../../../kernel/call'
import { peopleTold } from '../after-answer/people-listed'
import { toldRightBefore } from '../after-answer/points-told'
import type { Turn } from '../engine'
import { writtenSo } from '../reading/written-so'

/**
 * "Who isn't in yet?" (one), "ask the one who isn't here …", "যে আসেনি তার মেশিনে …": by the name that was just told, where they say of them
 * what was asked.
 */
export function withOneToldNamed(call: ReadCall, turn: Turn): Turn {
  const said = turn.messages.at(-1)
  if (said?.who !== 'person') return turn
  const form = [ABSENT_ONE, ABSENT_ONE_IN_BANGLA].find(one => one.test(said.text))
  const asked = turn.messages.slice(0, -1).findLast(({ who }) => who === 'person')?.text ?? ''
  if (!form || !ABSENT.test(asked) || !toldRightBefore(turn.messages)) return turn
  const [name, ...others] = peopleTold(call, turn)
  if (!name || others.length) return turn
  const text = said.text.replace(form, (...found) => {
    // Named groups come last among a replacer's arguments. ABSENT_ONE has none, so the last one is
    // then the whole string, and `as` falls back to its default.
    const { as = '' } = found.at(-1) as { as?: string }
    // The name takes the ending of the pronoun it replaces: "tar" gives "Rafi Islam er", "তাকে"
    // gives "Rafi Islam কে". "tar", "or" and "unar" must be tried before the test for Latin
    // letters, which would give them "ke".
    return `${name}${/^(?:tar|or|unar)$/i.test(as) ? ' er' : /র$/u.test(as) ? ' এর' : /^[a-z]+$/i.test(as) ? ' ke' : as && ' কে'}`
  })
  return { ...turn, messages: [...turn.messages.slice(0, -1), { ...said, text }] }
}

const NOT_IN =
  "(?:(?:is|has|did|was)(?: not|n['’]?t)(?: \\p{L}+)?(?: (?:in|up|yet|today|here))*|(?:is|['’]?s) (?:absent|missing|away|off|late|out)(?: today)?)"
const ABSENT_ONE = writtenSo(
  `(?<!\\p{L})(?:whoever|(?:the|that) (?:one|person|girl|guy|woman|man|operator|worker)(?: who| that)?) ?${NOT_IN}(?!\\p{L})`,
)
const NOT_COME =
  '(?:a+sh?(?:e|en) ?n(?:ai?|i)|absent|nai|nei|late|আসে(?:ন)? ?(?:নি|নাই)|নেই|নাই|অনুপস্থিত)(?: (?:ach?h?e|ase|আছে))?'
const ABSENT_ONE_IN_BANGLA = writtenSo(
  `(?<![\\p{L}\\p{M}])(?:je|jini|যে|যিনি) (?:(?:aj(?:ke)?|ekhono|আজ(?:কে)?|এখনো) )*${NOT_COME},? (?<as>tar|or|unar|take|oke|unake|তার|ওর|উনার|তাকে|ওকে|উনাকে)(?![\\p{L}\\p{M}])`,
)
const ABSENT = writtenSo(
  `(?<![\\p{L}\\p{M}])(?:absent|missing|late|who(?:['’]?s|se)? .*n['’]?t|who .*(?:not|in yet|here)|${NOT_COME})(?![\\p{L}\\p{M}])`,
)
