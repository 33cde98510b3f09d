import { useEffect, useRef } from 'react'
import { rpc } from '../../../core/rpc'

const never = () => {}
/** A hold ends by itself when it isn't renewed. */
export const RENEWAL = 240_000

/** Keeps automatic filing away from a document while somebody works on it here. */
export function useHold(id: string) {
  const isHeld = useRef(false)
  useEffect(() => {
    const renewal = setInterval(() => isHeld.current && hold(id), RENEWAL)
    return () => {
      clearInterval(renewal)
      if (isHeld.current) rpc('documents.sort.release', { ids: [id] }).catch(never)
    }
  }, [id])
  return {
    take() {
      isHeld.current = true
      hold(id)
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

function hold(id: string) {
  rpc('documents.sort.hold', { ids: [id] }).catch(never)
}
