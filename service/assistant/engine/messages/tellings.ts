import { AND as JOINS } from '../days/day-words'
import type { Request } from '../reading/read-request'
import type { Span } from '../reading/spans'
import { saidOnce } from './said-once'

/** "Rakib and Nila", "রাকিব আর নীলা", "rakib n nila" */
export const ALSO = new RegExp(
  `^(?:['’]s|\\s*(?:ke|কে|er|র|ের))?\\s*(?:,(?:\\s*${JOINS}\\s)?|\\+|nd|r|vs\\.?|versus|${JOINS})\\s*$`,
  'i',
)

/** Those of a list who are named one right after the other, from the first on. */
export function namedTogether(text: string, [first, ...others]: Span[]) {
  if (!first) return []
  const all = [first, ...others]
  const end = others.findIndex((next, place) => !ALSO.test(text.slice(all[place]?.end, next.at)))
  return all.slice(0, end < 0 ? undefined : end + 1)
}

/**
 * "Tell Sumi to come at 7 and Jahanara to stay home", "sumi ke bolo … ar jahanara ke bolo …": what each of them is told, as if it were
 * all; nothing where there is only one message.
 */
export function tellingsIn({ text, people, days }: Request): string[] {
  const starts: { at: number; verb: string; from: number }[] = []
  const readers: Span[][] = []
  for (let rest = people; rest.length; ) {
    const together = namedTogether(text, rest)
    readers.push(together)
    rest = rest.slice(together.length)
    const [whom, last] = [together[0] as Span, together.at(-1) as Span]
    const [before, after] = [text.slice(0, whom.at), text.slice(last.end)]
    const own = IF_SO_FOR_THEM.test(before) ? undefined : TOLD.exec(before)
    const [first] = starts
    const and = AND.exec(before)
    // what stands behind a colon is all for the first
    if (first && text.slice(first.from, whom.at).includes(':')) break
    const isTold = own || (TOLD_IN_BANGLA.test(after) && (and || !before))
    const goesOn =
      first?.verb &&
      and &&
      (GOES_ON.test(after) ||
        (/^ask$/i.test(first.verb) && ASKS_ON.test(after)) ||
        (IS_SO.test(after) && !GIVES.test(text.slice(first.from, whom.at)))) &&
      !WANTS_OF_THEM.test(text.slice(first.from, whom.at))
    if (isTold) starts.push({ at: (own ?? and)?.index ?? 0, verb: own?.groups?.verb ?? '', from: whom.at })
    else if (goesOn) starts.push({ at: and.index, verb: first.verb, from: whom.at })
  }
  if (starts.length < 2 || starts[0]?.at) return saidOnce(text, readers)
  const [, thing = ''] = /\b(?:her|his) (\p{L}+)/iu.exec(text) ?? []
  const [, comes = ''] = /\s(to \p{L}+(?: \p{L}+)?) at\s/iu.exec(text) ?? []
  // "Remind Mahmud on Sunday to call, and Kamal to count": both are reminded then
  const [day, ...others] = days
  const isThen =
    day &&
    !others.length &&
    /^remind$/i.test(starts[0]?.verb ?? '') &&
    day.at < (starts[1]?.at ?? 0) &&
    TO_DO.test(text.slice(day.end))
  const when = isThen && (ON.exec(text.slice(0, day.at))?.[0] ?? '') + text.slice(day.at, day.end)
  return starts.map(({ verb, from }, place) => {
    const typed = text.slice(from, starts[place + 1]?.at).trim()
    const said = when && place ? typed.replace(/ (?=(?:to|about) )/, ` ${when} `) : typed
    // "… her leave is approved and Sumi that hers is declined", "… to come at 7, Sumi at 8"
    const whole = said
      .replace(/\b(?:hers|his)(?= (?:is|was|will|has)\b)/i, thing ? `her ${thing}` : '$&')
      .replace(/^(\S+) (?=at\s)/i, `$1 ${comes} `)
      .replace(/^(\S+) not (?:at all|(?=(?:before|after|until)\s))/i, comes ? `$1 not ${comes} ` : '$&')
      .trim()
    return `${verb} ${place ? whole : said}`.trim()
  })
}

const TO_DO = /^ (?:to|about) \p{L}/iu
const ON = /(?:on|by) $/i

/** Those whom the first message is for: "tell Sumi and Hasina …", "sumi ar hasina ke bolo …" */
export function readersTold({ text, people }: Request): Span[] {
  for (let rest = people; rest.length; ) {
    const together = namedTogether(text, rest)
    const isTold =
      TOLD.test(text.slice(0, together[0]?.at)) || TOLD_IN_BANGLA.test(text.slice(together.at(-1)?.end))
    if (isTold) return together
    rest = rest.slice(together.length)
  }
  return []
}

/** "Tell Nusrat to tell Sumi" is one message. */
const BEGINS =
  '(?:^|(?<!\\s)\\s*[,;.!]\\s*|(?<!\\s)\\s+(?=(?:and|then|also|n)\\s))(?:(?:and|then|also|n|please|pls)\\s+)*'
const TOLD = new RegExp(`${BEGINS}(?<verb>tell|ask|message|text|inform|remind|let)\\s+$`, 'i')
const TOLD_IN_BANGLA =
  /^\s*(?:ke|কে)\s+(?:bol[oe]n?|bolun|jana[on]+|likh[oe]n?|বলো|বলেন|বলুন|জানাও|জানান|লেখো)(?![\p{L}\p{M}])/iu
/** "Tell Sumi to check the needles. If they are broken, tell Rubel": that is for Sumi to do. */
const IF_SO_FOR_THEM =
  /(?:[,;.]| and| but) (?:(?:and|but) )?(?:if|when|whenever|once|as soon as) [^,;.]{2,80}, (?:then )?(?:please )?(?:tell|ask|message|text|inform|let) $/i
const AND = /(?:[,;।]\s*(?:(?:and|but|ar|আর) +)?|(?<!\s)\s+(?:and|but|n|ar|ebong|আর|এবং|ও) +)$/i
const GOES_ON =
  /^\s+(?:(?:that|to|not to|at|for|about|not (?=at all|before|after|until))\s?(?<=\s)|(?:sorry|thanks)[\s.!]*$)/i
/** "… no overtime on Friday, and Habib the store is open till 8" */
const IS_SO =
  /^\s+(?:(?:i|we|there)(?:['’]\p{L}+)?\s|(?:the|our|my|no|this|line)\s(?:[^\s,;.]+\s){1,3}?(?:is|are|was|will|has|have|can|must|comes?|starts?|opens?|closes?|leaves?|needs?)(?!\p{L}))/iu
/** "Give Rubel the keys and Habib the list that we have": both are for whoever hands them out. */
const GIVES = /\b(?:give|hand|show|send|bring|pay|teach|lend|offer|ask|tell|remind)\b/i
/** "Ask Selina how many rolls are left, and Jamal how many buttons" */
const ASKS_ON = /^\s+(?:if|whether|why|where|when|how|what|which|who)\s/i
/** "Tell Tanvir that I want Rafi to come and Nila to stay" tells only him. */
const WANTS_OF_THEM = /\b(?:want|need|told|asked|expect|allow|let|help|for \p{L}+ to)\b/iu
