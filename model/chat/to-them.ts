import type { Gender } from '../people/face'
import { upperFirst } from '../words'
import { eachTold, STOP } from './each-told'
import { BEHIND_HER, herAsYou, isHerself } from './her-or-you'
import { withHisSpelled } from './his-in-bangla'
import { mayBe, type Named, otherNamed } from './others-named'
import { strangerNamed } from './stranger-named'
import { toldOn } from './told-on'
import { withPause } from './with-pause'
import { namedInBangla, youInBangla } from './you-in-bangla'

interface Read {
  /** of whoever reads it */
  g?: Gender | undefined
  /** what they read before that */
  before?: string
  /** “if she is late” is a condition there, and no question */
  isTold?: boolean
}

/**
 * How a message reads to whoever gets it: "Tell Hasina that her leave is approved" is "your leave is approved". More than one
 * way where somebody else may be meant, and none where that can't be said.
 */
export function toThem(typed: string, people: Named[], from: Read = {}): string[] {
  // “MER-8 Packing list”: what a message is about is nobody whom “she” could mean
  const [thing = '', rest = ''] = ABOUT_THING.exec(typed)?.slice(1) ?? []
  if (rest) return toThem(rest, people, from).map(way => thing + way)
  const said = withPause(typed.replace(THAT_IF, ''))
  const read = !THAT_IF.test(typed) ? from : { ...from, isTold: true }
  const behind = (before: string) => ({ ...read, before: `${read.before ?? ''} ${before}` })
  const { wonders = '', why } =
    [ASKED_WITH_WHY, ASKED_TO_KNOW, ASKED_WITH_REASON].map(way => way.exec(said)?.groups).find(Boolean) ?? {}
  if (why && !read.isTold) {
    const reasons = toThem(why.replace(/^(?=need)/i, 'I '), people, behind(wonders))
    return toThem(wonders, people, read).flatMap(way =>
      reasons.map(reason => `${way.replace(/[.?!]*$/, '?')} ${upperFirst(reason)}`),
    )
  }
  const { so = '', whom = '', does = '' } = ASKED_OF_HER.exec(said)?.groups ?? {}
  const asks: Gender = /^her$/i.test(whom) ? 'f' : 'm'
  if (whom && STATES_SO.test(so) && mayBe(read.g, asks)) {
    // "Sumi is sick and ask her to go home": her, or whoever reads it
    const isOther = otherNamed(`${read.before ?? ''}\n${so}`, people, asks) !== undefined
    const orders = [`please ${does}`, ...(isOther ? [`ask ${whom} to ${does}`] : [])]
    return toThem(so, people, read).flatMap(way => orders.map(order => joined(way, STOP, order)))
  }
  const next = toldOn(said)
  // to one reader, “them” are others
  if (next && !next.isToThem) {
    // "the client wants 5% and ask what she thinks": the client, or whoever reads it
    const isOfNobodyHere =
      next.isAsked && SHE_OR_HE.test(next.what) && !namesOf(people).some(name => next.first.includes(name))
    const asked = [behind(next.first), ...(isOfNobodyHere ? [read] : [])]
    const more = [...new Set(asked.flatMap(from => toThem(next.what, people, from)).map(askedNext))]
    return toThem(next.first, people, read).flatMap(way => more.map(one => joined(way, STOP, one)))
  }
  const [first, ...more] = eachTold(said, namesOf(people))
  const ways = first && more.length ? partToThem(first.text, people, read) : []
  // “can you tell me if it came and if it is ok?” asks both
  if (!first || !more.length || ways[0]?.startsWith(ASKED)) return partToThem(said, people, read)
  let before = first.text
  return more.reduce((ways, { text, join }) => {
    const next = partToThem(text, people, behind(before)).map(way => (WONDERS.test(way) ? asked(way) : way))
    before += ` ${text}`
    return ways.flatMap(way => next.map(one => joined(way, join, one)))
  }, ways)
}

/** "Hasina and Moriom had a fight and ask her to come" */
const ASKED_OF_HER =
  /^(?<so>.+?)(?:\s*[,.;]\s*(?:and )?|\s+and )(?:(?:also|then|please) )*ask (?<whom>him|her) to (?<does>\p{L}.*)$/isu
/** Nobody is to do that, so that no order could go on. */
const STATES_SO =
  /^(?!to |please |not )(?:that )?\p{L}.* (?:is|are|am|was|were|has|have|had|can|can['’]?t|will|won['’]?t|did|came|got|went|left|needs?|wants?|\p{L}{2,}ed)(?!\p{L})/iu

