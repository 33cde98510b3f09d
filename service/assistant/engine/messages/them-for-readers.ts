import { NAMES_PEOPLE, speaksToThem } from '../../../../model/chat/to-them'
import { givenName, joinNames } from '../../../../model/names'
import { everyone } from '../../../people'
import { justRefused } from '../after-answer/just-refused'
import { justLookedUp } from '../after-answer/last-used'
import { partiesTold, partyTold } from '../after-answer/party-told'
import { AND_MORE, lastMeant, lastTold, pointsTold } from '../after-answer/points-told'
import { clockOf } from '../days/company-clock'
import { type Use, WHOM_TO_ASK } from '../engine'
import { firmsNamed } from '../names/firms-named'
import { peopleNamed } from '../names/people-named'
import { comparable, wordsOf } from '../reading/read-words'
import { writtenSo } from '../reading/written-so'
import { isFoundByChance } from '../search-instead'
import { questionBefore, withDaysFixed } from '../tasks/title-as-told'
import type { Thinking } from '../thinking'
import { asEnding, thoseTold } from './those-told'

/**
 * "Who owes us most?", "tell Mahmud to call them today", "remind me to call them": whoever reads it later saw no answer, so it says whom.
 * Nothing where the answer doesn't name whom a message is about, as nobody could do what they read. "Approve the salaries and tell
 * Tahmina to pay them" says itself what.
 */
export function withThemNamed(thinking: Thinking, use: Use): Use | undefined {
  const isItem = use.skill === 'item_add'
  const slot = isItem ? 'title' : use.skill === 'meeting_ask' ? 'topic' : 'what'
  const typed = use.values[slot]
  if (!(isItem || use.values.who) || typeof typed !== 'string') return use
  const text = typed.replace(BOTH, '$1them')
  const things = isItem ? undefined : thingsBefore(thinking.request.text, text)
  if (things) return withText(text.replace(DOES_TO_THEM, `$1${things}`).replace(THOSE_IN_BANGLA, things))
  if ((use.values.among || use.values.others) && speaksToThem(text))
    return isOfOthersTold(thinking, use) ? undefined : use
  const refused = justRefused(thinking.turn)?.question
  const inEnglish = DOES_TO_THEM.exec(text)
  const [said = '', before = '', ke = ''] = inEnglish ?? THEM_IN_BANGLA.exec(text) ?? []
  const rest = text.slice(said.length)
  const ending = asEnding(ke.trim(), rest)
  // “oder” alone may as well be “their”
  const isThem =
    said && (inEnglish || isItem || ending || SEES.test(rest)) && (refused || justLookedUp(thinking))
  const them = isThem && { before, ending, rest }
  const found = them || thoseTold(thinking, text) || ofPartiesTold(thinking, text)
  if (!found) return use
  // whom to ask in place of an answer isn't whom they spoke of
  if (justLookedUp(thinking)?.skill.name === WHOM_TO_ASK) {
    const asked = comparable(questionBefore(thinking.turn))
    const [firm, ...others] = firmsNamed(thinking.call, asked, wordsOf(asked))
    return firm && !others.length
      ? withText(`${found.before}${asked.slice(firm.at, firm.end)}${found.ending}${found.rest}`)
      : undefined
  }
  // "what did Nusrat write?", "tell her to repair them": she knows what was written
  const isTheirs =
    thinking.last?.values.who === use.values.who && QUOTES.test(lastTold(thinking.turn.messages))
  if (isTheirs && !isItem) return use
  const { messages } = thinking.turn
  // "who hasn't come in?", "tell Farhana to call them": neither who is on leave, nor whoever says it
  const [told = ''] = refused || isFoundByChance({ messages }) ? [] : lastMeant(messages).split('\nOn leave:')
  const { nameOf } = everyone(thinking.call)
  const readers = peopleNamed(thinking.call, String(use.values.who ?? '')).people
  // "tell Nusrat to talk with them": those beside her
  const notThem = [thinking.call.me, ...(isItem ? [] : readers)].map(({ id }) => nameOf(id))
  const customers = CONTACTS.test(text) ? customersTold(told) : []
  const all = customers.length
    ? customers
    : partiesMeant(thinking, namesTold(told)).flatMap(name => (notThem.includes(name) ? [] : asTitle(name)))
  // "which leads are late?" (six), "fahim ke bolo phone dite": his
  const theirs = namesTold(linesOf(use.values.who, told)).filter(name => !notThem.includes(name))
  const names = [all, theirs, countedIn(told)].find(one => one.length) ?? []
  // "call both" of three
  if (text !== typed && names.length !== 2) return undefined
  const joined = joinNames(names).replace(/,? and (?=[^,]*$)/, and => JOINS_AS[found.ending.trim()] ?? and)
  if (names.length) return withText(`${found.before}${joined}${found.ending}${found.rest}`)
  if (!isItem) return undefined
  const question = withDaysFixed(refused ?? questionBefore(thinking.turn), clockOf(thinking.call), true)
  return withText(`${text.slice(0, text.length - found.rest.length)} (${question})${found.rest}`)

  function withText(value: string): Use {
    return { ...use, values: { ...use.values, [slot]: value } }
  }
}

