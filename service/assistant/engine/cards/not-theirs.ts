import type { ReadCall } from '../../../kernel/call'
import { AND, idsOf, TELLS } from '../messages/not-for'
import { writtenSo } from '../reading/written-so'

/**
 * "Approve Sumi's leave, not Hasina's", "hasina er ta na, sumi er ta approve koro": whoever is named only to be ruled out is no part
 * of what is decided. Of all that waits, theirs is the exception.
 */
export function withoutThoseNotMeant(call: ReadCall, text: string) {
  if (!DECIDES.test(text) || IS_TOLD.test(text)) return text
  const idsIn = (one: string) =>
    [one, one.replace(OWN, '')].map(name => idsOf(call, name)).find(ids => ids.length)
  const names: string[] = []
  const without = (left: string, pattern: RegExp) =>
    left.replace(pattern, (said: string, typed: string) => {
      const each = typed.split(AND)
      if (!each.every(idsIn)) return said
      names.push(...each.map(one => (idsOf(call, one).length ? one : one.replace(OWN, ''))))
      return ', '
    })
  const wish = [NOT_THEIRS, THEIRS_NOT].reduce(without, text).replace(AROUND, '')
  if (!names.length) return text
  const out = new Set(names.flatMap(idsIn))
  const named = ALL.test(wish) ? [] : wish.split(BETWEEN_WORDS).flatMap(word => idsIn(word) ?? [])
  // "approve Hasina's leave, no, not Hasina's"
  if (named.length) return named.every(id => out.has(id)) ? `don't ${wish}` : wish
  return IN_BANGLA.test(wish)
    ? `${names.join(' ar ')} bade sobar ${wish}`
    : `${wish.replace(THE_LEAVE, '$1 all ')} except ${names.map(name => `${name}'s`).join(' and ')}`
}

const NAME = String.raw`[\p{L}\p{M}]+(?: [\p{L}\p{M}]+)??`
const NAMES = `${NAME}(?:(?:,| and| or| ar| o| আর| ও) ${NAME})??`
const ITS = "(?:['’]s?)?(?: (?:one|leave|request))?"
const END = String.raw`(?=\s*(?:[,;.!।]|$))`
const NOT_THEIRS = writtenSo(
  String.raw`(?:^|[\s,;.!–-]+)(?:(?:but|and|no+|wait|sorry)[\s,]+)*not (?:for )?(${NAMES})${ITS}${END}`,
)
/** "Hasina er ta na", "hasina's not" */
const THEIRS_NOT = writtenSo(
  String.raw`(?:^|[,;.!।]\s*|\s(?:but|kintu|কিন্তু) )(${NAMES})(?:['’]s (?:(?:one|leave) )?not|(?: (?:er|r|এর|র))?(?: ?(?:ta|টা|chuti|ছুটি|leave))* (?:na|noy|না|নয়))${END}`,
)
/** "Hasinar ta", "হাসিনার" */
const OWN = /(?:['’]s?|er|r|ের|র)$/iu
const AROUND = /^[\s,;.!।–-]+|[\s,;.!।–-]+$/gu
const BETWEEN_WORDS = /[^\p{L}\p{M}'’]+/u

const DECIDES = writtenSo(
  String.raw`(?<![\p{L}\p{M}])(?:approve|accept|allow|grant|reject|decline|refuse|onumodon|monjur|অনুমোদন|মঞ্জুর|এপ্রুভ|অ্যাপ্রুভ)(?![\p{L}\p{M}])`,
)
/** What others read, or what is to be done later, says all of it. */
const IS_TOLD = writtenSo(`[:?]|^${TELLS} `)
const ALL = writtenSo(
  String.raw`(?<![\p{L}\p{M}])(?:all|every\p{L}*|team|sh?ob(?:ar|gul[ao])?|সব|সবার)(?![\p{L}\p{M}])`,
)
const IN_BANGLA = writtenSo(String.raw`(?:kor|dao|den|din|কর|দাও|দেন|দিন)[\p{L}\p{M}]*$`)
const THE_LEAVE = /^(approve|accept|allow|grant|decline|reject|refuse) (?:(?:all|of|the|my|their) )*/i
