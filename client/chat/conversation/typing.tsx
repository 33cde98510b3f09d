/*
 * Keeps a list of who is typing in one place and draws it as a line of faces, dots and text.
 * Typing events add somebody or renew their time, a message from them takes them off, and a timer
 * drops those whose last event is too old. The component gets that list as a prop and draws
 * nothing while it is empty.
 */
import { useEffect, useState } from 'react'
import { givenName } from '../../../model/names'
import { plural } from '../../../model/words'
import { Avatar } from '../../ui/avatar'
import { onChatEvent } from '../data/chat-store'

interface Typist {
  id: string
  name: string
  /**
   * When the latest typing event was heard, by the clock of this device.
   */
  at: number
}

/** Somebody who stopped isn't shown for longer than this. */
const SHOWN_FOR = 6_000
/**
 * Limits the faces alone; the text still counts everybody.
 */
const MOST_FACES = 3

/** Who is writing in a conversation or in one of its threads, the first to write first. */
export function useTyping(channelId: string, threadId?: number) {
  const [typists, setTypists] = useState<Typist[]>([])

  useEffect(() => {
    // Hands back the same array if the person isn't in it, so a message from somebody who wasn't
    // typing changes no state.
    const remove = (person: string) =>
      setTypists(now => (now.some(({ id }) => id === person) ? now.filter(({ id }) => id !== person) : now))
    const stop = onChatEvent(event => {
      if (event.t === 'chat.typing' && event.channelId === channelId && event.parentId === threadId) {
        const typist = { id: event.person, name: event.name, at: Date.now() }
        setTypists(now =>
          now.some(({ id }) => id === typist.id)
            ? // where they were, or names would change places every few seconds
              now.map(one => (one.id === typist.id ? typist : one))
            : [...now, typist],
        )
      }
      if (event.t === 'chat.message' && event.channelId === channelId) {
        const { parentId, alsoChannel, authorId } = event.message
        // In the main conversation an answer from a thread counts only if it was also sent to the
        // channel.
        const isHere = threadId ? parentId === threadId : !parentId || alsoChannel
        if (isHere) remove(authorId)
      }
    })
    // Emptied along with the subscription, or typists of the former conversation would show in the
    // next one.
    return () => {
      stop()
      setTypists([])
    }
  }, [channelId, threadId])

  const isAnyone = typists.length > 0
  // Depends on whether anybody is there, not on the list itself: otherwise each typing event would
  // restart the second that the timer waits.
  useEffect(() => {
    if (!isAnyone) return
    const timer = setInterval(() => setTypists(dropOld), 1_000)
    return () => clearInterval(timer)
  }, [isAnyone])

  return typists
}

/**
 * Runs once a second, so a name can stay for up to about seven seconds. Without anybody to drop it
 * returns the same array, which spares a render on each tick.
 */
function dropOld(typists: Typist[]) {
  const left = typists.filter(({ at }) => Date.now() - at < SHOWN_FOR)
  return left.length < typists.length ? left : typists
}

export function ChatTypingLine({ people }: { people: { id: string; name: string }[] }) {
  if (!people.length) return null
  const text = typingText(people.map(({ name }) => givenName(name)))
  return (
    <p role="status" title={text} className="vkx-fade-in flex min-w-0 items-center gap-2 text-muted text-xs">
      <span className="flex shrink-0 -space-x-1.5">
        {people.slice(0, MOST_FACES).map(({ id, name }) => (
          <Avatar key={id} id={id} name={name} size={22} className="ring-2 ring-background" />
        ))}
      </span>
      <span className="flex shrink-0 gap-0.5" aria-hidden="true">
        {[0, 150, 300].map(delay => (
          <span
            key={delay}
            className="size-1 animate-pulse rounded-full bg-muted"
            style={{ animationDuration: '1.2s', animationDelay: `${delay}ms` }}
          />
        ))}
      </span>
      <span className="truncate">{text}</span>
    </p>
  )
}

/** "Rafi is typing", "Rafi, Salma and 2 others are typing" */
export function typingText([first = '', second, ...others]: string[]) {
  if (!second) return `${first} is typing`
  if (!others.length) return `${first} and ${second} are typing`
  return `${first}, ${second} and ${plural(others.length, 'other')} are typing`
}
