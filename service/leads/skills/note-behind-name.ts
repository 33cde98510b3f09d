import type { Lead } from '../../../model/leads/lead'
import { withoutAddressing, writtenSo } from '../../assistant'
import type { Work } from '../../kernel/skill'
import { oneLead } from './find-lead'

/** "Note on Noor Fashion buyer wants 500 shirts": where nothing parts them, the name is as much as still names one lead. */
export async function noteBehindName(work: Work, typed: string, note: string): Promise<[Lead, string]> {
  const words = note.split(/\s+/)
  const isWhole = typed === note
  const known = isWhole ? undefined : await oneLead(work, typed, ANY)
  for (let count = Math.min(LONGEST, words.length - 1); count >= (isWhole ? 1 : 2); count--) {
    const name = words.slice(0, count).join(' ')
    const called = withoutAddressing(name.replace(OWNS, ''))
    const found = name.length < SHORTEST ? [] : await work.ask('leads.find.list', called)
    const open = found.filter(({ closed }) => !closed)
    const [only, ...others] = open.length ? open : found
    const rest = words.slice(count).join(' ')
    if (only && !others.length && (!known || known.id === only.id))
      return [only, called !== name || GOES_ON_WITH_IT.test(rest) ? note : rest]
  }
  return [known ?? (await oneLead(work, typed, ANY)), note]
}
const ANY = { orClosed: true }

/** "Noor Fashion er malik bideshe": what is theirs says nothing without the name. */
const GOES_ON_WITH_IT = writtenSo("^(?:er|r|ke|te|from|of|at|['’]s|এর|র|কে|তে|and|ar|আর)(?![\\p{L}\\p{M}])")
const OWNS = /['’]s$/i
const [SHORTEST, LONGEST] = [4, 6]
