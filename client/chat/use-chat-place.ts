/*
 * Keeps track of the view, conversation and side panel somebody has open in chat, in step with the
 * address. Most moves set the place at once and then call go or back, and an effect copies the
 * address into the place whenever its parameters change. A wanted conversation is looked up among
 * the boot's channels, then among the archived ones, with a default standing in until it is found.
 */
import { useEffect, useRef, useState } from 'react'
import { toast } from 'sonner'
import type { ChatBoot, ChatChannel, ChatMessage } from '../../model/chat/chat'
import { useApp } from '../core/app-context'
import { personalStorage } from '../core/personal-storage'
import { rpc } from '../core/rpc'
import type { ChatView } from './lists/list-props'

type SidePanel = { kind: 'thread'; root: number } | { kind: 'details' }

const LAST = 'vkx-chat-last'

interface Place {
  view: ChatView
  channel: string
  /** on a phone the list and what is open take turns */
  isListShown: boolean
  panel?: SidePanel | undefined
  /** a message to bring into view */
  focus?: number | undefined
}

/** Where somebody is in chat; the address leads there, and Back leads back. */
export function useChatPlace(boot: ChatBoot, params: Record<string, string>) {
  const { go, back } = useApp()
  // The address wins over the remembered conversation. As an initializer this reads the storage
  // only on the first render.
  const [place, setPlace] = useState<Place>(() => ({
    ...placeFrom(params),
    channel: params.c ?? personalStorage.get<string>(LAST) ?? '',
  }))
  const [archived, setArchived] = useState<ChatChannel[]>([])
  const [search, setSearch] = useState('')
  const change = (fields: Partial<Place>) => setPlace(was => ({ ...was, ...fields }))

  // Taken apart so the effect can compare plain values. An address without c leaves the channel as
  // it was, so a visit to Activity doesn't lose the open conversation.
  const { c, m, t, view } = params
  // biome-ignore lint/correctness/useExhaustiveDependencies: the address as it is written, not each time it is read
  useEffect(() => change({ ...placeFrom(params), ...(c && { channel: c }) }), [c, m, t, view])

  const wanted = place.channel
  const shown =
    boot.channels.find(({ id }) => id === wanted) ??
    archived.find(({ id }) => id === wanted) ??
    defaultChannel(boot)
  const isKnown = !wanted || shown?.id === wanted
  // Holds the last wanted conversation that was among the boot's channels, so the toast below is
  // for one that vanished while open, not for an old one reached by its address.
  const lastListed = useRef('')
  useEffect(() => {
    if (boot.channels.some(({ id }) => id === wanted)) lastListed.current = wanted
  }, [boot.channels, wanted])
  useEffect(() => {
    if (isKnown) return
    let isLeft = false
    rpc('chat.archived').then(
      found => {
        setArchived(found)
        const gone = found.find(({ id }) => id === wanted)
        // whoever archived it themselves is elsewhere by now
        if (gone && !isLeft && lastListed.current === wanted)
          toast.info(`#${gone.name} was archived. Its history is kept here, read only.`)
      },
      // the default conversation shows in its place
      () => {},
    )
    return () => {
      // An answer that comes after moving on still fills the archived list, but no longer
      // announces anything.
      isLeft = true
    }
  }, [isKnown, wanted])
  useEffect(() => {
    if (shown && isKnown) personalStorage.set(LAST, shown.id)
  }, [shown, isKnown])

  return {
    ...place,
    shown,
    search,
    setSearch,
    closeSearch() {
      setSearch('')
      change({ isListShown: true })
    },
    open(channel: string, at: { message?: number; thread?: number } = {}) {
      setSearch('')
      const { message, thread } = at
      // With message 12 and thread 9, the panel opens on 9, focus is 12, and the address gets both
      // as m and t.
      change({
        ...{ channel, view: 'chats', isListShown: false, focus: message },
        panel: thread ? { kind: 'thread', root: thread } : undefined,
      })
      go('chat', { c: channel, ...(message && { m: message }), ...(thread && { t: thread }) })
    },
    openArchived(channel: ChatChannel) {
      // Added before the change of channel so that wanted is found at once and chat.archived isn't
      // called. The filter keeps it from being listed twice.
      setArchived([...archived.filter(({ id }) => id !== channel.id), channel])
      change({ channel: channel.id, view: 'chats', isListShown: false, focus: undefined, panel: undefined })
      go('chat', { c: channel.id })
    },
    setView(next: ChatView) {
      change({ view: next, isListShown: false })
      go('chat', next === 'chats' ? {} : { view: next })
    },
    backToList() {
      change({ isListShown: true })
      back('chat')
    },
    leaveChannel: () => change({ channel: defaultChannel(boot)?.id ?? '', panel: undefined }),
    // A reply opens the thread of its parent; a call without a message closes the panel.
    showThread: (message?: ChatMessage) =>
      change({ panel: message && { kind: 'thread', root: message.parentId ?? message.id } }),
    toggleDetails: () => change({ panel: place.panel?.kind === 'details' ? undefined : { kind: 'details' } }),
    closePanel: () => change({ panel: undefined }),
  }
}

function placeFrom({ c, m, t, view }: Record<string, string>) {
  // A conversation in the address outranks a view, and m and t count only together with c.
  const isView = !c && (view === 'activity' || view === 'saved')
  return {
    view: isView ? (view as ChatView) : ('chats' as const),
    isListShown: !c && !isView,
    focus: c && m ? Number(m) : undefined,
    panel: c && t ? ({ kind: 'thread', root: Number(t) } as const) : undefined,
  }
}

/**
 * Prefers the channel marked as general, then the one with the highest lastId, so 40 goes before
 * 12. Gives undefined to somebody who is a member of none.
 */
function defaultChannel({ channels }: ChatBoot) {
  const own = channels.filter(({ member }) => member)
  return (
    own.find(({ auto }) => auto === 'general') ?? own.toSorted((one, other) => other.lastId - one.lastId)[0]
  )
}
