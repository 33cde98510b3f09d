/*
 * Draws refresh arrows for a web update, spinning while busy, and a still download arrow for the
 * other kind.
 */
import { Download, RefreshCw } from 'lucide-react'
import { mergeClasses } from '../../ui/merge-classes'
import type { UpdateOffer } from './update-offer'

export function UpdateIcon({ kind, busy }: { kind: UpdateOffer['kind']; busy: boolean }) {
  return kind === 'web' ? (
    <RefreshCw className={mergeClasses('size-4', busy && 'animate-spin')} aria-hidden="true" />
  ) : (
    <Download className="size-4" aria-hidden="true" />
  )
}
