import { joinNames } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import { plural, pluralWord } from '../../../model/words'
import { eachCalled } from '../../kernel/each-named'
import type { Work } from '../../kernel/skill'

interface Person {
  id: string
  name: string
}

interface Days {
  from: string
  to: string
  label: string
}

/** Since before any lead came in */
export const everSince = ({ today }: Work): Days => ({ from: '2000-01-01', to: today, label: 'so far' })

/** Those that people name, such as “Facebook or the website”. What no lead ever came from is unknown, and not 0. */
export async function sourcesCalled(work: Work, named: string): Promise<string[] | string> {
  const { sources } = await work.ask('leads.figures.get', everSince(work))
  const known = sources.map(({ source }) => source)
  // "how many customers do we have from sales?"
  if (/^(?:the |our )?(?:sales|leads)(?: team)?$/i.test(named)) return known
  const each = eachCalled(named, name => work.called(known, wayIn, name))
  const unknown = each.flatMap(({ name, found }) => (found.length ? [] : `“${name}”`))
  const page = work.link('Leads', 'leads.team')
  return unknown.length
    ? `No lead that you can see ever came from ${joinNames(unknown)}. They came from ${sourceNames(known)}: see ${page}.`
    : [...new Set(each.flatMap(({ found }) => found))]
}

/** What sellers found themselves came the same way. */
const wayIn = (source: string) => source.replace(/^Self-found · /, '')
export const sourceNames = (sources: string[]) => joinNames([...new Set(sources.map(wayIn))])

/** "How many leads come from Facebook?", "how many of them bought?": whoever bought is no open lead any more */
export async function boughtSince(
  work: Work,
  { sources: from, who, when = everSince(work) }: { sources?: string[]; who?: Person; when?: Days },
) {
  const { sources } = await work.ask('leads.figures.get', { from: when.from, to: when.to, person: who?.id })
  const meant = from ? sources.filter(({ source }) => from.includes(source)) : sources
  const [count, won] = [sumOf(meant, one => one.count), sumOf(meant, one => one.won)]
  const page = work.link('Leads', 'leads.team')
  const whose = who ? ` of ${who.id === work.me.id ? 'yours' : who.name}` : ''
  const those = `${whose}${from ? ` from ${sourceNames(from)}` : ''}`
  if (!count)
    return { text: `No lead${those} that you can see came in ${when.label}: see ${page}.`, found: 'none' }
  const share = won && from ? ` (${Math.round((100 * won) / count)}%)` : ''
  return {
    text: `**${won || 'None'}** of the **${plural(count, 'lead')}**${those} that came in ${when.label} ${pluralWord(won || 1, 'has', 'have')} bought since${share}: see ${page}.`,
    found: `${won} bought`,
  }
}
