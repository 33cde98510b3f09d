/*
 * Renders the line that says who sent a notice and of what kind it is.
 */
import { Pin } from 'lucide-react'
import type { Notice } from '../../../model/notices/notice'
import { KIND_LOOKS } from './notice-kinds'

/**
 * Sender, kind and extra text are cut off together when space is short; the pin stands outside
 * that span, so it stays visible.
 */
interface NoticeBylineProps {
  notice: Pick<Notice, 'by' | 'kind' | 'pinned'>
  id?: string
  /** such as when it came */
  more?: string
}

/** "Ayesha Rahman · Policy notice · Today" */
export const NoticeByline = ({ notice: { by, kind, pinned }, id, more }: NoticeBylineProps) => (
  <p id={id} className="flex min-w-0 items-center gap-1.5 text-compact text-muted">
    <span className="truncate">
      {by} · {KIND_LOOKS[kind].label}
      <span className="max-sm:hidden"> notice</span>
      {more && ` · ${more}`}
    </span>
    {pinned && <Pin role="img" aria-label="Pinned" className="size-3.5 shrink-0" />}
  </p>
)
