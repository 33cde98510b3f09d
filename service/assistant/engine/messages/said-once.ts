import { literally } from '../../../../model/words'
import type { Span } from '../reading/spans'
import { writtenSo } from '../reading/written-so'

/**
 * "Ask Sumi to clean machine 2 and Hasina machine 3", "Sumi ke bolo 7 tay ashte ar Hasina ke 8 tay": what to do is said once, and what
 * each has for it.
 */
export function saidOnce(text: string, people: Span[]): string[] {
  const [first, ...others] = people
  const begin = text.slice(0, first?.at)
  if (!first || !others.length || !TELLS.test(begin)) return []
  const said = people.map(({ end }, place) => text.slice(end, people[place + 1]?.at))
  const { told = '', does: typed = '' } = (begin ? TO_DO : TO_DO_IN_BANGLA).exec(said[0] ?? '')?.groups ?? {}
  const [does, when] = withoutWhen(typed)
  const theirs = said.slice(1).map(one => withoutWhen(ONLY_THEIRS.exec(one)?.groups?.theirs))
  const each = [does, ...theirs.map(([thing]) => inPlace(does, thing))]
  if (!does || each.some(one => !one)) return eachTheirThing(text, people)
  // "… to take line 2 and Hasina line 3 tomorrow": both tomorrow
  const whens = [when, ...theirs.map(([, when]) => when)]
  return people.map(({ at, end }, place) => {
    const then = whens[place] || when || whens.at(-1)
    return `${begin}${text.slice(at, end)}${told}${each[place]}${then ?? ''}`
  })
}

function withoutWhen(said = '') {
  const [when = ''] = WHEN_LAST.exec(said) ?? []
  return [said.slice(0, said.length - when.length), when] as const
}

/** “Machine 3” stands where “machine 2” did, and “the keys” where “the list” did. */
function inPlace(does: string, theirs: string) {
  const same = literally(theirs).replace(/[\d০-৯]+/g, '[\\d০-৯]+')
  const isLike = new RegExp(`(?<![\\p{L}\\p{M}\\d])${same}(?![\\p{L}\\p{M}\\d])`, 'iu')
  if (/[\d০-৯]/.test(theirs) && isLike.test(does)) return does.replace(isLike, theirs)
  return HAS_THING.test(theirs) && DOES_THING.test(does)
    ? does.replace(DOES_THING, `$1 ${theirs}`)
    : undefined
}

const TELLS = /^(?:(?:(?:please|pls) )?(?:tell|ask|message|inform|remind) )?$/i
const TO_DO = /^(?<told> )(?<does>to \p{L}[^:;.]{0,200}?)(?:,| and|, and) $/iu
const TO_DO_IN_BANGLA = writtenSo(
  '^(?<told> ?(?:ke|কে) (?:bol|বল)[\\p{L}\\p{M}]+ )(?<does>[^:;.।]{1,200}(?:te|তে))(?:,| (?:ar|r|আর|এবং)|, (?:ar|আর)) $',
)
const ONLY_THEIRS = writtenSo(
  '^ ?(?:(?:ke|কে) )?(?<theirs>[\\p{L}\\p{N}][^,:;.।]{0,60}?)(?:,| (?:and|ar|r|আর|এবং)|, (?:and|ar|আর))?[\\s.!।]*$',
)
const WHEN_LAST = / (?:today|tonight|tomorrow|(?:on )?\p{L}+day)$/iu
const HAS_THING = /^(?:the|an?|my|our) \p{L}+(?: \p{L}+)?$/iu
const DOES_THING = /^(to \p{L}+(?: (?:up|off|on|out|down|in))?) (?:the|an?|my|our) \p{L}+(?: \p{L}+)?$/iu

/** "Hasina ke bolo collar ar moriom ke cuff korte": what to do with it is said once, for both. */
function eachTheirThing(text: string, [first, second, ...others]: Span[]) {
  if (!first || !second || others.length || first.at) return []
  const { told = '', one = '' } = FIRST_THING.exec(text.slice(first.end, second.at))?.groups ?? {}
  const { other = '', does = '' } = SECOND_THING.exec(text.slice(second.end))?.groups ?? {}
  if (!told || !does) return []
  return [
    `${text.slice(0, first.end)}${told} ${one} ${does}`,
    `${text.slice(second.at, second.end)}${told} ${other} ${does}`,
  ]
}
const THING = '[\\p{L}\\p{M}\\d]+(?: [\\p{L}\\p{M}\\d]+)?'
const FIRST_THING = writtenSo(`^(?<told> ?(?:(?:ke|কে) )?(?:bolo|বলো)) (?<one>${THING}) (?:ar|r|আর|এবং) $`)
/** Whom somebody helps or calls is no other reader. */
const SECOND_THING = writtenSo(
  `^ ?(?:(?:ke|কে) )?(?!(?:help|call|phone|sh?ah?ajj?o|হেল্প|কল|ফোন|সাহায্য) )(?<other>${THING}) (?<does>[\\p{L}\\p{M}]+(?:te|তে))[\\s.!।]*$`,
)
