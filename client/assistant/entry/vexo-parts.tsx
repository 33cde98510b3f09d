/*
 * Mounts the panel host, the selection prompt and the live bridge together, or nothing where
 * useVexo gives nothing; the props go to the bridge alone.
 */
import { useVexo } from '../../core/vexo'
import { PanelHost } from './panel-host'
import { SelectionAsk } from './selection-ask'
import { VexoLiveBridge, type VexoLiveBridgeProps } from './vexo-live-bridge'

/** What the assistant brings beside the open page. */
export function VexoParts(props: VexoLiveBridgeProps) {
  if (!useVexo()) return null
  return (
    <>
      <PanelHost />
      <SelectionAsk />
      <VexoLiveBridge {...props} />
    </>
  )
}
