/*
 * Lists the public channels somebody can still join and, below them, the archived ones. The first
 * list comes from the chat data passed in, the second is asked for when the list mounts. A click
 * on a row only opens the channel to read, while its button first changes something at the
 * service, has the chat data read again and then opens the channel. Joining and bringing back
 * share that path, and one busy state holds back the buttons of both lists.
 */
import { Archive, Hash } from 'lucide-react'
import type { ReactNode } from 'react'
import { toast } from 'sonner'
import type { ChatBoot, ChatChannel } from '../../../model/chat/chat'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { Button } from '../../ui/button'
import { FormModal } from '../../ui/form/form-modal'
import { useStep } from '../../ui/form/use-saving'
import { ErrorState } from '../../ui/states'
import { VirtualList } from '../../ui/virtual-list'
import { reloadChat } from '../data/chat-store'
import { channelsToJoin } from '../lists/listed-conversations'

interface BrowseChannelsDialogProps {
  open: boolean
  boot: ChatBoot
  /**
   * Called for a joined or restored channel too, not just for one that is opened to read.
   */
  onClose(): void
  onOpen(channel: string): void
  /** to read what an archived one holds */
  onOpenArchived(channel: ChatChannel): void
}

/**
 * What is left in rest after open and onClose goes straight to the list, so a new prop for
 * Channels needs no change here.
 */
export const BrowseChannelsDialog = ({ open, onClose, ...rest }: BrowseChannelsDialogProps) => (
  <FormModal
    open={open}
    onClose={onClose}
    title="Browse channels"
    desc="Public channels you're not in yet, and archived ones. Open one to read it, or join."
    size="md"
    guard={false}
  >
    <Channels {...rest} />
  </FormModal>
)

function Channels({ boot, onOpen, onOpenArchived }: Omit<BrowseChannelsDialogProps, 'open' | 'onClose'>) {
  // Until the answer is there, and also when it fails, the list counts as empty and its section
  // stays away. A failure shows its own message with a retry, and the channels to join can be used
  // meanwhile.
  const { data: archived = [], error, reload } = useLoaded(() => rpc('chat.archived'), [], { live: false })
  // One step for the whole dialog: while any channel is being joined or brought back, every such
  // button is disabled, not just the one that was pressed.
  const { busy, step } = useStep()
  const toJoin = channelsToJoin(boot)

  // Joins or restores through change, then opens the channel. Only bringing back passes done, as
  // joining shows its result by opening.
  async function open(id: string, change: () => Promise<unknown>, done?: string) {
    // The reload is part of the step, so the buttons stay disabled until it ends, and the channel
    // opens only after the chat data was asked for again.
    const isDone = await step(id, async () => {
      await change()
      await reloadChat()
    })
    // After a failure the dialog stays on its list, with no success message and no channel opened.
    if (!isDone) return
    if (done) toast.success(done)
    onOpen(id)
  }

  return (
    <>
      {toJoin.length === 0 && <p className="py-4 text-muted text-sm">You're in every public channel.</p>}
      <VirtualList
        animate={false}
        gap={4}
        items={toJoin}
        keyOf={({ id }) => id}
        estimate={60}
        render={channel => (
          <ChannelRow channel={channel} icon={<Hash />} onOpen={() => onOpen(channel.id)}>
            <Button
              variant="outline"
              size="sm"
              aria-label={`Join ${channel.name}`}
              disabled={Boolean(busy)}
              onClick={() => open(channel.id, () => rpc('chat.channel.join', channel.id))}
            >
              Join
            </Button>
          </ChannelRow>
        )}
      />
      {error && <ErrorState compact title="The archived channels didn't load" error={error} retry={reload} />}
      {archived.length > 0 && (
        <section>
          <h3 className="mb-2 font-medium text-compact text-muted">
            Archived: kept for their history, read only
          </h3>
          <VirtualList
            animate={false}
            gap={4}
            items={archived}
            keyOf={({ id }) => id}
            estimate={60}
            render={channel => (
              <ChannelRow channel={channel} icon={<Archive />} onOpen={() => onOpenArchived(channel)}>
                {channel.canManage && (
                  <Button
                    variant="ghost"
                    size="sm"
                    aria-label={`Bring ${channel.name} back`}
                    disabled={Boolean(busy)}
                    onClick={() =>
                      open(
                        channel.id,
                        () => rpc('chat.channel.archive', channel.id, false),
                        `#${channel.name} is back.`,
                      )
                    }
                  >
                    Bring back
                  </Button>
                )}
              </ChannelRow>
            )}
          />
        </section>
      )}
    </>
  )
}

interface ChannelRowProps {
  channel: ChatChannel
  icon: ReactNode
  onOpen(): void
  /**
   * Buttons that stand beside the row's own button, not inside it, since HTML allows no button
   * within a button.
   */
  children: ReactNode
}

/**
 * Shows the member count where a channel has no description: an empty about with 3 members gives
 * "3 members".
 */
const ChannelRow = ({
  channel: { name, about, members, archived },
  icon,
  onOpen,
  children,
}: ChannelRowProps) => (
  <div
    className={`flex items-center gap-2 rounded-lg border border-line pr-3 ${archived ? 'border-dashed' : ''}`}
  >
    <button
      type="button"
      onClick={onOpen}
      className="no-hit flex min-w-0 grow items-center gap-3 rounded-lg px-3 py-2.5 text-left hover:bg-hover"
    >
      <span aria-hidden="true" className="text-muted [&_svg]:size-4">
        {icon}
      </span>
      <span className="min-w-0">
        <span className={`block truncate font-semibold text-sm ${archived ? 'text-muted' : ''}`}>{name}</span>
        <span className="block truncate text-compact text-muted">{about || plural(members, 'member')}</span>
      </span>
    </button>
    {children}
  </div>
)
