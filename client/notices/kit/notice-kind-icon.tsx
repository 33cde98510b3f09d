/*
 * Draws a kind of notice as a tinted icon or as a labelled tag, both from the looks in KIND_LOOKS.
 */
import { TriangleAlert } from 'lucide-react'
import type { NoticeKind } from '../../../model/notices/notice'
import { Badge } from '../../ui/badge'
import { KIND_LOOKS } from './notice-kinds'

interface NoticeKindIconProps {
  kind: NoticeKind
  /**
   * The square's side in pixels; the symbol inside takes 45% of it, so the default 40 gives 18.
   */
  size?: number
  urgent?: boolean
}

/**
 * The whole icon, with its urgent mark, is hidden from screen readers, so whoever uses it has to
 * give kind and urgency in words as well.
 */
export function NoticeKindIcon({ kind, size = 40, urgent = false }: NoticeKindIconProps) {
  const { icon: Icon, color } = KIND_LOOKS[kind]
  return (
    <span
      aria-hidden="true"
      className="relative grid shrink-0 place-items-center rounded-lg"
      style={{
        width: size,
        height: size,
        color,
        background: `color-mix(in srgb, ${color} 13%, var(--card))`,
      }}
    >
      <Icon size={size * 0.45} />
      {urgent && (
        <span className="absolute -top-1.5 -right-1.5 grid size-5 place-items-center rounded-full bg-foreground text-background ring-2 ring-card">
          <TriangleAlert className="size-3" />
        </span>
      )}
    </span>
  )
}

/**
 * Unlike the icon, this one carries the kind's name as text, so it can stand alone.
 */
export function NoticeKindTag({ kind }: { kind: NoticeKind }) {
  const { icon: Icon, label } = KIND_LOOKS[kind]
  return (
    <Badge>
      <Icon aria-hidden="true" />
      {label}
    </Badge>
  )
}
