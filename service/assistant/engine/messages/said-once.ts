import { literally } from '../../../../model/words'
import type { Span } from '../reading/spans'
import { writtenSo } from '../reading/written-so'

/**
 * "Ask Sumi to clean machine 2 and Hasina machine 3", "tell Sumi the thread is here, and Hasina the buttons", "Sumi ke bolo hata korte ar
 * Hasina ke collar": what is to be done, or is so, is said once, and then what each has for it. `readers` are those who are named together.
 */
export function saidOnce(text: string, readers: Span[][]): string[] {
  const whoms = readers.flatMap(([first, ...others]) =>
    first ? { at: first.at, end: others.at(-1)?.end ?? first.end } : [],
  )
  const begin = text.slice(0, whoms[0]?.at)
  if (whoms.length < 2 || !TELLS.test(begin)) return []
  const said = whoms.map(({ end }, place) => text.slice(end, whoms[place + 1]?.at))
  const { told = '', does: typed = '' } = (begin ? FIRST : FIRST_IN_BANGLA).exec(said[0] ?? '')?.groups ?? {}
  const [does, when] = withoutWhen(typed)
  const theirs = said.slice(1).map(one => withoutWhen(ONLY_THEIRS.exec(one)?.groups?.theirs))
  const each = [does, ...theirs.map(([thing]) => thing && inPlace(does, thing))]
  if (!does || each.some(one => !one)) return eachTheirThing(text, whoms)
  // "… to take line 2 and Hasina line 3 tomorrow": both tomorrow
  const whens = [when, ...theirs.map(([, when]) => when)]
  return whoms.map(({ at, end }, place) => {
    const then = whens[place] || when || whens.at(-1)
    return `${begin}${text.slice(at, end)}${told}${each[place]}${then ?? ''}`
  })
}

function withoutWhen(said = '') {
  const [when = ''] = WHEN_LAST.exec(said) ?? []
  return [said.slice(0, said.length - when.length), when] as const
}

/**
 * What the next one reads: “machine 3” stands where “machine 2” did, and “the keys” where “the list” did. Nothing where the first may be the
 * one who does that for the next, as in "… to send me the plan and Hasina the list".
 */
function inPlace(does: string, theirs: string) {
  const isToDo = TO_DO.test(does)
  const same = literally(theirs).replace(/[\d০-৯]+/g, '[\\d০-৯]+')
  const isLike = new RegExp(`(?<![\\p{L}\\p{M}\\d])${same}(?![\\p{L}\\p{M}\\d])`, 'iu')
  if (/[\d০-৯]/.test(theirs) && isLike.test(does))
    return isToDo || does.replace(isLike, '') === '' ? does.replace(isLike, theirs) : undefined
  if (/^not to$/i.test(theirs)) return does.replace(/^(?=to )/i, 'not ')
  // "… to call Azad and Tasnim Golam Mostafa"
  if (CALLS.test(does) && ONLY_NAMED.test(theirs)) return does.replace(CALLS, `$1 ${theirs}`)
  if (DONE_FOR_SOMEBODY.test(does) || DONE_FOR_SOMEBODY.test(theirs)) return undefined
  if (IN_BANGLA.test(does))
    return IN_BANGLA.test(theirs) ? theirs : does.replace(IN_BANGLA, (_, verb: string) => `${theirs} ${verb}`)
  if (!HAS_THING.test(theirs)) return undefined
  // "Tell Sumi the collars and Hasina the cuffs"
  if (HAS_THING.test(does)) return theirs
  if (isToDo) return DOES_THING.test(does) ? does.replace(DOES_THING, `$1 ${theirs}`) : undefined
  const [, how] = THING_IS.exec(does) ?? []
  return how && `${theirs} ${/[^s]s$/i.test(theirs) ? 'are' : 'is'} ${how}`
}

