import type { SearchKind } from '../../../../model/shell/search'
import type { ReadCall } from '../../../kernel/call'
import { everyone } from '../../../people'
import { lastUses } from '../after-answer/how-it-stands'
import type { Turn } from '../engine'
import { tellsToDo } from '../messages/message-first'
import { slotsOf } from '../reading/slots-of'
import { writtenSo } from '../reading/written-so'
import type { Asked } from '../thinking'
import { doneWithIt } from './item-named'
import { isOfSomebody } from './of-somebody'

/**
 * “Give this to Fahim” beside an open lead is about that lead. “It”, “him” and “her” are it as well, until something else was spoken
 * of there.
 */
export function withRecordShown(call: ReadCall, turn: Turn, asked: Asked): Asked {
  const { text } = asked
  if (!asked.page || asked.task) return asked
  const isOfPaper = ASKS_OF_PAPER.test(text)
  if (!isOfPaper && !WAYS.some(({ form }) => form.test(text))) return asked
  const open = shownOn(call, asked.page)
  const done = doneWithIt(text)
  if (open?.kind === 'documents' && (done?.drops || done?.dropped) && isNewPage(turn, asked))
    return { ...asked, text: `delete the document ${open.title}` }
  if (open?.kind === 'documents' && !WRITTEN_DOWN.test(text))
    return isOfPaper && (isNewPage(turn, asked) || isLastOfPage(turn))
      ? { ...asked, text: OF_WHOLE_PAPER.test(text) ? ALL_OF_PAPER : UNTIL_WHEN }
      : asked
  // an item belongs to its project
  const shown = open?.kind === 'items' && THIS_PROJECT.test(text) ? open.project() : open
  if (!shown) return asked
  const isStill = isNewPage(turn, asked) || isLastAbout(turn, shown.name) || isLastOfPage(turn)
  return { ...asked, text: withNameOf(shown, text, isStill) }
}

/** “Its number” or “call him” with the name of the record that it is about; `isStill` where nothing else was spoken of since. */
export function withNameOf({ kind, name }: { kind: string; name: string }, text: string, isStill = true) {
  // one alone: the name may hold such a word itself
  const way = WAYS.find(
    ({ form, isFirst, isReader, of = kind }) =>
      of === kind && form.test(text) && (isFirst || isStill) && !(isReader && TELLS.test(text)),
  )
  return way ? text.replace(way.form, said => way.as?.(name, said) ?? name) : text
}

/**
 * "When is her interview?", then on another applicant's page “reject her”: it may be either, and only one of them is to hear that.
 */
export function whichOfTwo(call: ReadCall, turn: Turn, { text, page, task }: Asked) {
  const shown = page && !task && HIM_OR_HER.test(text) && tellsToDo(text) ? shownOn(call, page) : undefined
  if (!shown || !isOfSomebody(shown.kind) || !isNewPage(turn, { page })) return undefined
  const place = placeOfLastUse(turn)
  const before = turn.messages.slice(0, place).findLast(({ who }) => who === 'person')
  const other = before?.who === 'person' && before.page && shownOn(call, before.page)
  return other && other.kind === shown.kind && HIM_OR_HER.test(before.text)
    ? `Do you mean **${shown.name}**, whose page is open, or **${other.name}**? Ask me again with the name.`
    : undefined
}

/** Whether they came to this page since something was last looked up or done. */
export function isNewPage(turn: Turn, { page }: Pick<Asked, 'page'>) {
  const before = turn.messages.slice(0, placeOfLastUse(turn)).findLast(({ who }) => who === 'person')
  return before?.who !== 'person' || JSON.stringify(before.page?.params) !== JSON.stringify(page?.params)
}

const placeOfLastUse = ({ messages }: Turn) =>
  Math.max(
    0,
    messages.findLastIndex(said => said.who === 'vexo' && said.uses?.length),
  )

const isLastAbout = ({ messages }: Turn, name: string) =>
  lastUses(messages).some(({ values }) => Object.values(values).includes(name))

/** What was told last takes nothing but the record that lies open. */
const isLastOfPage = ({ messages, skills }: Turn) =>
  lastUses(messages).some(({ skill }) =>
    slotsOf(skills.find(({ name }) => name === skill)).some(
      ([, { kind, question }]) => kind === 'record' && question,
    ),
  )

