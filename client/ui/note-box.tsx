import { TriangleAlert } from 'lucide-react'
import type { ReactNode } from 'react'
import { mergeClasses } from './merge-classes'
import { TONES } from './tones'

interface NoteBoxProps {
  tone?: 'warn' | 'bad' | 'violet'
  className?: string
  children: ReactNode
}

/** Something to know before going on; `bad` for what went wrong, `violet` for what is simply good to know. */
export const NoteBox = ({ tone = 'warn', className, children }: NoteBoxProps) => (
  <div
    role={tone === 'bad' ? 'alert' : 'note'}
    className={mergeClasses('flex items-start gap-2 rounded-md px-3 py-2.5 text-sm', TONES[tone], className)}
  >
    {tone !== 'violet' && <TriangleAlert aria-hidden="true" className="mt-0.5 size-4 shrink-0" />}
    <div className="min-w-0">{children}</div>
  </div>
)
