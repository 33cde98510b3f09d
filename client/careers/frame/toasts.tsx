import { useEffect } from 'react'
import { toast } from 'sonner'
import { Toaster } from '../../ui/toaster'

/** Comes after the page; `first` is what is to be said at once. */
export function Toasts({ first }: { first: string }) {
  useEffect(() => {
    // shown once, also where effects run twice
    if (first) toast.error(first, { id: 'first' })
  }, [first])
  return <Toaster />
}
