/*
 * Filters the leads already in memory on each keystroke and asks the server for more once typing
 * pauses. Both lists are joined, and a line below tells whether the search is still running,
 * failed or found nothing.
 */
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { LinkButton } from '../../ui/form/link-button'
import { Section } from '../../ui/layout'
import { useSettled } from '../../ui/use-settled'
import { useLeads } from '../data/leads-data'
import { leadMatches } from '../list/lead-search-box'
import { LeadActionList } from '../sheets/lead-action-list'

const PAUSE = 250

/** Open leads at once, and a moment later those that are closed. */
export function SearchResults({ typed }: { typed: string }) {
  const { leads } = useLeads()
  const text = typed.trim()
  const settled = useSettled(text, PAUSE)
  // The answer carries the text it was asked for. While "Rahim" is typed, an empty answer for
  // "Rah" therefore can't bring up "No lead matches". Empty text makes no request.
  const {
    data: found,
    error,
    reload,
  } = useLoaded(
    async () => ({ text: settled, leads: settled ? await rpc('leads.find.list', settled) : [] }),
    [settled],
    { live: false },
  )
  const open = leads.filter(leadMatches(typed))
  const known = new Set(leads.map(({ id }) => id))
  // An answer may be older than what is typed now, so it is filtered again, and leads already in
  // memory are dropped to avoid showing them twice.
  const closed = found?.leads.filter(lead => !known.has(lead.id) && leadMatches(typed)(lead)) ?? []
  const results = [...open, ...closed]
  return (
    <Section title="Results" aside={<span className="num">{results.length}</span>}>
      {results.length > 0 && <LeadActionList leads={results} />}
      {error ? (
        <p role="alert" className="mt-3 text-muted text-sm">
          Closed leads couldn’t be searched. <LinkButton onClick={reload}>Try again</LinkButton>
        </p>
      ) : (
        !results.length && (
          <p role="status" className="text-muted text-sm">
            {found?.text === text ? `No lead matches “${text}”.` : 'Looking among closed leads…'}
          </p>
        )
      )}
    </Section>
  )
}