/** What lies open, by what people would call it: its short code, or else its name. */
function shownOn(call: ReadCall, { page, params }: NonNullable<Asked['page']>) {
  const { kind, param = 'id' } = SHOWN_ON.get(page) ?? {}
  const id = params[param] ?? params.id
  const record = recordOf(call, kind, id)
  return record && { ...record, project: () => recordOf(call, 'projects', record.projectId) }
}

function recordOf(call: ReadCall, kind?: SearchKind, id?: string) {
  const source = call.modules.search.find(({ key }) => key === kind)
  const record = source && id ? call.seen(source.kind).get(id) : undefined
  if (!source || !record) return undefined
  const { key, title } = source.hit(call, record)
  // many have a paper of the same name
  const owner = source.key === 'documents' && everyone(call).nameOf(record.personId)
  return {
    kind: source.key,
    title,
    name: key ?? (owner ? `${owner}'s ${title}` : title),
    projectId: record.projectId,
  }
}

/** People and whatever is taken along with a question are known by themselves. */
const SHOWN_ON = new Map<string, { kind: SearchKind; param?: string }>(
  Object.entries({
    'projects.issue': { kind: 'items' },
    'projects.project': { kind: 'projects' },
    'leads.lead': { kind: 'leads', param: 'lead' },
    'hiring.candidate': { kind: 'candidates' },
    'hiring.job': { kind: 'jobs' },
    'training.course': { kind: 'courses' },
    'documents.hub': { kind: 'documents' },
  }),
)

interface Way {
  form: RegExp
  /** it means this whatever was spoken of since */
  isFirst?: true
  /** after “tell Rafi”, it is Rafi */
  isReader?: true
  of?: SearchKind
  as?(name: string, said: string): string
}

const thisOne = (kind: SearchKind, called: string, inBangla: string): Way => ({
  form: writtenSo(
    `(?<![\\p{L}\\p{M}])(?:this (?:${called})|(?:ei|oi) (?:${called})(?: ?t[ai])?|(?:এই|ওই) (?:${inBangla})(?: ?ট[াি])?)(?![\\p{L}\\p{M}])`,
  ),
  isFirst: true,
  of: kind,
})

const OF_PROJECT = thisOne('projects', 'project', 'প্রকল্প|প্রজেক্ট')
const THIS_PROJECT = OF_PROJECT.form

