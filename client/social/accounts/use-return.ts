/*
 * Ends a sign-in from the params the person came back with: it reports a failure, or hands the
 * claim to the server and reports how that went. Either way it then replaces the address with one
 * without params, so a reload doesn't try the claim again.
 */
import { useEffect, useEffectEvent } from 'react'
import { toast } from 'sonner'
import { SOCIAL_NETWORKS } from '../../../model/social/networks'
import { plural } from '../../../model/words'
import { useApp } from '../../core/app-context'
import { rpc } from '../../core/rpc'
import { errorMessage } from '../../ui/form/error-message'

/** Finishes a sign-in once its network has sent the person back here, and leaves a clean address. */
export function useReturn({ connected, claim, failed, why }: Record<string, string>) {
  const { go } = useApp()
  // A failure is looked at first, so no claim is sent along with one. Without a failure or a full
  // result it returns early and leaves the address alone.
  const finish = useEffectEvent(async () => {
    if (failed) toast.error(`${labelOf(failed)} ${CONNECT_FAILURE_TEXTS.get(why ?? '') ?? "didn't connect."}`)
    else if (connected && claim)
      await rpc('social.connect.finish', claim).then(
        ({ places }) => toast.success(`${labelOf(connected)} connected: ${plural(places, 'place')} to post.`),
        error => toast.error(errorMessage(error)),
      )
    else return
    go('social.accounts', {}, { replace: true })
  })
  // a sign-in is good once, and in daily work effects run twice
  useEffect(() => {
    // The cleanup cancels a timer that hasn't fired, so of two quick runs of the effect just the
    // second sends the claim.
    const start = setTimeout(() => void finish())
    return () => clearTimeout(start)
  }, [])
}

/**
 * The own-key check keeps inherited names such as "toString" from being looked up; an unknown name
 * is shown as it came.
 */
const labelOf = (network: string) =>
  Object.hasOwn(SOCIAL_NETWORKS, network)
    ? SOCIAL_NETWORKS[network as keyof typeof SOCIAL_NETWORKS].label
    : network

/**
 * Each text continues a sentence that begins with the network's label. A reason not listed here
 * becomes "didn't connect."
 */
const CONNECT_FAILURE_TEXTS = new Map([
  ['setup', "isn't set up on this VexoKX server yet."],
  ['state', "sign-in didn't match. Try again."],
  ['expired', 'sign-in took too long. Try again.'],
  ['cancelled', 'sign-in was cancelled.'],
  ['network', "didn't finish the sign-in. Try again in a minute."],
  ['denied', 'refused the sign-in.'],
  ['noplaces', "sign-in worked, but there's nothing it can post to (no Pages, boards or business account)."],
  ['rate', 'sign-in was tried too often. Wait a few minutes.'],
])
