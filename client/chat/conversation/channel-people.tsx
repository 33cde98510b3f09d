/*
 * Lists the people of a conversation and lets those who may add or remove them. The ids come in as
 * `members`, and names, titles and absences are looked up in `boot`. Until the ids are known, a
 * loading or error notice stands in for the list, and there is no count and no way to add. Adding
 * and removing use the same server call and both run through `change`, whose `busy` locks the
 * buttons meanwhile.
 */
import { UserMinus, UserPlus } from 'lucide-react'
import { useMemo, useState } from 'react'
import type { ChatBoot, ChatChannel } from '../../../model/chat/chat'
import { rpc } from '../../core/rpc'
import { Avatar } from '../../ui/avatar'
import { Button } from '../../ui/button'
import { NotLoaded } from '../../ui/not-loaded'
import { ICON_BUTTON } from '../../ui/toolbar'
import { VirtualList } from '../../ui/virtual-list'
import { PeoplePicker } from '../dialogs/people-picker'
import type { ChangeChannel } from './use-channel-change'

interface ChannelPeopleProps {
  channel: ChatChannel
  boot: ChatBoot
  /** ids of those who are in it, once they are known */
  members: string[] | undefined
  error: string | undefined
  retry(): void
  busy: boolean
  change: ChangeChannel
}

/** Who is in a conversation. Those that fill themselves, and direct messages, stay as they are. */
export function ChannelPeople(props: ChannelPeopleProps) {
  const { channel, boot, members, error, retry, busy, change } = props
  // The form also needs `members`: if the ids go missing while it is open, it disappears along
  // with what was picked.
  const [isAdding, setAdding] = useState(false)
  const { id, kind, auto, archived, member, canManage } = channel
  // Made by hand, that is: only these channels have members to add or take out. Direct messages,
  // channels with `auto` set and archived ones don't.
  const isMade = kind === 'channel' && !auto && !archived
  // Adding asks for the right to make groups, and for being in the channel or an admin. Taking
  // people out asks for `canManage` instead, so somebody may have one without the other.
  const mayAdd = isMade && boot.me.groups && (member || boot.me.admin)
  // Every row looks up its person, and a map spares it a search through all of them. It is built
  // again only when the list of people changes.
  const people = useMemo(() => new Map(boot.people.map(person => [person.id, person])), [boot.people])
  return (
    <section>
      <div className="mb-1 flex min-h-9 items-center justify-between">
        <h3 className="font-medium text-sm">
          People{members && <span className="num text-muted"> · {members.length}</span>}
        </h3>
        {mayAdd && members && !isAdding && (
          <Button variant="ghost" size="sm" onClick={() => setAdding(true)}>
            <UserPlus aria-hidden="true" />
            Add
          </Button>
        )}
      </div>
      {isAdding && members && (
        <AddPeople
          channel={channel}
          boot={boot}
          members={members}
          busy={busy}
          change={change}
          onClose={() => setAdding(false)}
        />
      )}
      {!members && <NotLoaded compact error={error} retry={retry} label="Loading people" />}
      <VirtualList
        animate={false}
        items={members ?? []}
        keyOf={person => person}
        estimate={48}
        render={personId => {
          // An id may belong to somebody who is no longer among the people of `boot`. The row then
          // still shows, as "Former member" without a title, and can be taken out like any other.
          const { name = 'Former member', title = '', away = false } = people.get(personId) ?? {}
          // One's own row gets "(you)" and no button to be taken out.
          const isMe = personId === boot.me.id
          return (
            <div className="flex min-h-12 items-center gap-2.5 py-1">
              <Avatar id={personId} name={name} size={28} />
              <span className="min-w-0 grow">
                <span className="block truncate text-sm">
                  {name}
                  {isMe && ' (you)'}
                </span>
                <span className="block truncate text-muted text-xs">{away ? 'On leave today' : title}</span>
              </span>
              {isMade && canManage && !isMe && (
                <button
                  type="button"
                  aria-label={`Take ${name} out`}
                  title={`Take ${name} out`}
                  disabled={busy}
                  onClick={() =>
                    change(personId, () => rpc('chat.channel.members', id, [], [personId]), 'Taken out.')
                  }
                  className={ICON_BUTTON}
                >
                  <UserMinus aria-hidden="true" />
                </button>
              )}
            </div>
          )
        }}
      />
    </section>
  )
}

/**
 * Here `members` is certain to be there, as the form is shown only once the ids are loaded.
 */
interface AddPeopleProps extends Pick<ChannelPeopleProps, 'channel' | 'boot' | 'busy' | 'change'> {
  members: string[]
  onClose(): void
}

function AddPeople({ channel, boot, members, busy, change, onClose }: AddPeopleProps) {
  // Ids of those who are ticked but not yet added; nothing is sent before the button is pressed.
  const [picked, setPicked] = useState<string[]>([])
  const inside = new Set(members)
  // Leaves out those who are in already and those whom `boot` doesn't mark as addable. If nobody
  // is left, a sentence explains that in place of the picker.
  const people = boot.people.filter(({ id, addable }) => addable && !inside.has(id))

  async function add() {
    // The call takes the ids to add first and those to take out second, so the second list is
    // empty here; the button in a member's row does it the other way round.
    const isAdded = await change('add', () => rpc('chat.channel.members', channel.id, picked, []), 'Added.')
    // After a failure the form stays open with its picks.
    if (isAdded) onClose()
  }

  // The picker gets a copy of `boot` with only the people who can be added. The button counts
  // them, "Add 3", and says just "Add" while nobody is picked, since 0 falls back to an empty
  // text.
  return (
    <div className="mb-3 grid gap-2 rounded-lg border border-line p-3">
      {people.length ? (
        <PeoplePicker autoFocus addOnly boot={{ ...boot, people }} picked={picked} onPick={setPicked} />
      ) : (
        <p className="text-muted text-sm">
          Nobody else you can add. People at or above your role are added by someone above them.
        </p>
      )}
      <div className="flex justify-end gap-2">
        <Button variant="outline" size="sm" onClick={onClose}>
          Cancel
        </Button>
        <Button size="sm" disabled={busy || !picked.length} onClick={add}>
          Add {picked.length || ''}
        </Button>
      </div>
    </div>
  )
}
