/*
 * Shows the button that opens and closes the assistant, with a mark for work under way and a badge
 * for what waits. It holds its place while boot is unknown, then stays or disappears by what boot
 * says. Pressing down or focusing it already asks for the panel's code, ahead of the click that
 * opens it.
 */
import { useEffect, useState } from 'react'
import { useVexo } from '../../core/vexo'
import { CountBadge } from '../../ui/badge'
import { mergeClasses } from '../../ui/merge-classes'
import { Tooltip, TooltipContent, TooltipTrigger } from '../../ui/tooltip'
import { VexoMark } from '../../ui/vexo-mark'
import { loadPanel, preloadVexoPanel } from '../provider/load-panel'

const SIZE = 'h-9 w-[34px] shrink-0 sm:w-[76px]'

/** Opens and closes the assistant from the top bar. */
export function VexoButton() {
  const vexo = useVexo()
  const isComing = useComing(Boolean(vexo?.open))
  if (!vexo) return null
  const { boot, open, running, unseen, toggle } = vexo
  // the bar doesn't move once it's known
  if (!boot) return <span className={SIZE} />
  // Whoever may change the settings keeps the button while the assistant isn't ready; mode 'off'
  // hides it from them too.
  if (boot.mode === 'off' || !(boot.ready || boot.canSettings)) return null
  return (
    <Tooltip>
      <TooltipTrigger asChild>
        <button
          type="button"
          aria-label={unseen ? `Vexo, ${unseen} waiting for you` : 'Vexo'}
          aria-keyshortcuts="Meta+J Control+J"
          aria-pressed={open}
          onClick={toggle}
          onPointerDown={preloadVexoPanel}
          onFocus={preloadVexoPanel}
          className={mergeClasses(
            SIZE,
            'hit relative inline-flex items-center justify-center gap-1.5 rounded-md font-medium text-compact transition-colors hover:bg-hover',
            open && 'bg-violet-soft text-violet-ink hover:bg-violet-soft',
          )}
        >
          <VexoMark size={18} state={running || isComing ? 'think' : 'idle'} />
          <span className="max-sm:hidden">Vexo</span>
          <CountBadge n={unseen} corner className="vkx-fade-in top-0.5" />
        </button>
      </TooltipTrigger>
      <TooltipContent side="bottom">Vexo (⌘J)</TooltipContent>
    </Tooltip>
  )
}

/** On a slow line the panel takes seconds the first time: whoever sees nothing would press again, and close it. */
function useComing(isOpen: boolean) {
  const [isHere, setHere] = useState(false)
  // PanelHost loads the panel for itself; this call only learns when it has arrived. A failure is
  // swallowed because PanelHost reports it and closes the assistant, which ends the waiting as
  // well. `isHere` never turns back, so later openings don't show it.
  useEffect(() => {
    if (isOpen)
      loadPanel().then(
        () => setHere(true),
        () => {},
      )
  }, [isOpen])
  return isOpen && !isHere
}
