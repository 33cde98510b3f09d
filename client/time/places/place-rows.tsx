/*
 * Lists a person's home and office, each with its place, a prompt to set it, or a request that
 * waits for approval. Both rows come from one component that picks its data by `kind`. Setting a
 * place is left to the caller through `onSet`; withdrawing a request happens here, and `onChange`
 * then tells the caller that `places` is out of date.
 */
import { Building2, House } from 'lucide-react'
import { toast } from 'sonner'
import type { HomePlaces, PlaceKind } from '../../../model/time/places'
import { rpc } from '../../core/rpc'
import { LinkButton } from '../../ui/form/link-button'
import { useStep } from '../../ui/form/use-saving'
import { KIND_TITLES, placeLabel } from './place-words'

interface PlaceRowsProps {
  places: HomePlaces
  /** the person wants to set or change one */
  onSet(kind: PlaceKind): void
  onChange(): void
}

/** Somebody's own home and office, with what waits for an answer. */
export function PlaceRows(props: PlaceRowsProps) {
  return (
    <ul data-tour="time-home" className="divide-y divide-line text-compact">
      <PlaceRow kind="home" {...props} />
      <PlaceRow kind="office" {...props} />
    </ul>
  )
}

const ICONS = { home: House, office: Building2 }

function PlaceRow({ kind, places, onSet, onChange }: PlaceRowsProps & { kind: PlaceKind }) {
  // Each row has its own `step`, so withdrawing one request doesn't disable the link in the other
  // row.
  const { busy, step } = useStep()
  const place = places[kind]
  // The home request sits under the plain name `request`, the office one under its own. While
  // either waits, "Withdraw" takes the place of "Set" or "Change", so no second request can be
  // started from that row.
  const request = kind === 'home' ? places.request : places.officeRequest
  const Icon = ICONS[kind]
  const withdraw = (id: string) =>
    step('withdraw', async () => {
      // The toast and `onChange` come after the awaited call, so a failed withdrawal triggers
      // neither.
      await rpc('time.home.withdraw', id)
      toast.success('Withdrawn.')
      onChange()
    })
  return (
    <li className="flex min-h-10 flex-wrap items-center gap-x-3 py-2">
      <Icon className="size-4 shrink-0 text-muted" aria-hidden="true" />
      <span className="min-w-0 grow text-muted">
        {place ? (
          `${KIND_TITLES[kind]} · ${placeLabel(place)}`
        ) : places.required.includes(kind) ? (
          <strong className="font-medium text-foreground">Set your {kind} location</strong>
        ) : (
          `${KIND_TITLES[kind]} location${request?.status === 'waiting' ? '' : ' (optional)'}`
        )}
      </span>
      {request?.status === 'waiting' ? (
        <span className="text-muted">
          Waiting for approval ·{' '}
          <LinkButton disabled={Boolean(busy)} onClick={() => withdraw(request.id)}>
            Withdraw
          </LinkButton>
        </span>
      ) : (
        <LinkButton quiet onClick={() => onSet(kind)}>
          {place ? 'Change' : 'Set'}
          <span className="sr-only"> your {kind} location</span>
        </LinkButton>
      )}
    </li>
  )
}
