import type { ReactNode } from 'react'
import { Button } from './button'

interface PicksBarProps {
  /** how many are picked, such as "3 picked" */
  text: string
  onClear(): void
  /** the words of that way out */
  clear?: string
  tour?: string
  /** what can be done with them */
  children: ReactNode
}

/** Floats at the foot of a list while some of it is picked, above the tabs of a phone. */
export const PicksBar = ({ text, onClear, clear = 'Clear', tour, children }: PicksBarProps) => (
  <div
    data-picks=""
    data-tour={tour}
    className="vkx-foot-bar sticky bottom-[calc(16px+var(--above-tabs,0px)+var(--below-tabs,0px))] z-10 mt-4 flex flex-wrap items-center gap-2 rounded-lg border border-line bg-card py-2.5 pr-2.5 pl-4 shadow-float"
  >
    <span role="status" className="num mr-auto whitespace-nowrap text-sm">
      {text}
    </span>
    <Button variant="ghost" onClick={onClear}>
      {clear}
    </Button>
    <div className="flex flex-wrap gap-2">{children}</div>
  </div>
)
