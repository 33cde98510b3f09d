import type { ReadCall } from '../../../kernel/call'
import type { Turn } from '../engine'
import { isName } from '../names/said-re'
import { CALLED, POLITE } from '../reading/ke-bolo'
import { writtenSo } from '../reading/written-so'
import { onlyDoerOf } from './whoever-does'

/**
 * "Nudge Sajid abt the courier", "give Nadia a heads up, the call moved", "can you put in a request to HR", "Fahim ar Tasnim duijonkei bolo …":
 * what else people say for “remind Sajid about …” and “tell Nadia …”, where those are colleagues.
 */
export const withAskedInPassing = (call: ReadCall, turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map(said =>
    said.who === 'person' ? { ...said, text: asOrdered(call, said.text) } : said,
  ),
})

function asOrdered(call: ReadCall, typed: string) {
  const text = typed.normalize('NFKC')
  const areKnown = (names: string) =>
    names.split(/[\s,]+/).every(word => BESIDE_NAME.test(word) || isName(call, word))
  for (const [form, order] of ORDERS) {
    const { whom, office } = form.exec(text)?.groups ?? {}
    if ((whom && areKnown(whom)) || (office && onlyDoerOf(call, office, true)))
      return text.replace(form, order)
  }
  return typed
}

const BESIDE_NAME = writtenSo(`^(?:and|ar|r|o|আর|ও|এবং|${POLITE})$`)
const KINDLY =
  '(?<before>^|^.*[,;.!] ?(?:(?:and|so|then) )?)(?:(?:please|pls|plz|can (?:you|u)|could (?:you|u)|just|and|also) )*'
const WHOM = `(?<whom>${CALLED}(?:(?:,| and|, and) ${CALLED}){0,2}?)`
const OFFICE = '(?:the )?(?<office>\\p{L}+)(?: (?:team|department|dept|section|people))?'
const REQUEST = '(?:put|send|make|file|raise)(?: in)? (?:an?|the|my|this) request (?:to|with)'

const ORDERS: [RegExp, string][] = [
  [
    writtenSo(
      `${KINDLY}(?:nudge|poke|prod|chase(?: up)?|push|ping|bug|follow up with|check in with) ${WHOM},? (?:about|abt|on|for|re|over|regarding) (?=\\S)`,
    ),
    '$<before>remind $<whom> about ',
  ],
  [
    writtenSo(
      `${KINDLY}give ${WHOM} an? (?:quick |little )?heads[- ]?up(?: that|[,:;–-]+)? (?!about |on )(?=\\S+ \\S)`,
    ),
    '$<before>tell $<whom> ',
  ],
  // "I need two operators, can you put in the request to HR"
  [
    writtenSo(
      `^(?<wish>.{8,200}?)[,;.] ?(?:(?:and|so|please|pls|can (?:you|u)|could (?:you|u)) )*${REQUEST} ${OFFICE}[\\s.?!]*$`,
    ),
    '$<wish>, tell $<office>',
  ],
  // "Ask HR for 2 more operators": of somebody who looks after that, and needs to hear for whom
  [
    writtenSo(
      `${KINDLY}(?:${REQUEST}|ask) ${OFFICE} for (?=(?:\\d+|one|two|three|four|five|an?|more|new|another|extra|some) )`,
    ),
    '$<before>tell $<office> I need ',
  ],
  [
    writtenSo(
      `^(?<whom>${CALLED}(?:(?:,| ar| r| o| আর| ও| এবং)? ${CALLED}){1,3}?) (?:dui|du|tin|char|দুই|দু|তিন|চার) ?(?:jon|জন) ?(?:ke|কে)(?:i|ই)? (?=(?:bol|jana|likh|বল|জানা|লিখ))`,
    ),
    '$<whom> ke ',
  ],
]
