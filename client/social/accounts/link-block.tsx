/*
 * Shows one sign-in with its state, the buttons to renew or end it, and its accounts with a switch
 * each. The state is worked out afresh on each render from the link passed in, and it decides both
 * the badge and whether a reconnect is offered. Disconnecting and switching call the server and
 * leave the link and accounts as they are here, so what is shown changes once the parent passes
 * new ones.
 */
import { toast } from 'sonner'
import { dayMonthShort } from '../../../model/dates'
import type { SocialAccount, SocialLink } from '../../../model/social/methods'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { ask } from '../../ui/ask'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { ToggleSwitch } from '../../ui/form/toggle-switch'
import { useStep } from '../../ui/form/use-saving'
import type { Tone } from '../../ui/tones'
import { AccountAvatar } from '../kit/account-avatar'

interface LinkBlockProps {
  link: SocialLink
  /** of its network, for a sign-in without a name */
  title: string
  accounts: SocialAccount[]
  canConnect: boolean
  /** nothing where the network isn't set up */
  onReconnect?(): void
  /**
   * Set while the card around it starts a sign-in. It locks Reconnect, while Disconnect follows
   * this block's own step.
   */
  isBusy: boolean
}

/** One sign-in at a network: how it stands, and the places to post that it opened. */
export function LinkBlock({ link, title, accounts, canConnect, onReconnect, isBusy }: LinkBlockProps) {
  const { busy, step } = useStep()
  // An empty name falls back to the network's title too, since || passes over empty text as well
  // as a missing one.
  const name = link.name || title
  const state = stateOf(link)
  const disconnect = async () => {
    const isSure = await ask({
      title: `Disconnect ${name}?`,
      body: "Scheduled posts for it won't go out. Posts already made stay on the network.",
      ...{ confirm: 'Disconnect', tone: 'danger' },
    })
    // The server is called after a yes; any other answer leaves everything as it was.
    if (isSure)
      await step('disconnect', async () => {
        const { unscheduled } = await rpc('social.link.disconnect', link.id)
        // With nothing unscheduled this is false, which the toast below turns into empty text, so
        // "false" never appears in the message.
        const posts = unscheduled > 0 && ` ${plural(unscheduled, 'scheduled post')} taken off.`
        toast.success(`Disconnected.${posts || ''}`)
      })
  }
  return (
    <div className="mt-4 border-line border-t pt-4">
      <div className="flex flex-wrap items-center gap-x-3 gap-y-2">
        <div className="flex min-w-0 flex-1 basis-48 flex-wrap items-center gap-x-2 gap-y-1">
          <h3 className="font-medium text-sm">{name}</h3>
          <Badge tone={state.tone}>{state.text}</Badge>
          {link.connectedBy && <span className="text-compact text-muted">by {link.connectedBy}</span>}
        </div>
        {canConnect && (
          <div className="flex gap-3">
            {state.isWeak && onReconnect && (
              <Button size="sm" disabled={isBusy} onClick={onReconnect}>
                Reconnect
              </Button>
            )}
            {link.connected && (
              <Button size="sm" variant="outline" disabled={Boolean(busy)} onClick={disconnect}>
                Disconnect
              </Button>
            )}
          </div>
        )}
      </div>
      {link.broken && link.lastError && <p className="mt-1 text-bad text-compact">{link.lastError}</p>}
      <ul className="mt-2 grid grid-cols-1">
        {accounts.map(account => (
          <li key={account.id} className="flex min-h-11 items-center gap-3 py-1">
            <AccountAvatar account={account} size={28} />
            <span className="min-w-0 grow break-words text-sm">
              {account.name}
              <span className="text-muted">{kindText(account)}</span>
            </span>
            {canConnect && <OfferSwitch account={account} />}
          </li>
        ))}
      </ul>
    </div>
  )
}

/**
 * Ten days in milliseconds, to compare with a difference of two timestamps.
 */
const SOON = 10 * 86_400_000

/**
 * The order of the checks matters: a disconnected sign-in is called that even if it is also broken
 * or about to end, and a broken one isn't described by its end date. isWeak is what lets the block
 * offer Reconnect.
 */
function stateOf({ connected, broken, expiresAt }: SocialLink): {
  text: string
  tone: Tone
  isWeak: boolean
} {
  if (!connected) return { text: 'Disconnected', tone: 'neutral', isWeak: true }
  if (broken) return { text: 'Needs reconnecting', tone: 'bad', isWeak: true }
  // On 1 March a sign-in that ends on 8 March has seven days left and gets the warning; one that
  // ends on 20 March still counts as connected. Without an end date this check is skipped.
  if (expiresAt && Date.parse(expiresAt) - Date.now() < SOON)
    return { text: `Sign-in ends ${dayMonthShort(expiresAt.slice(0, 10))}`, tone: 'warn', isWeak: true }
  return { text: 'Connected', tone: 'good', isWeak: false }
}

function kindText({ kind, handle }: SocialAccount) {
  // A profile is the usual case, so its kind is left out and its handle shown instead, if it has
  // one.
  if (kind !== 'profile') return ` · ${kind}`
  return handle && ` · @${handle}`
}

/** Whether it's offered when somebody writes. */
function OfferSwitch({ account: { id, name, enabled } }: { account: SocialAccount }) {
  // Each switch has its own step, so one being saved doesn't lock the others. The switch shows the
  // value from the props, and the call sends the opposite of it.
  const { busy, step } = useStep()
  return (
    <ToggleSwitch
      on={enabled}
      disabled={Boolean(busy)}
      label={`Show ${name} when writing posts`}
      onChange={() => step('toggle', () => rpc('social.account.toggle', id, !enabled))}
    />
  )
}
