import { joinNames } from '../../../model/names'
import { sumOf } from '../../../model/numbers'
import { plural, pluralWord } from '../../../model/words'
import { eachCalled } from '../../kernel/each-named'
import type { Found, Work } from '../../kernel/skill'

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

/** "How many leads come from Facebook?", "what is the conversion rate of referrals?" */
export async function cameFrom(
  work: Work,
  named: string,
  { who, when }: { who?: { id: string; name: string } | undefined; when?: Days | undefined },
): Promise<Found> {
  const called = await sourcesCalled(work, named)
  if (typeof called === 'string') return { text: called }
  const days = when ?? everSince(work)
  const { sources } = await work.ask('leads.figures.get', { from: days.from, to: days.to, person: who?.id })
  const meant = sources.filter(({ source }) => called.includes(source))
  const [count, won] = [sumOf(meant, one => one.count), sumOf(meant, one => one.won)]
  const whose = who ? ` of ${who.id === work.me.id ? 'yours' : who.name}` : ''
  const since = `**${won || 'none'}** of them${won ? ` (${Math.round((100 * won) / count)}%)` : ''} ${pluralWord(won || 1, 'has', 'have')} bought since`
  return {
    text: `**${plural(count, 'lead')}**${whose} from ${sourceNames(called)} came in ${days.label}${count ? `, and ${since}` : ''}: see ${work.link('Leads', 'leads.team')}.`,
    found: plural(count, 'lead'),
  }
}

/** Whoever bought is no open lead any more. */
export async function boughtSince(
  work: Work,
  { sources: from, who, when }: { sources?: string[]; who?: { id: string }; when?: Days },
) {
  const days = when ?? everSince(work)
  const { sources } = await work.ask('leads.figures.get', {
    ...{ from: days.from, to: days.to, person: who?.id },
  })
  const meant = from ? sources.filter(({ source }) => from.includes(source)) : sources
  const won = sumOf(meant, one => one.won)
  const count = sumOf(meant, one => one.count)
  const came = `${plural(count, 'lead')}${from ? ` from ${sourceNames(from)}` : ''} that came in ${days.label}`
  if (!count)
    return {
      text: `No lead that you can see came in${from ? ` from ${sourceNames(from)}` : ''} ${days.label}: see ${work.link('Leads', 'leads.team')}.`,
      found: 'none',
    }
  return {
    text: `**${won || 'None'}** of the ${came} ${pluralWord(won || 1, 'has', 'have')} bought since: see ${work.link('Leads', 'leads.team')}.`,
    found: `${won} bought`,
  }
}
