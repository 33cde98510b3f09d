import type { Turn } from '../engine'
import { CALLED } from '../reading/ke-bolo'
import { writtenInBangla } from './told-in-bangla'

/**
 * "Wish Rubel good luck", "drop Nusrat a note that …", "say thanks to Hasina", "Rubel ke ekta msg den je …": in whatever words somebody
 * is to be told something, all else reads “tell Rubel …” and “Rubel ke bolo …”. So it knows where a message begins, and where the next
 * wish does.
 */
export const withOrdersToTell = (turn: Turn): Turn => ({
  ...turn,
  messages: turn.messages.map(said =>
    said.who === 'person' ? { ...said, text: writtenInBangla(toldInEnglish(said.text)) } : said,
  ),
})

function toldInEnglish(text: string) {
  // behind a colon, all is for others to read
  const [order = ''] = UP_TO_COLON.exec(text) ?? []
  return ORDERS.reduce((read, [typed, as]) => read.replace(typed, as), order) + text.slice(order.length)
}
const UP_TO_COLON = /^(?:[^:]|:(?=\d))*/

const BEGINS =
  '(?<begins>^\\s*|[,.;!] ?|(?<=\\S )(?:and|then|also|n|please|pls|plz|you) |^(?:and|then|also|please|pls|plz) )'
const WHOM = `(?<whom>(?!(?:me|us|it|that|this|the|an?|my|our|every\\p{L}+|all) )${CALLED}(?:(?:,| and|, and) ${CALLED}){0,3}?)`
const ORDERS = [
  [
    `wish ${WHOM} (?:an? )?(?<what>(?:very )?(?:good luck|all the best|(?:safe|good|speedy|quick|nice) \\p{L}+|eid mubarak|well)(?!\\p{L}))`,
    'tell $<whom> $<what>',
  ],
  [
    `(?:apologi[sz]e|say sorry) to ${WHOM}(?: (?:for|from) me)?(?=\\s*[,.;–]\\s*\\S| for )`,
    'tell $<whom> sorry',
  ],
  [`say (?:thanks|thank you) to ${WHOM}(?= for )`, 'thank $<whom>'],
  [
    `(?:send|drop|shoot|give|write) ${WHOM} (?:an? )?(?:quick |short |little )?(?:msg|message|text|note|line|heads[- ]?up) (?=that \\S+ \\S)`,
    'tell $<whom> ',
  ],
  // those who were just listed are told, whatever it is
  [`congratulate them(?!\\p{L})`, 'tell them congratulations'],
  [`thank them(?!\\p{L})`, 'tell them thank you'],
  [`wish them (?:an? )?(?=(?:very )?happy )`, 'tell them '],
  // a meeting is asked for by message
  [
    `(?:invite|call) ${WHOM} (?:to|for|in for) an? (?:short |quick )?(?:meeting|call)(?!\\p{L})`,
    'set up a meeting with $<whom>',
  ],
  [
    '(?<what>(?:(?:set up|schedule|book|arrange|plan|have) an? )?(?:short |quick )?(?:meeting|call) with [^,;.?:]{3,80}?) (?:re|regarding|to (?:go over|discuss|talk (?:about|over|through)|go through|look at|review)) ',
    '$<what> about ',
  ],
].map(([typed, as]) => [new RegExp(`${BEGINS}${typed}`, 'giu'), `$<begins>${as}`] as const)
