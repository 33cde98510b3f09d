/*
 * Invites people to connect accounts as long as none is usable, and renders nothing after that.
 * Those who may connect get a button to the accounts page, the others a hint whom to ask.
 */
import type { SocialBoot } from '../../../model/social/methods'
import { NETWORK_ORDER } from '../../../model/social/networks'
import { useApp } from '../../core/app-context'
import { Button } from '../../ui/button'
import { NetworkMarks } from './network-mark'

/**
 * Reddit isn't among the marks shown, in keeping with the order of the rest.
 */
const POSTED = NETWORK_ORDER.filter(network => network !== 'reddit')

/** Stands there until a company can post anywhere. */
export function ConnectBanner({ boot: { accounts, can } }: { boot: SocialBoot }) {
  const { go } = useApp()
  // One usable account is enough; accounts that exist but can't be used don't count.
  if (accounts.some(({ usable }) => usable)) return null
  return (
    <div className="mb-6 flex flex-wrap items-center gap-x-4 gap-y-3 rounded-lg border border-line bg-card p-4">
      <NetworkMarks networks={POSTED} size={26} />
      <p className="min-w-0 flex-1 basis-60 text-sm">
        <b className="font-semibold">Connect your accounts</b> to post from here.{' '}
        <span className="text-muted">
          {can.connect ? 'It takes a minute per network.' : 'Ask an owner or People admin to connect them.'}
        </span>
      </p>
      {can.connect && <Button onClick={() => go('social.accounts')}>Connect accounts</Button>}
    </div>
  )
}
