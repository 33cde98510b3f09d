import { asOneOfThem, speaksToThem } from '../../../../model/chat/to-them'
import { lastUses } from '../after-answer/how-it-stands'
import { type Turn, WHOM_TO_ASK } from '../engine'
import { CALLED } from '../reading/ke-bolo'
import { writtenInBangla } from './told-in-bangla'

/**
 * "Wish Rubel good luck", "drop Nusrat a note that …", "say thanks to Hasina", "Rubel ke ekta msg den je …": in whatever words somebody
 * is to be told something, all else reads “tell Rubel …” and “Rubel ke bolo …”. So it knows where a message begins, and where the next
 * wish does.
 */
export function withOrdersToTell(turn: Turn): Turn {
  // "who approved the bill?" was answered with who may know
  const isOfThose = lastUses(turn.messages).at(-1)?.skill !== WHOM_TO_ASK
  const orders = isOfThose ? [...ORDERS, ...TO_THOSE] : ORDERS
  return {
    ...turn,
    messages: turn.messages.map((said, place) => {
      if (said.who !== 'person') return said
      // behind a colon, all is for others to read
      const text =
        place && isOfThose && !said.text.includes(':')
          ? said.text.replace(THOSE_LISTED, '$1them').replace(COPIED, '$1 too')
          : said.text
      return { ...said, text: writtenInBangla(inOneForm(text, orders)) }
    }),
  }
}

/** "And cc Tanvir": he reads the same */
const COPIED = /^\s*(?:and |also )?(?:cc|copy)(?: to| in)? (\p{L}{3,})(?: too| in| on it)?[\s.!]*$/iu

/** "Ask Mahmud to call those customers": they are as unknown to him as “them” */
const THOSE_LISTED =
  /((?<!\p{L})(?:call|phone|ring|visit|remind|contact|email|meet|chase|thank|pay|(?:talk|speak|write|go|sell|deliver) (?:to|with)) )(?:these|those) (?:customers|clients|buyers|suppliers|companies|leads|people|guys)(?=[^\p{L}\p{N}]*$|[,;.]| (?:to(?:day|morrow)?|next|this|on|by|before|after|about|now|again|first|and|until|more|until|at|in)(?!\p{L}))/iu