const ABOUT_THING = /^(“[^”]+”: )(.+)$/s

/** "That if she is late again, she loses her bonus" */
const THAT_IF = /^that (?=(?:if|when|whenever|once|unless) )/i

const namesOf = (people: Named[]) => people.map(({ name }) => name)

/** "If she can come at 3. I need her": only the first is asked. */
const ASKED_WITH_WHY =
  /^(?<wonders>(?:if|whether|why|where|when|how|what|which|who) [^.?]+)(?<!\b(?:Md|Mst|Mrs?|Ms|Dr))\. (?<why>\p{Lu}.*)$/su
/** "If the bank said anything, need to know before Thursday" */
const ASKED_TO_KNOW =
  /^(?<wonders>(?:if|whether) [^.?]+?)[,;–-]+ (?<why>(?:(?:i|we) )?(?:(?:really|just|urgently) )?need (?:to know|(?:it|this|an? answer))(?!\p{L}).*)$/isu
/** "If I can go home early, my head hurts": whoever says what happens then, as in “if I can come, I will call”, asks nothing. */
const ASKED_WITH_REASON =
  /^(?<wonders>(?:if|whether) (?:(?:i|we|s?he|they)|(?:the|my|our) \p{L}+(?: \p{L}+)?) (?:can|could|may|might|should) [^,.?]+), (?<why>(?!(?:i|we)(?:['’]ll| will| would| can| should| must)(?!\p{L}))(?!.*(?<!\p{L})(?:you|s?he|they) (?:should|must|ha(?:s|ve) to|needs? to|will|can)(?!\p{L}))(?:(?:i|we|my|our|the|there|as|because|since)(?:['’]\p{L}+)? |\p{L}+ (?:is|are|was|were|has|came|left)(?!\p{L})).*)$/isu

const joined = (one: string, join: string, next: string) =>
  join === STOP
    ? `${one.replace(/[\u0980-\u09ff]$/, '$&।').replace(/[^.?!।]$/, '$&.')} ${upperFirst(next)}`
    : one + join + next

const askedNext = (what: string) =>
  what.endsWith('?') ? what : WONDERS.test(what) ? asked(what) : `${what.replace(/[.!।\s]+$/, '')}?`

/** The same for several people, each half as `read` puts it. */
export function inSentences(said: string, names: string[], read = (text: string) => text): string {
  const next = toldOn(said)
  if (next) {
    const what = read(next.what)
    const more = next.isAsked ? askedNext(what) : what
    return joined(inSentences(next.first, names, read), STOP, more)
  }
  const [first, ...more] = eachTold(said, names).map(({ text, join }) => ({ text: read(text), join }))
  if (!first || !more.length || WONDERS.test(first.text)) return read(said)
  return more.reduce(
    (one, { text, join }) => joined(one, join, WONDERS.test(text) ? asked(text) : text),
    first.text,
  )
}

