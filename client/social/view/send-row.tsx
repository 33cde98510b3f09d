/*
 * Shows how a post fared on one account, with the buttons that fit. `stateOf` puts the send into
 * words and a colour, and `SendSteps` picks the link or button from the same fields. Both look at
 * a removal before the status, and that order has to stay the same in the two, or text and button
 * would contradict each other. A finished step calls `onDone`, so that the parent can load the new
 * state.
 */
import { toast } from 'sonner'
import type { SocialBoot } from '../../../model/social/methods'
import { SOCIAL_NETWORKS } from '../../../model/social/networks'
import type { SocialSend } from '../../../model/social/post'
import { rpc } from '../../core/rpc'
import { type AskRequest, ask } from '../../ui/ask'
import { Button } from '../../ui/button'
import { useStep } from '../../ui/form/use-saving'
import { mergeClasses } from '../../ui/merge-classes'
import { AccountAvatar } from '../kit/account-avatar'
import { NetworkMark } from '../kit/network-mark'
import { postTimeText } from '../kit/times'

interface SendRowProps {
  send: SocialSend
  boot: SocialBoot
  onDone(): void
}

/** A post on one account: whether it's there, and what is left to do. */
export function SendRow({ send, boot, onDone }: SendRowProps) {
  // The account may be missing from the boot data. The row then shows the network's mark and label
  // in place of the avatar and the name.
  const account = boot.accounts.find(({ id }) => id === send.accountId)
  const { label } = SOCIAL_NETWORKS[send.network]
  const { text, tone } = stateOf(send)
  return (
    <li className="flex flex-wrap items-center gap-3 p-3 md:px-4">
      {account ? (
        <AccountAvatar account={account} />
      ) : (
        <span className="grid size-8 place-items-center rounded-full bg-surface">
          <NetworkMark network={send.network} />
        </span>
      )}
      <div className="min-w-0 flex-1 basis-44">
        <p className="break-words font-medium text-sm">{account?.name ?? label}</p>
        <p className={mergeClasses('break-words text-compact', tone ?? 'text-muted')}>{text}</p>
      </div>
      <SendSteps send={send} label={label} canWrite={boot.can.write} onDone={onDone} />
    </li>
  )
}

/**
 * The `switch` has no default: with strict null checks, a new status without a case is a type
 * error, because the return type doesn't allow `undefined`.
 */
function stateOf(send: SocialSend): { text: string; tone?: string } {
  const { status, error, sentAt, removedAt, removedHow, removedBy, removeHint } = send
  // Asked before the status, so a send that was taken down says so even if its status is still
  // `sent`.
  if (removedHow === 'network')
    return { text: `Taken down ${postTimeText(removedAt)}${removedBy && ` by ${removedBy}`}` }
  if (removedHow === 'manual') return { text: `Marked taken down ${postTimeText(removedAt)}. ${removeHint}` }
  switch (status) {
    case 'sent':
      return { text: `Posted ${postTimeText(sentAt)}` }
    case 'failed':
      return { text: error, tone: 'text-bad' }
    case 'unknown':
      // Nobody knows whether this one arrived, so it gets the warning colour and not the one for a
      // failure.
      return { text: error, tone: 'text-warn' }
    case 'ready':
      return { text: 'Ready for you to post on Reddit' }
    case 'sending':
      return { text: 'Posting now…' }
    case 'waiting':
      return { text: 'Waiting' }
  }
}

interface SendStepsProps {
  send: SocialSend
  label: string
  canWrite: boolean
  onDone(): void
}

/**
 * The order of the returns matters: removed, sent, ready, then what can be tried again. Links are
 * there for every reader, while the buttons that change something need `canWrite`. A send that is
 * waiting or on its way falls through to nothing.
 */
function SendSteps({ send, label, canWrite, onDone }: SendStepsProps) {
  const { id, status, url, reddit, removedAt, removedHow } = send
  const { busy, step } = useStep()
  const retry = async () => {
    // A failed send is tried again without a question. For an unknown one the post may already be
    // there, so a second go could double it, and the reader has to agree first.
    const isSure = status === 'failed' || (await ask(sendTwiceQuestion(label)))
    // If the step gives a falsy answer, neither the toast nor `onDone` follows, and the button can
    // be used again.
    if (!isSure || !(await step('retry', () => rpc('social.send.retry', id)))) return
    toast('Trying again.')
    onDone()
  }
  // For a post that somebody put on Reddit by hand: the app records their word for it.
  const markPosted = async () => {
    if (!(await step('done', () => rpc('social.send.done', id, '')))) return
    toast.success('Marked as posted.')
    onDone()
  }
  // A removed send ends here whatever its status. The link remains for one marked as removed by
  // hand, since the reader may still have to remove it over there.
  if (removedAt) return removedHow === 'manual' && url && <OutsideLink to={url}>Open to remove</OutsideLink>
  if (status === 'sent') return url && <OutsideLink to={url}>Open</OutsideLink>
  if (status === 'ready')
    return (
      <>
        {reddit && <OutsideLink to={reddit}>Open Reddit</OutsideLink>}
        {canWrite && (
          <Button size="sm" disabled={Boolean(busy)} onClick={markPosted}>
            I posted it
          </Button>
        )}
      </>
    )
  if (canWrite && (status === 'failed' || status === 'unknown'))
    return (
      <Button size="sm" variant="outline" disabled={Boolean(busy)} onClick={retry}>
        Try again
      </Button>
    )
  return null
}

const sendTwiceQuestion = (label: string): AskRequest => ({
  title: 'Post it again?',
  body: `No clear answer came from ${label}, so it may be there already. Look there first: it could stand there twice.`,
  ...{ confirm: 'Post it again', tone: 'warn' },
})

/**
 * `asChild` lends the button's look to a real link. `noopener` keeps the opened page from getting
 * hold of this window.
 */
const OutsideLink = ({ to, children }: { to: string; children: string }) => (
  <Button asChild size="sm" variant="outline">
    <a href={to} target="_blank" rel="noopener noreferrer">
      {children}
    </a>
  </Button>
)
