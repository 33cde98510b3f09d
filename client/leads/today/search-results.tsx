import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Section } from '../../ui/layout'
import { useSettled } from '../../ui/use-settled'
import { useLeads } from '../data/leads-data'
import { leadMatches } from '../list/lead-search'
import { LeadActionList } from '../sheets/lead-action-list'

const PAUSE = 250

/** Open leads at once, and a moment later those that are closed. */
export function SearchResults({ typed }: { typed: string }) {
  const { leads } = useLeads()
  const settled = useSettled(typed.trim(), PAUSE)
  const { data: found } = useLoaded(async () => (settled ? rpc('leads.find.list', settled) : []), [settled], {
    live: false,
  })
  const open = leads.filter(leadMatches(typed))
  const known = new Set(leads.map(({ id }) => id))
  const results = [...open, ...(found ?? []).filter(lead => !known.has(lead.id) && leadMatches(typed)(lead))]
  return (
    <Section title="Results" aside={<span className="num">{results.length}</span>}>
      {results.length ? (
        <LeadActionList leads={results} />
      ) : (
        <p className="text-muted text-sm">No lead matches “{typed.trim()}”.</p>
      )}
    </Section>
  )
}
