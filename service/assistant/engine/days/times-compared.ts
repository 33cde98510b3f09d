import type { Request } from '../reading/read-request'
import { asks, saysLittle, wordsOf } from '../reading/read-words'
import { daysSaid } from '../reading/skill-index'
import { writtenSo } from '../reading/written-so'
import { MORE_THAN_THAT } from './day-words'

/** "Did I work more than last month?": the time that another is held against, and what is left to ask of both. */
export function timesCompared({ text, days }: Pick<Request, 'text' | 'days'>) {
  const than = days.find(
    ({ at, end }) => THAN.test(text.slice(0, at)) || THAN_IN_BANGLA.test(text.slice(end)),
  )
  const [now, ...others] = days.filter(day => day !== than)
  // "er ager soptaher theke" is told by what was asked before
  if (!than || others.length || /(?:^|\s)(?:er|tar|এর|তার)\s+$/i.test(text.slice(0, than.at))) return undefined
  const without = (part: string) => (now ? part.replace(now.text, ' ') : part)
  const before = without(text.slice(0, than.at)).replace(THAN, '')
  const after = without(text.slice(than.end)).replace(THAN_IN_BANGLA, '')
  const what = `${before} ${after}`.replace(MORE, ' ').trim()
  // what a time that is named by itself, such as October, is held against where nothing was asked before
  const running = than.isOneDay ? 'today' : than.isOneMonth ? 'this month' : undefined
  return {
    than: than.text,
    // "more now than at the end of September", whatever was asked before
    now: now?.text ?? (RIGHT_NOW.test(before) || RIGHT_NOW.test(after) ? running : undefined),
    /** where nothing else tells */
    usual: NOW[daysSaid(than.text)],
    running,
    /** nothing where they go on about the last */
    what: wordsOf(what.replace(HOW_MUCH, '')).every(word => saysLittle(word) && !asks(word)) ? '' : what,
  }
}

/** "Than in December?", "r december e koto chilo": nothing but the time for which they want to know the same. */
export function onlyOtherTime(request: Request) {
  const compared = timesCompared(request)
  if (compared) return compared.what ? undefined : compared.than
  const [day, ...others] = request.days
  const rest = day && `${request.text.slice(0, day.at)} ${request.text.slice(day.end)}`
  return rest && !others.length && HOW_MUCH.test(rest) && ONLY_WAS.test(rest) ? day.text : undefined
}
const ONLY_WAS = writtenSo(
  '^(?:[^\\p{L}\\p{M}]*(?:and|so|how|much|many|what|about|was|were|it|that|in|for|on|then|a?r|e|te|er|koto?|koy|(?:koto?|koy) ?(?:jon|din|ta|ti|taka)|chh?il[oae]?|আর|কত|কয়|(?:কত|কয়) ?(?:জন|দিন|টা|টি|টাকা)|এ|ছিল[োে]?)(?![\\p{L}\\p{M}]))+[^\\p{L}\\p{M}]*$',
)

/** "November er cheye koto beshi" */
const HOW_MUCH = /(?<![\p{L}\p{M}])(?:how much|koto|কত)(?![\p{L}\p{M}])/iu

const RIGHT_NOW = /(?<![\p{L}\p{M}])(?:now|currently|ekhon|akhon|এখন)(?![\p{L}\p{M}])/iu

const NOW: Record<string, string | undefined> = {
  yesterday: 'today',
  'last week': 'this week',
  'last month': 'this month',
  'last year': 'this year',
}

const THAN =
  /(?:^|\s)(?:than|compared?(?: (?:it|that|this|those|them))? (?:to|with|against)|vs\.?|versus)\s+$/i
const THAN_IN_BANGLA = new RegExp(
  `^\\s*(?:er\\s+)?(?:cheye|chaite|tulonay|চেয়ে|চাইতে|তুলনায়|(?:theke|থেকে)(?=${MORE_THAN_THAT}))(?![\\p{L}\\p{M}])`.normalize(
    'NFKC',
  ),
  'iu',
)
/** Also "beshi na kom", "more or less" */
const MORE = new RegExp(
  '(?<![\\p{L}\\p{M}])(?:(?:or|na|naki|না|নাকি)\\s+)?(?:more|less|fewer|higher|lower|bigger|larger|greater|smaller|better|worse|beshi|kom|(?:ber|kom)e(?:chh?|s)e|(?:bar|kom)(?:chh?|s)e|বেশি|কম|(?:বেড়ে|কমে|বাড়|কম)ছে)(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'giu',
)
