import { isSomebody } from './others-named'

/**
 * "Her" to whom it is: “you” in "gave her two days off", “your” in "gave her card to Nusrat". Both ways, where what stands beside it
 * doesn't tell.
 */
export function herAsYou(said: string): string[] {
  const known = said.replace(GIVES_HER, toHer).replace(HER, 'you')
  const either = known.replace(MAY_GIVE_HER, toHer)
  return [...new Set([either, known])].map(way => way.replace(/\bher\b/gi, 'your'))
}

/** "You have to bring her card", "send her report": nobody does that to themselves. */
function toHer(all: string, verb: string, at: number, said: string) {
  const does = said
    .slice(0, at)
    .match(/\b(?:i|we|they|you)\b/gi)
    ?.at(-1)
  const isOther = does
    ? !/^you$/i.test(does)
    : !/^(?:give|send|show|bring|buy|teach|help|make|pay)$/i.test(verb)
  // "I helped her mother"
  const [next = ''] = /\p{L}+/u.exec(said.slice(at + all.length)) ?? []
  return isOther && !isSomebody(next) ? `${verb} you` : all
}

/** Whether “her” there is whom, and not whose. */
export const isHerself = (before: string, after: string) =>
  !/^your\b/i.test(herAsYou(`${before}her${after}`).at(-1)?.slice(before.length) ?? '')

const WEEKDAY = '(?:sun|mon|tues|wednes|thurs|fri|satur)day'
const WHEN = [
  'now|first|today|tonight|tomorrow|yesterday|again|once|twice|back|home|here|there|around|alone|soon|early|late|later|earlier|already|always|never',
  `personally|directly|badly|urgently|nicely|properly|quickly|immediately|${WEEKDAY}`,
  `(?:last|next|this|every) (?:week|month|year|time|night|morning|evening|${WEEKDAY})`,
  '(?:\\d+|two|three|four|five|many|several) (?:times|(?:minutes|hours|days|weeks|months) ago)|\\d[\\d:.]* ?[ap]m',
].join('|')
/** No thing of hers begins so. */
const OTHER =
  'at|in|on|to|for|about|before|after|with|without|when|and|n|but|or|if|that|because|since|while|until|till|by|from|as|so|who|what|where|how|why|whether|too|not|than|i|we|you|they|s?he|it|the|an?|this|these|those|my|our|some|any|more|enough|every|all|over|off|up|out|down|into|of|near|is|was|has|had'
const ENDS = `(?:\\s*[^\\p{L}\\p{N}\\s'’-]|\\s*$|\\s+(?:${OTHER})(?![\\p{L}'’]))`
/** "I want to see her at 4", but "I want her report" */
export const BEHIND_HER = `(?!\\s+back (?:is|was|has|hurts?|aches?)(?!\\p{L}))(?=${ENDS}|\\s+(?:${WHEN})(?:${ENDS}|\\s+(?:${WHEN})(?![\\p{L}'’])))`
const HER = new RegExp(`\\bher${BEHIND_HER}`, 'giu')

/** "Gave her leave", but "gave her card to Nusrat" */
const GIVES_HER =
  /\b(let(?:ting)?|g[ai]v(?:e|en|ing)|grant(?:ed)?|allow(?:ed)?|offer(?:ed)?|promised?|owed?) her(?= (?!(?:\S+ ){1,3}(?:to|away|back)\b))/gi
const MAY_GIVE_HER =
  /\b(g[ai]v(?:e|en|ing)|sen[dt]|show(?:ed|n)?|br(?:ing|ought)|b(?:uy|ought)|taught|teach|help(?:ed)?|ma[dk]e|(?:pay|paid|need)(?= her (?:\d|two|three))) her(?= \S)/gi
