/*
 * Turns the pasted answer of an assistant into findings that can be stored. jsonIn looks for a
 * list in the text, and toFinding checks each entry against FINDING. Wrong fields mostly fall back
 * to a default, so that one slip doesn't cost the whole finding; entries without a usable title or
 * source are dropped.
 */
import { z } from 'zod'
import { DUE_FREQUENCIES, type DueFrequency, fitsFrequency } from '../../../model/compliance/due-code'
import { isDay } from '../../../model/dates'
import { safeHttpUrl } from '../../../model/web-address'
import { refuse } from '../../kernel/refusal'
import type { Finding } from './suggest'

const MOST = 40

/** The findings in an assistant's answer: what has no title or no source that can be opened is left out. */
export function readFindings(answer: string): { found: number; kept: Finding[] } {
  const list = jsonIn(answer)
  if (!list) return refuse('There are no findings in this. Copy the whole reply, with the block at its end.')
  // `found` counts the whole list and `kept` draws on the first 40 entries, so the two differ when
  // some are cut or dropped.
  return { found: list.length, kept: list.slice(0, MOST).flatMap(toFinding) }
}

/** In a block of its own or anywhere in the text; a list, or an object that holds one. */
function jsonIn(answer: string): unknown[] | undefined {
  // Split at the fences, the pieces at odd places are the insides of blocks; one that is never
  // closed counts too.
  const blocks = answer.split('```').flatMap((block, place) => (place % 2 ? block.replace(/^json/, '') : []))
  const [first, last] = [answer.indexOf('['), answer.lastIndexOf(']')]
  // The widest stretch between brackets comes last, as brackets in the prose, like “[1]”, would
  // spoil it. Without any brackets it is empty and fails to parse like other bad text.
  for (const text of [...blocks, answer.slice(Math.max(first, 0), last + 1)]) {
    try {
      const value = JSON.parse(text)
      const list = Array.isArray(value) ? value : Object.values(value ?? {}).find(Array.isArray)
      if (list) return list as unknown[]
    } catch {}
  }
  return undefined
}

const text = (longest: number) =>
  z
    .string()
    .catch('')
    .transform(value => value.trim().slice(0, longest))
/**
 * "4" becomes 4, but 7 becomes 3 and not 5: what is out of range counts as unknown.
 */
const score = z.coerce.number().int().min(1).max(5).catch(3)
/**
 * Cuts to 20 before checking: of 25 entries with two bad ones among the first 20, 18 stay.
 */
const listOf = <Shape extends z.ZodType>(shape: Shape) =>
  z
    .array(z.unknown())
    .catch([])
    .transform(list => list.slice(0, 20).flatMap(one => shape.safeParse(one).data ?? []) as z.output<Shape>[])
const url = z.string().catch('').transform(safeHttpUrl)
const day = text(10).transform(value => (isDay(value) ? value : ''))

/**
 * For an object, the title alone can fail the whole: the other fields catch what is wrong.
 */
const FINDING = z.object({
  title: z.string().trim().min(3).max(200),
  kind: text(40),
  category: text(38),
  impact: score,
  confidence: score,
  authority: text(200),
  repeats: z.string().catch('Once'),
  due_rule: text(20),
  deadline: day,
  deadline_why: text(500),
  effective: day,
  what_changed: text(2000),
  affects: listOf(z.string().max(10)),
  why: text(2000),
  gain: text(1000),
  if_ignored: text(1000),
  eligibility: text(1000),
  caveats: text(1000),
  cost: text(200),
  effort: text(200),
  sources: listOf(z.object({ url, title: text(200) })),
  steps: listOf(z.object({ t: z.string().trim().min(1).max(200), d: text(1000), u: url })),
  docs: listOf(z.string().trim().min(1).max(200)),
})

function toFinding(value: unknown): Finding[] {
  const { data } = FINDING.safeParse(value)
  if (!data) return []
  const sources = data.sources.filter(({ url }) => url)
  if (!sources.length) return []
  // The rule has a meaning only with its frequency, so both are kept or both reset. hasOwn keeps
  // out inherited names such as "toString".
  const isKnown =
    Object.hasOwn(DUE_FREQUENCIES, data.repeats) && fitsFrequency(data.repeats as DueFrequency, data.due_rule)
  return [
    {
      ...data,
      sources,
      kind: data.kind || 'Opportunity',
      category: data.category || 'Other',
      origin: '',
      verifier: 'Not independently checked',
      repeats: isKnown ? (data.repeats as DueFrequency) : 'Once',
      due_rule: isKnown ? data.due_rule : '',
    },
  ]
}