function inOneForm(text: string, orders: typeof ORDERS) {
  // behind a colon, all is for others to read
  const [order = ''] = UP_TO_COLON.exec(text) ?? []
  return orders
    .reduce((read, [typed, as]) => read.replace(typed, as), order)
    .replace(TO_GROUP, (all, whom: string, what: string) =>
      speaksToThem(what) ? whom + asOneOfThem(what) : all,
    )
    .concat(text.slice(order.length))
}
/** "Tell the sales team I'm proud of them": of those who read it, and of nobody who was listed before */
const TO_GROUP =
  /^((?:(?:please|pls) )?(?:tell|let|inform|notify) (?:all (?:the )?|the |my |our )(?:\p{L}+ ){0,2}?(?:team|staff|people|\p{L}{4,}s)(?: know)?(?: that)? )((?:i|we)(?:['’]|\s).+)$/iu
const UP_TO_COLON = /^(?:[^:]|:(?=\d))*/

const BEGINS =
  '(?<begins>^\\s*|[,.;!] ?|(?<=\\S )(?:and|then|also|n|please|pls|plz|you) |^(?:and|then|also|please|pls|plz) )'
const WHOM = `(?<whom>(?!(?:me|us|it|that|this|the|an?|my|our|every\\p{L}+|all) )${CALLED}(?:(?:,| and|, and) ${CALLED}){0,3}?)`
const THEIR_TEAM = '(?:his|her|their) (?:whole )?(?<group>team|people|crew|line|guys|staff)'
const ORDERS = ordersIn([
  [`ask ${WHOM} (?=the (?!same)\\p{L}+(?: of [^,;.?]+)?[\\s.!?]*$)`, 'ask $<whom> for '],
  [
    `(?:message|text|msg|write to) ${WHOM} (?:and|to) (?<verb>tell|ask) (?:him|her|them) (?=\\S+ \\S)`,
    '$<verb> $<whom> ',
  ],
  ['remind (?<whom>them|him|her)(?<all> all)? (?:please|pls|plz)(?=[\\s.!]*$)', 'remind $<whom>$<all>'],
  [
    `wish ${WHOM} (?:an? )?(?<what>(?:very )?(?:good luck|all the best|(?:safe|good|speedy|quick|nice) \\p{L}+|eid mubarak)(?!\\p{L}))`,
    'tell $<whom> $<what>',
  ],
  [
    `(?:apologi[sz]e|say sorry) to ${WHOM}(?: (?:for|from) me)?(?=\\s*[,.;–]\\s*\\S| for )`,
    'tell $<whom> sorry',
  ],
  [`say (?:thanks|thank you) to ${WHOM}(?= for )`, 'thank $<whom>'],
  [
    `(?:send|drop|shoot|give|write) ${WHOM} (?:an? )?(?:quick |short |little )?(?:msg|message|text|note|line|heads[- ]?up)(?:,| (?=that ))(?=\\s*\\S+ \\S)`,
    'tell $<whom> ',
  ],
  [`(?:ping|buzz|message|msg|text) ${WHOM},? (?:and|n|to) ask (?:(?:him|her|them) )?`, 'ask $<whom> '],
  // "put Rokeya on her machine": somebody who is to sit there reads it
  [
    `(?:put|move) ${WHOM} (?:on|at|to|onto) (?=(?:machine \\d|(?:(?:his|her|the|that|\\p{L}+(?:['’]?s| [\\p{L}]+['’]?s)) )(?:machine|seat|spot|position|post)(?!\\p{L})))`,
    'tell $<whom> to work at ',
  ],
  [`put ${WHOM} in (?=(?:his|her|\\p{L}+['’]?s) place(?!\\p{L}))`, 'tell $<whom> to take '],
  ['(?:nudge|ping|chase) (?=(?:only |just )?(?:the ones|those) (?:in|from|of) )', 'remind '],
  [
    'remind (?:only|just) (?:the )?(?<group>\\p{L}+) (?:people|ones|team|guys|staff)(?=[\\s.!]*$)',
    'remind the ones in $<group>',
  ],
  // "nudge Ayesha, it has to be done by 4"
  [
    `(?:remind|nudge) ${WHOM}\\s*[,;–-] ?(?=(?:it|we|i|they|he|she|there|the|our|my|this|that)(?:['’]\\p{L}+)? )`,
    'remind $<whom> that ',
  ],
  [`(?:ping|buzz) ${WHOM} (?=(?:that|to|about) \\S)`, 'tell $<whom> '],
  // "ask everybody in sewing if they can work on Saturday"
  [
    'ask (?<whom>(?:every ?(?:one|body)|all)(?: (?:in|from|on) (?:the )?\\p{L}+)?|(?:the|my|our) \\p{L}+ team) (?:if|whether) they (?=(?:can|could|will|want) )',
    'tell $<whom>: who ',
  ],
  [
    'ask (?<whom>(?:every ?(?:one|body)|all)(?: (?:in|from|on) (?:the )?\\p{L}+)?|(?:the|my|our) \\p{L}+ team) (?=who (?:can|could|will|wants?|has|needs?) )',
    'tell $<whom>: ',
  ],
  // "ask Fahim and Tasnim for their numbers by 5"
  [`ask ${WHOM} for their (?=(?:\\p{L}+ ){1,4}(?:by|before|until) \\S)`, 'tell $<whom> to send me their '],
  [`write (?:to )?(?!(?:down|back) )${WHOM} (?=that \\S+ \\S)`, 'tell $<whom> '],
  // "send Nadia the list of late items": she reads which they are
  [`(?:send|give) ${WHOM} (?:the|a) list of (?=(?:late|open|unpaid|overdue) \\p{L}+)`, 'tell $<whom> which '],
  [`(?<verb>tell|ask|remind) ${WHOM} again (?=(?:that |to )?\\S+ \\S)`, '$<verb> $<whom> '],
  // each gets a message of their own anyway
  [
    `(?<verb>tell|ask|remind) (?!them )${WHOM} (?:separately|individually|both|each)(?: of them)?,? (?=(?:that|to|if|whether|what|when|where|why|how|who|which) \\S)`,
    '$<verb> $<whom> ',
  ],
  [
    `remind ${WHOM}(?<when> (?:on \\p{L}+day|tomorrow|on the \\d+\\p{L}*|next week))? that s?he (?:has|needs|ought) to `,
    'remind $<whom>$<when> to ',
  ],
  // "thank Rubel and his team": only he gets it, and hands it on
  [`thank ${WHOM} and ${THEIR_TEAM} (?=for )`, 'message $<whom>: thank you and your $<group> '],
  [
    `congratulate ${WHOM} and ${THEIR_TEAM} (?=on |for )`,
    'message $<whom>: congratulations to you and your $<group> ',
  ],
  [`(?:tell|ask) ${WHOM} and ${THEIR_TEAM} to `, 'message $<whom>: you and your $<group>, please '],
  // a meeting is asked for by message
  [
    `(?:invite|call) ${WHOM} (?:to|for|in for) an? (?:short |quick )?(?:meeting|call)(?!\\p{L})`,
    'set up a meeting with $<whom>',
  ],
  [
    '(?<what>(?:(?:set up|schedule|book|arrange|plan|have) an? )?(?:short |quick )?(?:meeting|call) with [^,;.?:]{3,80}?) (?:re|regarding|to (?:go over|discuss|talk (?:about|over|through)|go through|look at|review)) ',
    '$<what> about ',
  ],
])
/** Whoever was just spoken of, or listed */
const TO_THOSE = ordersIn([
  ['reply (?:to (?:him|her|them) )?(?:that|saying) (?=\\S+ \\S)', 'tell him '],
  ['(?:reply|রিপ্লাই|উত্তর) (?:d(?:ao|en|in)|দ(?:াও|েন|িন))(?: (?:je|যে))? (?=\\S+ \\S)', 'take bolo '],
  // "tell her 2 buyers come at 4" puts no hour right
  [
    "(?:cancel|undo|forget|scrap) (?:that|it),? (?:and )?tell (?:him|her|them) (?=\\d[\\d:.]* ?(?:[ap]m|o['’]?clock)?(?: instead| today| tomorrow)?[\\s.!]*$)",
    'no, make it ',
  ],
  ['congratulate them(?!\\p{L})', 'tell them congratulations'],
  ['thank them(?!\\p{L})', 'tell them thank you'],
  ['wish them (?:an? )?(?=(?:very )?happy )', 'tell them '],
])

function ordersIn(forms: [typed: string, as: string][]) {
  return forms.map(([typed, as]) => [new RegExp(`${BEGINS}${typed}`, 'giu'), `$<begins>${as}`] as const)
}
