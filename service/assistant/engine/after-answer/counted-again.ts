/*
 * Repeats the last lookup with costs put back that it had left out. The words after “with” are
 * compared with what each of the last uses of that skill left out, and each use is built anew with
 * the shorter list. It is all or nothing: an empty list comes back unless every one of them
 * changes.
 */
import { eachNamed } from '../../../kernel/each-named'
import { namedIn } from '../../../kernel/left-out'
import type { Use } from '../engine'
import { stemsIn } from '../reading/choices'
import { comparable } from '../reading/read-words'
import { toUse } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Thinking } from '../thinking'
import { lastUses } from './how-it-stands'
import { justLookedUp } from './last-used'

/** "Profit in December without rent?", "and with rent?": the last again, with what it had left out, and each of several together. */
export function countedAgain(thinking: Thinking): Use[] {
  const last = justLookedUp(thinking)
  // The English and the Bangla form have a group each, and only the one that matched is filled.
  const what = WITH.exec(comparable(thinking.request.text).trim())?.slice(1).find(Boolean)
  // no revenue has the VAT in it
  if (!last || !what || OF_TAX.test(what)) return []
  const named = eachNamed(what).map(stemsIn)
  // The spaces around both sides make whole words match: “rent” puts back “house rent”, but is not
  // found inside “current”.
  const isNamed = (one: string) => named.some(name => ` ${stemsIn(one)} `.includes(` ${name} `))
  const each = lastUses(thinking.turn.messages).filter(({ skill }) => skill === last.skill.name)
  const again = each.flatMap(({ values: { without, ...before } }) => {
    const leftOut = without ? eachNamed(namedIn(String(without))) : []
    // With rent and salaries left out, “and with rent?” keeps only salaries here, and “with
    // everything” keeps nothing.
    const still = EVERYTHING.test(what) ? [] : leftOut.filter(one => !isNamed(one))
    const rest = still.length ? { without: `without ${still.join(' and ')}` } : {}
    // A use whose list got no shorter is dropped, which the comparison of lengths below then
    // notices.
    return still.length < leftOut.length ? toUse(last.skill, { ...before, ...rest }) : []
  })
  return again.length === each.length ? again : []
}

export const WITH = writtenSo(
  '^(?:(?:and|but|so|now|what about|how about) )*(?:with|including|counting) (?:the |our )?([\\p{L}\\p{M} ,&]{2,60}?)(?: (?:too|again|as well|in it|included))?[^\\p{L}\\p{M}\\p{N}]*$',
  '|^(?:(?:ar|r|আর) )?([\\p{L}\\p{M} ,&]{2,60}?) ?(?:sh?oho|sh?ohit|dhore|niye|সহ|ধরে|নিয়ে)(?: (?:koto|কত))?[^\\p{L}\\p{M}\\p{N}]*$',
)
const OF_TAX = writtenSo('^(?:vat|tax(?:es)?|ভ্যাট|ট্যাক্স|কর)$')
const EVERYTHING = writtenSo('^(?:everything|all(?: of (?:it|them)| costs)?|sh?ob(?: kichh?u)?|সব(?: কিছু)?)$')
