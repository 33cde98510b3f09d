/*
 * Shows the details of a conversation and lets its reader change them, for themselves or for
 * everybody. All parts share one busy flag and one change function from useChannelChange, so a
 * step under way disables the others too. What is offered depends on the kind of conversation,
 * membership and whether it is archived. Steps that end the reader's stay report it through
 * onLeft, and the parent decides where they go.
 */
import { Archive, Globe, Lock, LogOut, MailOpen, Star } from 'lucide-react'
import type { ReactNode } from 'react'
import { type ChatBoot, type ChatChannel, NOTIFY_LEVELS, notifyLevelOf } from '../../../model/chat/chat'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { ask } from '../../ui/ask'
import { mergeClasses } from '../../ui/merge-classes'
import { Tabs } from '../../ui/tabs'
import { setActiveChannel } from '../data/chat-store'
import { tellReadNow } from '../data/tell-read'
import { ChannelAbout } from './channel-about'
import { ChannelPeople } from './channel-people'
import { type ChangeChannel, useChannelChange } from './use-channel-change'

interface DetailsPanelProps {
  channel: ChatChannel
  boot: ChatBoot
  /** the conversation is no longer the reader's, or no longer open */
  onLeft(): void
}

/** What a conversation is about, who is in it, and what it is to its reader. */
export function DetailsPanel({ channel, boot, onLeft }: DetailsPanelProps) {
  const { id, kind, auto, archived, member } = channel
  // Asks for a single message because the members come along with it. An answer without members
  // becomes null, which stands for everybody: the list below then shows all people in boot. A
  // changed member count loads it again.
  const members = useLoaded(
    async () => (await rpc('chat.messages', id, { limit: 1 })).members ?? null,
    [id, channel.members],
    { live: false },
  )
  const { busy, change } = useChannelChange(members.reload)

  // An archived conversation keeps its description and people but loses the steps and the choice
  // of notifications. Direct messages, and channels with auto set, never get the shared steps:
  // nobody can leave, archive or open them from here.
  return (
    <div className="grid grid-cols-1 gap-6">
      {kind === 'channel' && <ChannelAbout channel={channel} busy={busy} change={change} />}
      {member && !archived && <NotifyChoice channel={channel} busy={busy} change={change} />}
      <ChannelPeople
        channel={channel}
        boot={boot}
        members={members.data === null ? boot.people.map(person => person.id) : members.data}
        error={members.error}
        retry={members.reload}
        busy={busy}
        change={change}
      />
      {!archived && (
        <div className="grid border-line border-t pt-3 *:-mx-2">
          {member && <OwnSteps channel={channel} busy={busy} change={change} onLeft={onLeft} />}
          {kind === 'channel' && !auto && (
            <SharedSteps channel={channel} busy={busy} change={change} onLeft={onLeft} />
          )}
        </div>
      )}
    </div>
  )
}

interface PartProps {
  channel: ChatChannel
  busy: boolean
  change: ChangeChannel
}

/**
 * This and the meanings below are looked up by level, so a new entry in NOTIFY_LEVELS needs a text
 * in both.
 */
const LEVELS = { all: 'Everything', mentions: 'Mentions', none: 'Nothing' }
const MEANINGS = {
  all: "A bell for every new message when you're not in chat.",
  mentions: 'A bell when someone mentions you or replies to you.',
  none: 'Muted: no bell or email. It still shows as unread.',
}

function NotifyChoice({ channel, busy, change }: PartProps) {
  const level = notifyLevelOf(channel)
  return (
    <section>
      <h3 className="mb-2 font-medium text-sm">Notify me about</h3>
      <Tabs
        label="Notify me about"
        role="radiogroup"
        stretch
        disabled={busy}
        tabs={NOTIFY_LEVELS.map(id => ({ id, label: LEVELS[id] }))}
        value={level}
        onChange={chosen => {
          // Tabs hands back the id it was given; looking it up among the levels gives it its type
          // again, and a value that isn't a level changes nothing.
          const notify = NOTIFY_LEVELS.find(one => one === chosen)
          if (notify) void change('notify', () => rpc('chat.channel.prefs', channel.id, { notify }))
        }}
      />
      <p className="mt-2 text-compact text-muted">{MEANINGS[level]} Nothing while you're on leave.</p>
    </section>
  )
}

