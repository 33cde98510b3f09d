import { upperFirst } from '../../../../model/words'
import { namedTogether } from '../messages/tellings'
import type { Request } from '../reading/read-request'
import { isAmong } from '../reading/spans'
import { writtenSo } from '../reading/written-so'

/**
 * "Add a task to call the bank tomorrow and one to send samples on Sunday": each of them as if it were all; nothing where there is only
 * one.
 */
export function tasksIn(request: Request): string[] {
  const { text, days, words } = request
  const reminded = [remindedWith, remindedOf, remindedOn, remindedAgain, forEachOf, givenOf, toldOf].flatMap(
    read => read(request),
  )
  if (reminded.length) return reminded
  const { lead = '', many, where = '', said = '' } = ADDS.exec(text)?.groups ?? {}
  if (!said) return []
  const begins = text.length - said.length
  const gapsBy = (pattern: RegExp) =>
    Array.from(said.matchAll(pattern), ({ 0: gap, index, groups }) => ({
      at: begins + index,
      end: begins + index + gap.length,
      who: groups?.who,
    }))
  const isDated = (at: number) => days.some(day => day.at >= at)
  const times = timesIn(text, days)
  const afterDays = times.flatMap(({ end: at, day }) => {
    if (!day) return []
    const [gap = ''] = AND.exec(text.slice(at)) ?? []
    return gap && isDated(at) ? [{ at, end: at + gap.length, who: undefined }] : []
  })
  const gaps = [...gapsBy(ANOTHER), ...afterDays, ...(many ? gapsBy(COMMA) : [])]
    .sort((one, other) => one.at - other.at || other.end - one.end)
    .filter(({ at }, place, all) => !place || at >= (all[place - 1]?.end ?? 0))
  const parts = [{ end: begins, who: undefined }, ...gaps].map(({ end, who }, place) => ({
    at: end,
    end: gaps[place]?.at ?? text.length,
    who,
  }))
  // "on Sunday and Monday" is one thing to do
  const isToDo = ({ at, end }: { at: number; end: number }) =>
    words.some(word => at <= word.at && word.end <= end && !isAmong(times, word)) &&
    // "every Monday, first time 4 January"
    !ONLY_WHEN.test(text.slice(at, end).trim())
  if (!gaps.length || !parts.every(isToDo)) return []
  const adds = many ? `add a task${where}:` : lead
  const [verb] = said.split(' ')
  return parts.map(({ at, end, who }, place) => {
    const toDo = text.slice(at, end).trim()
    const whole = place && ONLY_NAME.test(toDo) ? `${verb} ${toDo}` : toDo
    return `${who ? `add a task${who}:` : adds} ${whole}`
  })
}
/** "Call Jamuna on Sunday and Nakshi on Monday": her as well */
const ONLY_NAME = /^(?:\p{Lu}\p{L}+ )+(?:on|at|tomorrow|next|this)(?!\p{L})/u

/** "Remind me and Shirin to count the thread", "amake ar Shirin ke … mone koriye dio": each of them */
function remindedWith({ text }: Request) {
  const { first, whom = first, rest = '' } = REMINDED_WITH.exec(text)?.groups ?? {}
  if (whom) return [`remind me ${rest}`, `remind ${whom} ${rest}`]
  const { one, other = one, toDo = '', reminds = '' } = REMINDED_WITH_IN_BANGLA.exec(text)?.groups ?? {}
  // "Shirin ke … mone koriye dio" may remind whoever says it to do that to her
  const tells = /[a-z]$/i.test(other ?? '') ? ' ke bolo' : 'কে বলো'
  return other ? [`amake ${toDo}${reminds}`, `${other}${tells} ${toDo}`] : []
}
const REMINDED_WITH =
  /^(?:please |pls )?remind (?:me(?: and|,) (?<first>(?!to )[\p{L}\s,]{2,40}?)|(?<whom>[\p{L}\s,]{2,40}?),? and (?:me|myself)) (?<rest>(?:to|that|about|of|on|at|tomorrow) .+)$/isu
const REMINDED_WITH_IN_BANGLA = writtenSo(
  '^(?:(?:amake|আমাকে) (?:ar|ebong|o|আর|এবং|ও) (?<one>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?) ?(?:ke|কে)',
  '|(?<other>[\\p{L}\\p{M}]+(?: [\\p{L}\\p{M}]+)?) ?(?:ke|কে) (?:ar|ebong|o|আর|এবং|ও) (?:amake|আমাকে))',
  ' (?<toDo>.+)(?<reminds> (?:mone kor|মনে কর).*)$',
)

/** "Kal bank e call korte ar robibar sample pathate mone koriye dio" */
function remindedOf({ text, days }: Request) {
  const { said = '', reminds = '' } = REMINDED.exec(text)?.groups ?? {}
  const gaps = days.flatMap(({ at }) => {
    const [gap = ''] = BEFORE_DAY.exec(said.slice(0, at)) ?? []
    return gap ? [{ at: at - gap.length, end: at }] : []
  })
  if (!gaps.length || gaps.length === days.length) return []
  return [{ end: 0 }, ...gaps].map(({ end }, place) => said.slice(end, gaps[place]?.at) + reminds)
}

