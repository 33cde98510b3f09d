import { useEffect } from 'react'
import { useLayerHandle } from '../../ui/back-layer'

/** Whether the dialog around it asks before it closes, also where nothing was typed. */
export function useWorkToKeep(isThere: boolean) {
  const layer = useLayerHandle()
  useEffect(() => {
    if (layer) layer.dirty.current = isThere
  }, [layer, isThere])
}
