/*
 * Lists open leads by their latest notes, in place of the board's columns. The notes arrive page
 * by page from the server, while the lead of each is looked up in the data already held by
 * useLeads. NoteCard joins the two: name, business and step come from the lead, the text and its
 * origin from the note.
 */
import { parseBdDateTime } from '../../../model/dates'
import type { Lead, NotedLead } from '../../../model/leads/lead'
import { pluralWord } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { whenText } from '../../core/bd-clock'
import { peekLink } from '../../core/peek-link'
import { rpc } from '../../core/rpc'
import { usePages } from '../../core/use-pages'
import { Badge } from '../../ui/badge'
import { MoreRows } from '../../ui/more-rows'
import { NotLoaded } from '../../ui/not-loaded'
import { OutsideText } from '../../ui/outside-text'
import { useLeads } from '../data/leads-data'
import { LeadLogo } from '../kit/lead-logo'
import { OwnerName } from '../list/owner-name'
import { phaseColor } from '../phases/phase-colors'
import { phaseFor, stepFor } from '../words/lead-journey'

/**
 * An empty `owner` object asks for the notes of everybody, since it is spread into the request as
 * it is.
 */
interface NotesViewProps {
  /** only theirs */
  owner: { owner?: string }
  showsOwner: boolean
}

/** What was written about open leads last. */
export function NotesView({ owner, showsOwner }: NotesViewProps) {
  const { byId } = useLeads()
  // `page` is spread last, so its fields win over the owner and the limit of 40 where they
  // overlap.
  const { items, next, more, error, reload } = usePages(
    page => rpc('leads.notes.list', { ...owner, limit: 40, ...page }),
    owner,
  )
  // Covers both waiting and failure, as long as there are no items to show.
  if (!items) return <NotLoaded rows={6} label="Loading notes" error={error} retry={reload} />
  return (
    <>
      <p className="mb-3 text-compact text-muted">Newest note first.</p>
      <ul className="grid grid-cols-1 gap-3 lg:grid-cols-2">
        {items.map(note => {
          // A note can name a lead that isn't in the loaded data. It is then skipped, so a page
          // may show fewer cards than it has items. The lead's id also serves as the key, which
          // relies on one item per lead.
          const lead = byId(note.lead)
          return (
            lead && (
              <li key={note.lead} className="grid grid-cols-1">
                <NoteCard lead={lead} note={note} showsOwner={showsOwner} />
              </li>
            )
          )
        })}
      </ul>
      <MoreRows next={next} more={more} />
    </>
  )
}

/**
 * The whole card is one button that opens the profile, so the markup here is made of spans, as a
 * button may not hold blocks such as div or p.
 */
function NoteCard({ lead, note, showsOwner }: { lead: Lead; note: NotedLead; showsOwner: boolean }) {
  const { go } = useApp()
  const { journey } = useLeads()
  // `cameFrom` stands in on the second line when there is no `biz`.
  const { id, name, biz, cameFrom } = lead
  // `count` includes the note that is shown: 3 gives "+2 more", and 1 gives no such line.
  const { text, source, at, who, count } = note
  // The same stepFor sorts leads into board columns, so the badge bears the title of the column
  // the lead stands in. The dot beside it takes the colour of the phase.
  const status = stepFor(journey, lead).t
  // A time that can't be read is left out of the last line together with its separator, as are an
  // empty source or name.
  const time = parseBdDateTime(at)
  // The aria-label replaces the card's content for screen readers, so it has to carry the name and
  // the step itself. peekLink is spread before onClick, so the handler written here wins whatever
  // the spread holds.
  return (
    <button
      type="button"
      aria-label={`${name}, ${status}. Open the profile to read every note.`}
      {...peekLink('leads.lead', { id })}
      onClick={() => go('leads.lead', { id })}
      className="no-hit flex flex-col gap-3 rounded-lg border border-line bg-card p-4 text-left transition-colors hover:border-line-strong"
    >
      <span className="flex w-full items-center gap-3">
        <LeadLogo lead={lead} size={34} />
        <span className="min-w-0 grow">
          <span data-vexo-outside="" className="block truncate font-medium">
            {name}
          </span>
          <span className="block truncate text-compact text-muted">
            {biz ? <OutsideText>{biz}</OutsideText> : cameFrom}
            {showsOwner && (
              <>
                {' · '}
                <OwnerName lead={lead} />
              </>
            )}
          </span>
        </span>
        <Badge className="max-w-[45%]">
          <span
            aria-hidden="true"
            className="size-2 shrink-0 rounded-xs"
            style={{ background: phaseColor(journey, phaseFor(journey, lead).id) }}
          />
          <span className="truncate">{status}</span>
        </Badge>
      </span>
      <span className="line-clamp-5 grow whitespace-pre-line break-words">{text}</span>
      <span className="text-compact text-muted">
        {[source, time && whenText(time), who].filter(Boolean).join(' · ')}
        {count > 1 && (
          <span className="block">
            +{count - 1} more {pluralWord(count - 1, 'note')}
          </span>
        )}
      </span>
    </button>
  )
}
