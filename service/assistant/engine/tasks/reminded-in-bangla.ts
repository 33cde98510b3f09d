import type { ReadCall } from '../../../kernel/call'
import { answerBefore, justTold } from '../after-answer/just-told'
import { clockOf } from '../days/company-clock'
import { daysIn } from '../days/read-days'
import type { Use } from '../engine'
import { ownLeaveTold } from '../messages/leave-told'
import { withReaderNamed } from '../messages/reader-named'
import { ownManager, peopleNamed } from '../names/people-named'
import { comparable } from '../reading/read-words'
import { toUse } from '../reading/slots-of'
import { tellsWhich } from '../reading/tells-which'
import { isNoOrder } from '../reading/wishes'
import { writtenSo } from '../reading/written-so'
import { IF_NOT } from '../taken-apart'
import type { Thinking } from '../thinking'

/**
 * "Priya ke sample er kotha mone koriye dao", "take ektu mone koriye dao": a message to them, and nothing for one's own list. "Buyer ke call
 * korte mone koriye dio" may be either, and stays open.
 */
export function remindedInBangla({ call, turn, asked, request, read }: Thinking): Use[] {
  const allSaid = comparable(asked.text).trim()
  const whole = allSaid.replace(IF_NOT, '')
  const typed = withNameFirst(call, whole)
  // “approve hoy nai” is what they are reminded of, and forbids nothing
  const order = typed === allSaid ? request : read(whole.replace(STATE_FIRST, '$2 ke'))
  // "Monir er manager ke mone koriye dao": for whoever that is
  const { text: toManager, reader } = withReaderNamed(call, typed, read('tar').people[0]?.text)
  const { text, ...due } = withDayApart(call, reader ? toManager.replace(`${reader} ke`, 'take') : typed)
  const said = REMINDED.exec(text)?.groups
  const skill = turn.skills.find(({ name }) => name === (due.day ? 'item_add' : 'message_remind'))
  const { him, whom = '', before, after = before } = said ?? {}
  // “protidin” makes it a task that comes again
  if (!said || !skill || EACH_DAY.test(typed) || isNoOrder(order) || read(whom).days.length) return []
  const boss = OWN_BOSS.test(whom) ? ownManager(call) : undefined
  const who = reader ?? boss ?? read(him ? 'tar' : whom).people[0]?.text ?? whom
  const what = ONLY_IT.test(after ?? '') ? justTold(turn) : after?.replace(NIYE, '')
  return [toUse(skill, due.day ? { who, ...due, title: what?.replace(ABOUT, '') } : { who, what })]
}

/** "Apa ke mone koriye den" */
const OWN_BOSS = writtenSo('^(?:apa|apu|sir|madam|boss|আপা|আপু|স্যার|ম্যাডাম|বস)$')
const EACH_DAY = writtenSo('(?<![\\p{L}\\p{M}])(?:pr[ao]ti ?din|roj|প্রতি ?দিন|রোজ) (?:mone|মনে) ')

/**
 * "Fire licence niye kamal ke robibar mone koriye dio", "amar chuti approve hoy nai, tanvir bhai ke mone koriye dao": whom to remind goes
 * before of what.
 */
const withNameFirst = (call: ReadCall, text: string) =>
  [TOPIC_FIRST, STATE_FIRST].reduce(
    (said, form) =>
      said.replace(form, (all, what: string, whom: string) =>
        peopleNamed(call, whom).people.length ? `${whom} ke ${what}` : all,
      ),
    text.replace(K, ' ke '),
  )
