/*
 * Picks a decorative icon for a document by its kind and tints it when the document is new or
 * withdrawn; screen readers skip it.
 */
import { FileText, Mail, Megaphone, ScrollText, ShieldX } from 'lucide-react'
import type { DocKind } from '../../model/letters/sending'
import { mergeClasses } from '../ui/merge-classes'

const ICONS = { file: FileText, letter: Mail, policy: ScrollText, notice: Megaphone }

interface DocIconProps {
  kind: DocKind
  isNew?: boolean
  isWithdrawn?: boolean
}

export function DocIcon({ kind, isNew, isWithdrawn }: DocIconProps) {
  // Withdrawal wins over the kind: a withdrawn policy shows the shield, not the scroll.
  const Icon = isWithdrawn ? ShieldX : ICONS[kind]
  return (
    <Icon
      aria-hidden="true"
      className={mergeClasses(
        'size-[18px] shrink-0 text-muted',
        isNew && 'text-violet-ink',
        isWithdrawn && 'text-bad',
      )}
    />
  )
}
