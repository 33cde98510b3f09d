import { type Work, wordOf } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

/** "What work pattern does Moriom have?" */
export const PATTERN_ASKED = new RegExp(wordOf('patterns?|rosters?|প্যাটার্ন|রোস্টার').normalize('NFKC'), 'iu')

/** By name, with its hours; nothing where only the schedule is open to whoever asks. */
export async function patternOf(work: Work, { id, name }: { id: string; name: string }) {
  const board = await whereOpen(work.ask('time.patterns.list'))
  const follows = board?.follows[board.people.find(({ personId }) => personId === id)?.rule ?? '']
  const pattern = board?.patterns.find(one => one.id === follows?.patternId)
  if (!board || !pattern) return undefined
  const hours = pattern.versions.findLast(({ from }) => from <= board.today)?.summary
  const page = work.link('Work patterns', 'time.setup', { s: 'patterns' })
  return `${id === work.me.id ? 'You are' : `${work.person(id, name)} is`} on **${pattern.name}**${hours ? `: ${hours}` : ''}. See ${page}.`
}
