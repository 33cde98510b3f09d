import type { Request } from './read-request'
import { asks, saysLittle, wordsOf } from './read-words'
import { daysSaid } from './skill-index'

/** "Did I work more than last month?": the time that another is held against, and what is left to ask of both. */
export function timesCompared({ text, days }: Request) {
  const [than, ...others] = days
  if (!than || others.length) return undefined
  const before = text.slice(0, than.at)
  const after = text.slice(than.end)
  const begun = before.replace(THAN, '')
  const ended = after.replace(THAN_IN_BANGLA, '')
  if (begun === before && ended === after) return undefined
  const what = `${begun} ${ended}`.replace(MORE, ' ').trim()
  return {
    than: than.text,
    now: NOW[daysSaid(than.text)],
    /** nothing where they go on about the last */
    what: wordsOf(what).every(word => saysLittle(word) && !asks(word)) ? '' : what,
  }
}

const NOW: Record<string, string | undefined> = {
  yesterday: 'today',
  'last week': 'this week',
  'last month': 'this month',
  'last year': 'this year',
}

const THAN = /(?:^|\s)(?:than|compared (?:to|with))\s+$/i
const THAN_IN_BANGLA = new RegExp(
  '^\\s*(?:er\\s+)?(?:cheye|chaite|tulonay|চেয়ে|চাইতে|তুলনায়|(?:theke|থেকে)(?=\\s+(?:beshi|kom|বেশি|কম)))(?![\\p{L}\\p{M}])'.normalize(
    'NFKC',
  ),
  'iu',
)
const MORE =
  /(?<![\p{L}\p{M}])(?:more|less|fewer|higher|lower|better|worse|beshi|kom|বেশি|কম)(?![\p{L}\p{M}])/giu
