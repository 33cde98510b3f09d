/*
 * Draws the card of one network: whether it can be used, a button to sign in, and a block for each
 * sign-in that exists. It picks its share out of the boot data by network, then gives each block
 * the accounts that carry that link's id. Connecting and reconnecting run the same step, so both
 * are locked while either is starting.
 */
import type { SocialBoot } from '../../../model/social/methods'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { Spinner } from '../../ui/spinner'
import { NetworkMarks } from '../kit/network-mark'
import { LinkBlock } from './link-block'
import type { SignIn } from './sign-ins'

const NOT_SET_UP = "Not set up on this VexoKX server yet: VexoKX's app keys for it are missing."

/** A network to sign in to, with every sign-in and the accounts it opened. */
export function NetworkCard({ signIn, boot }: { signIn: SignIn; boot: SocialBoot }) {
  const { network, title, marks } = signIn
  const { busy, step } = useStep()
  // A network that the boot data doesn't list counts as not ready.
  const { ready = false, needs = '' } = boot.networks.find(({ id }) => id === network) ?? {}
  const links = boot.links.filter(link => link.network === network)
  // Disconnected sign-ins don't count: with nothing but those, the button says "Connect" again.
  const hasOne = links.some(({ connected }) => connected)
  const connect = () =>
    step('connect', async () => {
      // The server supplies the address to sign in at, and the browser then leaves this page for
      // it.
      const { url } = await rpc('social.connect.start', network)
      location.assign(url)
    })
  return (
    <section className="rounded-lg border border-line bg-card p-4 md:p-5">
      <div className="flex flex-wrap items-start gap-3">
        <NetworkMarks networks={marks} size={30} />
        <div className="min-w-0 flex-1 basis-48">
          <h2 className="font-semibold text-base">{title}</h2>
          <p className="mt-0.5 text-compact text-muted">{ready ? needs : NOT_SET_UP}</p>
        </div>
        {boot.can.connect && ready && (
          <Button variant={hasOne ? 'outline' : 'default'} disabled={Boolean(busy)} onClick={connect}>
            {busy && <Spinner />}
            {hasOne ? 'Connect another' : 'Connect'}
          </Button>
        )}
      </div>
      {links.map(link => (
        <LinkBlock
          key={link.id}
          link={link}
          title={title}
          accounts={boot.accounts.filter(({ linkId }) => linkId === link.id)}
          canConnect={boot.can.connect}
          {...(ready && { onReconnect: connect })}
          isBusy={Boolean(busy)}
        />
      ))}
    </section>
  )
}
