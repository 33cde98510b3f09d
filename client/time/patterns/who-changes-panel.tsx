/*
 * Shows the preview that useWhoChanges holds: a line of counts, the people by outcome, the
 * consents to tick and the warnings. Consent is stored in that hook rather than here, because the
 * hook also derives from it the problem that keeps the move from being saved. Ticking a box
 * therefore goes through setConsent and comes back as a new changes prop.
 */
import { TriangleAlert } from 'lucide-react'
import { type ReactNode, useId } from 'react'
import { pluralWord } from '../../../model/words'
import { toggled } from '../../core/toggled'
import { Avatar } from '../../ui/avatar'
import { Checkbox } from '../../ui/checkbox'
import { FormError } from '../../ui/form/form-error'
import { mergeClasses } from '../../ui/merge-classes'
import { ScrollRegion } from '../../ui/scroll-region'
import { Skeleton } from '../../ui/skeletons'
import type { WhoChanges } from './use-who-changes'

/** Who moves to a pattern and who doesn't, before anything is saved. */
export function WhoChangesPanel({ changes: state }: { changes: WhoChanges }) {
  // The order of the checks matters. An error wins over everything; without a preview there is a
  // skeleton while busy and nothing when no question has been asked. A preview that is still there
  // while a newer one is being worked out stays visible, only dimmed.
  const { preview, error, busy, consent, setConsent } = state
  if (error) return <FormError error={error} />
  if (!preview)
    return busy ? (
      <div role="status" aria-label="Working out who changes">
        <Skeleton className="h-24 w-full" />
      </div>
    ) : null
  const { changes, unchanged, skipped, warnings, consentNeeded } = preview
  // Counts of zero turn into 0 and are filtered out, except the first, which is a text even for
  // nobody. Three moves, none unchanged, one skipped and no consent needed give "3 people move to
  // this pattern · 1 skipped".
  const counts = [
    `${changes.length} ${pluralWord(changes.length, 'person moves', 'people move')} to this pattern`,
    unchanged.length && `${unchanged.length} ${pluralWord(unchanged.length, 'keeps', 'keep')} theirs`,
    skipped.length && `${skipped.length} skipped`,
    consentNeeded.length &&
      `${consentNeeded.length} ${pluralWord(consentNeeded.length, 'needs', 'need')} consent`,
  ].filter(Boolean)
  return (
    <section
      aria-label="Who changes"
      aria-busy={busy}
      className={mergeClasses(
        'grid gap-3 rounded-md bg-surface p-4 text-sm transition-opacity',
        busy && 'opacity-60',
      )}
    >
      <p className="num font-medium">{counts.join(' · ')}</p>
      <ScrollRegion aria-label="People" className="max-h-48">
        <ul className="grid gap-1.5">
          {changes.map(({ personId, name, old }) => (
            <Line key={personId} id={personId} name={name}>
              was {old.name}
              {old.source.label && `, ${old.source.label.toLowerCase()}`}
            </Line>
          ))}
          {unchanged.map(({ personId, name, why }) => (
            <Line key={personId} id={personId} name={name} muted>
              {why}
            </Line>
          ))}
          {skipped.map(({ personId, name, why }) => (
            <Line key={personId} id={personId} name={<s>{name}</s>} muted>
              {why}
            </Line>
          ))}
        </ul>
      </ScrollRegion>
      {consentNeeded.length > 0 && (
        <div>
          <p className="mb-2 font-medium">Night work needs her agreement (Labour Act s.109)</p>
          {consentNeeded.map(({ personId, name }) => (
            <Consent
              key={personId}
              name={name}
              agreed={consent.includes(personId)}
              onToggle={() => setConsent(toggled(consent, personId))}
            />
          ))}
        </div>
      )}
      {warnings.length > 0 && (
        <div className="text-warn">
          <p className="flex items-center gap-1.5 font-medium">
            <TriangleAlert className="size-4" aria-hidden="true" />
            Worth checking
          </p>
          <ul className="mt-1 list-disc pl-6 text-compact">
            {warnings.map(warning => (
              <li key={warning}>{warning}</li>
            ))}
          </ul>
        </div>
      )}
    </section>
  )
}

function Line({
  id,
  name,
  muted = false,
  children,
}: {
  id: string
  /**
   * A node rather than a string, because skipped people have their name struck through. The avatar
   * takes only text, so for them it gets an empty name and still has the id.
   */
  name: ReactNode
  muted?: boolean
  children: ReactNode
}) {
  return (
    <li className={mergeClasses('flex items-center gap-2', muted && 'text-muted')}>
      <Avatar id={id} name={typeof name === 'string' ? name : ''} size={22} />
      <span className="max-w-3/5 shrink-0">{name}</span>
      <span className="ml-auto text-right text-compact text-muted">{children}</span>
    </li>
  )
}

/**
 * Holds no state of its own: the tick follows agreed, and onToggle flips the person's id in the
 * shared list, whatever value the checkbox reports.
 */
function Consent({ name, agreed, onToggle }: { name: string; agreed: boolean; onToggle(): void }) {
  // Ties the label to its own checkbox, so a click on the sentence ticks it too, and stays unique
  // when several people are listed.
  const id = useId()
  return (
    <div className="flex items-center gap-2.5 py-1">
      <Checkbox id={id} checked={agreed} onCheckedChange={onToggle} />
      <label htmlFor={id}>{name} has agreed to night work</label>
    </div>
  )
}
