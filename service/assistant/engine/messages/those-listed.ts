import { askedOfYou } from '../../../../model/chat/to-them'
import type { ReadCall } from '../../../kernel/call'
import { MOST_POINTS } from '../../../kernel/points'
import { everyone } from '../../../people'
import { GOES_ON } from '../after-answer/follow-up'
import { lastUses, usesIn } from '../after-answer/how-it-stands'
import { justRefused } from '../after-answer/just-refused'
import { lastSkill } from '../after-answer/last-used'
import { withNoticeTold } from '../after-answer/notice-told'
import { partiesTold } from '../after-answer/party-told'
import { namesMeant, tellsOfSeveral } from '../after-answer/people-listed'
import { lastMeant } from '../after-answer/points-told'
import { begunWith } from '../cards/begun-with'
import { changes } from '../changes'
import { type Piece, type Said, type Turn, type Use, WHOM_TO_ASK } from '../engine'
import { likelySkillsFor } from '../learned'
import { groupNamed } from '../names/groups-named'
import { peopleNamed } from '../names/people-named'
import { comparable } from '../reading/read-words'
import { toUse } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Thinking, UsesFor } from '../thinking'
import { askedAtOnce } from './message-first'
import { notWrittenTo, TELLS } from './not-for'
import { saysNothing } from './says-nothing'

/** Something to be written to several people, whom a list tells: the one just shown, or what `whose` asks for. */
export interface ToSeveral {
  whose?: string
  what?: string
  /** those who are still to do something, and not the ones who did it */
  isRest?: true
  /** everybody but those who were told, whoever that is */
  isOthers?: true
  /** "the three of them": as many, and no more */
  count?: number
  /** "the ones in production": those of them who work there */
  part?: string
}

/** "Remind them", "taderke msg dao kal 8 tar moddhe ashte hobe", "message everyone who is absent today: …" */
export function toSeveral(typed: string): ToSeveral | undefined {
  const whole = comparable(typed).trim()
  const { part } = ONES_IN.exec(whole)?.groups ?? {}
  const text = askedAtOnce(part ? whole.replace(ONES_IN, '$<order>them') : whole)
    .replace(WHO_IS, 'who is ')
    .replace(ON_PROJECT, ' who works on $1 that ')
    .replace(REMINDS_ALL, 'remind them')
    .replace(REMINDS_REST, 'remind the rest')
  for (const pattern of [THEM, EVERYBODY_WHO, ASKED_FIRST, IN_BANGLA]) {
    const {
      verb,
      whose,
      then,
      asked,
      who = then ? `${then} ${asked}` : asked,
      rest,
      others,
      both,
      jon,
      many = jon,
      before = '',
      after = '',
    } = pattern.exec(text)?.groups ?? {}
    if (!verb) continue
    if (REMINDS.test(verb) && TO_BE_CALLED.test(before)) return undefined
    const said = (after || before).replace(POLITELY, '').replace(/^to (?=\p{L})/iu, '')
    const told = saysNothing(said) ? '' : said
    const order = after ? told : told.replace(/(?<=te)$/, ' hobe').replace(/(?<=তে)$/, ' হবে')
    const yours = order.replaceAll(/\b(?:they|them|their)\b/gi, they => (/r$/i.test(they) ? 'your' : 'you'))
    const asRead = /^ask$/i.test(verb) ? askedOfYou(yours) : yours
    const what = order && (REMINDS.test(verb) ? `A reminder: ${asRead}` : asRead)
    const isLatin = /^[a-z]/i.test(who ?? '')
    const count = both ? 2 : COUNTS.findIndex(words => words.includes(String(many).toLowerCase()))
    return {
      ...(part && { part }),
      ...(rest && { isRest: true as const }),
      ...(others && { isOthers: true as const }),
      ...(count > 0 && { count }),
      ...(whose && { whose: `who ${whose}` }),
      ...(who && { whose: `${isLatin ? 'ke ke' : 'কে কে'} ${who}` }),
      ...(what ? { what } : whose && REMINDS.test(verb) && reminderOf(whose)),
    }
  }
  return undefined
}

