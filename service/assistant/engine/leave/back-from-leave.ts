/*
 * Rewords a request for leave that also names the day of return, so that the leave ends before
 * that day. “Until … from …” is first put in the order of the days; then the return phrase is cut
 * out and its day is added to what is left as “until before …”.
 */
import { DATE, MONTH, WEEKDAY } from '../days/day-words'

/**
 * Makes capturing groups non-capturing: the callback on `UNTIL_FIRST` reads its four groups by
 * position, and groups from the day words would shift them.
 */
const plain = (group: string) => group.replace(/\((?!\?)/g, '(?:')
/**
 * `\b` knows ASCII letters only, so the end of a Bangla word is told by what follows it.
 */
const END = '(?![\\p{L}\\p{M}\\p{N}])'
const DAY = `(?:${[
  plain(`(?:the )?${DATE} ?(?:${MONTH}|tarikh(?:e|er)?|তারিখ(?:ে|ের)?)`),
  plain(`${MONTH} ${DATE}`),
  plain(WEEKDAY),
  '(?:the day after )?tomorrow|today|(?:aj|kal)(?:ke)?|porshu|(?:আজ|কাল)(?:কে)?|পরশু',
].join('|')})${END}`

const inText = (phrase: string, flags = 'iu') =>
  new RegExp(`(?<![\\p{L}\\p{M}\\p{N}])(?:${phrase})`.normalize('NFKC'), flags)

/** "I will be back on Sunday", "robibar ashbo" */
const BACK = inText(
  [
    "(?:(?:and |then )?i(?:(?:'ll| will| shall|'m| am) (?:be |come |get )?| (?:come|get|am) )|(?<=[,;.] ?)(?:and |then )?(?:i )?(?:will )?(?:be |come )?)",
    `(?:back|return(?:ing)?|rejoin(?:ing)?)(?: (?:at|to|in) (?:the )?(?:work|office|factory))?(?: on| by| from)? (?<day>${DAY})`,
    `|(?:ami |আমি )?(?<din>${DAY})(?: (?:abar|আবার|kaje|কাজে|office|অফিসে?))* `,
    `(?:(?:a(?:sh|s)|fir|phir|join kor)b[oe]|আসব|আসবো|ফিরব|ফিরবো|জয়েন করব)${END}(?! (?:na|না)${END})`,
  ].join(''),
)
/**
 * Global, so that `match` lists each day and its length can be counted below.
 */
const DAYS = inText(`${DAY}(?: theke| থেকে)?`, 'giu')
/** "Leave from 17": in the month of the day behind it */
const FROM_DATE = inText(`(?:from (?:the )?${DATE}|${DATE} ?(?:tarikh |তারিখ )?(?:theke|থেকে))${END}`)
const ASKS_FOR_LEAVE = inText('(?:leave|off|chh?uti|ছুটি)(?![\\p{L}\\p{M}])')
const OTHERWISE = inText('cancel|withdraw|shorten|change|approve|reject|batil|বাতিল|who|when|ke|কে|kobe|কবে')
const UNTIL_FIRST = inText(
  `(?:until|till) (${DAY}),? (?:from|starting|beginning)(?: on)? (${DAY})|(${DAY}) (?:porjonto|পর্যন্ত),? (${DAY}) (?:theke|থেকে)`,
)

const ONLY_LEAVE = /^(?:[\p{L}\p{M}]+ )?(?:leave|chh?uti|ছুটি)[\s.!।]*$/iu

/** Whoever is back on Sunday is away until the day before, and "until Sunday from Thursday" is said in its order. */
export function withLeaveInOrder(text: string) {
  if (!ASKS_FOR_LEAVE.test(text) || OTHERWISE.test(text)) return text
  const ordered = text.replace(
    UNTIL_FIRST,
    (_, to, from, until, since) => `from ${from ?? since} until ${to ?? until}`,
  )
  const back = BACK.exec(ordered)
  const day = back?.groups?.day ?? back?.groups?.din
  if (!back || !day) return ordered
  const rest = (ordered.slice(0, back.index) + ordered.slice(back.index + back[0].length))
    .replace(/^[\s,.;।]+|[\s,;]+$/gu, '')
    .replace(/[,;]\s*(?=[,;.।])/gu, '')
  const [month = ''] = new RegExp(MONTH, 'iu').exec(day) ?? []
  // Only a return day with a month can lend it, and only where the rest names no full day: “i come
  // back on 20 december, casual leave from 14” becomes “casual leave from 14 december until before
  // 20 december”.
  const [, first, date = first] = (month && !rest.match(DAYS) && FROM_DATE.exec(rest)) || []
  if (date) return rest.replace(FROM_DATE, `from ${date} ${month} until before ${day}`)
  // without their first day they are asked for it
  return rest.match(DAYS)?.length === 1
    ? rest.replace(DAYS, `$& until before ${day}`)
    : rest.replace(ONLY_LEAVE, 'I need $&')
}
