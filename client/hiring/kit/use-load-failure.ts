import { useEffect, useEffectEvent } from 'react'
import { toast } from 'sonner'

/** One toast, however often something doesn't load, that stays until it's tried again or put away. */
export function useLoadFailure(id: string, text: string | undefined, retry: () => unknown) {
  const again = useEffectEvent(() => retry())
  useEffect(() => {
    if (text)
      toast.error(text, {
        id,
        duration: Number.POSITIVE_INFINITY,
        action: { label: 'Retry', onClick: () => again() },
      })
    else toast.dismiss(id)
  }, [id, text])
}