/** "Kamal bhai k mone koray dio" */
const K = writtenSo('(?<=[a-z]{3}) k (?=(?:\\S+ ){0,8}?mone kor)')
const STATE_FIRST = writtenSo(
  '^([^,;?।]{6,120})[,;।]+ (?:(?:tai|তাই) )?([\\p{L}\\p{M}]{2,}?(?: [\\p{L}\\p{M}]+?)?) ?(?:ke|কে)(?= (?:(?:ektu|abar|একটু|আবার) )?(?:mone kor|মনে কর)\\S+(?: (?:d|দ)\\S+)?[\\s.!।]*$)',
)
const TOPIC_FIRST = writtenSo(
  '^([^,;?]{2,80}? (?:ni[ye]?e|b[ay]+pare|kotha(?:ta)?|নিয়ে|ব্যাপারে|কথা(?:টা)?)),? ([\\p{L}\\p{M}]{2,}?(?: [\\p{L}\\p{M}]+?)?) ?(?:ke|কে)(?= .*(?:mone kor|মনে কর))',
)
const NIYE = writtenSo(',? (?:ni[ye]?e|নিয়ে)$')

/** "Remind Kamal about this on 3 January": of that day it becomes his, and no message that goes out now. */
export function remindedOfIt({ call, turn, asked, request, read }: Thinking): Use[] {
  const typed = comparable(asked.text).trim()
  const { text, ...due } = withDayApart(call, typed)
  const { day } = due
  // "remind Nusrat that the service is on Saturday" tells her now
  const isOfFact =
    day && [text, typed].map(one => one.split(' that ')[0]).every((one, _, all) => one === all[0])
  const said =
    isOfFact && / that /i.test(typed)
      ? undefined
      : (REMINDED_OF_IT.exec(text) ?? (day ? REMINDED_THEN.exec(text) : undefined))
  const { fact, about = fact, him, whom = '' } = said?.groups ?? {}
  const isMe = /^me$/i.test(whom)
  const named = peopleNamed(call, whom).people.length ? whom : undefined
  const who = isMe ? 'me' : (read(him ? 'tar' : whom).people[0]?.text ?? named)
  const skill = turn.skills.find(({ name }) => name === (day || isMe ? 'item_add' : 'message_remind'))
  if (!who || !skill || isNoOrder(request)) return []
  if (day && about) return [toUse(skill, { who, ...due, title: about.replace(/^the /i, '') })]
  const leave = isMe ? undefined : ownLeaveTold(answerBefore(turn) ?? '')
  const told = leave ?? justTold(turn, { isTheirs: isMe })
  return [toUse(skill, skill.name === 'item_add' ? { who, ...due, title: told } : { who, what: told })]
}
const REMINDED_OF_IT =
  /^(?:(?:ok|okay|and|please|pls|then|can you|could you)[\s,]+)*remind (?:(?<him>him|her)|(?<whom>\p{L}+(?: \p{L}+)?)) (?:about|of) (?:it|this|that|these|those|them)(?: on| by)?[\s.!?]*$/iu
/** "Remind Nadia about the costing on Sunday", "remind Rubel tomorrow morning that the fabric comes"; a meeting may be on that day, and is told of now. */
const REMINDED_THEN =
  /^(?:(?:please|pls|can you|could you)[\s,]+)*remind (?:(?<him>him|her)|(?!me )(?<whom>\p{L}+(?: \p{L}+)?)) (?:that (?<fact>[^;?]{4,200}?)|(?:about|of) (?!.* and \p{L}+ about |.*(?<!\p{L})(?:meeting|interview|training|class|course|drill|visit|inspection|audit|party|lunch|dinner|event|appointment|call|shift|leave|holiday|deadline|delivery|shipment|exam|test)s?(?!\p{L}))(?<about>[^,;?]{2,80}?))[\s.!]*$/iu

interface Due {
  text: string
  day?: string | undefined
  repeat?: string
}