/** "Remind me on Sunday at 10 to call the bank and on Tuesday to send samples" */
function remindedOn({ text, days }: Request) {
  const [reminds = ''] = /^(?:please )?remind me /i.exec(text) ?? []
  const [first, ...others] = reminds ? timesIn(text, days) : []
  const next = others.flatMap(({ at, end, day }) => {
    const [and = ''] = /(?:,| and| then) $/i.exec(text.slice(0, at)) ?? []
    return and && TO_WHAT.test(text.slice(end)) ? [{ at, day, starts: at - and.length }] : []
  })
  const begins = text.slice(0, next[0]?.starts)
  if (!first || !next.length || !(/ to /i.test(begins) || TO_WHAT.test(text.slice(first.end)))) return []
  // "tomorrow at 9 to … and at 11 to …": both are tomorrow
  const sameDay = first.day && `${first.day} `
  return [
    begins,
    ...next.map(
      ({ at, day }, place) => reminds + (day ? '' : sameDay) + text.slice(at, next[place + 1]?.starts),
    ),
  ]
}

const TO_WHAT = /^ (?:to|about) /i

/** "Remind me to call the bank on Sunday and Tuesday", "remind me on Sunday and Tuesday to call the bank" */
function remindedAgain({ text, days: [first, second, ...others] }: Request) {
  // "on the 7th and 8th"
  const { lead = '', one, other, rest } = (!second && ON_BOTH.exec(text)?.groups) || {}
  if (one && other) return [one, other].map(day => `${lead}${day}${rest}`)
  if (!first || !second || others.length || !/^(?:please )?remind me /i.test(text)) return []
  if (!/^ (?:and|then) $/i.test(text.slice(first.end, second.at))) return []
  const [before, after] = [text.slice(0, first.at), text.slice(second.end)]
  return !after.trim() || / me $/i.test(before)
    ? [first, second].map(({ at, end }) => before + text.slice(at, end) + after)
    : []
}

const ON_BOTH =
  /^(?<lead>(?:please )?remind me (?:[^,:]{3,80} )?on the )(?<one>\d{1,2}(?:st|nd|rd|th)?) (?:and|&) (?:on )?(?:the )?(?<other>\d{1,2}(?:st|nd|rd|th)?)(?<rest>(?= |$)(?! (?:at|people|pieces)).*)$/iu

/** "On Sunday at 10", "at 3 today", "at 5": a day with its hour is one time. */
function timesIn(text: string, days: Request['days']) {
  const hours = Array.from(text.matchAll(AT_HOUR), ({ 0: typed, index: at }) => ({
    ...{ at, end: at + typed.length, day: '' },
  })).filter(hour => !isAmong(days, hour))
  const times: typeof hours = []
  for (const time of [...days.map(({ at, end, text: day }) => ({ at, end, day })), ...hours].sort(
    (one, other) => one.at - other.at,
  )) {
    const last = times.at(-1)
    const isSame = last && !(last.day && time.day) && !text.slice(last.end, time.at).trim()
    if (isSame) Object.assign(last, { end: time.end, day: last.day || time.day })
    else times.push({ ...time })
  }
  return times
}
const AT_HOUR =
  /(?<!\p{L})(?:at \d{1,2}(?:[:.]\d\d)?(?: ?[ap]m)?|\d{1,2}(?:[:.]\d\d)? ?[ap]m)(?![\p{L}\d])/giu

/** "Add task clean line 3 for Sumi and Hasina", "give Rubel and Nusrat a task to count fabric": work has one owner, so each gets their own */
function forEachOf({ text, people }: Request) {
  const named = namedTogether(text, people)
  const [first, last] = [named[0], named.at(-1)]
  if (!first || !last || first === last) return []
  const isGiven =
    /^(?:please )?give $/i.test(text.slice(0, first.at)) && GIVEN_TASK.test(text.slice(last.end))
  if (!isGiven && !ADDS_FOR.test(text.slice(0, first.at))) return []
  const adds = text.slice(0, first.at).replace(/ (tasks|items) /i, all => ` a${all.slice(0, -2)} `)
  return named.map(one => adds + text.slice(one.at, one.end) + text.slice(last.end))
}
const GIVEN_TASK = /^ an? (?:new )?(?:task|item|to-?do)(?: to|\s?:)? \p{L}/iu
const ADDS_FOR =
  /^(?:please )?(?:add|make|create|give) (?:(?:an?|new) )*(?:(?:task|item|to-?do)s?\s.*|tasks|items)\sfor $/isu

