/*
 * Shows a fresh secret with a box to copy it from and a warning that it won't be shown again. The
 * card keeps and hides nothing itself: the value stays readable for as long as the caller renders
 * it.
 */
import { KeyRound } from 'lucide-react'
import type { ReactNode } from 'react'
import { CopyBox } from './copy-box'

interface SecretOnceCardProps {
  title: string
  value: string
  /**
   * Drawn below the copy box.
   */
  children?: ReactNode
}

/** A key that was just made: nobody sees it again. */
export const SecretOnceCard = ({ title, value, children }: SecretOnceCardProps) => (
  <div role="status" className="grid grid-cols-1 gap-3 rounded-lg border border-violet/40 bg-violet-soft p-4">
    <div className="flex gap-3">
      <KeyRound aria-hidden="true" className="mt-0.5 size-4 shrink-0 text-violet-ink" />
      <div>
        <p className="font-medium text-sm">{title}</p>
        <p className="mt-0.5 text-compact text-muted">
          Copy it now. For your safety VexoKX keeps it locked away and won't show it again.
        </p>
      </div>
    </div>
    <CopyBox value={value} />
    {children}
  </div>
)
