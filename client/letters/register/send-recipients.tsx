/*
 * Lists the people who got one document, page by page, each with the furthest step they reached
 * and a button that opens their copy. SendRecipients fetches the pages and draws the rows, and
 * State turns one person's fields into a short text. MoreRows at the end of the scrolling box is
 * handed what it needs to bring in the next page.
 */
import { FileSearch } from 'lucide-react'
import type { SendRecipient } from '../../../model/letters/sending'
import { openFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { usePages } from '../../core/use-pages'
import { Avatar } from '../../ui/avatar'
import { useStep } from '../../ui/form/use-saving'
import { MoreRows } from '../../ui/more-rows'
import { ErrorState } from '../../ui/states'
import { ICON_BUTTON } from '../../ui/toolbar'
import { writtenDay } from '../day-of'

/** Everybody who got a document, with what they did. */
export function SendRecipients({ document }: { document: string }) {
  const { items, next, more, error, reload } = usePages(
    asked => rpc('docs.detail.people', document, asked),
    document,
  )
  // One busy value serves the whole list, so while one copy is being opened the buttons of the
  // other rows are disabled too.
  const { busy, step } = useStep()
  // A failure takes over the view only while there are no rows. Rows that have already been loaded
  // stay on screen.
  if (!items && error) return <ErrorState compact error={error} retry={reload} />
  return (
    <div className="quiet-scroll -mx-2 max-h-[42dvh] overflow-y-auto px-2">
      <ul className="divide-y divide-line">
        {items?.map(person => (
          <li key={person.personId} className="flex items-center gap-3 py-2.5 text-sm">
            <Avatar id={person.personId} name={person.name} size={28} />
            <span className="min-w-0 grow">
              <span className="block truncate">{person.name}</span>
              {person.team && <span className="block truncate text-compact text-muted">{person.team}</span>}
            </span>
            <span className="shrink-0 text-right text-compact text-muted max-sm:max-w-27">
              <State person={person} />
            </span>
            <button
              type="button"
              title="Open their copy"
              aria-label={`Open ${person.name}'s copy`}
              className={ICON_BUTTON}
              disabled={Boolean(busy)}
              onClick={() =>
                step('open', async () => openFileData(await rpc('docs.open', document, person.personId)))
              }
            >
              <FileSearch />
            </button>
          </li>
        ))}
      </ul>
      <MoreRows next={next} more={more} />
    </div>
  )
}

/**
 * The order runs from the strongest fact to the weakest. Someone who confirmed and later left
 * still shows the day they confirmed; "Has left" appears only for a person who neither confirmed
 * nor opened it. acked and seen hold moments, so they serve both as the test and as the day shown.
 */
function State({ person: { acked, seen, reminded, hasLeft } }: { person: SendRecipient }) {
  if (acked) return <span className="text-good">Confirmed {writtenDay(acked)}</span>
  if (seen) return `Opened ${writtenDay(seen)}`
  if (hasLeft) return 'Has left'
  return reminded ? 'Reminded' : 'Not opened'
}
