/*
 * Fetches the panel the first time the assistant is opened and keeps it rendered from then on,
 * even while closed. It gives the panel two ways out: a target to show is raised as an app event,
 * which VexoLiveBridge answers, and the settings are opened directly.
 */
import { type ComponentType, useEffect, useState } from 'react'
import { toast } from 'sonner'
import { useApp } from '../../core/app-context'
import { raise, type VexoTarget } from '../../core/app-events'
import { useVexo } from '../../core/vexo'
import { loadPanel } from '../provider/load-panel'

export interface VexoPanelProps {
  onShow(target: VexoTarget): void
  onSettings(): void
}

/** The panel stays once it was opened; until then nothing of it is fetched. */
export function PanelHost() {
  const { go } = useApp()
  const Panel = useOpenedPanel()
  return (
    Panel && <Panel onShow={target => raise('vexo:show', target)} onSettings={() => go('settings.vexo')} />
  )
}

function useOpenedPanel() {
  const vexo = useVexo()
  const [Panel, setPanel] = useState<ComponentType<VexoPanelProps>>()
  // False for good once the panel is there, so later openings load nothing.
  const isWanted = vexo?.open && !Panel
  const setOpen = vexo?.setOpen
  useEffect(() => {
    if (!isWanted) return
    // React would call a bare component as an updater, so it is wrapped in a function that returns
    // it.
    loadPanel().then(
      ({ VexoPanel }) => setPanel(() => VexoPanel),
      () => {
        toast.error("Vexo couldn't be opened. Check your connection and try again.")
        // Closing makes `isWanted` false, so that opening again starts another try.
        setOpen?.(false)
      },
    )
  }, [isWanted, setOpen])
  return Panel
}