/** "Who buys most?", "tell Nusrat we need a better price from them", "oder jonno notun list banate": nobody here is one of those. */
function ofPartiesTold(thinking: Thinking, text: string) {
  if (!partiesTold(thinking.turn).length || !justLookedUp(thinking)) return undefined
  const { all = '', before = '', ke = '' } = (THEM.exec(text) ?? ODER.exec(text))?.groups ?? {}
  if (!all || OTHERS_BEFORE.test(before)) return undefined
  const rest = text.slice(all.length)
  const isLatin = /[a-z]$/i.test(all)
  return {
    before,
    ending: ODER.test(text) ? asEnding(ke.trim(), rest) || (isLatin ? ' er' : ' এর') : '',
    rest,
  }
}
const THEM =
  /^(?<all>(?<before>[^,;.:?]{3,80} (?:for|from|with|to|at|of|about|by|against|pay|offer|give|ask|send|owe) )them)(?!\p{L})/iu
const ODER = writtenSo(
  '^(?<all>(?<before>(?:[^,;.:?\\s]+ ){0,5}?)(?:[ot]a?der|ওদের|তাদের)(?<ke> ?(?:ke|কে))?)(?= )',
)
/** "The drivers have to bring the papers with them" */
const OTHERS_BEFORE = /(?<!\p{L})(?:the|our|all|new|\d+) \p{L}+s(?!\p{L})/iu

/** "Which supplier do we pay most?": of all that were listed, the one that they asked for */
function partiesMeant({ turn }: Thinking, names: string[]) {
  const one = partyTold(turn)
  return one && names.includes(one) ? [one] : names
}

/** "PRO-5 Fire doors and exit signs" would read on into the text. */
const asTitle = (name: string) => (/\d/.test(name) || name.split(' ').length > 4 ? `“${name}”` : name)

/** "Who owes us?" or "the buyers are here", "tell Kamal and Tahmina I want to see them": those, or the two who read it */
function isOfOthersTold(thinking: Thinking, { values }: Use) {
  const { turn, request } = thinking
  const typed = turn.messages.slice(0, -1).findLast(({ who }) => who === 'person')?.text
  const names = justLookedUp(thinking) ? pointsTold(lastTold(turn.messages)) : []
  if (names.some(name => name.includes(givenName(String(values.who))))) return false
  return names.length > 1 || NAMES_PEOPLE.test(`${typed ?? ''} ${request.before ?? ''}`)
}

export const WHOM_THEY_READ =
  'I sent nothing, as whoever reads “them” or “those” can’t know what is meant. Which ones? Say it again with their names.'

/** What the order before a message is about, where its reader is to do something with those as well */
function thingsBefore(text: string, what: string) {
  const before = text.slice(0, Math.max(text.lastIndexOf(what), 0))
  return OF_PEOPLE.test(what)
    ? undefined
    : (THINGS.exec(before) ?? THINGS_IN_BANGLA.exec(before))?.groups?.things
}
const OF_PEOPLE =
  /^(?:\S+ ){0,4}?(?:call|phone|ask|tell|meet|invite|thank|inform|message|remind|help)(?!\p{L})/iu
const THINGS =
  /^(?:(?:please|pls) )*(?:(?:tell|ask) \p{L}+ to )?\p{L}+ (?<things>(?:(?:all|the|these|those|our|my) )*(?!them|their|his|her|and)(?:(?!and )\p{L}+ ){0,2}\p{L}{3,}s(?: of \p{L}+)?)(?=\s*[,;.]| and )/iu
const THINGS_IN_BANGLA = writtenSo(
  '^(?<things>[\\p{L}\\p{M}]+(?: ?(?:gula|gulo|গুলা|গুলো))?) [\\p{L}\\p{M}]+ (?:kor|d|কর|দ)[\\p{L}\\p{M}]+(?: (?:ar|ebong|আর|এবং)|[,।]) ',
)
const THOSE_IN_BANGLA = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:e|o|sh?e|oi)gul[ao]|(?:এ|ও|সে)গুল(?:া|ো))(?![\\p{L}\\p{M}])',
)

const LEAD_FIRST = /^- \[[^\]]+\]\(leads:\d+\)/
const linesOf = (who: unknown, told: string) =>
  who
    ? told
        .split('\n')
        // the lead Iqbal Mahmud isn't with Mahmud
        .filter(
          line => line.startsWith('- ') && line.replace(LEAD_FIRST, '').includes(givenName(String(who))),
        )
        .join('\n')
    : ''

