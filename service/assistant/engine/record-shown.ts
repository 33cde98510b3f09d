import type { SearchKind } from '../../../model/shell/search'
import type { ReadCall } from '../../kernel/call'
import type { Turn } from './engine'
import type { Asked } from './thinking'
import { writtenSo } from './written-so'

/**
 * “Give this to Fahim” beside an open lead is about that lead. “It”, “him” and “her” are it as well, until something else was spoken
 * of there.
 */
export function withRecordShown(call: ReadCall, turn: Turn, asked: Asked): Asked {
  if (!asked.page || asked.task || !WAYS.some(way => way.test(asked.text))) return asked
  const name = nameOnPage(call, asked)
  if (!name) return asked
  const isStill = isNewThere(turn, asked) || isLastAbout(turn, name)
  const isMeant = (way: RegExp) =>
    isStill ? !(OF_READER.includes(way) && TELLS.test(asked.text)) : way === THIS_RECORD
  // one alone: the name may hold such a word itself
  const said = WAYS.find(way => way.test(asked.text) && isMeant(way))
  const meant = said === HIS ? `${name}'s` : said === ETA ? `${name} ta` : name
  return said ? { ...asked, text: asked.text.replace(said, meant) } : asked
}

/** What people would call the record that lies open: its short code, or else its name. */
function nameOnPage(call: ReadCall, { page }: Asked) {
  const [kind, param = 'id'] = SHOWN_ON[page?.page ?? ''] ?? []
  const id = page?.params[param] ?? page?.params.id
  const source = call.modules.list.flatMap(({ search = [] }) => search).find(({ key }) => key === kind)
  const record = source && id ? call.seen(source.kind).get(id) : undefined
  if (!source || !record) return undefined
  const { key, title } = source.hit(call, record)
  return key ?? title
}

/** People and whatever is taken along with a question are known by themselves. */
const SHOWN_ON: Record<string, [kind: SearchKind, param?: string]> = {
  'projects.issue': ['items'],
  'projects.project': ['projects'],
  'leads.lead': ['leads', 'lead'],
  'hiring.candidate': ['candidates'],
  'hiring.job': ['jobs'],
  'training.course': ['courses'],
}

function isNewThere({ messages }: Turn, { page }: Asked) {
  const before = messages.slice(0, -1).findLast(({ who }) => who === 'person')
  return before?.who !== 'person' || JSON.stringify(before.page?.params) !== JSON.stringify(page?.params)
}

function isLastAbout({ messages }: Turn, name: string) {
  const last = messages.findLast(said => said.who === 'vexo' && said.uses?.length)
  return last?.who === 'vexo' && last.uses?.some(({ values }) => Object.values(values).includes(name))
}

const KIND = '(?:lead|customer|item|task|project|applicant|candidate|person|job|post|course|one)'
const IN_BANGLA =
  '(?:(?:ei|oi) (?:lead|customer|task|kaj|project|job|post|course)(?:ta|ti)?|(?:এই|ওই) (?:লিড|কাস্টমার|টাস্ক|কাজ|প্রজেক্ট|কোর্স)(?:টা|টি)?)'
const THIS_RECORD = writtenSo(`(?<![\\p{L}\\p{M}])(?:this ${KIND}|${IN_BANGLA})(?![\\p{L}\\p{M}])`)
/** “Her” before a thing is whose it is: "her number", but not "call her tomorrow". */
const HIS = new RegExp(
  '\\b(?:his|its|her(?= (?!to\\b|for\\b|about\\b|on\\b|at\\b|in\\b|back\\b|again\\b|now\\b|that\\b|when\\b|if\\b|and\\b|from\\b|today\\b|tomorrow\\b|yesterday\\b|next\\b|this\\b|as\\b)\\p{L}))(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:tar|unar|[eo]tar|তার|উনার|[এও]টার)(?= \\p{L})'.normalize(
    'NFKC',
  ),
  'iu',
)
const THIS =
  /(?<![\p{L}\p{M}])(?:this(?! (?:is|was|week|month|year|morning|afternoon|evening|time|quarter|fri|sat|sun|mon|tue|wed|thu|way|company|office|page)\p{L}*)|it(?! (?:is|was|will|has) )|him|her|ore|oke|take|unake|তাকে|ওকে|উনাকে)(?![\p{L}\p{M}])/iu
const ETA = /(?<![\p{L}\p{M}])(?:[eo]ta|[এও]টা)(?:ke|কে)?(?![\p{L}\p{M}])/iu
const HE = /\b(?:s?he)\b/i
const WAYS = [THIS_RECORD, HIS, ETA, THIS, HE]

/** "Tell Rafi his leave is approved", "… that he is late" */
const TELLS = /^(?:please |pls )?(?:tell|ask|remind|inform|message|let)\b|(?:ke|কে) (?:bol|jan|বল|জান)/iu
const OF_READER = [HIS, HE]