/** "Nudge the ones in production only", "tell those in cutting to finish it today" */
const ONES_IN = new RegExp(
  String.raw`^(?<order>${TELLS.replace('?<verb>', '?:')} )(?:only |just )?(?:the ones|those|them) (?:in|from|of) (?:the )?(?!(?:them|these|those|us|you)(?!\p{L}))(?<part>\p{L}+)(?: team| department| section)?(?: only)?(?=[\s.!]*$|[:,]| (?:to|that|about) )`,
  'iu',
)

/** "Reminder pathao sobai ke", "সবাইকে একটা রিমাইন্ডার দাও", of those just listed */
const REMINDER = '(?:(?:ekta|abar|একটা|আবার) )*(?:reminder|রিমাইন্ডার)(?: ?(?:ta|টা))?'
const GIVEN = '(?:d(?:ao|en|in|iyo)|patha(?:o|n|iye d\\p{L}+)|দ(?:াও|েন|িন|িও)|পাঠা(?:ও|ন|িয়ে দ[\\p{L}\\p{M}]+))'
const TO_ALL = '(?:oder|tader|sh?obai|ওদের|তাদের|সবাই)(?: ?(?:ke|কে))?'
const REMINDS_ALL = writtenSo(
  `^(?:${REMINDER} ${GIVEN} ${TO_ALL}|${TO_ALL} ${REMINDER} ${GIVEN})[^\\p{L}\\p{N}]*$`,
)

/** "Remind those who haven't", of a course or a paper just told */
const REMINDS_REST = writtenSo(
  "^(?:(?:please|pls|and|so|ok|then)[\\s,]+)*remind (?:those|the ones|every(?:one|body)|all|whoever|people)(?: who)? (?:has|have|did|is|are)(?: ?n['’]?t| not)(?: (?:yet|done|finished|passed|so|it|that))*[^\\p{L}]*$",
  '|^(?:jara|যারা) (?:(?:ekhono|এখনো) )?(?:kore|করে) ?(?:nai|ni|নি|নাই) (?:tader|তাদের)(?:ke|কে)? (?:mone kor|মনে কর)[\\p{L}\\p{M}]+ (?:d|দ)[\\p{L}\\p{M}]+[^\\p{L}\\p{M}]*$',
)

/** "Tell everyone on the sixth floor project the fire doors are in" */
const ON_PROJECT =
  /(?<=^\S+ (?:every ?(?:one|body)|all|those|people)) (?:(?:who (?:is|are|works?) )?(?:working )?)?(?:on|in) (?:the |our )?((?:[\p{L}\p{N}]+ ){1,4}?(?:project|order))(?:,|:| that)? (?=\S+ \S)/iu

/** "Who's late and tell them …", "tell everyone who's late …" */
const WHO_IS = /(?<=^|^(?:\S+ ){1,3}?(?:one|body|all|those|people) )who['’]?s /iu

/** "Oderke ektu kal ashte bolo" */
const POLITELY = /^(?:(?:ektu|e[ck]?bar|akbar|abar|please|pls|plz|again|একটু|একবার|আবার|প্লিজ)[\s,.!]+)+/iu

/** "Remind everyone who hasn't finished the training" says what of. */
function reminderOf(whose: string) {
  const [, verb = '', rest] = LEFT_UNDONE.exec(whose) ?? []
  const yours = { has: 'have', does: 'do', is: 'are' }[verb.toLowerCase()] ?? verb.toLowerCase()
  return rest && { what: `A reminder: you ${yours}n't ${rest} yet` }
}

const LEFT_UNDONE = /^(has|have|did|does|do|is|are)(?: not|n'?t) (?:yet )?(.+?)(?: yet)?[\s.!]*$/i

const REMINDS = /remind|mone|মনে|রিমাইন্ডার/i
/** "Oder sombar abar phone korte hobe, mone koriye dio" reminds whoever is to call them. */
const TO_BE_CALLED = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:phone|call|ফোন|কল) (?:kor|de|di|কর|দে|দি)[\\p{L}\\p{M}]* (?:hobe|হবে)[^\\p{L}\\p{N}]*$',
)

