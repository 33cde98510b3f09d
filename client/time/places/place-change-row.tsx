import { useState } from 'react'
import { toast } from 'sonner'
import type { PlaceChange } from '../../../model/time/places'
import { firstWord } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { Avatar } from '../../ui/avatar'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { DeclineWithReasonDialog } from '../leave/decline-dialog'
import { exactDistance, placeLabel } from './place-words'

/** Somebody's new home or office, to be approved or declined. */
export function PlaceChangeRow({ change, onDone }: { change: PlaceChange; onDone(): void }) {
  const { id, name, movedM, src, acc, from, lat, lng, reason } = change
  const kind = change.kind === 'office' ? 'office' : 'home'
  const [declining, setDeclining] = useState(false)
  const { busy, step } = useStep()
  const decide = (decision: 'approve' | 'decline', why: string) =>
    step(decision, async () => {
      await rpc('time.home.decide', id, decision, why)
      toast.success(
        decision === 'approve' ? `New ${kind} saved. They're told.` : "Declined. They're told why.",
      )
      setDeclining(false)
      onDone()
    })
  return (
    <li className="flex flex-wrap items-center gap-x-3 gap-y-2 border-line border-t px-4 py-3 first:border-t-0">
      <Avatar name={name} size={32} className="self-start" />
      <div className="num min-w-0 grow basis-56 text-sm">
        <p>
          <span className="font-medium">{name}</span> · new {kind}
          {movedM !== null && `, ${exactDistance(movedM)} from the old one`}
          {src === 'map' && ' · placed on the map'}
        </p>
        <p className="mt-0.5 text-compact text-muted">
          {from && `${placeLabel(from)} → `}
          <a
            href={`https://www.google.com/maps/search/?api=1&query=${lat},${lng}`}
            target="_blank"
            rel="noreferrer"
            className="font-medium text-violet-ink hover:underline"
          >
            {placeLabel(change)}
          </a>
          {src !== 'map' && ` · ±${acc} m`}
          {` · “${reason}”`}
        </p>
      </div>
      <div className="ml-auto flex gap-1.5">
        <Button variant="outline" size="sm" disabled={Boolean(busy)} onClick={() => setDeclining(true)}>
          Decline
        </Button>
        <Button size="sm" disabled={Boolean(busy)} onClick={() => decide('approve', '')}>
          {busy === 'approve' ? 'Approving…' : 'Approve'}
        </Button>
      </div>
      <DeclineWithReasonDialog
        open={declining}
        onClose={() => setDeclining(false)}
        busy={busy === 'decline'}
        title={`Decline ${firstWord(name)}'s new ${kind}?`}
        what={placeLabel(change)}
        hint="They see this with the decline."
        placeholder="Please set it from home, not the office."
        onDecline={why => void decide('decline', why)}
      />
    </li>
  )
}
