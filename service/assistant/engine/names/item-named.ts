import { MONTH_ABBR } from '../../../../model/dates'
import { joinNames } from '../../../../model/names'
import type { ReadCall } from '../../../kernel/call'
import { dayIn } from '../after-answer/day-told'
import { lastUses } from '../after-answer/how-it-stands'
import { mostAsked } from '../after-answer/most-asked'
import { LINK, lastAnswers, lastTold, toldRightBefore, withoutBesides } from '../after-answer/points-told'
import { sizesTold } from '../after-answer/sizes-told'
import { OOPS } from '../cards/what-is-right'
import { COUNT, monthCalled } from '../days/day-words'
import { DONE, isOfCard, type Turn } from '../engine'
import type { Thing } from '../reading/read-request'
import { comparable } from '../reading/read-words'
import { CODE } from '../reading/record-codes'
import { writtenSo } from '../reading/written-so'
import { isFoundByChance } from '../search-instead'
import { meantByName } from './meant-by-name'
import { milestoneTold, workTold } from './work-told'

/** "PRO-9" names one record beyond doubt, whatever else a sentence says. */
export function thingWithCode(call: ReadCall, text: string): Thing | undefined {
  const [typed, code = ''] = CODES.exec(text) ?? []
  if (!typed) return undefined
  const source = call.modules.search.find(({ withCode }) => withCode?.(call, code))
  return source && { kind: source.key, text: typed, typed }
}

/** Of "PRO-9 and PRO-10" none is left out. */
const CODES = new RegExp(
  `(?<![\\p{L}\\p{M}\\p{N}-])(${CODE})(?:(?:\\s*[,&]\\s*|\\s+(?:and|ar|আর|ও|এবং)\\s+)${CODE})*(?![\\p{N}-])`,
  'iu',
)

/**
 * "Mark the first one as done", "prothom ta approve koro": what stands there in the list that was just told, if that is an item
 * or the only request of somebody. "Approve it" is about the only one there, or about whom they just `spokeOf`.
 */
export function withItemOfList(
  text: string,
  { messages }: Turn,
  {
    spokeOf,
    isSince,
    what = 'request',
    today = '',
  }: { spokeOf?: string | undefined; isSince?: boolean; what?: string; today?: string } = {},
) {
  const asked = messages.findLastIndex(({ who }) => who === 'person')
  const all = listTold(messages.slice(0, asked))
  // "what is on my list?", "push the last one to Sunday": a paper to read can't be moved
  const ofWork = MOVES.test(text) ? all.filter(point => KEY_FIRST.test(point)) : []
  const list = ofWork.length ? ofWork : all
  const [but = ''] = BUT_NOT.exec(text) ?? WHY_NOT.exec(text) ?? []
  const decides = decisionIn(but ? text.slice(0, -but.length) : text)
  // "what do the January salaries come to?", "approve it"
  const [, month] = SALARIES_TOLD.exec(toldRightBefore(messages)) ?? []
  const isYes = [decides, decisionIn(text.replace(/\bthem\b/i, 'it'))].some(one => one && !one.no)
  if (month && isYes) return `approve the salaries of ${month}${but}`
  const ofLeave = LEAVE_ONES.test(text) && leaveApprovedOf(list)
  if (ofLeave) return ofLeave
  const first = list.length > 1 && OLDEST.test(text) && decisionIn(text.replace(OLDEST, 'it'))
  if (first && !first.no && list.every(point => OF_LEAVE.test(point)))
    return `approve the oldest leave of ${joinNames(leaveAskers(list))}`
  if (decides) {
    // what waits for an answer is newer than any list
    const isOpen =
      isSince ||
      messages.slice(0, asked).findLast(one => one.who !== 'person' && (one.who === 'skill' || one.uses))
        ?.who === 'vexo'
    const awaited = listTold(messages.slice(0, asked), told => told.split(LEAVE_AWAITED)[1] ?? '')
    const [asker] = awaited.length === 1 ? (/(?<=^- \[)[^\]]+/.exec(awaited[0] ?? '') ?? []) : []
    const whose =
      (!isOpen && ((list.length === 1 && requestIn(list[0])) || (asker && `${asker}'s leave`))) ||
      (spokeOf && `${spokeOf}'s ${what}`)
    return `${decides.no ? 'reject' : 'approve'} ${whose || 'it'}${but}`
  }
  const meant = (said: string, point = '') => {
    const asker = ASKER_FIRST.exec(point)?.[1]
    const isOnly = list.filter(one => ASKER_FIRST.exec(one)?.[1] === asker).length === 1
    const request = isOnly ? requestIn(point) : asker && (leaveIn(point) ?? 'it')
    // else it would be looked for among work items
    const filing = MARKS.test(text) ? FILING.exec(point)?.[1] : undefined
    const called =
      KEY_FIRST.exec(point)?.[1] ?? request ?? (filing ? `the filing “${filing}”` : titleIn(point))
    // “prothom ta Fahim ke dao”: by its name alone, nothing says that it is given, and not written to
    if (called && IS_LEAD.test(point) && GIVEN_AT_END.test(text)) return `${called} lead ta`
    return called ? `${called}${OF_IT.exec(said)?.[0].replace('r', ' er').replace('র', ' এর') ?? ''}` : said
  }
  // "what's the biggest one?" is answered from the list itself
  if (mostAsked(text)) return text
  const keys = list.flatMap(point => KEY_FIRST.exec(point)?.[1] ?? [])
  const isOfItems = keys.length > 0 && keys.length === list.length
  if (isOfItems && keys.length === 1 && WHY_LATE.test(text)) return `why is ${keys[0]} late?`
  // how a project stands is no list, though it names what is late
  const named = list.some(point => point.startsWith('- [')) ? [] : (list.join('\n').match(KEYS_NAMED) ?? [])
  const main = listTold(messages.slice(0, asked), withoutBesides).filter(point => list.includes(point))
  const pointAt = (at: number) => (at < 0 && main.length ? main : list).at(at)
  const placed = placesNamed(text)
    .reduce((read, { said, at }) => read.replace(said, named.at(at) ?? meant(said, pointAt(at))), text)
    // work stands in the order of its days
    .replace(OLDEST, said => meant(said, isOfItems || list.length === 1 ? list[0] : oldestOf(list, today)))
    .replace(SOME_ONE, said => {
      if (isFoundByChance({ messages })) return said
      const [only, ...others] = isOfItems ? [] : mostOf(list, said)
      return isOfItems ? keys.join(', ') : only && !others.length ? meant(said, only) : said
    })
  // "first ta approve koro", of somebody who asks for more than that
  const decided = placed === text ? undefined : decisionIn(placed)
  if (decided) return `${decided.no ? 'reject' : 'approve'} it`
  // "Which licences end?", "prothom ta renew korar kaj ta Kamal ke dao": no work that is there already
  const { job, who } = (placed !== text && !isOfItems && GIVEN_TO_DO.exec(placed)?.groups) || {}
  if (job) return `${who} ke ekta kaj dao: ${job}`
  return placed.replace(ONE_CALLED, (said, ...names: (string | undefined)[]) => {
    const [name = ''] = names.slice(0, 4).filter(Boolean)
    const [only, ...others] = meantByName(list, point => point, name)
    const request = only && !others.length ? meant(said, only) : said
    // somebody may ask for two things, each of another month
    return request === 'it' && monthCalled(name) >= 0 ? said : request
  })
}

