import type { Use } from './engine'
import { comparable } from './read-words'
import { type Thinking, toUse } from './thinking'
import { isNoOrder } from './wishes'

/**
 * "Priya ke sample er kotha mone koriye dao", "take ektu mone koriye dao": a message to them, and nothing for one's own list. "Buyer ke call
 * korte mone koriye dio" may be either, and stays open.
 */
export function remindedInBangla({ turn, asked, request, read }: Thinking): Use[] {
  const said = REMINDED.exec(comparable(asked.text).trim())?.groups
  const skill = turn.skills.find(({ name }) => name === 'message_remind')
  const { him, whom = '', before, after = before } = said ?? {}
  if (!said || !skill || isNoOrder(request) || read(whom).days.length) return []
  const who = read(him ? 'him' : whom).people[0]?.text ?? whom
  return [toUse(skill, { who, what: after })]
}

const POLITELY = '(?:(?:ektu|abar|e[ck]?bar|please|pls|একটু|আবার|একবার|প্লিজ) )*'
const REMINDED = new RegExp(
  [
    `^${POLITELY}(?:(?<him>take|oke|unake|onake|tare|ore|তাকে|ওকে|উনাকে|ওনাকে)`,
    '|(?!(?:\\S+ )?(?:ama|amade|sh?obai|tade|ode|jade|আমা|আমাদের|সবাই|তাদের|ওদের|যাদের) ?(?:r ?)?(?:ke|কে))(?<whom>[\\p{L}\\p{M}]{2,}?(?: [\\p{L}\\p{M}]+?)?) ?(?:ke|কে))',
    ` ${POLITELY}(?:(?<before>[^,;।]{2,80}? (?:kotha|কথা)(?:ta|টা)?) ${POLITELY})?`,
    '(?:mone kor(?:iy?e|a[iy]?e?|ay)|মনে করিয়ে) (?:d(?:io|eo|ao|aw|en|in|iyo|iyen|iben)|দিও|দিয়ো|দাও|দেন|দিন|দিয়েন|দিবেন)',
    '(?: (?:je |যে )?(?<after>[^?]+?))?[\\s.!।]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)
