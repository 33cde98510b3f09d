/*
 * Lists the places where the company keeps its money and lets the user add more in a sheet before
 * confirming. The places live on the server, not in the answer: adding one changes the list there,
 * and "done" is saved without values. The list is therefore read again after the sheet closes.
 */
import { Landmark, Plus } from 'lucide-react'
import { useState } from 'react'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { AddPlaceSheet } from '../../money'
import { Skeleton } from '../../ui/skeletons'
import { AnswerButtons } from '../flow/answer-buttons'
import type { StepProps } from '../flow/step-props'

export function Places({ busy, answer }: StepProps) {
  // Not a live read, so a new place shows up through the `reload` below.
  const { data, error, reload } = useLoaded(() => rpc('acc.entry.options'), [], { live: false })
  const [isAdding, setAdding] = useState(false)
  // Empty while loading and after a failed read. The button then has the same label as with a
  // single place, "Just the cash box for now"; from two places on it says "That's all of them".
  const places = data?.places ?? []
  return (
    <>
      <ul className="divide-y divide-line rounded-lg border border-line">
        {!data && !error && (
          <li className="px-4 py-3">
            <Skeleton className="h-5 w-40" />
          </li>
        )}
        {places.map(({ id, name, currency }) => (
          <li key={id} className="flex items-center gap-3 px-4 py-3 text-sm">
            <Landmark className="size-4 shrink-0 text-muted" aria-hidden="true" />
            <span className="min-w-0 grow truncate">{name}</span>
            <span className="text-compact text-muted">{currency}</span>
          </li>
        ))}
        <li>
          <button
            type="button"
            onClick={() => setAdding(true)}
            className="flex w-full items-center gap-3 px-4 py-3 text-left font-medium text-sm text-violet-ink hover:bg-hover"
          >
            <Plus className="size-4 shrink-0" aria-hidden="true" />
            Add a bank account, wallet or card
          </button>
        </li>
      </ul>
      <p className="text-compact text-muted">
        Include a personal account if company money ever goes through it: it stays private to its holder.
      </p>
      <AnswerButtons
        label={places.length > 1 ? "That's all of them" : 'Just the cash box for now'}
        busy={busy}
        answer={answer}
        onAnswer={() => answer('done')}
      />
      <AddPlaceSheet
        open={isAdding}
        onClose={() => {
          setAdding(false)
          // Runs on each close, since onClose doesn't say whether anything was added. Nothing
          // waits for the result, so the sheet closes at once.
          void reload()
        }}
      />
    </>
  )
}