/** The one that an answer begins with, or all of a short list */
export function namesTold(told: string) {
  const [, first] = BEGINS_WITH_NAME.exec(told.trim()) ?? []
  if (first) return [first]
  const points = pointsTold(told).filter(point => !point.startsWith(UNNAMED))
  // who wrote something is not what was written of
  if (points.some(one => IS_HEADING.test(one) || QUOTES.test(`- ${one}`))) return []
  const names = points.flatMap(point => NAME_OF_POINT.exec(point)?.slice(1).find(Boolean) ?? [])
  const each = [...new Set(names)]
  return names.length === points.length &&
    each.length <= MOST_NAMES &&
    !points.some(one => AND_MORE.test(one))
    ? each
    : []
}

/** "Which invoices are late?", "tell Fahim to call them": nobody can call an invoice. */
function customersTold(told: string) {
  const listed = pointsTold(told)
  // "the oldest unpaid invoice is …"
  const points = listed.length ? listed : [told.slice(Math.max(told.indexOf('['), 0))]
  const invoices = points.flatMap(point => {
    const [, invoice = '', customer = ''] = INVOICE_OF.exec(point) ?? []
    return invoice ? [{ invoice, customer }] : []
  })
  if (invoices.length < points.length) return []
  const customers = [...new Set(invoices.map(({ customer }) => customer))]
  return customers.map(name => {
    const theirs = invoices.filter(({ customer }) => customer === name)
    return `${name} (${joinNames(theirs.map(({ invoice }) => invoice))})`
  })
}
const INVOICE_OF = /^\[([^\]]+)\]\(money:\d+\), (\p{L}[^:,]*):/u
const CONTACTS = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:call|phone|ring|visit|contact|text|email|meet|(?:write|talk|speak) (?:to|with)|fon|kotha|jogajog|ফোন|কল|কথা|যোগাযোগ)(?![\\p{L}\\p{M}])',
)

/** "**2 bank lines** to sort": nothing on that list has a name of its own. */
function countedIn(told: string) {
  const [, counted] = told.includes('](')
    ? []
    : (/^\*\*(\d+ \p{Ll}[\p{L} ]{2,30})\*\*/u.exec(told.trim()) ?? [])
  return counted ? [`the ${counted}`] : []
}

/** What joins names in the language of their ending: "Nakshi Bazar ar Jamuna Stores ke phone korben" */
const JOINS_AS: Record<string, string> = {
  ...{ er: ' ar ', ke: ' ar ', te: ' ar ' },
  ...{ এর: ' ও ', কে: ' ও ', তে: ' ও ' },
}
const MOST_NAMES = 8
/** What was sold to nobody by name */
const UNNAMED = 'Without a name:'
const QUOTES = /^- [^:“\n]+: “/mu
const BEGINS_WITH_NAME = /^\*\*(\p{L}[^*\n]{1,60})\*\* \p{Ll}/u
/** "Nobody’s yet: 2, 1 of them late" counts those that are meant, and names none. */
const IS_HEADING = /: \d+(?:$|, \d+ of them )/u
/** A list of calls begins with their time. */
const NAME_OF_POINT = /^(?:(?:\p{L}{3} \d[^[\]]{3,20}: )?\[([^\]]{1,80})\]\(|(\p{L}[^:,[\]]{1,60}):)/u
/** "Call them today", "to send them by the 10th": nothing before it can be what is meant. */
const DOES_TO_THEM =
  /^((?:(?:please|to|not|that|s?he|can|may|must|should|has) )*\p{L}+ (?:(?:up|back|out|to|with|about|for|over|through|thru) )?)them(?!\p{L})/iu
/** "Oder dekhe felte", "oder mone koriye dite" */
const SEES = writtenSo('^ (?:dekh|mone kor|bol|jan[ai]|দেখ|মনে কর|বল|জান[াি])')
/** "Who owes more than 3 lakh?", "remind me to call both" */
const BOTH =
  /^((?:(?:to|please) )*(?:call|phone|ring|visit|meet|ask|remind|email|contact) )both(?: of them)?(?= (?:today|tomorrow|now|on|by|before|about|again|to)(?!\p{L})|[\s.!]*$)/iu
/** "Oder phone dite", "ওদেরকে কল করতে" */
const THEM_IN_BANGLA = writtenSo(
  '^((?:[\\p{L}\\p{M}\\p{N}]+ (?:moddh?e|age|pore|মধ্যে|আগে|পরে) )?)(?:[ot]a?der|ওদের|তাদের)( ?(?:ke|কে))?(?= )',
)
