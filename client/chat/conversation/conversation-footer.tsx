/*
 * Decides what stands at the foot of a conversation: the composer, or a notice that tells why
 * there is none. Archived comes first, then a direct message with nobody else in it, then a
 * channel the reader hasn't joined. Whoever passes all three gets the composer, which may still be
 * disabled. The buttons in the notices run a server call and reload the chat, so that the footer
 * can follow the new state.
 */
import { type ReactNode, useState } from 'react'
import { toast } from 'sonner'
import {
  type ChatBoot,
  type ChatChannel,
  type ChatMessage,
  MOST_CALLED,
  mayPost,
} from '../../../model/chat/chat'
import { errorOr } from '../../core/error-texts'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { OutsideText } from '../../ui/outside-text'
import { ChatComposer } from '../composer/chat-composer'
import type { MessageDraft } from '../composer/message-draft'
import { reloadChat } from '../data/chat-store'
import { askedPlace, channelTitle } from '../data/titles'

interface ConversationFooterProps {
  channel: ChatChannel
  boot: ChatBoot
  members: string[] | undefined
  quote: ChatMessage | undefined
  onQuoteClear(): void
  onSend(draft: MessageDraft): void
  onTyping(): void
  onEditLast(): void
  isArchived: boolean
}

/** Where the reader writes, or why they can't. */
export function ConversationFooter({
  channel,
  boot,
  members,
  isArchived,
  ...writing
}: ConversationFooterProps) {
  const { id, name, kind, member, canManage } = channel
  // Checked before membership, so an archived channel never offers to join it. Only those who
  // manage it can bring it back.
  if (isArchived)
    return (
      <Notice
        text={
          <>
            <OutsideText>#{name}</OutsideText> is archived: its history is kept, read only.
          </>
        }
      >
        {canManage && (
          <ChannelButton
            label="Bring it back"
            run={() => rpc('chat.channel.archive', id, false)}
            done={`#${name} is back.`}
          />
        )}
      </Notice>
    )
  // `channel.members` is a number, unlike the `members` prop, which holds ids. One left means the
  // reader is alone.
  if (kind === 'dm' && channel.members < 2)
    return <Notice text="Nobody else is in this conversation any more. Its history is kept." />
  if (!member)
    return (
      <Notice
        text={
          <>
            You're reading <OutsideText>#{name}</OutsideText>.
          </>
        }
      >
        <ChannelButton label="Join channel" run={() => rpc('chat.channel.join', id)} />
      </Notice>
    )
  // Everyone can be called only in channels: by admins at any size, by others up to and including
  // MOST_CALLED members. Someone who may not post still gets the composer, disabled and with the
  // reason in it. The quote and the callbacks pass through untouched in `writing`.
  return (
    <div className="mx-auto w-full max-w-[880px] shrink-0 px-4 pb-[calc(12px+var(--above-tabs,0px)+var(--below-tabs,0px))] max-md:px-2">
      <ChatComposer
        target={`chat:${id}`}
        placeholder={`Message ${kind === 'dm' ? '' : '#'}${channelTitle(channel, boot.people)}`}
        where={askedPlace(channel, boot.people)}
        people={boot.people}
        members={members}
        canMentionAll={kind === 'channel' && (boot.me.admin || channel.members <= MOST_CALLED)}
        disabled={!mayPost(channel, boot.me.admin)}
        disabledText="Only owners and People admins post here. Reply in a thread under any announcement."
        {...writing}
      />
    </div>
  )
}

/**
 * The text is a node, not a string, because a channel's name in it is wrapped in OutsideText.
 */
const Notice = ({ text, children }: { text: ReactNode; children?: ReactNode }) => (
  <div className="flex shrink-0 flex-wrap items-center justify-center gap-3 border-line border-t px-4 pt-3 pb-[calc(12px+var(--above-tabs,0px)+var(--below-tabs,0px))]">
    <p className="text-muted text-sm">{text}</p>
    {children}
  </div>
)

interface ChannelButtonProps {
  label: string
  run(): Promise<unknown>
  /**
   * Joining passes none, as the composer taking the notice's place says enough.
   */
  done?: string
}

function ChannelButton({ label, run, done }: ChannelButtonProps) {
  const [busy, setBusy] = useState(false)
  const press = async () => {
    setBusy(true)
    try {
      await run()
      // Awaited before the toast, so the button stays locked until the chat is loaded again and
      // the success is told only then.
      await reloadChat()
      if (done) toast.success(done)
    } catch (error) {
      toast.error(errorOr(error, "That didn't work."))
    }
    // Reached after a failure too, since the catch doesn't throw on; the button can then be
    // pressed again.
    setBusy(false)
  }
  return (
    <Button size="sm" disabled={busy} onClick={press}>
      {label}
    </Button>
  )
}