/** What changes the conversation for its reader alone. */
function OwnSteps({ channel, busy, change, onLeft }: PartProps & { onLeft(): void }) {
  // lastId is above 0 once something was written; before that, marking as unread isn't offered.
  const { id, starred, lastId } = channel

  // The order carries the meaning. The conversation is closed first, then the read mark is sent
  // and waited for, and only then is it marked as unread. A read mark that arrived after
  // chat.unread would undo it. The panel is left even if the last call fails.
  async function markUnread() {
    // it would be read again at once while it is open
    onLeft()
    setActiveChannel('')
    await tellReadNow(id)
    await change('unread', () => rpc('chat.unread', id), 'Marked as unread.')
  }

  return (
    <>
      <StepRow
        icon={<Star className={starred ? 'fill-current' : undefined} />}
        disabled={busy}
        onClick={() =>
          change(
            'star',
            () => rpc('chat.channel.prefs', id, { starred: !starred }),
            starred ? 'Removed from Starred.' : 'Starred.',
          )
        }
      >
        {starred ? 'Unstar' : 'Star (keep at the top)'}
      </StepRow>
      {lastId > 0 && (
        <StepRow icon={<MailOpen />} disabled={busy} onClick={markUnread}>
          Mark as unread
        </StepRow>
      )}
    </>
  )
}

/** What changes a channel that somebody made. */
function SharedSteps({ channel, busy, change, onLeft }: PartProps & { onLeft(): void }) {
  const { id, name, member, canManage, private: isPrivate } = channel

  // Only the way from private to public asks first, since it lets more people in; making a channel
  // private goes ahead at once. With private true, a yes sends private: false and says that it is
  // now public.
  async function changeReaders() {
    const isSure =
      !isPrivate ||
      (await ask({
        title: `Make #${name} public?`,
        body: 'Anyone in the company can then find and join it. They read what is written from then on; what is here already stays with those who are in it now.',
        confirm: 'Make public',
        tone: 'warn',
      }))
    // A no ends it here, before anything is sent.
    if (!isSure) return
    await change(
      'private',
      () => rpc('chat.channel.update', { id, private: !isPrivate }),
      isPrivate ? 'Now public: anyone can find and join it.' : 'Now private: only its members can read it.',
    )
  }

  return (
    <>
      {canManage && (
        <StepRow icon={isPrivate ? <Globe /> : <Lock />} disabled={busy} onClick={changeReaders}>
          {isPrivate ? 'Make public' : 'Make private'}
        </StepRow>
      )}
      {member && (
        <StepRow
          icon={<LogOut />}
          disabled={busy}
          onClick={async () => {
            // Waits for the outcome and leaves the panel only if the change went through. After a
            // failure the reader is still a member and stays where they are.
            const hasLeft = await change(
              'leave',
              () => rpc('chat.channel.leave', id),
              'You left the channel.',
            )
            if (hasLeft) onLeft()
          }}
        >
          Leave channel
        </StepRow>
      )}
      {canManage && (
        <StepRow
          icon={<Archive />}
          disabled={busy}
          isBad
          onClick={async () => {
            // As with leaving, the panel closes only once the channel really is archived.
            const isArchived = await change(
              'archive',
              () => rpc('chat.channel.archive', id, true),
              'Archived. Its history is kept.',
            )
            if (isArchived) onLeft()
          }}
        >
          Archive channel
        </StepRow>
      )}
    </>
  )
}

interface StepRowProps {
  icon: ReactNode
  disabled: boolean
  /** takes it away from everybody */
  isBad?: boolean
  onClick(): void
  children: ReactNode
}

/**
 * The icon is hidden from screen readers, so the name of the button is its text alone, which is
 * also how the tests find it.
 */
const StepRow = ({ icon, disabled, isBad = false, onClick, children }: StepRowProps) => (
  <button
    type="button"
    disabled={disabled}
    onClick={onClick}
    className={mergeClasses(
      'no-hit flex h-9 items-center gap-2.5 rounded-md px-2 text-left text-sm transition-colors hover:bg-hover disabled:opacity-50 coarse:h-11 [&_svg]:size-4 [&_svg]:text-muted',
      isBad && 'text-bad [&_svg]:text-bad',
    )}
  >
    <span aria-hidden="true">{icon}</span>
    {children}
  </button>
)
