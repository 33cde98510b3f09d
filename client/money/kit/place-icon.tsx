/*
 * Shows the icon for a kind of place, with personal ones in the warning colours to set them apart.
 */
import { Banknote, CreditCard, Landmark, type LucideIcon, Smartphone, UserRound } from 'lucide-react'
import type { PlaceKind } from '../../../model/money/place'
import { mergeClasses } from '../../ui/merge-classes'

/**
 * Typed over the whole of PlaceKind: a kind added there doesn't compile until it has an icon here.
 */
const ICONS: Record<PlaceKind, LucideIcon> = {
  ...{ cash: Banknote, petty: Banknote, bank: Landmark, bkash: Smartphone, nagad: Smartphone },
  ...{ rocket: Smartphone, card: CreditCard, gateway: CreditCard, personal: UserRound },
}

export function PlaceIcon({ kind }: { kind: PlaceKind }) {
  const Icon = ICONS[kind]
  return (
    <span
      className={mergeClasses(
        'grid size-9 shrink-0 place-items-center rounded-md',
        kind === 'personal' ? 'bg-warn-soft text-warn' : 'bg-surface text-muted',
      )}
    >
      <Icon className="size-4" aria-hidden="true" />
    </span>
  )
}
