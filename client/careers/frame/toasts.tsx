/*
 * Mounts the toaster and raises the messages due on arrival: an error handed in, and a question to
 * whoever was signed in by a link.
 */
import { useEffect } from 'react'
import { toast } from 'sonner'
import { Toaster } from '../../ui/toaster'
import { candApi } from '../cand-api'
import { candToken } from '../cand-token'
import { isSignedInByLink } from '../sign-in/google-return'

/** Comes after the page; `first` is what is to be said at once. */
export function Toasts({ first }: { first: string }) {
  useEffect(() => {
    // shown once, also where effects run twice
    if (first) toast.error(first, { id: 'first' })
    if (isSignedInByLink())
      candApi.me().then(
        ({ candidate }) => askWhetherItsThem(candidate.email),
        () => {},
      )
  }, [first])
  return <Toaster />
}

/**
 * It stays until it is answered or closed, and the fixed id keeps a repeated call from stacking a
 * second one.
 */
const askWhetherItsThem = (email: string) =>
  toast.warning(`This link signed you in as ${email}.`, {
    id: 'by link',
    description: 'If that isn’t your address, sign out: its owner would get what you send.',
    duration: Number.POSITIVE_INFINITY,
    closeButton: true,
    classNames: { closeButton: 'hit order-last shrink-0 p-1 text-muted hover:text-foreground' },
    action: { label: 'Sign out', onClick: signOut },
  })

/**
 * The token goes first, so the reloaded page starts signed out.
 */
function signOut() {
  candToken.set('')
  location.reload()
}