/** All leave on a list, by whose it is: others may wait who aren't on it. */
export function leaveApprovedOf(list: string[]) {
  // what waits for somebody else stands below
  const ofOwn = leaveAskers(list.filter(leaveIn))
  const [asker, ...others] = ofOwn.length ? ofOwn : leaveAskers(list)
  return others.length
    ? `approve the leave of ${joinNames([asker ?? '', ...others])}`
    : asker && `approve ${asker}'s leave`
}

/** The lines of the last list, or only those that were picked from it since: what was done or waits on a card is no list. */
export function listTold(messages: Turn['messages'], partOf = (told: string) => told) {
  const told = messages.findLast(
    one => one.who === 'skill' && !(one.text.startsWith(DONE) || isOfCard(one)),
  )?.text
  const list: string[] = partOf(told ?? '').match(POINTS) ?? []
  const last = messages.at(-1)
  const some = (last?.who === 'vexo' && last.text.match(POINTS)) || []
  const picked = some.flatMap(line => list.find(one => one.replaceAll(LINK, '$1') === line) ?? [])
  return picked.length && picked.length === some.length ? picked : list
}

/**
 * "Which leads did nobody call?", "tell Fahim to call the biggest one": he didn't see that list, and nothing in it tells which that is. All
 * that it may mean, in full; nothing where it is clear.
 */