/** "Rubel ke robibar mone koriye dio": messages go out at once, so it becomes work that is due then, as “remind Rubel on Sunday” does. */
function withDayApart(call: ReadCall, text: string): Due {
  const clock = clockOf(call)
  const [day, ...others] = daysIn(text, clock)
  const isDue =
    day &&
    !others.length &&
    (day.from === day.to || day.day === day.to) &&
    day.from >= clock.today &&
    !tellsWhich(text, day)
  if (!isDue) return { text }
  const before = text.slice(0, day.at)
  const once = before.replace(EACH_TIME, ' ')
  const rest = `${once} ${text
    .slice(day.end)
    .replace(/^ e(?= )/i, '')
    .replace(PART_OF_DAY, '')}`
  const isLater = day.to > clock.today
  // "Shirin ke mone koriye den report ta aj bikel e dite hobe" goes out now, and she reads by when
  const { before: toDo, after = toDo } = REMINDED.exec(rest.replaceAll(/\s+/g, ' ').trim())?.groups ?? {}
  if (!isLater && once === before && after && KE.test(before)) return { text }
  return {
    text: rest.replaceAll(/\s+/g, ' ').trim(),
    day: isLater || once !== before ? text.slice(day.at, day.end) : undefined,
    ...(once !== before && { repeat: 'weekly' }),
  }
}
const KE = writtenSo('(?:ke|কে) ')
/** "Every Monday", "proti sombar" */
const EACH_TIME = writtenSo('(?<![\\p{L}\\p{M}])(?:on )?(?:every|each|pro?ti|প্রতি) $')
const ONLY_IT = writtenSo(
  '^(?:(?:e|o|se|she|oi|ei)(?:ta|gul[ao])|(?:এ|ও|সে|ওই|এই)(?:টা|গুল[োা]))(?:r|র)?(?: (?:ni[ye]?e|b[ay]+pare|kotha(?:ta)?|নিয়ে|ব্যাপারে|কথা(?:টা)?))?$',
)
const PART_OF_DAY = writtenSo(
  '^ (?:morning|afternoon|evening|(?:sh?okal|dupur|bikal|bikel|rat|সকাল|দুপুর|বিকাল|বিকেল|রাত)(?:e|ে)?)(?![\\p{L}\\p{M}])',
)
const ABOUT = writtenSo('(?: (?:er|r|এর|র)|(?:(?<=[ংইউ])য়)?ের) (?:kotha|কথা)(?:ta|টা)?$')

const POLITELY = '(?:(?:ektu|abar|e[ck]?bar|please|pls|একটু|আবার|একবার|প্লিজ) )*'
/** "Ma ke phone korte mone koriye dio" may remind whoever says it. */
const TO_DO =
  '(?:te|তে|(?<![\\p{L}\\p{M}])(?:kora|de?o?wa|deya|ne?o?wa|neya|jawa|jaowa|ana|bola|pathano|phone|call|করা|দেও?য়া|নেও?য়া|যাওয়া|আনা|বলা|পাঠানো|ফোন|কল)(?:(?:r|র) (?:kotha|কথা)(?:ta|টা)?)?)'
const REMINDED = new RegExp(
  [
    `^${POLITELY}(?:(?<him>take|oke|unake|onake|tare|ore|তাকে|ওকে|উনাকে|ওনাকে)`,
    '|(?!(?:\\S+ )?(?:ama|amade|sh?obai|tade|ode|jade|আমা|আমাদের|সবাই|তাদের|ওদের|যাদের) ?(?:r ?)?(?:ke|কে))(?<whom>[\\p{L}\\p{M}]{2,}?(?: [\\p{L}\\p{M}]+?)?) ?(?:ke|কে))',
    ` ${POLITELY}(?:(?<before>[^,;।]{2,80}?(?<!${TO_DO})) ${POLITELY})?`,
    '(?:(?:mone kor(?:iy?e|a[iy]?e?|ay)|মনে করিয়ে) (?:d(?:io|eo|ao|aw|en|in|iyo|iyen|iben)|দিও|দিয়ো|দাও|দেন|দিন|দিয়েন|দিবেন)',
    '|mone kora(?:o|n|ben)|মনে করা(?:ও|ন|বেন))',
    '(?:[,:;]? (?:je |যে )?(?<after>[^?]+?))?[\\s.!।]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)
