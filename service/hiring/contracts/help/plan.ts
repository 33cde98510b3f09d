import type { AssistChange, AssistOperation } from '../../../../model/hiring/contract-help'
import type { RichDoc } from '../../../../model/rich/rich-doc'
import type { Edit, PlannedChange } from './edits'
import { type Line, linesOf } from './text-lines'

type Said = Pick<AssistChange, 'action' | 'label' | 'why' | 'on'> & { from?: AssistChange['from'] }

/** Words of a line, by the places of their first character and the one behind them. */
interface Words {
  line: Line
  from: number
  to: number
}

/** Gathers changes to a text. Two never touch the same words, so that each can be taken or left by itself. */
export class Plan {
  readonly lines: Line[]

  constructor(
    doc: RichDoc,
    readonly changes: PlannedChange[] = [],
  ) {
    this.lines = linesOf(doc)
  }

  isFree = ({ line, from, to }: Words) =>
    !this.changes.some(({ edits }) =>
      edits.some(
        edit =>
          edit.does === 'words' &&
          edit.from < to &&
          from < edit.to &&
          String(edit.path) === String(line.path),
      ),
    )

  /** The same words are replaced wherever they stand, by one change. */
  replace(places: Words[], put: string, said: Said & { key?: string }) {
    const free = places.filter(this.isFree)
    const [first] = free
    if (!first) return
    const { key, why, ...rest } = said
    const { before, find, after } = excerpt(first, put)
    this.add({
      ...{ ...rest, before, after },
      why: free.length > 1 ? `${why} In ${free.length} places.` : why,
      op: key ? { t: 'field', find, key } : { t: 'words', find, to: put },
      edits: free.map(({ line, from, to }) => ({ does: 'words', path: line.path, from, to, put })),
    })
  }

  add({
    from = 'rules',
    ...change
  }: Said & { before: string; after: string; op: AssistOperation; edits: Edit[] }) {
    const id = `c${this.changes.length + 1}`
    this.changes.push({ id, from, ...change })
    return id
  }

  /** Wherever words stand by themselves. */
  find = (words: string): Words[] =>
    this.lines.flatMap(line =>
      placesOf(words, line.text).map(from => ({ line, from, to: from + words.length })),
    )
}

function placesOf(words: string, text: string) {
  const places: number[] = []
  for (let at = text.indexOf(words); at >= 0; at = text.indexOf(words, at + words.length))
    if (!INNER.test(text.slice(0, at).slice(-1)) && !INNER.test(text.charAt(at + words.length)))
      places.push(at)
  return places
}

const INNER = /[\p{L}\p{M}\p{N}]/u

const AROUND = 60

/** The words among a few others, in which they stand nowhere earlier: cards strike through the first. */
function excerpt({ line: { text }, from, to }: Words, put: string) {
  const find = text.slice(from, to)
  const start = text.lastIndexOf(' ', Math.max(0, from - AROUND)) + 1
  const lead = text.slice(from - start > AROUND * 2 ? from - AROUND : start, from)
  const shown = lead.includes(find) ? '' : lead
  const rest = text.slice(to, to + AROUND).replace(/\S*$/, word => (to + AROUND < text.length ? '' : word))
  return { find, before: shown + find + rest, after: shown + put + rest }
}
