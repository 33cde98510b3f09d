/*
 * Finds the words of a request that narrow it to a team or department, and turns such words into a
 * group that can test for a person and list its people. `groupsIn` gives the place in the text, at
 * most one, and `groupNamed` resolves a piece of text. Both try the asker's own team before any
 * department, and both rest on `OWN_TEAM` and `departmentIn`, so a change to either affects
 * finding and resolving alike.
 */
import { normText } from '../../../model/words'
import type { ReadCall } from '../../kernel/call'
import type { Group } from '../../kernel/skill'
import { departmentCalled, departmentNames, everyone, teamOf } from '../../people'
import { comparable, type Word } from './read-words'
import type { Span } from './spans'

/** Where a request narrows down whom it is about: "my team", "my guys", "amar line er", "in Sales", "production er". */
export function groupsIn(call: ReadCall, text: string, words: Word[]): Span[] {
  const own = OWN_TEAM.exec(text)
  if (own) return [{ text: own[0], at: own.index, end: own.index + own[0].length }]
  // A department's name alone is not enough: a word such as "in" has to lead to it, or an ending
  // has to follow it or close it. In "production er", the text after "production" is " er", which
  // `BELONGS` accepts.
  const place = words.find(
    ({ typed, at, end }) =>
      (LEADS_TO.test(text.slice(0, at)) ||
        BELONGS.test(text.slice(end)) ||
        /[\u0980-\u09ff](?:র|ে)$/.test(typed)) &&
      departmentIn(call, typed),
  )
  return place ? [{ text: text.slice(place.at, place.end), at: place.at, end: place.end }] : []
}

/** Whom somebody means by that; nothing where nobody is called so. */
export function groupNamed(call: ReadCall, typed: string): Group | undefined {
  const text = comparable(typed)
  if (OWN_TEAM.test(text)) {
    const team = new Set(ownTeam(call))
    return { has: id => team.has(id), people: () => [...team], label: 'in your team' }
  }
  const department = departmentIn(call, text)
  if (!department) return undefined
  const [id, name] = department
  const { byId } = everyone(call)
  const has = (person: string) => byId.get(person)?.departmentIds.includes(id) ?? false
  return { has, people: () => [...byId.keys()].filter(has), label: `in ${name}` }
}

/** Whoever leads nobody is in a team with those who have the same manager. */
function ownTeam(call: ReadCall) {
  const { me } = call
  // The asker is taken out first, so that a team holding nobody else counts as leading nobody and
  // falls back to the manager's reports. That second list is not filtered for the asker.
  const below = teamOf(call, me.id).filter(id => id !== me.id)
  const { byId, reports } = everyone(call)
  return below.length ? below : [...(reports.get(byId.get(me.id)?.managerId ?? '') ?? [])]
}

function departmentIn(call: ReadCall, typed: string) {
  // The word is tried as typed and without its Bengali ending, so a name that itself ends in র is
  // still found. “সেলসের” is also tried as “সেলস”.
  const wanted = [typed, typed.replace(/(?:ের|র|ে)$/, '')].map(departmentCalled)
  return [...departmentNames(call)].find(([, name]) => wanted.includes(normText(name)))
}

/**
 * There is no `g` flag, so `exec` and `test` keep no position between calls. The lookarounds stand
 * in for `\b`, which doesn't count Bengali letters as part of a word.
 */
const OWN_TEAM = new RegExp(
  `(?<![\\p{L}\\p{M}])(?:${[
    'my (?:own )?(?:team|line|section|people|guys|boys|girls|men|women|staff|workers|operators|crew|employees|salespeople|reports)',
    'our (?:team|line|section)',
    '(?:amar|amader) (?:team|line|section|dol)',
    'amar (?:lok(?:jon|era|ra|der|gula)?|chele(?:ra|der)?|meye(?:ra|der)?|operator(?:ra|der)?|worker(?:ra|der)?|staff)',
    '(?:আমার|আমাদের) (?:টিম|লাইন|সেকশন|দল)',
    'আমার (?:লোকজন|লোকেরা|লোকদের|লোক|ছেলেরা|ছেলেদের|মেয়েরা|মেয়েদের|অপারেটররা|অপারেটরদের|কর্মীরা|কর্মীদের)',
  ].join('|')})(?:['’]s?|s|ের|এর|র|ে)?(?![\\p{L}\\p{M}])`.normalize('NFKC'),
  'iu',
)
const LEADS_TO = /(?:^|\s)(?:in|from|of|joined|left)\s+(?:the\s+)?$/i
const BELONGS = /^(?:'s\b|\s+(?:er|e|te|r|department|dept|section|floor|এর|এ|বিভাগ|সেকশন)(?![\p{L}\p{M}]))/iu
