/*
 * Shows on a profile the documents sent to that person, a few at a time, with the state of each.
 * The same card serves two readers: on someone else's profile it adds a button to write a letter
 * and a way to the register, and on one's own it leaves both out. Clicking a row fetches the file
 * and opens it, one at a time. Issuing a letter from here reloads the list.
 */
import type { PersonDocument } from '../../../model/letters/sending'
import { firstName } from '../../../model/names'
import { useApp } from '../../core/app-context'
import type { ProfilePartProps } from '../../core/client-module'
import { openFileData } from '../../core/open-file'
import { rpc } from '../../core/rpc'
import { usePages } from '../../core/use-pages'
import { useStep } from '../../ui/form/use-saving'
import { MetaLine } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { MoreRows } from '../../ui/more-rows'
import { OutsideText } from '../../ui/outside-text'
import { ErrorState } from '../../ui/states'
import { TitledCard } from '../../ui/titled-card'
import { writtenDay } from '../day-of'
import { LetterButtons } from '../letter-buttons'
import { SIGNATURE_STATES } from '../signature-state'

/**
 * Size asked for per page, small because the card shares a profile with other parts; MoreRows
 * fetches the rest.
 */
const SHOWN = 5

/** On a profile: what the company sent to this person, and a way to write them a letter. */
export function SentDocumentsCard({ personId, name, isOwn }: ProfilePartProps) {
  const { go } = useApp()
  // The paging values are spread after the limit, so a limit among them would win over SHOWN. The
  // personId is also passed as the second argument, tying the list to the person shown.
  const { items, next, more, error, reload } = usePages(
    asked => rpc('docs.person', personId, { limit: SHOWN, ...asked }),
    personId,
  )
  const { busy, step } = useStep()
  // The document's id names the step, and while any step runs all the rows are disabled.
  const open = (id: string, ref: string) =>
    step(id, async () => {
      const file = await rpc('docs.open', id, isOwn ? '' : personId)
      // The register link is offered only for a document with a reference on another person's
      // profile. Without a ref, or on one's own profile, undefined is passed and the file opens
      // with no extra action.
      openFileData(
        file,
        ref && !isOwn
          ? { label: 'Open the register', onClick: () => go('docs.sent', { tab: 'issued' }) }
          : undefined,
      )
    })
  return (
    <TitledCard
      title="Documents"
      action={
        !isOwn && (
          <LetterButtons
            personId={personId}
            letters={[{ label: 'New letter' }]}
            onDone={() => void reload()}
          />
        )
      }
    >
      {error && <ErrorState compact error={error} retry={reload} />}
      {!items && !error && <div className="h-12" />}
      <ul className="-mx-2">
        {items?.map(({ id, ref, title, from, at, revoked, ...how }) => (
          <li key={id}>
            <button
              type="button"
              disabled={Boolean(busy)}
              onClick={() => open(id, ref)}
              className="no-hit flex w-full items-center gap-3 rounded-md px-2 py-2 text-left transition-colors hover:bg-hover"
            >
              <span className="min-w-0 grow">
                <OutsideText
                  className={mergeClasses('block truncate text-sm', revoked && 'text-muted line-through')}
                >
                  {title}
                </OutsideText>
                <MetaLine items={[ref, `From ${from}`, writtenDay(at)]} />
              </span>
              <span
                className={mergeClasses(
                  'shrink-0 text-compact text-muted',
                  revoked ? 'text-bad' : how.acked && 'text-good',
                )}
              >
                {stateOf({ revoked, ...how })}
              </span>
            </button>
          </li>
        ))}
      </ul>
      {items?.length === 0 && (
        <p className="text-compact text-muted">Nothing sent to {isOwn ? 'you' : firstName(name)} yet.</p>
      )}
      <MoreRows next={next} more={more} ask="Show more" />
    </TitledCard>
  )
}

/**
 * Picks one word for the row, the most decisive fact first. A document that was opened, confirmed
 * and later withdrawn reads "Withdrawn"; opened and confirmed without a signature, it reads
 * "Confirmed".
 */
function stateOf({
  revoked,
  signature,
  acked,
  seen,
}: Pick<PersonDocument, 'revoked' | 'signature' | 'acked' | 'seen'>) {
  if (revoked) return 'Withdrawn'
  // A signature hides the confirmation and the opening, so a document to be signed shows its
  // signing state even if acked is set.
  if (signature) return SIGNATURE_STATES[signature.status]
  if (acked) return 'Confirmed'
  return seen ? 'Opened' : 'Not opened'
}