const WAYS: Way[] = [
  thisOne('items', 'item|task|to-?do|work|kaj', 'কাজ|টাস্ক'),
  OF_PROJECT,
  {
    ...thisOne('leads', 'lead|customer|person|shop', 'লিড|কাস্টমার'),
    // a name alone may be anybody's, also that of an item about them
    as: (name, said) => (/^this/i.test(said) ? `the lead ${name}` : `${name} lead ta`),
  },
  {
    // "Log a call: no answer", "I called her, she wants 300 pieces"
    form: /^(?:(?:please|pls) )?(?:(?:log|note|record)(?: down)? (?:a|my|the|this) (?:phone )?call|(?:(?:i|we|just|have|i['’]ve) )*(?:called|phoned|rang|spoke|talked))(?: (?:to|with))?(?: (?:him|her|them))?(?=\s*(?:[,.:;–-]|and\s|$))/iu,
    of: 'leads',
    as: (name, said) => {
      const told = said.replace(/(?: (?:to|with))?(?: (?:him|her|them))?$/i, '')
      return `${told}${/(?:call|spoke|talked)$/i.test(told) ? ' with' : ''} the lead ${name}`
    },
  },
  {
    // "Call korsi, 300 piece chay"
    form: writtenSo(
      '^(?:(?:ami|আমি) )?(?:(?:take|oke|unake|তাকে|ওকে|উনাকে) )?(?=(?:call|phone|কল|ফোন) (?:kor[sei]|korl|di[sel]|korch|করে?ছি|করল|করস|দিল|দিয়ে|দিছ))',
    ),
    of: 'leads',
    as: name => `${name} ke `,
  },
  thisOne('candidates', 'applicant|candidate|application|person', 'প্রার্থী'),
  thisOne('jobs', 'job|post|position', 'চাকরি|পদ'),
  thisOne('courses', 'course|training', 'কোর্স|ট্রেনিং'),
  { form: /\bthis one\b/i, isFirst: true },
  // "What is late here?"
  {
    form: writtenSo('(?<![\\p{L}\\p{M}])(?:here|ekhane|এখানে)(?![\\p{L}\\p{M}])'),
    of: 'projects',
    as: name => `in ${name}`,
  },
  {
    // “her” before a thing is whose it is: "her number", but not "call her tomorrow"
    form: writtenSo(
      `\\b(?:his|its|her(?= (?!(?:to|for|about|on|at|in|back|again|now|that|when|if|and|from|today|tomorrow|yesterday|next|this|as)\\b)\\p{L}))(?!\\p{L})`,
      '|(?<![\\p{L}\\p{M}])(?:tar|unar|[eo]tar|তার|উনার|[এও]টার)(?= \\p{L})',
    ),
    isReader: true,
    as: (name, said) => (/[\u0980-\u09ff]/.test(said) ? `${name} এর` : `${name}'s`),
  },
  { form: /\bs?he\b/i, isReader: true },
  { form: writtenSo('(?<![\\p{L}\\p{M}])(?:him|her|ore|oke|take|unake|তাকে|ওকে|উনাকে)(?![\\p{L}\\p{M}])') },
  {
    form: writtenSo('(?<![\\p{L}\\p{M}])(?:[eo]ta|[এও]টা)(?:ke|কে)?(?![\\p{L}\\p{M}])'),
    as: name => `${name} ta`,
  },
  {
    form: /(?<!\p{L})(?:this(?! (?:is|was|week|month|year|morning|afternoon|evening|time|quarter|fri|sat|sun|mon|tue|wed|thu|way|company|office|page|project)\p{L}*)|it(?! (?:is|was|will|has) ))(?!\p{L})/iu,
  },
]

/** "Does this run out soon?", "eta kobe shesh?", "whose is it?": a document tells that itself. */
const ASKS_OF_PAPER = writtenSo(
  '^(?:(?:and|so|ok)[\\s,]+)*(?:',
  [
    '(?:when|until when|till when|how long|does|do|is|has|will|did)(?!\\p{L})(?:(?! (?:we|i|you) )[^,;])* (?:this|it)(?! (?:week|month|year))(?!\\p{L}).* ?(?:expir\\p{L}*|runs? out|running out|ends?|valid|good|over|renewed)(?!\\p{L})[^,;]{0,30}',
    'its (?:deadline|expiry|expiration|last day|validity|end)(?: date)?',
    '(?:whose|what) is (?:this|it)(?: about)?',
    '(?:(?:(?:[oe]|ei)ta(?:r)?|(?:এ|ও|এই)টার?|(?:ei|এই) \\S+) )?(?:(?:meyad|মেয়াদ)(?: ?ta)? )?(?:kobe|koto din|kotodin|ki|কবে|কত ?দিন|কি)?(?: (?:porjonto|পর্যন্ত))? ?(?:(?:meyad|মেয়াদ) )?(?:sh?esh|expire|valid|ach?h?e|ase|শেষ|আছে)(?: (?:ho|হ|jab|যাব|kobe|কবে|ki|কি)\\S*)*',
  ].join('|'),
  ')[^\\p{L}\\p{N}]*$',
)

const OF_WHOLE_PAPER = /\b(?:whose|what) is\b/i
const ALL_OF_PAPER = 'What should I know or do about this document?'
const UNTIL_WHEN = 'When does this document expire?'

/** What others read, or somebody reads later, has to name it. */
const WRITTEN_DOWN = writtenSo(
  '^(?:(?:please|pls|and|ok)[\\s,]+)*(?:tell|ask|remind|inform|message|let|add|create|make|give|note)(?!\\p{L})',
  '|(?:ke|কে) (?:bol|jan|বল|জান)|mone kor|মনে কর',
)

/** "Tell Rafi his leave is approved", "… that he is late" */
export const TELLS =
  /^(?:please |pls )?(?:tell|ask|remind|inform|message|let)\b|(?:ke|কে) (?:bol|jan|বল|জান)/iu
const HIM_OR_HER = /\b(?:s?he|him|his|hers?)\b/i