export function eachThatMayBeMeant(text: string, { messages }: Turn) {
  const [said] = SOME_ONE.exec(text) ?? []
  const list = said ? listTold(messages.slice(0, -1)) : []
  // "give one of his to Priya" gives her no more than that
  const isOne = said !== undefined && /^(?:any )?one|^[ae]kta|^একটা/iu.test(said)
  const keys = isOne ? list.flatMap(line => KEY_FIRST.exec(line)?.[1] ?? []) : []
  if (keys.length > 1 && keys.length === list.length)
    return keys.slice(0, MOST_OFFERED).map(key => text.replace(said ?? '', key))
  const names = said ? mostOf(list, said).flatMap(line => titleIn(line) ?? []) : []
  // of tasks they are asked by their keys, and what somebody has to do is of many kinds
  const kinds = new Set(list.map(line => LINKED_TO.exec(line)?.[1]))
  // "who has the most to do?", "give one of her tasks to Rakib": nobody is given to him
  const isGiven = said && !(kinds.has('people') && /^(?:any |one)|^[ae]kta|^একটা/iu.test(said))
  return isGiven && names.length > 1 && kinds.size === 1 && !list.some(line => KEY_FIRST.test(line))
    ? names.slice(0, MOST_OFFERED).map(name => text.replace(said, name))
    : []
}
const MOST_OFFERED = 8
const LINKED_TO = /\]\((\p{L}+):/u

/** The one with the highest or lowest figure, where each has one; else it may be any. */
function mostOf(list: string[], said: string) {
  const sizes = SIZE.test(said) ? sizesTold('', list, false) : undefined
  const end = sizes && (LEAST.test(said) ? Math.min : Math.max)(...sizes)
  return sizes ? list.filter((_, place) => sizes[place] === end) : list
}
const SIZE = writtenSo('biggest|largest|worst|smallest|boro|chh?oto|বড়|ছোট')
const LEAST = writtenSo('smallest|chh?oto|ছোট')

const MOVES = writtenSo(
  '^(?:(?:ok(?:ay)?|please|pls|and|then|so|just)[\\s,]+)*(?:push|move|postpone|put off|reschedule|delay)(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:pich[ao]+n?|pich[aiy]+e|পিছাও|পিছিয়ে) ?(?:d|দ|[\\s.!।]*$)',
)

/** "What is late in my team?", "why is it late?", "eta keno late": where there is only one */
const WHY_LATE = writtenSo(
  '^(?:(?:and|but|so|ar|kintu|আর|কিন্তু) )?(?:why(?: is)?(?: it| this| that)?(?: so)? (?:late|delayed|overdue)|(?:(?:eta|ota|oita|এটা|ওটা|ওইটা) )?(?:(?:eto|এত) )?(?:(?:keno|কেন) (?:late|deri|লেট|দেরি)|(?:late|deri|লেট|দেরি) (?:keno|কেন))(?: (?:ho|হ)[\\p{L}\\p{M}]+)?)[^\\p{L}\\p{M}\\p{N}]*$',
)

/** "Prothom tar tarikh", "প্রথমটার তারিখ" */
const OF_IT = /(?<=t[ai]|jon|ট[াি]|জন)[rর]$/iu

const IS_LEAD = /^- \[[^\]]+\]\(leads:/
const GIVEN_AT_END = writtenSo(
  '[\\p{L}\\p{M}] ?(?:ke|কে) (?:(?:diye|দিয়ে) )?(?:d(?:ao|aw|en|in|io)|দ(?:াও|েন|িন|িও))[\\s.!।]*$',
)

const GIVEN_TO_DO = new RegExp(
  '^(?<job>.{3,120}? (?:kora|করা))(?:r|র) (?:kaj|task|dayitt?o|কাজ|টাস্ক|দায়িত্ব) ?(?:ta|টা)? (?<who>[\\p{L}\\p{M} ]{2,40}?) ?(?:ke|কে) (?:d|দ)[\\p{L}\\p{M}]+[\\s.!।]*$'.normalize(
    'NFKC',
  ),
  'iu',
)

/** Of leads that nobody called for long, whoever waits longest; nothing where not each has its day. */
function oldestOf(list: string[], today: string) {
  const days = list.flatMap(point => dayIn(point, today) ?? [])
  const first = Math.min(...days)
  // those of leave tell nothing of when it was asked for
  return today &&
    !leaveAskers(list).length &&
    days.length === list.length &&
    days.indexOf(first) === days.lastIndexOf(first)
    ? list[days.indexOf(first)]
    : undefined
}

const OLDEST = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:the (?:oldest|earliest|longest overdue|most overdue)(?: (?:one|item|task|lead|request)|(?= to \\p{L}|[\\s.!]*$))|(?:(?:sh?obch[ea]y?e|সবচেয়ে) )?(?:pur[ao]no?|পুর(?:ান|ানো|নো|োনো)) ?(?:tar?|টার?))(?=(?:কে)?(?![\\p{L}\\p{M}]))',
  // "sob cheye purono ta ke pathaise?" asks who did
  '(?! (?:ke|kar|কে|কার) [\\p{L}\\p{M}]+(?:s|chh?|ছ)(?:e|ে)(?:n|ন)?(?![\\p{L}\\p{M}]))',
)
/** "[Rubel Mia asks for sick leave, …](time:6)", "[Babul Miah](time:3): casual leave, …" */
const OF_LEAVE = /^- \[([^\]\d]+?)(?:\]\(time:\d+\): | asks for )[^,]*\bleave\b/i
const leaveAskers = (list: string[]) => [...new Set(list.flatMap(point => OF_LEAVE.exec(point)?.[1] ?? []))]

/** Which of those listed that is, nothing there tells: they are asked. */
const SOME_ONE = new RegExp(
  [
    '(?<![\\p{L}\\p{M}])the (?:newest|latest|biggest|largest|worst|smallest|easiest|hardest|(?:most |least )?(?:urgent|important)) (?:one|item|task)(?![\\p{L}\\p{M}])',
    '(?<![\\p{L}\\p{M}])(?:sh?obch[ea]y?e|সবচেয়ে) (?:boro|chh?oto|notun|বড়|ছোট|নতুন) ?(?:ta(?!\\p{L})|টা(?=(?:কে)?(?![\\p{L}\\p{M}])))',
    '(?<=^(?:(?:please|pls|ok|and|then) )*(?:give|hand|pass|assign|move) )(?:any )?one(?: of (?:them|those|these|her|his|their)\\S*(?: (?:tasks|items))?)?(?= (?:over )?to \\p{L}(?!.* and (?:one|the other) to ))',
    '(?<=^(?:(?:tahole|ar|তাহলে|আর) )?)(?:[ae]kta|একটা)(?: (?:kaj|task|কাজ|টাস্ক))?(?= [\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)? ?(?:ke|কে) (?:d|দ)[\\p{L}\\p{M}]+[\\s.!।]*$)',
  ]
    .join('|')
    .normalize('NFKC'),
  'iu',
)

