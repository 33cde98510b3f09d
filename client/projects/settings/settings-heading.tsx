/*
 * Draws the head of a settings section: title, add button and a line of explanation from the
 * children. Passing undefined as onAdd leaves the button out, so callers put the rights check
 * there, as the labels section does.
 */
import { Plus } from 'lucide-react'
import type { ReactNode } from 'react'
import { Button } from '../../ui/button'

interface SettingsHeadingProps {
  title: string
  /** the name a guided tour points at */
  tour: string
  add: string
  /** only for whoever may */
  onAdd: (() => void) | undefined
  children: ReactNode
}

export const SettingsHeading = ({ title, tour, add, onAdd, children }: SettingsHeadingProps) => (
  <header data-tour={tour} className="mb-4">
    <div className="flex min-h-9 items-center justify-between gap-3">
      <h2 className="font-semibold text-base">{title}</h2>
      {onAdd && (
        <Button variant="outline" size="sm" onClick={onAdd}>
          <Plus />
          {add}
        </Button>
      )}
    </div>
    <p className="max-w-[70ch] text-muted text-sm">{children}</p>
  </header>
)