function partToThem(said: string, people: Named[], { g, before = '', isTold }: Read): string[] {
  const told = withHisSpelled(said)
    .replace(/^not to (?=\p{L})/iu, 'please don’t ')
    .replace(/\b(s?he)s\b/gi, "$1's")
    .replace(IS_THEIRS, theirs => (mayBe(g, /^hers/i.test(theirs) ? 'f' : 'm') ? 'yours' : theirs))
  const [, thing] = ASKS_FOR.exec(told) ?? []
  // "Ask Lipi for the inspection report"
  if (thing)
    return asYours(thing).map(one =>
      IS_SHARED.test(one) ? `can we have ${one}?` : `can I have ${one}, please?`,
    )
  const inBangla = youInBangla(told, namesOf(people), false, before)
  if (inBangla) return inBangla
  const [, they] = SHE_OR_HE.exec(told) ?? []
  const [, wonders = ''] = (!isTold && WONDERS.exec(told)) || []
  // "Ask Nadia if the collar is approved"
  // "Ask Shirin how many pieces they finished": her and her people, or others
  if (THEY_DO.test(told)) return [asked(asYoursAll(told)), asked(told)]
  if (!they && isTold) return [told]
  if (!they) {
    if (YOU_DO.test(told) || STATED.test(told)) return [asked(told)]
    const isAsked = /^(?:if|whether)$/i.test(wonders) && !OF_OTHERS.test(told.replace(IF_I, ''))
    return [askedByUs(told) ?? (isAsked ? asked(told) : told)]
  }
  // "his wife called and he should ring her": she is his wife
  const [kin, ofKin] = g ? OF_KIN[g] : []
  const { 0: relative = '', index: at = -1 } = kin?.exec(told) ?? {}
  if (ofKin && relative && told.search(ofKin) > at)
    return partToThem(told.replace(ofKin, '_$&'), people, { g, before, isTold }).map(way =>
      way.replace(/(?<!\S)_(?=\p{L})/gu, ''),
    )
  if ((SHE.test(told) && HE.test(told)) || TO_EACH_OTHER.test(told)) return []
  const meant: Gender = SHE.test(told) ? 'f' : 'm'
  const toldSoFar = `${before}\n${told}`
  const known = otherNamed(toldSoFar, people, meant)
  const met = strangerNamed(toldSoFar)
  const isColleague = people.some(({ name }) => name.toLowerCase() === met?.word.toLowerCase())
  // "I know Ruma Akter, she was here before, a good worker": whoever was named first
  const stranger = isColleague || (known && met && known.index <= met.index) ? undefined : met
  const other = stranger ?? known
  const place = other ? Math.max(0, other.index - before.length - 1) : told.length
  const [head, tail] = [told.slice(0, place), told.slice(place)]
  const theyRead = (way: string) => (isTold ? way : asTheyRead(way, wonders))
  const yours = asYours(told).map(theyRead)
  const kept =
    /^(?:if|whether)$/i.test(wonders) || (wonders && ORDERED_AS_TOLD.test(told))
      ? (askedByUs(told) ?? asked(told))
      : told
  // “he” may be a woman all the same, where nobody else is named
  if (!mayBe(g, meant)) return SHE_OR_HE.test(tail) ? [kept] : [...yours, kept]
  // "If she can cover for Hasina while she is away"
  if (SHE_OR_HE.test(head) && SHE_OR_HE.test(tail))
    // “her” right before “sister” is whose
    return [...asYours(head.replace(/\bher $/i, 'your ')).map(way => theyRead(way + tail)), ...yours]
  // "sit at Jahanara's machine until she's back": whoever does that waits for her
  if (other && UNTIL_BACK.test(tail) && !ABOUT_THEM.test(told)) return [kept]
  if (SHE_OR_HE.test(tail) && WANTS_THEM.exec(told)?.[1] !== other?.word) {
    if (MAY_DO.test(tail)) return [...new Set([theyRead(doneByReader(told)), ...yours, kept])]
    return WANTS_THEIRS.test(tail) || stranger?.isSure === false ? [...yours, kept] : [kept]
  }
  // "Shirin needs his help" is about no other man
  const isNamed = otherNamed(told, people, meant === 'f' ? 'm' : 'f')?.index === 0
  const isKnown =
    other ||
    isNamed ||
    wonders ||
    isTold ||
    SHE_OR_HE.test(before) ||
    ABOUT_THEM.test(told) ||
    WHAT_THEN.test(told) ||
    ONCE_THEY.test(told)
  // "The samples are late and he is angry" may be about a buyer; "the payroll is ready for him", "the meeting is at 4 and she should come"
  return isKnown || !(IS_OR_DOES.test(told) || isToDoTo(told)) ? yours : [...yours, told]
}

const OF_KIN: Record<'m' | 'f', [RegExp, RegExp]> = {
  m: [/\bhis (?:wife|mother|mum|mom|sister|daughter)\b/i, /\b(?:she|hers?|herself)\b/gi],
  f: [/\bher (?:husband|father|dad|brother|son)\b/i, /\b(?:he|him|his|himself)\b/gi],
}

/** "Welcome her", “take the samples to him”: nobody is asked to do that to themselves, while “the payroll is ready for him” may be theirs. */
function isToDoTo(said: string) {
  const { 0: they = '', index = 0 } = /\b(?:him|her)\b/i.exec(said) ?? {}
  const [before, after] = [said.slice(0, index), said.slice(index + they.length)]
  return they !== '' && !TELLS.test(before) && (/^him$/i.test(they) || isHerself(before, after))
}
const TELLS =
  /^(?:i|we)\b| (?:i|we|is|are|was|were|has|have|had|will|can|must|should|did|waits?|wants?|needs?|came|comes?|called|asked)\b/i