/** "The catering one", "the fire doors one", "the one about the collar", "collar er ta": what only one in the list is called by */
const ONE_CALLED =
  /(?<![\p{L}\p{M}])(?:the ((?:[\p{L}\d]{3,20} )?[\p{L}\d]{3,20}) one|the one (?:about|for|from|with|of) (?:the )?([\p{L}\d]{3,20})|(?<=(?:give|hand|assign|pass) )the ((?:[\p{L}\d]{3,20} ){0,2}[\p{L}\d]{3,20})(?= to \p{L})|([\p{L}\p{M}]{3,20}?) ?(?:er|এর|ের) ?(?:ta|টা))(?:ke|কে)?(?![\p{L}\p{M}])/giu

/** "Mark the first as done", "prothom ta done koro", of filings that are due */
const MARKS = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:mark|done|paid|filed|submitted|finished|sh?esh|শেষ)(?![\\p{L}\\p{M}])',
)
const FILING = /^- \[([^\]]+)\]\(compliance:\d+\): (?:was )?due /

/** What has no key is called by its title; one of several words may hold any, and stands in quotes. */
function titleIn(point: string) {
  const [, linked, title = linked] = /^- (?:\[([^\]]+)\]|(\p{L}[^[\]:*৳]{2,60}): )/u.exec(point) ?? []
  // "- Sat 2 Jan, 11:30: [Meet Sumaiya Haque for Merchandiser]", but whom a line begins with is no record
  const [, dated = ''] = /^- \p{L}{3} \d[^[\]]{3,20}: \[([^\]]+)\]/u.exec(point) ?? []
  // of several who come then, the first tells which interview it is
  const [, on, first] = /^- (\p{L}{3} \d+ \p{L}{3})[^[\]]{0,12}: \[([^\]]+)\]\(hiring:/u.exec(point) ?? []
  if (first) return `the interview with ${first} on ${on}`
  const [, whom = ''] = /^\p{L}+ with (\p{L}.+)$/u.exec(dated) ?? []
  if (whom && whom.split(' ').length <= FEW) return whom
  if (dated.split(' ').length > FEW) return `“${dated}”`
  return title && title.split(' ').length > FEW ? `“${title}”` : title
}

const FEW = 3

/** "Sumi's leave", of "- [Sumi asks for sick leave, Mon 11 Jan]" */
export function requestIn(point = '') {
  const [, asker, what = ''] = ASKER_FIRST.exec(point) ?? []
  return asker && `${asker}'s ${/^asks for [^,]*\bleave\b/i.test(what) ? 'leave' : 'request'}`
}

/** "Sumi's leave on Mon 11 Jan", where she asks for more than that */
export function leaveIn(point: string) {
  const [, days] = / asks for [^,\]]*\bleave, ([^\]]+)\]/.exec(point) ?? []
  return days && `${requestIn(point)} on ${days}`
}

const FIRST = `(?:(?:yes|no|na|ok|okay|fine|alright|then|and|so|wait|${OOPS}|i mean(?:t)? to|rather|just|please|pls|thik ac?h?e|ac?cha|tah?ole|ঠিক আছে|আচ্ছা|তাহলে|না)[\\s,]+)*`
const DECIDES_IT = [
  `^${FIRST}(?:approve|accept|say yes to|(?<no>reject|decline|refuse|deny|say no to)) (?:it|that|this|(?:the|that|this) (?:one|request))(?:,? (?:please|pls|now|too|for me|then|instead|anyway|after all))*[\\s.!]*$`,
  `^${FIRST}(?:(?:it|eta|ota|seta|oita|এটা|ওটা|সেটা) )?(?:approve|onumodon|monjur|অনুমোদন|অ্যাপ্রুভ|মঞ্জুর|(?<no>reject|namonjur|রিজেক্ট|নামঞ্জুর)) (?:kor|কর)\\S*(?: (?:d|দ)\\S+)?[\\s.!।]*$`,
].map(said => new RegExp(said.normalize('NFKC'), 'iu'))

/** "Who is away on the 15th?", "approve it": what is only asked for stands below. */
export const LEAVE_AWAITED = /^Asked for, and not answered yet:$/m

const SALARIES_TOLD = /^The salaries of (\p{L}+ \d{4}) (?:come to |aren’t approved yet)/u

