/*
 * Puts a link under a person's sealed details that opens a list of who looked at them. The outer
 * component keeps the dialog's open state; the inner one fetches the entries page by page and
 * shows what was opened, the reason given, the viewer and the time.
 */
import { useState } from 'react'
import { ownDateTime } from '../../core/device-dates'
import { rpc } from '../../core/rpc'
import { usePages } from '../../core/use-pages'
import { FormModal } from '../../ui/form/form-modal'
import { LinkButton } from '../../ui/form/link-button'
import { MoreRows } from '../../ui/more-rows'
import { NotLoaded } from '../../ui/not-loaded'

/**
 * The id selects the entries, while the name only appears in the dialog's description.
 */
interface Whose {
  id: string
  name: string
}

/** Who opened somebody's sealed details, behind a link. */
export function DisclosuresDialog({ person }: { person: Whose }) {
  const [open, setOpen] = useState(false)
  return (
    <div className="py-2 text-sm">
      <LinkButton quiet onClick={() => setOpen(true)}>
        Who opened these
      </LinkButton>
      <FormModal
        open={open}
        onClose={() => setOpen(false)}
        guard={false}
        title="Who opened their details"
        desc={`Identity numbers, their photos and payout accounts of ${person.name}, with the reason given.`}
      >
        <Disclosures person={person.id} />
      </FormModal>
    </div>
  )
}

function Disclosures({ person }: { person: string }) {
  const { items, next, more, error, reload } = usePages(
    asked => rpc('people.disclosures', person, asked),
    person,
  )
  // No list yet covers both waiting and failing; the error and a retry are passed along for the
  // second case.
  if (!items) return <NotLoaded compact error={error} retry={reload} />
  // An empty list is a real answer, so it gets a sentence of its own instead of the retry above.
  if (!items.length) return <p className="text-muted text-sm">Nobody has opened any yet.</p>
  // An entry without a viewer shows just its time, with no stray dot in front.
  return (
    <>
      <ul className="divide-y divide-line text-sm">
        {items.map(({ id, viewer, what, reason, at }) => (
          <li key={id} className="py-2.5">
            <span className="font-medium">{what}</span>
            <span className="block break-words">{reason}</span>
            <span className="block text-compact text-muted">
              {[viewer, ownDateTime(at)].filter(Boolean).join(' · ')}
            </span>
          </li>
        ))}
      </ul>
      <MoreRows next={next} more={more} />
    </>
  )
}
