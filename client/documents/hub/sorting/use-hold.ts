import { useEffect, useRef } from 'react'
import { rpc } from '../../../core/rpc'

const never = () => {}

/** Keeps automatic filing away from a document while somebody works on it here. */
export function useHold(id: string) {
  const isHeld = useRef(false)
  useEffect(
    () => () => {
      if (isHeld.current) rpc('documents.sort.release', { ids: [id] }).catch(never)
    },
    [id],
  )
  return {
    take() {
      isHeld.current = true
      rpc('documents.sort.hold', { ids: [id] }).catch(never)
    },
    /** the service holds it already */
    keep() {
      isHeld.current = true
    },
    /** it is filed: there is nothing to let go of */
    forget() {
      isHeld.current = false
    },
  }
}
