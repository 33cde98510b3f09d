import { TriangleAlert } from 'lucide-react'
import type { ReactNode } from 'react'
import { mergeClasses } from '../../ui/merge-classes'

/** Something to know before going on; `bad` for what went wrong. */
export const NoteBox = ({ tone = 'warn', children }: { tone?: 'warn' | 'bad'; children: ReactNode }) => (
  <div
    role={tone === 'bad' ? 'alert' : 'note'}
    className={mergeClasses(
      'flex items-start gap-2 rounded-md px-3 py-2.5 text-sm',
      tone === 'bad' ? 'bg-bad-soft text-bad' : 'bg-warn-soft text-warn',
    )}
  >
    <TriangleAlert aria-hidden="true" className="mt-0.5 size-4 shrink-0" />
    <div className="min-w-0">{children}</div>
  </div>
)
