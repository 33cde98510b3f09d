import type { Request } from './read-request'
import { isAmong } from './spans'
import { namedTogether } from './tellings'

/**
 * "Add a task to call the bank tomorrow and one to send samples on Sunday": each of them as if it were all; nothing where there is only
 * one.
 */
export function tasksIn(request: Request): string[] {
  const { text, days, words } = request
  const reminded = [remindedOf, remindedOn, forEachOf, givenOf, toldOf].flatMap(read => read(request))
  if (reminded.length) return reminded
  const { lead = '', many, said = '' } = ADDS.exec(text)?.groups ?? {}
  if (!said) return []
  const begins = text.length - said.length
  const gapsBy = (pattern: RegExp) =>
    Array.from(said.matchAll(pattern), ({ 0: gap, index, groups }) => ({
      at: begins + index,
      end: begins + index + gap.length,
      who: groups?.who,
    }))
  const isDated = (at: number) => days.some(day => day.at >= at)
  const afterDays = days.flatMap(({ end: at }) => {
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
    words.some(word => at <= word.at && word.end <= end && !isAmong(days, word)) &&
    // "every Monday, first time 4 January"
    !ONLY_WHEN.test(text.slice(at, end).trim())
  if (!gaps.length || !parts.every(isToDo)) return []
  const adds = many ? 'add a task:' : lead
  return parts.map(({ at, end, who }) => `${who ? `add a task${who}:` : adds} ${text.slice(at, end).trim()}`)
}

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

/** "Remind me on Sunday to call the bank and on Tuesday to send samples", "remind me to call the bank on Sunday and Tuesday" */
function remindedOn({ text, days }: Request) {
  const [first, second, ...others] = days
  if (!first || !second || others.length || !/^(?:please )?remind me /i.test(text)) return []
  const gap = text.slice(first.end, second.at)
  const [and = ''] = /\s(?:and|then) $/i.exec(gap) ?? []
  const isFirst =
    /^(?:please )?remind me $/i.test(text.slice(0, first.at)) && /^ to /i.test(text.slice(second.end))
  if (and && isFirst) return [text.slice(0, second.at - and.length), `remind me ${text.slice(second.at)}`]
  const isLast = gap === and && !text.slice(second.end).trim()
  return isLast ? [first, second].map(({ at, end }) => text.slice(0, first.at) + text.slice(at, end)) : []
}

/** "Add task clean line 3 for Sumi and Hasina": work has one owner, so each gets their own */
function forEachOf({ text, people }: Request) {
  const named = namedTogether(text, people)
  const [first, last] = [named[0], named.at(-1)]
  if (!first || !last || first === last || !ADDS_FOR.test(text.slice(0, first.at))) return []
  return named.map(one => text.slice(0, first.at) + text.slice(one.at, one.end) + text.slice(last.end))
}
const ADDS_FOR = /^(?:please )?(?:add|make|create|give) (?:(?:an?|new) )*(?:task|item|to-?do)s?\s.*\sfor $/isu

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

/** "Add a task for Fahim: send the price list, and tell him about it": he reads what it is */
function toldOf({ text, people }: Request) {
  const { task = '', said = '' } = AND_TOLD.exec(text)?.groups ?? {}
  const whom = people.find(
    ({ at, end }) => end <= task.length && / (?:for|give) $/i.test(` ${text.slice(0, at)}`),
  )
  if (!whom) return []
  const toDo = said.replace(new RegExp(`,? for ${text.slice(whom.at, whom.end)}(?=,|$)`, 'iu'), '')
  return [task, `message ${whom.text}: a new task for you: ${toDo}`]
}
const AND_TOLD =
  /^(?<task>(?:please )?(?:add|make|create|give) .{0,40}?\btask\b(?: for [\p{L} ]{2,40}?)?(?:\s?:| to) (?<said>.{3,}?)),\s*(?:and )?(?:tell|inform|message|let) (?:him|her|them)(?: know)?(?: about (?:it|this|that))?[\s.!]*$/iu

const REMINDED = new RegExp(
  '^(?<said>.+?)(?<reminds> (?:amake |আমাকে )?(?:mone kor\\S+|মনে করিয়ে) (?:d|দ)[\\p{L}\\p{M}]+[\\s.!।]*)$'.normalize(
    'NFKC',
  ),
  'isu',
)
const BEFORE_DAY = /(?:,|\s(?:ar|r|ebong|আর|এবং))\s+$/i

const TASK = '(?:new )?(?:tasks?|items?|to-?dos?|reminders?)'
const ADDS = new RegExp(
  `^(?<lead>(?:please )?(?:(?:add|make|create|put) (?:(?:an?|(?<many>two|three|four|\\d)) )?${TASK}(?: for \\p{L}+)?|remind me)(?:\\s?:| to| that| about))\\s+(?<said>.+)$`,
  'isu',
)
const ANOTHER = new RegExp(
  `,? (?:and|then|plus) (?:(?:add|make|create) )?(?:another(?: one)?|one|an?(?: second)? ${TASK}|remind me)(?<who> for \\p{L}+)?(?: to|:) `,
  'giu',
)
const ONLY_WHEN = /^(?:the )?(?:first (?:time|one)|start(?:s|ing)?|begin(?:s|ning)?|due|deadline)(?!\p{L})/iu
const AND = /^(?:\s*[,;]\s*(?:(?:and|then) )?|\s+(?:and|then) )(?:to )?/i
const COMMA = /\s*[,;]\s*(?:and )?(?:to )?|\s+and (?:to )?/gi