const TELLS = /^(?:(?:(?:please|pls) )?(?:tell|ask|message|inform|remind) )?$/i
const JOINED = '(?:,| (?:and|ar|r|আর|এবং)|, (?:and|ar|আর))'
const FIRST = writtenSo(`^(?<told> )(?<does>\\p{L}[^:;.]{0,200}?)${JOINED} $`)
const FIRST_IN_BANGLA = writtenSo(
  `^(?<told> ?(?:ke|কে) (?:bol|বল)[\\p{L}\\p{M}]+ )(?<does>[^:;.।]{1,200}(?:te|তে))${JOINED} $`,
)
const ONLY_THEIRS = writtenSo(
  `^ ?(?:(?:ke|কে) )?(?<theirs>[\\p{L}\\p{N}][^,:;.।]{0,60}?)${JOINED}?[\\s.!।]*$`,
)
const WHEN_LAST = / (?:today|tonight|tomorrow|(?:on )?\p{L}+day)$/iu
const TO_DO = writtenSo('^(?:(?:not )?to|if|whether) \\p{L}|(?:te|তে)$')
const CALLS = /^(to (?:call|phone|visit|meet|see|e?mail|text|message)) \p{L}+(?: \p{L}+)?$/iu
const ONLY_NAMED =
  /^(?!(?:back|again|now|too|also|as|please|pls|first|then|soon|later|instead|know|the|an?|my|our)(?!\p{L}))\p{L}+(?: \p{L}+)?$/iu
const A_THING = String.raw`(?:(?:the|an?|my|our) \p{L}+(?: \p{L}+)?|(?:line|machine|lot|table|gate) \d+)`
const HAS_THING = new RegExp(`^${A_THING}$`, 'iu')
const DOES_THING = new RegExp(
  String.raw`^((?:to|if s?he has|if s?he) \p{L}+(?: (?:up|off|on|out|down|in))?) ${A_THING}$`,
  'iu',
)
const THING_IS = /^(?:the|my|our) \p{L}+(?: \p{L}+)? (?:is|are) ([^,]+)$/iu
/** "Collar korte", "machine clean korte" */
const IN_BANGLA = writtenSo(
  '^[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)? ((?:(?:check|clean|sh?elai|iron|pack|count|ready|sh?esh|চেক|ক্লিন|সেলাই|রেডি|শেষ) )?[\\p{L}\\p{M}]+(?:te|তে))$',
)
/** Whom somebody is to call, help or give something is no other reader. */
const DONE_FOR_SOMEBODY = writtenSo(
  '^to (?:give|send|show|bring|hand|lend|offer|teach|pay|tell|ask|get) ',
  '|(?<![\\p{L}\\p{M}])(?:help|call|phone|sh?ah?ajj?o|ph?one|হেল্প|কল|ফোন|সাহায্য) |(?:^| )(?:di|pat?ha|dekha|shikha|bojha|bol|jana|an|ni|দি|পাঠা|দেখা|শিখা|শেখা|বোঝা|বল|জানা|আন|নি)(?:te|তে)$',
)

/** "Hasina ke bolo collar ar moriom ke cuff korte": what to do with it is said once, for both. */
function eachTheirThing(text: string, [first, second, ...others]: Where[]) {
  if (!first || !second || others.length || first.at) return []
  const { told = '', one = '' } = FIRST_THING.exec(text.slice(first.end, second.at))?.groups ?? {}
  const { other = '', does = '' } = SECOND_THING.exec(text.slice(second.end))?.groups ?? {}
  if (!told || !does || DONE_FOR_SOMEBODY.test(`${other} ${does}`)) return []
  return [
    `${text.slice(0, first.end)}${told} ${one} ${does}`,
    `${text.slice(second.at, second.end)}${told} ${other} ${does}`,
  ]
}
type Where = Pick<Span, 'at' | 'end'>
const THING = '[\\p{L}\\p{M}\\d]+(?: [\\p{L}\\p{M}\\d]+)?'
const FIRST_THING = writtenSo(
  `^(?<told> ?(?:(?:ke|কে) )?(?:bolo|বলো)) (?<one>${THING})(?<!te|তে) (?:ar|r|আর|এবং) $`,
)
const SECOND_THING = writtenSo(
  `^ ?(?:(?:ke|কে) )?(?<other>${THING}) (?<does>[\\p{L}\\p{M}]+(?:te|তে))[\\s.!।]*$`,
)
