import { Trash2, X } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { Button } from '../button'
import { ICON_BUTTON } from '../toolbar'
import { useTourPlayer } from '../tour/use-tour-player'

interface PanelFrameProps {
  icon: ReactNode
  title: string
  /** the key of its own tour */
  tour?: string
  hint: string
  closeLabel: string
  /** nothing for those who only read */
  remove?: { label: string; run(): void } | undefined
  onClose(): void
  /** beside Delete and Done */
  more?: ReactNode
  children: ReactNode
}

/** What every part of what is built is edited in: its name above, Delete and Done below. */
export function PanelFrame({
  icon,
  title,
  tour = '',
  hint,
  closeLabel,
  remove,
  onClose,
  more,
  children,
}: PanelFrameProps) {
  const [panel, setPanel] = useState<HTMLElement | null>(null)
  // over the whole page, unless a sheet covers that
  const container = panel?.closest<HTMLElement>('[role=dialog]') ?? null
  const { chip, player } = useTourPlayer(tour, { compact: true, container })
  return (
    <div ref={setPanel} className="grid gap-5">
      <header className="flex items-start gap-3">
        {icon}
        <div className="min-w-0 grow">
          <div className="flex items-center gap-1">
            <h2 className="font-semibold text-base">{title}</h2>
            {chip}
          </div>
          <p className="text-compact text-muted">{hint}</p>
        </div>
        <button type="button" aria-label={closeLabel} className={ICON_BUTTON} onClick={onClose}>
          <X />
        </button>
      </header>
      {children}
      <footer className="flex items-center gap-2">
        {remove && (
          <Button variant="ghost" className="text-bad" onClick={remove.run}>
            <Trash2 />
            {remove.label}
          </Button>
        )}
        {more}
        <Button className="ml-auto" onClick={onClose}>
          Done
        </Button>
      </footer>
      {player}
    </div>
  )
}