/** How many people one may speak of so, in all ways of writing, each at its place */
const COUNTS = [
  ...[[], []],
  ...[
    'two 2 dui du ২ দুই দু',
    'three 3 tin ৩ তিন',
    'four 4 char ৪ চার',
    'five 5 pach panch ৫ পাঁচ',
    'six 6 choy chhoy ৬ ছয়',
  ].map(words => words.normalize('NFKC').split(' ')),
]
const COUNTED = COUNTS.flat().join('|')
const MANY = `(?:(?:the|those|these) )?(?<many>${COUNTED})(?: of (?:them|these|those)|(?=[:,]|$| (?:to|that|we|i|the|our|there) ))`

/** "Both teams" and "both Sumi and Hasina" name whom they mean. */
const BOTH = String.raw`(?<both>(?:th(?:ose|ese|e) two(?: of them)?(?=:|,|$| (?:to|that|about|we|i) )|(?:them )?both(?: of (?:them|these|those))?)(?! (?!(?:that|to|about) )(?:of|\p{L}+(?: \p{L}+)? (?:and|n|&)|\p{L}{3,}s (?:to|that|about|not|we)|teams?|lines?|sections?|departments?) ))`

const THEM = new RegExp(
  String.raw`^${TELLS} (?:all (?:of )?)?(?:${BOTH}|${MANY}|them|(?:these|those)(?: people)?(?! who )|(?<rest>the (?:rest|others))(?: of them)?|(?<others>(?:every|any) ?(?:one|body) else|all (?:the )?others?(?: people)?))(?: all)?(?: know)?(?: (?:an? )?(?:message|msg|text|reminder))?(?:[:,]| that| to| about)?(?: (?<after>\S.*?))?[\s.!]*$`,
  'isu',
)

const EVERYBODY_WHO = new RegExp(
  String.raw`^${TELLS} (?:(?:all|the|those) )*(?:every ?(?:one|body)|any ?(?:one|body)|all|those|ones|people|staff|workers|operators|employees) who (?<whose>.+?)(?:(?::| that| to(?= (?!the |an? |my |our |work\b))) (?<after>.+?))?[\s.!]*$`,
  'is',
)

/** "Who is absent today? Ask them to call me" */
const ASKED_FIRST = new RegExp(
  String.raw`^who (?<whose>[^?]+?)(?:[?.,;]+ ?(?:and |so |then )?| (?:and|then) )${TELLS} them(?: all)?(?: (?:that|to)|:|,)? (?<after>\S.*?)[\s.!]*$`,
  'is',
)