/** "Call me when she's back": whoever is to do it, and nobody else was named */
const ONCE_THEY =
  /^(?!(?:that|the|an?|my|our|this|these|those|there|i|we|you|they|it|no|all|\p{L}+['’]\p{L}+)\s)(?:(?!(?:is|are|was|were|has|have|had|will|can|came|went|left|said)\s)[^\s,;.]+\s){1,12}?(?:when|once|as soon as|before|after|until|if|while)\ss?he(?!\p{L})/iu
const IS_OR_DOES =
  /\bs?he(?:['’]s)? (?!(?:can|could|may|might|should|must|will|won|needs? to|ha(?:s|ve) to|is to)(?![a-z]))/i

/** "Nur Jahan is hers from now on": nobody is their own. */
const IS_THEIRS =
  /(?<=^(?:that )?(?!(?:the|an?|my|our|this|that|these|those|it|what|who|if|whether|when)\b)[a-z\d-]+(?: [a-z\d-]+){0,3}? is (?:now )?)(?:hers|his)(?= (?:from|now|again|since|too|and)\b|\s*[,.;]|\s*$)/i

/** "Babul is off, he must do it himself": none but what the reader is to do is said to them. */
const doneByReader = (told: string) => {
  const at = told.search(MAY_DO)
  return (
    told.slice(0, at) +
    told
      .slice(at)
      .replace(MAY_DO, they => spokenTo(they))
      .replace(/\b(?:him|her)self\b/i, 'yourself')
  )
}

function asTheyRead(yours: string, wonders: string) {
  const [, verb, rest] = IF_THEY.exec(yours) ?? []
  // "Ask Fahim if he can come at 3"
  if (verb) return `${verb} you${rest?.replace(/[.?!]*$/, '?')}`
  // "Tell Imran if I'm late he should start"
  if (WHAT_THEN.test(yours)) return yours
  return askedByUs(yours) ?? (wonders ? asked(yours) : yours)
}

/** "Ask them if they're ill": “if you're ill”, as a question */
export const askedOfYou = (yours: string) =>
  IF_YOU.test(yours) ? asTheyRead(yours.replace(/(?<=^\S+ you)['’]re(?!\p{L})/iu, ' are'), 'if') : yours
const IF_YOU = /^(?:if|whether) you(?!r)[^,]*$/i

const ASKED = 'can you tell me '
const asked = (what: string) => ASKED + what.replace(/[.?!]*$/, '?')

/** "Ask him if I can leave at 4", "what we should do first": in the words in which they would ask it themselves. */
function askedByUs(said: string) {
  const [, what = '', we = '', may, rest = ''] = (!WHAT_THEN.test(said) && WHETHER_WE.exec(said)) || []
  const asked = `${what} ${may} ${we.length > 1 ? 'we' : 'I'}${rest}`.trim()
  return may && asked.replace(/[.?!]*$/, '?')
}
const WHETHER_WE =
  /^(?:if|whether|(what|when|where|why|how)) (i|we) (can|could|may|might|should|shall|must|will|would|(?:am|are)(?!.*\b(?:me|us)\b))(?![\p{L}'’])((?:[^,]|,(?=\d))*)$/isu

/**
 * "She is sick", "tar chuti lagbe" with the name of whom it is about; nothing where somebody else may be, as in “the driver forgot
 * his phone” or “I met Azad Rahman and will call him”.
 */
export function withName(said: string, name: string) {
  const { before, they = '', after = '' } = FIRST_OF_THEM.exec(said)?.groups ?? {}
  if (before !== undefined) {
    if (strangerNamed(before)) return undefined
    const isTheirs = /^(?:his|hers)$/i.test(they) || (/^her$/i.test(they) && !isHerself(before, after))
    return `${before}${name}${isTheirs ? "'s" : ''}${after}`
  }
  return namedInBangla(said, name)
}

/** "If he can see her", asked of a man: only “her” is somebody else. */
export function besideReader(said: string, name: string, g: Gender) {
  const other = g && SHE.test(said) && HE.test(said) ? (g === 'm' ? SHE : HE).exec(said) : undefined
  if (!other) return undefined
  const [they] = other
  const [before, after] = [said.slice(0, other.index), said.slice(other.index + they.length)]
  const isTheirs = /^(?:his|hers)$/i.test(they) || (/^her$/i.test(they) && !isHerself(before, after))
  return `${before}${name}${isTheirs ? "'s" : ''}${after}`
}

/** "She works for her": the other way round, that is “she works for Moriom” */
export function withOtherNamed(said: string, name: string) {
  const both = TO_EACH_OTHER.exec(said)
  if (!both) return undefined
  const end = both.index + both[0].length
  const after = said.slice(end)
  return `${said.slice(0, end).replace(/\p{L}+$/u, name)}${/^ place\b/i.test(after) ? "'s" : ''}${after}`
}

/** "Tasnim has her now", "Nusrat wants to see him": whoever does that to somebody else */
export const doesToOther = (said: string) => WANTS_THEM.exec(said)?.[1]

/** The likeliest of these, for what stands on a card before they read it: "she can have the week after" is "you can have …". */
export const toReader = (said: string, people: Named[], g?: Gender) => toThem(said, people, { g })[0] ?? said

const asYoursAll = (said: string) =>
  said
    .replace(/\bthey\b/gi, 'you')
    .replace(/\btheir\b/gi, 'your')
    .replace(/\btheirs\b/gi, 'yours')
    .replace(/\bthemselves\b/gi, 'yourself')

/** "When you come", asked of several: nobody could read that alone. */
export const askedOfEach = (said: string) => (YOU_DO.test(said) ? asked(said) : said.replace(THAT_IF, ''))

/** To several, "their salary comes" and "I want to see them" are about each of them; "the buyers want their samples" isn't. */
export const asOneOfThem = (said: string, names: string[] = []) =>
  youInBangla(said, names, true)?.[0] ?? behindItAsYours(asYoursFirst(said))

/** "Tell Nusrat and Rubel to each send me what they need" */
const EACH_DOES = /^(?:(?:to|please) )*each (?=\p{L})/iu

const asYoursFirst = (said: string) =>
  (EACH_DOES.test(said) ? asYoursAll(said.replace(EACH_DOES, '')) : withYouForThem(said)) ??
  ([/^(?:(?:that )?(?:if|whether) )?(?:they|their)\b/i, THEY_DO, DOES_THEIRS, BEFORE_THEY, THEN_THEY].some(
    of => of.test(said),
  )
    ? asYoursAll(
        said.replace(
          /^(if|whether) they (can|could|will|would|may|should|are|were)\b(.*?)[.?!]*$/is,
          '$2 you$3?',
        ),
      )
    : said)

/** "I am ill, they should start", "bring your cards, someone comes to see them": said of nobody else who is named before it */
function behindItAsYours(said: string) {
  const parts = said.split(NEXT_CLAUSE)
  return parts
    .map((part, place) => {
      const before = parts.slice(0, place).join('')
      // “their people” are those of whoever reads it
      if (place % 2 || NAMES_PEOPLE.test((before + part).replace(THEIR_OWN, 'their'))) return part
      // "Update your leads, Ayesha wants to see them"
      const seen = NAMES_SEVERAL.test(before) && SEES_THINGS.test(part) ? undefined : withYouForThem(part)
      if (seen) return seen
      // "the sample is approved, they can start"
      const isTheirTurn =
        place && (THEY_MUST.test(part) || (THEY_CAN.test(part) && !NAMES_SEVERAL.test(before)))
      return isTheirTurn || OF_THEIRS.test(part) ? asYoursAll(part) : part
    })
    .join('')
}
const NEXT_CLAUSE =
  /(\s*[,;.]\s+(?:(?:and|but|so) )?|\s+(?:and|but|because|since|as|so|when|before|after) (?=\S+ \S))/iu
export const NAMES_PEOPLE = /(?<!\p{L})(?:\p{L}{2,}(?:er|or|ant|ent|man)s|guests|people|\p{L}*men)(?!\p{L})/iu
const THEIR_OWN = /(?<!\p{L})their (?:people|operators|workers|helpers)(?!\p{L})/giu
const SEES_THINGS = /(?<!\p{L})(?:see|needs?|send|give|show|bring) them(?!\p{L})/iu
/** What “can” or “will”, may as well be the samples. */
const THEY_MUST = /^they (?:(?:should|must|shall|may)(?!\p{L})|(?:have|need|ought) to )/iu
const THEY_CAN = /^they (?:can|could|will|may)(?!\p{L})/iu
/** "Mizan repairs their machines", "it was their fault": an order has no such beginning. */
const OF_THEIRS =
  /^(?:that )?(?:(?:i|we|it|this|that|he|she|someone|somebody|nobody)(?:['’]\p{L}+)?|(?:the|an?|my|our) \p{L}+|(?!to |please |every|each |all )\p{L}+(?= (?:is|was|has|will|\p{L}{2,}(?:[^su]s|ed)) )) (?:\S+ ){0,5}?their(?!\p{L})/iu

/** "I want to see them at 4 with their reports": nobody else is named before “them” whom it could mean. */
function withYouForThem(said: string) {
  const { before, rest = '' } = SEES_THEM.exec(said)?.groups ?? {}
  if (before === undefined) return undefined
  // "I will call them before the buyers bring their samples"
  const isOfOthers = NAMES_SEVERAL.test(rest.slice(0, rest.search(/\b(?:they|them|their)\b/i)))
  return `${before}you${isOfOthers ? rest : asYoursAll(rest).replace(/\bthem\b/gi, 'you')}`
}

/** Whether “them” in a message to several people is those who read it, as long as nobody else was just spoken of. */
export const speaksToThem = (said: string) =>
  withYouForThem(said) !== undefined || youInBangla(said, [], true) !== undefined

/** Of "I will send them on Sunday", those may be the samples. */
const SEES_THEM = new RegExp(
  [
    '^(?<before>(?:that )?(?:',
    "(?:i|we)(?:['’]?(?:ll|d|m|re))?",
    '|(?:the|an?|my|our|some(?:one|body))(?: (?!(?:and|or|of|for|with|who|that|to)\\b)\\p{L}+){0,4}?',
    '|(?!(?:who|what|when|if|you|they|please)\\b)\\p{L}+(?= (?:wants|needs|has|would like) to | will | is waiting | waits ))',
    "(?: (?:will|can|must|should|would|have|has|needs?|wants?|like|love|hope|am|are|is|going|com(?:ing|es?)|to|just|also|still|really|can['’]?t|won['’]?t|not))*",
    ' (?:see|meet|call|phone|visit|help|thank|invite|(?:speak|talk|sit(?: down)?|have (?:an? )?(?:meeting|word|chat|talk|lunch|tea)) (?:to|with)|wait(?:s|ing)? for',
    '|proud of|needs?(?= them (?:in|at|on|here|to) )|(?:send|give|show|tell|bring|pay)(?= them (?:the|an?|my|our|some|more|what|when|how) )) )',
    'them(?!\\p{L})(?<rest>.*)$',
  ].join(''),
  'isu',
)
const NAMES_SEVERAL = /(?<!\p{L})\p{L}{2,}(?![su])\p{L}s(?!\p{L})/iu
/** "How many people they need on Saturday", "when they come": asked of somebody else, in the order of a statement */
const [THEY_DO, YOU_DO] = ['they', 'you'].map(
  who =>
    new RegExp(
      `^(?:how (?:many|much)(?: [a-z]+){0,3}?|which(?: [a-z]+){1,3}?|what(?: time)?|whom?|when|where|how|why) ${who}(?:['’][a-z]+)? [a-z][^,?]*(?:, (?:by|before|on|until|for) [^,?]*)?$`,
      'i',
    ),
) as [RegExp, RegExp]

/** "How the new operators are doing", "whose turn it is": nobody asks somebody in that order. */
const STATED =
  /^(?:(?:how|where) (?:the|my|our|this|that|these|those) (?:\p{L}+ ){1,3}?(?:is|are)|whose \p{L}+ (?:it|this|that) is)(?!\p{L})[^,?]*$/iu

/** "To update their leads", "come in with their cards": nobody else is named before that. */
const DOES_THEIRS =
  /^(?:(?:please|not|don['’]t|to) )*\p{L}+(?: (?:all|both|each|in|up|out|off|on|at|to|with|for|of|me|us|back|only|just))* their\b/iu

/** "Clean the table before they leave"; of "check the cartons before they leave", those may be the cartons. */
const BEFORE_THEY =
  /^(?:(?:please|not|don['’]t|to) )*(?:\p{L}+(?: (?:in|out|up|off|on|home|here|me|us))*|(?:come|go|report|stop by)(?: (?:to|at|by|in))? (?:my|our|the) \p{L}+|(?:clean|wipe|wash|lock|close|shut|cover|switch|turn|check|sweep|empty|sign|fill|finish|count|put)(?: (?!(?:and|or|people) )(?:\p{L}*(?!s)\p{L}|\p{L}*[su]s)){1,5}) (?:before|after|when|once|until|if|as soon as) they\b|^(?:(?:please|not|don['’]t|to) )*(?!(?:call|tell|ask|phone|meet|see|catch|visit|inform|message|remind|help|pay|thank|let) )(?:\p{L}+ ){1,6}?(?:before|after|when) they (?:go (?:home|out|to lunch)|(?<=(?:machine|table|floor|light|window|door|fan)s? (?:before|after|when) they )(?:go|leave)|eat|sit|check (?:in|out)|clock (?:in|out)|start work|finish work)(?!\p{L})/iu

/** "If the power goes, they must send everybody home": nothing before it is several */
const THEN_THEY =
  /^that (?:if|when|whenever|once|unless) (?:it|i|we|(?:the|an?|our|my) \p{L}*[^\Ws]) [^,]*, they\b/iu

const ASKS_FOR = /^for (?!now|today|example|once|the (?:last|first) time)(.+?)[.?!]*$/is
/** "Ask Imran for lunch on Sunday" wants nothing of his. */
const IS_SHARED = /^(?:an? )?(?:breakfast|lunch|dinner|iftar|tea|coffee)(?!\p{L})/iu
const SHE_OR_HE = /\b(she|her|hers|herself|he|him|his|himself)\b/i
const [SHE, HE] = [/\b(?:she|her|hers|herself)\b/i, /\b(?:he|him|his|himself)\b/i]
/** A comma in "the samples, labels and cartons", where no other sentence begins */
export const LISTS = ',(?= (?!(?:i|we|you|s?he|they|it)\\b)(?:[^\\s,]+ ){0,2}?[^\\s,]+(?:,| (?:and|or|&) ))'
const WONDERS = new RegExp(
  `^(if|whether|when|where|why|how|what|which) (?:[^,]|,(?=\\d)|${LISTS})+(?:, and if (?:not|so|yes),? [a-z]+)?$`,
  'i',
)
/** "What Moriom said about her overtime", but "what did she say" */
const ORDERED_AS_TOLD =
  /^(?:why|what|how) (?!.*\b(?:is|are|was|were|do|does|did|has|have|had|can|could|will|would|should|must|may) (?:s?he|they|it|the|her|his|[a-z]+ (?!and\b)[a-z]+)\b)(?!about\b)/i
const IF_I = /^(?:if|whether) (?:i|we) /i
/** "If we finish early you should go home" asks nothing. */
const WHAT_THEN = /^if .+ (?:i|we|you|they) (?:should|must|have to|need to)\b/i
/** "If Nusrat was angry with me" is asked all the same, and "if the bus comes call me" isn't. */
const OF_OTHERS =
  /\b(?:you|i|we|they|then)\b|(?<!(?:angry|happy|upset|mad|cross|ing|ed|one|thing) (?:with|about|at|for|to) )\b(?:me|us)\b/iu
const IF_THEY = /^(?:if|whether) you (can|could|will|would|may|should|are|were|have(?= \w+ed\b))\b(.*)$/is
const UNTIL_BACK =
  /(?<!\p{L})(?:(?:until?|till) s?he(?:['’]s| is)? (?:comes?|returns?|arrives?|back|here|in|well|better)|(?:while|as long as) s?he(?:['’]s| is) (?:away|off|out|on leave|sick|ill|gone|absent|not (?:here|in)))(?!\p{L})/iu
const ABOUT_THEM = /^(?:she|he|her|his|i|we|i['’]\w+|we['’]\w+)\b/i

/** "Ask them whats wrong" */
export const asQuestion = (said: string) =>
  said
    .replace(/^(what|where|who|how|when)(?:['’]?s| is) ([^,.?!]+)[.?!]*$/i, "$1's $2?")
    .replace(
      /^(why|where|how|when) (you|they) (are|were|have|did)(n['’]?t)?\b([^,.?!]*)[.?!]*$/i,
      '$1 $3$4 $2$5?',
    )

const asYours = (text: string) => herAsYou(spokenTo(text))

/** “She will come” is “you will come”, whoever else the text may name. */
export const spokenTo = (text: string) =>
  text
    // "is she coming?"
    .replace(
      /\b(is|was|has|does)(n['’]t)? s?he\b/gi,
      (_, verb, not = '') => `${FOR_YOU[verb.toLowerCase()]}${not} you`,
    )
    .replace(/\bs?he['’]s(?= (?:got|been)\b)/gi, 'you have')
    .replace(/\bs?he['’]s\b/gi, 'you are')
    .replace(
      /\bs?he ((?:always|never|still|also|already|now|just|really|only) )?([a-z]+)/gi,
      (_, how = '', verb) =>
        `you ${how}${FOR_YOU[verb.toLowerCase()] ?? verb.replace(/(?<=ch|sh|ss|x)es$|(?<=[^s])s$/, '')}`,
    )
    .replace(
      AND_DOES,
      (_all, before, verb) => before + (FOR_YOU[verb.toLowerCase()] ?? verb.replace(/s$/, '')),
    )
    .replace(/\b(?:her|him)self\b/gi, 'yourself')
    .replace(HIS_ALONE, 'yours')
    .replace(/\b(?:s?he|him)\b/gi, 'you')
    .replace(/\bhis\b/gi, 'your')

/** "She passed and gets her letter": the same does both */
const AND_DOES =
  /^((?:that )?you \p{L}+(?: (?!(?:is|was|has|had|will|can|who|that|which|if|when|because) )[^\s,.;:?]+){0,6}? and (?:(?:also|still|now|then) )?)(is|was|has|gets|starts|needs|wants|comes|goes|leaves|takes|works|begins|joins|moves|stays|brings|receives)(?!\p{L})/iu

/** "What's holding up his", "why his is late", with nothing behind it that is his */
const HIS_ALONE =
  /\bhers\b|\bhis\b(?=[^\p{L}\p{N}]*$| (?:is|was|isn['’]?t|wasn['’]?t|are|were|has|will|up|too|yet|again|already|today|tomorrow|now)(?!\p{L}))/giu

const FOR_YOU: Record<string, string> = {
  ...{
    is: 'are',
    was: 'were',
    has: 'have',
    does: 'do',
    goes: 'go',
    isn: 'aren',
    wasn: 'weren',
    hasn: 'haven',
  },
  ...{ doesnt: "don't", isnt: "aren't", wasnt: "weren't", hasnt: "haven't" },
  ...{ doesn: 'don', carries: 'carry', finishes: 'finish', misses: 'miss', passes: 'pass', watches: 'watch' },
}
/** What stands before it names nobody else: of “the driver forgot his phone” he may be the driver, of “we need a sample for her” nobody is the sample. */
const NAMES_NOBODY =
  '(?:(?!(?:the|an?|our|my|your|their|its|some|any|every\\w*|all|no|s?he|his|him|hers?)\\b)\\S+\\s+)'
const FIRST_OF_THEM = new RegExp(
  [
    '^(?<before>(?:(?:that )?(?:the|an?|our|my) \\p{L}+ (?:with|for|from|to|of|about) )?',
    `${NAMES_NOBODY}*`,
    `|${NAMES_NOBODY}{1,6}(?:the|an?|some|our|my) (?:[\\p{L}-]+ ){1,4}(?:with|for|from|to|about) (?=him\\b|her${BEHIND_HER}))`,
    '(?<they>s?he|him|his|hers?)(?![\\p{L}\\p{M}])(?<after>.*)$',
  ].join(''),
  'isu',
)
const SAME_CLAUSE =
  "(?: (?!(?:and|but|or|that|if|when|because|as|so|before|after|until|while|who|what|where|i|we|they|you|s?he)\\b)[a-z'’]+){1,6}?(?:(?<! with)|(?<=(?:angry|happy|upset|pleased|cross) with))"
/** "Takes her place": nobody does that with their own, and no other takes her own shift. */
const takesTheirs = (what: string) =>
  `(?<=\\b(?:tak(?:es?|ing)|took|gets?|covers?|covering) )(?:his|her)(?= (?:${what})\\b)`
const THEIR_PLACE = takesTheirs('place')
/** "He is waiting for him", "wants her to call her": these are two people, and only one of them reads it. */
const TO_EACH_OTHER = new RegExp(
  `\\b(?:she|her to)${SAME_CLAUSE} (?:her${BEHIND_HER}|${THEIR_PLACE})|\\b(?:he|him to)${SAME_CLAUSE} (?:him\\b|${THEIR_PLACE})`,
  'iu',
)
/** "Nusrat wants to see her": not herself */
const WANTS_THEM = new RegExp(
  `^(?:(?:that|if|whether|when|why) )?(?:(?:the|my|our|an?) )?([a-z]+)(?:${SAME_CLAUSE} and(?= (?:wants|needs|has|will|asks|asked|wanted)\\b))?${SAME_CLAUSE} (?:him\\b|her${BEHIND_HER}|${takesTheirs('place|shift|turn|seat|duty')})`,
  'iu',
)
/** "Hasina wants her machine back": her own, or the reader's; "takes her leave" is only about her */
const WANTS_THEIRS =
  /\b(?:takes?|took) (?:his|her) (?!(?:own|leave|break|lunch|dinner|tea|medicine|pay|salary|bonus|day|days|time|turn|exam|test|holidays?|bag|phone|things|children|kids?|son|daughter|mother|father|wife|husband)\b)\p{L}|\b(?:wants?|needs?|has|borrowed|(?:will )?(?:sits?|use|works?)(?: (?:at|on|with))?) [^,.;]*\b(?:his|her)\b/iu
/** "Moriom is sick and she has to take her machine", "Babul is off, can he send somebody?": whoever reads it, or they */
const MAY_DO =
  /(?:^|\b(?:and|so|but) |[,;.] )(?:s?he (?:(?:has|needs) to|should|must|may|could|can(?!['’]?t|not))|(?:when )?(?:can|could|will|would) s?he|(?:when|if|whether) s?he (?:will|can|could))\b/i
