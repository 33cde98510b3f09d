import type { Turn } from '../engine'
import { writtenSo } from '../reading/written-so'
import type { Asked } from '../thinking'
import { answerBefore } from './just-told'
import { LINK, lastTold, pointsTold, THAT_IS } from './points-told'

/**
 * "When does the fire licence run out?", "remind Kamal to renew it", "its deadline?": papers and filings have no other way to be found
 * than by their names, and whoever reads a message heard nothing of them.
 */
export function withPaperTold(turn: Turn, asked: Asked): Asked {
  const [confirms] = (!asked.task && CONFIRMS_IT.exec(asked.text)) || []
  const [read] = confirms ? documentsTold(turn) : []
  if (read) return { ...asked, text: `I read the ${read}, confirm it` }
  const name = !asked.task && DONE_WITH_PAPERS.test(asked.text) && paperTold(turn)
  if (!name) return asked
  // “renew it” of “Renew the trade licence”
  const called = RENEWS.test(asked.text) ? name.replace(/^renew (?:the )?/i, '') : name
  const text = asked.text
    .replace(ITS_DAY, `when is the ${called} due`)
    .replace(IT, (_, ta?: string) => (ta ? `${called} ta` : called))
  return { ...asked, text }
}

/** The one that the answer before told, or that they picked from it. */
function paperTold(turn: Turn) {
  const { messages } = turn
  const [picked, asked] = messages.slice(-2)
  const chosen =
    asked?.who === 'person' && picked?.text.startsWith(THAT_IS) ? picked.text.slice(THAT_IS.length) : ''
  const told = lastTold(messages)
  const papers = Array.from(
    (chosen ? told : (answerBefore(turn) ?? '')).matchAll(PAPER),
    ([, name = '']) => name,
  )
  if (chosen) return papers.find(name => chosen.trim().startsWith(name))
  const [only, ...others] = papers
  return others.length || pointsTold(told).length > 1 ? undefined : only
}

/** "Where is the leave policy?", "done, confirm it": the first that was found, and no notice that waits as well */
const CONFIRMS_IT = writtenSo(
  '^(?:(?:ok|done|read|i (?:have )?read it|porlam|porsi|hoise|and|ar|পড়েছি|পড়লাম|আর)[\\s,.]+)*(?:confirm|acknowledge) (?:it|this|that)(?: (?:please|pls|now|for me))*[\\s.!]*$',
  '|^(?:(?:ok|porlam|porsi|hoise|পড়েছি|পড়লাম)[\\s,.]+)*(?:(?:[eo]i?ta|[এও]টা) )?(?:confirm|কনফার্ম) (?:kor|কর)[\\p{L}\\p{M}]*(?: (?:d|দ)[\\p{L}\\p{M}]+)?[\\s.!।]*$',
)
const documentsTold = (turn: Turn) =>
  Array.from((answerBefore(turn) ?? '').matchAll(PAPER), ([, name = '']) => name.replace(/ \([^)]*\)$/, ''))

/** One that stands first in its line; elsewhere it is a page where there is more */
const PAPER = new RegExp(
  `(?<=^(?:- )?)${LINK.source.replace('\\([^)]*\\)', '\\((?:documents|compliance):\\d+\\)')}`,
  'gm',
)

const IT = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:(?:it|this|that)(?: one)?|([oe]ta|oita|eita|sh?eta|[এও]টা|এইটা|ওইটা|সেটা))(?![\\p{L}\\p{M}])',
)

const RENEWS = writtenSo('renew|nobayon|নবায়ন|রিনিউ')

const ITS_DAY =
  /^(?:(?:and|so|ok)[\s,]+)*(?:what(?:['’]?s| is) |when is )?its (?:deadline|due date|last day|expiry(?: date)?)(?=[^\p{L}\p{N}]*$)/iu

/** What nobody says of anything else that may be “it” */
const DONE_WITH_PAPERS = writtenSo(
  ITS_DAY.source,
  `|^(?!.*(?:remind me|amake|আমাকে)).*(?:${IT.source}).*(?:renew|nobayon|নবায়ন|রিনিউ|expire|run out|deadline|file on time)`,
  '|(?:renew|file|submit|nobayon) (?:it|this|that)(?!\\p{L})',
  '|^(?:(?:and|so|ok|please|pls)[\\s,]+)*(?:give|assign|hand) (?:it|this|that) to \\p{L}+',
  '|^(?:(?:and|so)[\\s,]+)*who (?:(?:is|was) (?:responsible|in charge)|looks after|handles|takes care).* (?:it|this|that)(?=[^\\p{L}]*$)',
)