const IN_BANGLA = new RegExp(
  [
    '^(?:(?:jara|je je|jader|যারা|যে যে|যাদের) (?<who>.+?) |(?:(?<then>(?:(?:goto|গত) ?)?(?:aa?j|kal|porshu|আজ|কাল|পরশু)(?: ?ke|কে)?) )?(?:ke ke|kara|kar kar|কে কে|কারা|কার কার) (?<asked>[^?।]+?)[?,;।]+ )?(?:(?:(?:ta|o|e)der |(?:তা|ও|এ)দের )?(?<jon>COUNTED) ?(?:jon|জন) ?(?:ke|কে)(?:i|ই)?|(?:(?:ta|o|e)der(?: ?ke)?|(?:তা|ও|এ)দের(?:কে)?)(?! (?:supervisor|manager|boss|leader|সুপারভাইজার|ম্যানেজার|বস|লিডার))|(?<others>(?:baki|onn?o|বাকি|অন্য) ?(?:sh?obai ?ke|সবাই ?কে))|(?<rest>baki ?(?:ra ?)?der(?: ?ke)?|বাকি ?দের(?:কে)?))(?: (?:sh?obai ?ke|সবাইকে))?'.replace(
      'COUNTED',
      COUNTED,
    ),
    '(?: (?<before>.+?))?? (?<verb>(?:ekta |একটা )?(?:msg|message|sms|reminder|মেসেজ|ম্যাসেজ|রিমাইন্ডার) (?:d[aei]|patha|kor|দ|পাঠা|কর)\\S*',
    '|(?:mone kor\\S+|bole|jan[aiy]+e?|likhe|মনে করিয়ে|বলে|জানিয়ে|লিখে) (?:d[aei]|দ)\\S*',
    '|jig+[ea]sh?a? kor(?:o|en|un)|jig+a(?:o|n)|জিজ্ঞ(?:েস|াসা) কর(?:ো|ুন|েন)',
    '|bol(?:o|en|un)|jana[on]|likh(?:o|en)|বলো|বলেন|বলুন|জানাও|জানান|লেখো|লেখেন)(?: (?:je|যে))?[:,]?(?: (?<after>\\S.*?))?[\\s.!।]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'isu',
)

/** To those of the list that was just shown, but for whoever is left out; nothing where none was. */
export function toThoseListed(
  call: ReadCall,
  turn: Turn,
  { what, isRest, isOthers, count, part }: ToSeveral,
  leftOut: Set<string>,
): Piece | undefined {
  if (isOthers) return undefined
  const { messages, skills } = turn
  const place = messages.findLastIndex(({ who }) => who === 'skill')
  // “the rest” are those whom such a reminder reaches
  const reminder = count || part || leftOut.size ? undefined : reminderFor(turn)
  // "tell them again" says no more than that reminder does
  if (reminder && (!what || SAYS_TO_READ.test(what))) return reminder
  const places = answeredAlong(call, messages, place)
  // "Is Sumi here?", "and Hasina?" are answered without a list
  const first = places.length > 1 ? /^.+/ : /^$/
  const all = messages[place]?.text ?? ''
  // "Who was late?", "who was the worst?", "tell them …"
  const some = isRest ? all : lastMeant(messages)
  const points = places.flatMap(at => {
    const told = at === place ? some : (messages[at]?.text ?? '')
    return told.match(/^- .*/gm) ?? told.match(first) ?? []
  })
  const { list, nameOf } = everyone(call)
  const names = new Set(list.map(({ id }) => nameOf(id)))
  const named = points.flatMap(
    point =>
      point
        .split(/[[\]():,]|^- /)
        .find(part => names.has(part.trim()))
        ?.trim() ?? [],
  )
  const each = isRest ? [] : eachNamed(call, messages)
  const meant = each.length
    ? each
    : places.length > 1 || isRest || some !== all
      ? undefined
      : namesMeant(call, messages[place])
  const group = part ? groupNamed(call, part) : undefined
  if (part && !group) return undefined
  const isMeant = (name: string) =>
    name !== nameOf(call.me.id) && (!group || list.some(({ id }) => group.has(id) && nameOf(id) === name))
  const listed = new Set((meant ?? named).filter(isMeant))
  const isUnclear =
    !meant && some === all && places.some(at => tellsOfSeveral(call, messages[at]?.text ?? ''))
  if (count && listed.size !== count) return { text: whichOfThem(count) }
  if (part && !listed.size && named.length)
    return { text: `Nobody on that list is in ${part}, so I sent nothing.` }
  if (!listed.size && named.length && meant) return { text: OF_OTHERS }
  if (!listed.size || (isRest && !STILL_TO_DO.test(messages[place]?.text ?? ''))) return undefined
  if (places.some(at => isOfOthers(messages, at))) return { text: OF_OTHERS }
  if (isUnclear) return { text: OF_WHICH }
  if (listed.size > 1 && isOfFirst(messages, place)) return { text: OF_FIRST }
  const notFor = new Set([...leftOut].map(id => nameOf(id)))
  const [who, ...others] = [...listed].filter(name => !notFor.has(name))
  if (!who) return { text: 'I sent nothing: without those you leave out, nobody is on that list.' }
  if (!skills.some(({ name }) => name === WRITES))
    return { text: 'I sent nothing: chat isn’t open to you. Ask whoever leads them to tell them.' }
  if (meant ? listed.size > MOST_POINTS : /^- and [\d,]+ more /.test(points.at(-1) ?? ''))
    return {
      text: `I sent nothing, as more people are meant than I can list. ${reminder ? 'Say “remind them”, and all of them get a reminder.' : 'Post a notice for them in Notices.'}`,
    }
  const text = others.length
    ? what
    : what?.replace(THEY_IN_BANGLA, they => (/^[a-z]/i.test(they) ? 'uni' : 'উনি'))
  const values = { who, ...(others.length && { others: others.join(', ') }), ...(text && { what: text }) }
  return { use: { id: WRITES, skill: WRITES, values } }
}

/** "Tara ashbe kina", of the only one who is listed */
const THEY_IN_BANGLA = writtenSo('^(?:tara|ora|তারা|ওরা)(?![\\p{L}\\p{M}])')

/** "Where are Rubel and Shirin?", "tell Rubel and Shirin …": those of what was asked for each of them */
function eachNamed(call: ReadCall, messages: Said[]) {
  const uses = begunWith(messages, lastUses(messages).at(-1))
  const people = uses.flatMap(({ skill, values: { who, others } }) =>
    skill === uses[0]?.skill
      ? [who, ...String(others ?? '').split(',')].flatMap(name => {
          const [one, ...more] = name ? peopleNamed(call, String(name)).people : []
          return one && !more.length ? everyone(call).nameOf(one.id) : []
        })
      : [],
  )
  return people.length > 1 && people.length >= uses.length ? people : []
}

/** "Who hasn't read the leave policy?", "remind them": a skill of its own reaches also those whom the list had no room for. */
function reminderFor({ messages, skills }: Turn): { use: Use } | undefined {
  const [last, ...others] = lastUses(messages)
  const told = messages.findLast(({ who }) => who === 'skill')
  const shown = skills.find(({ name }) => name === last?.skill)
  const reminds = skills.find(({ name }) => name === shown?.remindedBy)
  // of those in one team, not all who are left
  const isOfSome = Object.keys(last?.values ?? {}).some(name => WHOSE.has(shown?.takes[name]?.kind))
  const isOfAll =
    !isOfSome && told?.who === 'skill' && told.use === last?.id && lastMeant(messages) === told.text
  return last && reminds && !others.length && isOfAll ? { use: toUse(reminds, last.values) } : undefined
}

/** "Abar mone koriye dao", "remind again" right after those who still have to do something: them, and not whoever asks */
export const remindsThose = ({ turn, asked }: Thinking): Piece | undefined =>
  REMINDS_AGAIN.test(comparable(asked.text).trim()) ? reminderFor(turn) : undefined

/** "Nudge the ones in production only" where not all were listed: what reminds them says whether it can. */
export function remindsSome({ turn, asked }: Thinking): Piece | undefined {
  const { part } = ONES_IN.exec(comparable(asked.text).trim())?.groups ?? {}
  const reminder = part ? reminderFor(turn) : undefined
  const takesPart = turn.skills.some(({ name, takes }) => name === reminder?.use.skill && takes.part)
  return reminder && takesPart
    ? { use: { ...reminder.use, values: { ...reminder.use.values, part } } }
    : undefined
}

const REMINDS_AGAIN = writtenSo(
  `^(?:(?:ok|then|please|pls|so|tahole|তাহলে|ঠিক আছে)[\\s,]+)*(?:remind(?: (?:again|once more))?|send (?:an?|another|the) reminder(?: again)?|${REMINDER} ${GIVEN}|(?:remind|রিমাইন্ড) (?:kor|কর)[\\p{L}\\p{M}]+(?: (?:d|দ)[\\p{L}\\p{M}]+)?|(?:(?:abar|ektu|ekbar|আবার|একটু|একবার) )*(?:mone kor[aiy]+e?|মনে কর(?:িয়ে|ায়ে?)) (?:d|দ)[\\p{L}\\p{M}]+)[^\\p{L}\\p{N}]*$`,
)

const WHOSE = new Set<string | undefined>(['person', 'group'])

/** "… to read it", "… porte": what such a reminder says anyway */
const SAYS_TO_READ = new RegExp(
  [
    "^A reminder: (?:you (?:haven|didn)['’]?t .*",
    '|(?:please )?(?:read|open|confirm|sign|acknowledge|answer)(?: and (?:read|confirm|sign))?(?: (?:it|this|that|the (?:\\p{L}+ ?){1,4}))?',
    '|(?:(?:e|o|she)?ta |এটা |ওটা |সেটা )?(?:por|confirm kor|পড়|কনফার্ম কর)(?:te|তে) (?:hobe|হবে))[\\s.!।]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

export const whichOfThem = (count: number) =>
  `I sent nothing, as I can’t tell which ${COUNTS[count]?.[0]} you mean. Tell me their names.`

/** "Still to finish:", as a course tells it */
const STILL_TO_DO = /^Still [^\n]*:$/m

/** "How much did Tasnim sell?", "and Fahim?": the last answer, and those that it was asked along with */
function answeredAlong(call: ReadCall, messages: Said[], place: number): number[] {
  const asked = messages.slice(0, place).findLastIndex(({ who }) => who === 'person')
  const who = comparable(messages[asked]?.text ?? '')
    .replace(GOES_ON, '')
    .replace(/(?: (?:too|also|as well|er|r|o|এর|ও))?[^\p{L}\p{M}]*$/iu, '')
  const before = messages.slice(0, Math.max(asked, 0)).findLastIndex(one => one.who === 'skill')
  const isOneMore = before >= 0 && who && peopleNamed(call, who).people.length === 1
  return [...(isOneMore ? answeredAlong(call, messages, before) : []), place]
}

/** Whoever is on a list that was only the nearest, or told in place of those asked about, may be just whom it isn't for. */
function isOfOthers(messages: Said[], place: number) {
  const asked = messages.slice(0, place).findLastIndex(({ who }) => who === 'person')
  const next = messages.findIndex(({ who }, at) => at > place && who === 'person')
  return messages
    .slice(asked + 1, next < 0 ? undefined : next)
    .some(({ text }) => IS_NEAREST.test(text.trim()))
}

/** "No course is called so, but these certificates are:", "I can't take “3 times” into account here." */
const IS_NEAREST = /^(?:No|Nobody|None|Nothing|I can['’]t|I['’]m not sure)\b/

const OF_OTHERS =
  'I sent nothing, as my last list isn’t quite of those you asked about. Say it again with the name of whoever should get it.'

const OF_WHICH =
  'I sent nothing, as my last answer tells of more people than one list, and I can’t tell which you mean. Tell me by name who should get it.'

/** "Who sold the most?" is answered with all who sold anything. */
function isOfFirst(messages: Said[], place: number) {
  const asked = messages.slice(0, place).findLast(({ who }) => who === 'person')
  return OF_MOST.test(comparable(asked?.text ?? '').normalize('NFKC'))
}

const OF_MOST = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:(?:who|whose|which|ke|kar|কে|কার)(?![\\p{L}\\p{M}]).* (?:the (?:most|least|best|worst|highest|lowest|longest|biggest)|(?:most|best|least|worst|highest|lowest)(?: \\p{L}+)?(?= (?:this|last|in|today|yesterday|so)|[^\\p{L}\\p{M}]*$)|(?:sh?ob(?:ar)?ch[ea]y?e|সবচেয়ে|সবার চেয়ে))|(?:sh?obch[ea]y?e|সবচেয়ে) .*(?:ke|kar|কে|কার))(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)
const OF_FIRST =
  'I sent nothing, as my last list also has those who come after the first. Tell me by name who should get it.'

/** "Which invoices are late?", "send them a reminder": customers aren't written to from here, and the skill for that says so. */
export function toCustomersListed({ turn, last, index }: Thinking): Piece | undefined {
  const shown = lastSkill({ turn, last })
  const reminds = turn.skills.find(({ name }) => name === 'money_remind')
  // also once something was said in between that nothing came of
  const isOfCustomers =
    shown?.module === 'money' && (partiesTold(turn).length > 0 || index.wordsOf.get(shown)?.has('customer'))
  // "has Nakshi Bazar paid?" was answered with who may know
  const isOfBooks = last?.skill === WHOM_TO_ASK && last.values.topic === 'money'
  const isRefused = OF_CUSTOMERS.test(justRefused(turn)?.refusal ?? '')
  return reminds && (isOfCustomers || isOfBooks || isRefused)
    ? { use: toUse(reminds, { customer: last?.values.customer ?? last?.values.party }) }
    : undefined
}

/** "see who owes the company", "see which invoices are unpaid" */
const OF_CUSTOMERS = /\b(?:owes|customers?|invoices?)\b/

export const WRITES = 'message_send'
const WRITES_ANYTHING = new Set([WRITES, 'message_remind', 'notice_tell'])

/** "Remind everyone who hasn't finished the course": first who that is. A skill of its own may do just that. */
export async function whoIsMeant(
  thinking: Thinking,
  whole: Use[],
  usesFor: UsesFor,
): Promise<Piece | undefined> {
  const { call, turn, asked, index, request } = thinking
  const { whose } = toSeveral(asked.text) ?? {}
  const [likeliest] = likelySkillsFor(index, request)
  if (!whose) return undefined
  const { text } = withNoticeTold(turn, { who: 'person', text: whose })
  const isOfNotice = text !== whose
  // a skill that reminds them needs to know of what
  const isOther =
    likeliest?.skill && changes(call, likeliest.skill) && !WRITES_ANYTHING.has(likeliest.skill.name)
  if (isOther && !isOfNotice) return undefined
  const isChange = ({ skill }: Use) => turn.skills.some(one => one.name === skill && changes(call, one))
  // "… that they can come to me" is for nobody who asks
  const own = ['me', everyone(call).nameOf(call.me.id)]
  const isDone = whole.some(
    use =>
      isChange(use) &&
      !own.includes(String(use.values.who)) &&
      !Object.values(use.values).some(value => /^who /i.test(String(value))),
  )
  // a notice would be for everybody, or nobody
  if (isDone && !ON_PROJECT.test(comparable(asked.text).trim())) return undefined
  const [use, ...others] = (await usesFor(thinking.asIf(text))).uses
  return use && !others.length && !isChange(use) ? { use } : { text: TO_WHOM }
}

export const TO_WHOM =
  'I sent nothing, as I can’t tell who that is. Ask me for them first; once I have listed them, say “tell them …”.'

/** What is still to be written once it's known to whom, and the question that told it. */
export function stillToWrite(call: ReadCall, { messages, skills }: Turn) {
  const place = messages.findLastIndex(({ who }) => who === 'person')
  const { text, leftOut } = notWrittenTo(call, messages[place]?.text ?? '')
  const { whose, ...rest } = toSeveral(text) ?? {}
  const uses = usesIn(messages.slice(place))
  const [only, ...others] = uses.map(({ skill }) => skills.find(({ name }) => name === skill))
  const isAnswered = only && !others.length && !changes(call, only)
  return whose && isAnswered ? { whose, ...rest, leftOut } : undefined
}
