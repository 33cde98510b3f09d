import { useEffect, useEffectEvent, useRef } from 'react'
import { toast } from 'sonner'
import type { SignRequest, SignStatus } from '../../model/signing/signing'
import { rpc } from '../core/rpc'

/** ms that the signed copy may take before it is asked for again */
const PATIENCE = 15_000

/** While a paper that everybody signed is open, sees to it that its signed copy gets filed, and says so. */
export function useFiling(request: SignRequest | undefined, reload: () => Promise<void>) {
  const { id, status, inInk = [] } = request ?? {}
  const before = useRef<SignStatus>(undefined)
  const told = useEffectEvent(() =>
    toast.success(inInk.length ? 'Signed here and filed.' : 'Signed by everyone and filed.'),
  )
  useEffect(() => {
    if (before.current && before.current !== 'done' && status === 'done') told()
    before.current = status
  }, [status])

  const ask = useEffectEvent(() => {
    // it may have been filed just now: the new read tells
    if (id)
      rpc('sign.finish', id)
        .catch(() => {})
        .then(reload)
  })
  useEffect(() => {
    if (status !== 'signed') return
    const timer = setTimeout(ask, PATIENCE)
    return () => clearTimeout(timer)
  }, [status])
}