/** "Give Shirin a task to count the thread, and one to Hasina to clean the floor" */
function givenOf({ text, people: [first, ...others] }: Request) {
  if (!first || !/^(?:please )?(?:give|assign) $/i.test(text.slice(0, first.at))) return []
  if (!GIVEN.test(text.slice(first.end))) return []
  const next = others.flatMap(({ text: who, at, end }) => {
    const [gap = ''] = GIVES_NEXT.exec(text.slice(0, at)) ?? []
    const [told = ''] = (/\bone |\btask /i.test(gap) ? TO_DO : GIVEN).exec(text.slice(end)) ?? []
    return gap && told ? [{ who, at: at - gap.length, end: end + told.length }] : []
  })
  return next.length
    ? [
        text.slice(0, next[0]?.at),
        ...next.map(({ who, end }, place) => `give ${who} a task to ${text.slice(end, next[place + 1]?.at)}`),
      ]
    : []
}
const GIVEN = /^ (?:an?|one|another)(?: (?:new )?(?:task|item|to-?do|one))?(?: to|:) /i
const TO_DO = /^(?: to|:) /i
const GIVES_NEXT = /(?:,? and |, )(?:give |assign )?(?:(?:(?:an?)?(?:other)? ?(?:task|one) )(?:to|for) )?$/i

/** "Add a task for Fahim: send the price list, and tell him about it", "… and tell Tasnim": they read what it is, and that it's urgent */
function toldOf({ text, people }: Request) {
  const { task = '', said = '', whom: typed = '', urgent = '', more = '' } = AND_TOLD.exec(text)?.groups ?? {}
  const whom = people.find(
    ({ at, end }) => end <= task.length && /(?: for|^(?:please )?give) $/i.test(text.slice(0, at)),
  )
  const other = people.find(({ at }) => at >= task.length && text.slice(at).startsWith(typed))
  // "create a task: order fans, then message Rubel that I ordered them"
  if (!whom) return more && other ? [task, `message ${other.text} ${more}`] : []
  const reader = other
  if (!reader && !HIM.test(typed)) return []
  const named = text.slice(whom.at, whom.end)
  const toDo = said.replace(new RegExp(`^for ${named}[,:]? |,? for ${named}(?=,|$)`, 'iu'), '')
  const isTheirs = !reader || reader.text === whom.text
  if (more && !isTheirs) return [task, `message ${reader.text} ${more}`]
  return [
    /urgent/i.test(urgent) ? `${task}, urgent` : task,
    `message ${(reader ?? whom).text}: a new task for ${isTheirs ? 'you' : whom.text}: ${toDo}${urgent && `, it's ${urgent}`}${more && `. ${upperFirst(more.replace(SAYS_THAT, '').replace(ITS, "it's"))}`}`,
  ]
}
const HIM = /^(?:him|her|them)$/i
const SAYS_THAT = /^(?:that|to|:) ?/i
const ITS = /^its(?= )/i
const AND_TOLD =
  /^(?<task>(?:please )?(?:add|make|create|give) .{0,40}?\btask\b(?: for [\p{L} ]{2,40}?)?(?:\s?:| to)? (?<said>.{3,}?))(?:,\s*(?:and |then )*| (?:and|then) (?:then )?)(?:tell|inform|message|let) (?<whom>\p{L}+(?: (?!(?:know|to|that|if|about|its?|i|we|he|she|they|the)(?!\p{L}))\p{L}+)?)(?: know)?(?: about (?:it|this|that)| (?:that )?(?:it['’]?s|it is) (?<urgent>(?:very |really )?(?:urgent|important))| (?<more>[^?]{3,200}?))?[\s.!]*$/iu

const REMINDED = new RegExp(
  '^(?<said>.+?)(?<reminds> (?:amake |আমাকে )?(?:mone kor\\S+|মনে করিয়ে) (?:d|দ)[\\p{L}\\p{M}]+[\\s.!।]*)$'.normalize(
    'NFKC',
  ),
  'isu',
)
const BEFORE_DAY = /(?:,|\s(?:ar|r|ebong|আর|এবং))\s+$/i

const TASK = '(?:new )?(?:tasks?|items?|to-?dos?|reminders?)'
const ADDS = new RegExp(
  `^(?<lead>(?:please )?(?:(?:add|make|create|put) (?:(?:an?|(?<many>two|three|four|\\d)) )?${TASK}(?: for \\p{L}+)?(?<where> to the [^:]{2,60} project(?=:))?|remind me)(?:\\s?:| to| that| about))\\s+(?<said>.+)$`,
  'isu',
)
const ANOTHER = new RegExp(
  `,? (?:and|then|plus) (?:(?:add|make|create) )?(?:another(?: one)?|one|an?(?: second)? ${TASK}|remind me)(?<who> for \\p{L}+)?(?: to|:) `,
  'giu',
)
const ONLY_WHEN = /^(?:the )?(?:first (?:time|one)|start(?:s|ing)?|begin(?:s|ning)?|due|deadline)(?!\p{L})/iu
const AND = /^(?:\s*[,;]\s*(?:(?:and|then) )?|\s+(?:and|then) )(?:to )?/i
const COMMA = /\s*[,;]\s*(?:and )?(?:to )?|\s+and (?:to )?/gi