/** "What waits for me?", "approve the leave ones", "chutir gula approve koro" */
const LEAVE_ONES = writtenSo(
  '^(?:(?:ok(?:ay)?|please|pls|just|only)[\\s,]+)*(?:approve|accept) (?:(?:all|only|just) )?(?:the )?leave(?:s| ones?| requests?)[\\s.!]*$',
  '|^(?:sh?udhu |শুধু )?(?:chh?uti|ছুটি)(?:r|র)? ?(?:gul[ao]|ta|গুল[োা]|টা) (?:approve|onumodon|অ্যাপ্রুভ|অনুমোদন) (?:kor|কর)[\\p{L}\\p{M}]*(?: (?:d|দ)[\\p{L}\\p{M}]+)?[\\s.!।]*$',
)

/** "Approve that, but not her check-ins" */
const BUT_NOT = /,? (?:but|and) (?:not|don['’]?t approve) .+$/iu

/** "Refuse it, tell Rafi to take it in February" */
const WHY_NOT = /(?<=^(?:reject|decline|refuse|deny|say no to) (?:it|that|this))[,;] .+$/isu

const decisionIn = (text: string) => DECIDES_IT.map(pattern => pattern.exec(text)?.groups).find(Boolean)

/** Where in a list somebody points: no record is called so. */
export function placesNamed(text: string) {
  // what is to be written down may say anything
  const [wish = ''] = text.split(/:\s/)
  return PLACES.flatMap(([at, pattern]) => {
    const [said] = pattern.exec(wish) ?? []
    return said ? [{ said, at }] : []
  })
}

/** "First", "2nd one", "prothom ta", "2 number ta": all that somebody types who picks from what was offered. */
export function placeIn(text: string) {
  const said = comparable(text)
    .trim()
    .replace(/(?<![\s.!।])[\s.!।]+$/u, '')
  return PLACES.find(([, , alone]) => alone.test(said))?.[0]
}

const POINTS = /^- .*/gm
const KEYS_NAMED = new RegExp(`(?<=\\[)${CODE}(?= )`, 'gi')
export const KEY_FIRST = new RegExp(`^- \\[(${CODE}) `, 'i')

/** "[Sumi asks for sick leave]", "[Imran proposes promoting Rakib]", "[Sajid's check-ins want a look]" */
const ASKER_FIRST = /^- \[([^\]]+?)(?:'s check-ins| (?=(?:asks|proposes|wants|sent) ))([^\]]*)/

const NUMBER = 'no\\.?|number|nombor|nombar|নম্বর|নাম্বার|নং'
const PLACES = (
  [
    [0, 'first|1st|prothom|প্রথম|[1১]ম', '[1১]'],
    [1, 'second|2nd|ditiyo|দ্বিতীয়|[2২]য়', '[2২]'],
    [2, 'third|3rd|tritiyo|তৃতীয়|[3৩]য়', '[3৩]'],
    [-1, 'last|sh?esh(?:er)?|শেষ(?:ের)?', ''],
  ] as const
).map(
  ([at, names, digit]) =>
    [
      at,
      new RegExp(
        `(?<![\\p{L}\\p{M}])(?:(?:the )?(?:${names}) (?:one|item|task)|(?<!(?:on|from|until|till|since) )the (?:${names})(?= (?:as|to|until|by|and|is)\\s|[\\s.!?]*$|[,;])|(?:${names}) ?(?:ta|ti|jon|টা|টি|জন)(?:ke|e?r|কে|ে?র)?)(?![\\p{L}\\p{M}])`.normalize(
          'NFKC',
        ),
        'iu',
      ),
      new RegExp(
        `^(?:the )?(?:${names}${digit && `|(?:${NUMBER}) ?${digit}|${digit} ?(?:${NUMBER})`})(?: ?(?:one|person|ta|ti|jon|টা|টি|জন))?$`.normalize(
          'NFKC',
        ),
        'iu',
      ),
    ] as const,
)

const VERB = '(?<drops>delete|remove|erase)|close|finish|complete|archive|reopen'
const BANGLA = '(?<dropped>delete|remove|muche|ডিলিট|মুছে)|close|bondho|sh?esh|done|complete|ক্লোজ|বন্ধ|শেষ|ডান'
const WITH_IT = [
  `^(?:(?:please|pls|ok|okay|now|then|no|and|just|actually|sorry|oh|wait)[\\s,]+)*(?:${VERB}) (?<it>it|this|that)(?: (?:please|pls|now|then|too))*[\\s.!]*$`,
  `^(?<it>ei?ta|ota|oita|seta|kaj ?ta|এই?টা|ওটা|ওইটা|সেটা|কাজটা) (?:${BANGLA})(?: (?:kor|d|fel|কর|দ|ফেল)\\S*)*[\\s.!।]*$`,
].map(said => new RegExp(said.normalize('NFKC'), 'iu'))

/** "Delete it", "eta bondho koro": what is to be done with it, and how they call it. */
export const doneWithIt = (text: string) =>
  WITH_IT.map(said => said.exec(comparable(text).trim())?.groups).find(Boolean)

/** "Give PRO-9 to Nusrat", "due tomorrow", "urgent": of what is on the card, which no list of what is due or urgent tells. */
export function withItemOnCard(text: string, { cards = [], messages }: Turn) {
  const { due, urgent } = OF_ITEM.exec(text)?.groups ?? {}
  // once it was added, "its urgent" still tells of it
  if (urgent && !cards.length && itemAdded(messages)) return madeUrgent(urgent)
  const told = urgent && !cards.length && SAYS_IT.test(text) && keyToldIn(messages)
  if (told) return `make the item ${told} urgent`
  // beside the first item of all stands that Projects begins
  const [card, ...others] = cards.length > 1 ? cards.filter(({ title }) => title !== BEGINS) : cards
  if (!card || others.length || !(due || urgent)) return text
  const [key] =
    new RegExp(`(?<![\\p{L}\\p{N}-])${CODE}\\b`, 'iu').exec(`${card.title}\n${card.details}`) ?? []
  if (key) return `make ${due ? '' : 'the item '}${key} ${due ?? 'urgent'}`
  return /^Add “/.test(card.title) && urgent ? madeUrgent(urgent) : text
}

function madeUrgent(urgent: string) {
  const [how] = /^(?:high|low)/i.exec(urgent) ?? []
  return `make it ${how ? `${how.toLowerCase()} priority` : 'urgent'}`
}

const SAYS_IT = writtenSo("^(?:(?:it|that|this)(?: is|['’]?s)|(?:[eo]ta|oita|kaj ?ta|[এও]টা|কাজটা)) ")
const BEGINS = 'Begin with Projects'
const OF_ITEM = new RegExp(
  [
    "^(?:(?:and|ok|please|pls|ar|আর) )*(?:(?:make|set|mark) (?:it|that|this) (?:as |to )?|(?:it|that|this)(?: is|['’]?s) |(?:[eo]ta|oita|kaj ?ta|[এও]টা|কাজটা) )?",
    '(?:(?<due>due (?!dates?\\b)\\S+(?: \\S+){0,2}?)|(?:very |khub |খুব )?(?<urgent>urgent|j[ao]?r[uo]+ri|জরুর[িী]|(?:top|high|low)(?:est)? priority))',
    '(?: (?:please|pls))?(?: (?:hisebe |kore |করে )?(?:kor|d|কর|দ)(?![\\p{L}\\p{M}]*(?: |$)(?:na|না))[\\p{L}\\p{M}]*)?[\\s.!।]*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

/** "Delete it" is about the one record with a key that was just spoken of, whether it was shown, made or changed. */
export function withKeyOfIt(text: string, { messages }: Turn) {
  const on = COMMENTS_ON_IT.map(form => form.exec(text)?.[0]).find(Boolean)
  const commented = on && keyToldIn(messages)
  if (commented) return `comment on ${commented}: ${text.slice(on.length)}`
  const { day, count, unit } = TIME_FOR_IT.exec(text)?.groups ?? {}
  const late = (day || count) && keyToldIn(messages)
  if (late) return day ? `move ${late} to ${day}` : `push ${late} by ${count} ${unit}`
  const { it: ota, ...to } = GIVEN_IN_BANGLA.exec(text)?.groups ?? {}
  const given = to.who && (ota || ONE_ITEM.test(toldRightBefore(messages))) ? to : undefined
  const said = given ? `give it to ${given.who}` : text
  const it =
    doneWithIt(said)?.it ??
    [MOVED_IT, DATE_OF_IT, MOVED_IN_BANGLA, ON_DAY_IN_BANGLA, WHEN_DUE]
      .map(form => form.exec(said)?.[1])
      .find(Boolean)
  // "how is the sixth floor going?", "move the end to 20 Feb"
  const place = workTold(messages)
  // of a list of what is left there, “it” may be any
  const moved = /^(?:[^[\n]+\.\n)?\[/.test(lastTold(messages)) ? PLACE_MOVED.exec(said)?.[1] : undefined
  const milestone = (moved || it) && milestoneTold(messages)
  // "ota 28 feb koro"
  const isDate = ON_DAY_IN_BANGLA.test(said)
  const project =
    place?.kind === 'projects' &&
    (moved || DATE_OF_IT.test(said) || isDate || (milestone && it)) &&
    (milestone ? `${milestone} milestone` : `${place.text} project${isDate ? ' er deadline' : ''}`)
  if (moved && project) return said.replace(new RegExp(`(?<!\\p{L})${moved}(?!\\p{L})`, 'iu'), project)
  const key = it && (project || (keyToldIn(messages) ?? itemAdded(messages)))
  return key ? said.replace(new RegExp(`(?<!\\p{L})${it}(?!\\p{L})`, 'iu'), key) : text
}

/** What was made just now has no key yet that anybody saw. */
function itemAdded(messages: Turn['messages']) {
  const isItem = lastUses(messages).at(-1)?.skill === 'item_add'
  const told = lastTold(messages)
  const [, title] = (isItem && ADDED.exec(told)) || []
  return title && `“${title}”`
}
const ADDED = new RegExp(`^${DONE}Add “([^”]+)”`)

/** "[PRO-6 Set up 24 machines](projects:1): In progress", and nothing else */
const ONE_ITEM = /^(?:- )?\[\p{Lu}+-\d+ [^\n]*$/u
/** "Ota sajid ke dao", and right after one item, “sajid ke dao” */
const GIVEN_IN_BANGLA = writtenSo(
  '^(?:(?:na|no|ok|না)[\\s,]+)*(?:(?<it>[eo]ta|[so]eta|sheta|oita|kaj ?ta|task ?ta|[এও]টা|সেটা|ওইটা|কাজটা) )?(?:(?:borong|বরং) )?(?<who>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?) ?(?:ke|কে) (?:(?:diye|দিয়ে) )?(?:d(?:ao|aw|en|in|io)|দ(?:াও|েন|িন|িও))[\\s.!।]*$',
)

/** "How far is Babul with the marker?", "give him 2 more days", "he can have till Sunday" */
const TIME_FOR_IT = writtenSo(
  `^(?:(?:please|pls|ok|okay|then|and|so|fine)[\\s,]+)*(?:(?:give|allow) (?:him|her|them|me|it)|(?:s?he|they) can have) (?:(?:(?:some )?(?:more )?time )?(?:until|till|up to) (?<day>.{3,40}?)|(?<count>${COUNT}|an?|another) (?:more |extra )?(?<unit>days?|weeks?)(?: more)?)(?: (?:for (?:it|that)|to finish(?: (?:it|that))?))?[\\s.!]*$`,
)

/** "Move it to Monday", "mark it as done", "give it to Priya" */
const MOVED_IT =
  /^(?:(?:please|pls|ok|okay|now|then|and|just|no|actually|sorry)[\s,]+)*(?:move|put off|postpone|push|reschedule|extend|delay|mark|set|give|assign|hand) (it|this|that) (?:over |back )?(?:to |until |till |as |by |\d|(?:done|finished|completed?)(?!\p{L}))/iu

/** "How is the sixth floor going?", "push it by a week" */
const PLACE_MOVED =
  /^(?:(?:please|pls|ok|okay|now|then|and|just)[\s,]+)*(?:move|put off|postpone|push|reschedule|extend|delay) (it|this|that)(?: back| forward| off)? (?:to|until|till|by|for) /iu

/** "Push its date to 20 Feb" */
const DATE_OF_IT =
  /^(?:(?:please|pls|ok|okay|now|then|and|just|no|actually|sorry)[\s,]+)*(?:move|put off|postpone|push|reschedule|extend) ((?:its|the) (?:due )?(?:date|deadline|day|end)) (?:to|until|till) /iu

/** "Eta ar 2 din pichao", "ওটা রবিবারে নিয়ে যাও" */
const MOVED_IN_BANGLA = writtenSo(
  '^([eo]i?ta|sh?eta|[এও]ই?টা|সেটা) (?:\\S+ ){1,5}?(?:pich(?:[ao]+n?|[aiy]+e? d[a-z]+)|sh?or(?:a[on]|iye d[a-z]+)|niye [jn][a-z]+|পিছা(?:ও|ন)|পিছিয়ে দ[\\p{L}\\p{M}]+|সরা(?:ও|ন)|সরিয়ে দ[\\p{L}\\p{M}]+|নিয়ে [যন][\\p{L}\\p{M}]+)[\\s.!।]*$',
)

/** "Oita robibar koro", "ওটা ১২ তারিখ দাও", "tarikh ta 12 feb koro" */
const ON_DAY_IN_BANGLA = writtenSo(
  `^([eo]i?ta|sh?eta|[এও]ই?টা|সেটা|(?:(?:[eo]i?tar |[এও]ই?টার )?(?:tarikh|date|deadline|তারিখ|ডেট) ?(?:ta|টা)?)) (?:[\\p{L}\\p{M}]+(?:bar|বার)|[\\d০-৯]{1,2} ?(?:tarikh|তারিখ|(?:${MONTH_ABBR.join('|')})[a-z]*)|kal|porshu|কাল|পরশু)(?: ?(?:e|te|এ|ে|তে))? (?:kor(?:o|en|un)|d(?:ao|en|in)|কর(?:ো|েন|ুন)|দ(?:াও|েন|িন))[\\s.!।]*$`,
)

/** "Comment on it: …", "oitate comment koro: …" */
const COMMENTS_ON_IT = [
  // "what did Imran write on the size set?", "reply: it goes out at 4"
  '^(?:(?:ok|and|please|pls|then|ar|আর)[\\s,]+)*(?:reply|answer|রিপ্লাই|উত্তর)(?: (?:to (?:it|that|him|her|them)|there|d[aeio]+n?|kor(?:o|en)|likho|দ(?:াও|েন|িন)|লেখো))?\\s*[:,-]\\s*',
  '^(?:(?:ok|and|please|pls|then)[\\s,]+)*(?:write|note|put) (?:down )?(?:there|on (?:it|that)) that ',
  '^(?:(?:ok|and|please|pls|then)[\\s,]+)*(?:(?:add|write|leave|put) (?:an? )?)?(?:comment|note) (?:on|to|in|under) (?:it|this|that)(?: that |\\s*[:,]\\s*)',
  '^(?:(?:ok|ar|আর)[\\s,]+)*(?:[eo]i?ta|sh?eta|[এও]ই?টা|সেটা) ?(?:te|y|r|তে|য়|র)? (?:(?:ekta|একটা) )?(?:comment|note|কমেন্ট|নোট|মন্তব্য) (?:d|likh|lekh|kor|add kor|দ|লিখ|লেখ|কর|যোগ কর)[\\p{L}\\p{M}]*(?: (?:d|দ)[\\p{L}\\p{M}]+)?\\s*[:,-]\\s*',
].map(form => writtenSo(form))

/** "When is it due?" */
const WHEN_DUE =
  /^(?:(?:and|so|ok)[\s,]+)*(?:when(?: is|['’]?s)|by when is) (it|that|this) due[^\p{L}\p{N}]*$/iu

/** "How is the audit going?", "add a task there: …", "post an update: …": into the project that was just told of */
export function withProjectOfIt(text: string, { messages }: Turn) {
  const isUpdate = UPDATE_ON_IT.test(text)
  if (!isUpdate && !INTO_IT.test(text)) return text
  const told = messages.findLast(
    one => one.who === 'skill' && !(one.text.startsWith(DONE) || isOfCard(one)),
  )?.text
  const links = [...(told ?? '').matchAll(/\[([^\]]+)\]\(projects:\d+\)/g)].flatMap(([, name = '']) =>
    KEY_ALONE.test(name) ? [] : name.replaceAll(/[,:]/g, ' '),
  )
  // what was begun just now has no link yet
  const begun = BEGUN.exec(lastTold(messages))?.[1]?.replaceAll(/[,:]/g, ' ')
  const [only, ...others] = begun ? [begun] : new Set(links)
  if (isUpdate)
    return only && !others.length
      ? text.replace(UPDATE_ON_IT, `write an update on the ${only} project: `)
      : text
  return only && !others.length
    ? text.replace(
        INTO_IT,
        (_, many?: string) => `add ${many ? `${many} tasks` : 'a task'} to the ${only} project: `,
      )
    : text
}
const UPDATE_ON_IT = writtenSo(
  '^(?:(?:and|also|please|ok|now|then|ar|আর)[\\s,]+)*(?:(?:write|post|add|give|put) (?:(?:an?|the|this|new|short|status|project|weekly) )*update(?: (?:on|for|about|to) (?:it|that|this))?|(?:(?:ekta|একটা) )?(?:update|আপডেট)(?: (?:d(?:ao|en|in)|l[ei]kh(?:o|en|un)?|post koro|দ(?:াও|েন|িন)|ল[েি]খ(?:ো|েন|ুন)))?) *: *',
)
const BEGUN = new RegExp(`^${DONE}Begin the project “([^”]+)”`)
const KEY_ALONE = new RegExp(`^${CODE}\\b`, 'i')
const INTO_IT = new RegExp(
  '^(?:(?:and|also|please|ar|আর) )*(?:(?:add|create|make|put) (?:an? |another |(two|three|four|\\d) )?(?:new )?(?:task|item|to-?do)s? (?:to |in |into )?(?:there|here|it|that|this)|(?:(?:ok|sek|ek)hane|[oe]tate|(?:ও|সে|এ)খানে|[ওএ]টাতে) (?:(?:ar|aro|ekta|notun|আর|আরও|একটা|নতুন) )+(?:task|kaj|টাস্ক|কাজ)(?: [^:,]{2,20})?)\\s*[:,] *'.normalize(
    'NFKC',
  ),
  'iu',
)

/**
 * "And MER-5, mark that as done" is one wish, and no second one like the last; so is "and the collar comments, mark that as done".
 */
export const withNamedInPlace = (text: string) =>
  text.replace(
    NAMED_BEFORE_WISH,
    (_, key?: string, named?: string, verb = '') => `${verb} ${key ?? `“${named}”`}`,
  )
const NAMED_BEFORE_WISH = new RegExp(
  `^(?:(?:and|also|ok|then|now|as for|for|ar|আর)[\\s,]+)*(?:(${CODE})|(?<=(?:and|also|for)[\\s,]+)the ((?:(?!\\b(?:is|are|was|were|has|have|that|which)\\b)[^,;:]){3,60}?))\\s*[,:;–-]\\s*(?:(?:please|pls|can you|just) )*(mark|set|move|put off|postpone|push|close|finish|cancel|delete|remove|archive|give|assign|hand|make) (?:it|that|this|that one)(?!\\p{L})`,
  'iu',
)

export function keyToldIn(messages: Turn['messages']) {
  if (isFoundByChance({ messages })) return undefined
  // how a project stands names what is late there
  if (workTold(messages)?.kind === 'projects') return undefined
  // “is the size set sent?” may have told of two at once
  const [only, ...others] = new Set(lastAnswers(messages).flatMap(told => told.match(KEYS) ?? []))
  return others.length ? undefined : only
}
const KEYS = new RegExp(`(?<=\\[|^${DONE}[^“”]*)${CODE}(?![\\w-])`, 'gi')
