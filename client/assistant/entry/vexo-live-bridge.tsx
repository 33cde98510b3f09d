import { toast } from 'sonner'
import { pageKeyFromAddress } from '../../core/address'
import { useApp } from '../../core/app-context'
import { raise, useAppEvent } from '../../core/app-events'
import { announceChange } from '../../core/changed-areas'
import { useVexo } from '../../core/vexo'
import { anyLayerDirty } from '../../ui/history-layers'
import { hasUnsavedChanges } from '../../ui/leave-guard'
import { useChangedAreas } from './use-changed-areas'

export interface VexoLiveBridgeProps {
  /** the live areas that a page shows */
  areasOf(page: string): string[] | undefined
}

/** Lets the pages show what the assistant changed, and opens the one where it can be seen. */
export function VexoLiveBridge({ areasOf }: VexoLiveBridgeProps) {
  const { go, allows } = useApp()
  const vexo = useVexo()
  useChangedAreas(vexo?.onLive, areas => {
    if (announceChange(areas)) return
    const isShown = areasOf(pageKeyFromAddress())?.some(area => areas.includes(area))
    // drawing the page anew would take what is typed there with it
    if (isShown && !hasUnsavedChanges() && !anyLayerDirty()) raise('vkx:refresh')
  })

  useAppEvent('vexo:show', target => {
    const { page, params } = target.show?.page ? target.show : target
    if (!page || !allows(page)) return void toast.error("You can't open that page.")
    go(page, params)
    if (innerWidth < 1024) vexo?.setOpen(false)
  })
  return null
}
