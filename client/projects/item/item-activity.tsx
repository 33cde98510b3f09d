/*
 * Joins an item's comments and its recorded changes into one list by time, with a box for new
 * comments below. Older changes are folded away until somebody asks for all of them. A comment on
 * its way is held in local state and drawn after the others, until the function that send returned
 * takes it out.
 */
import { useState } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { ItemDetail, WorkActivity, WorkComment } from '../../../model/projects/item'
import { Avatar } from '../../ui/avatar'
import { agoLabel } from '../lib/day-words'
import { CommentBox } from './comment-box'
import { CommentView } from './comment-view'
import { ItemSection } from './item-section'

interface ItemActivityProps {
  boot: ProjectsBoot
  item: ItemDetail
  presence: Parameters<typeof CommentBox>[0]['presence']
  reload(): Promise<void>
}

/** What was done and said, in one line of time, and a box to say more. */
export function ItemActivity({ boot, item, presence, reload }: ItemActivityProps) {
  const [showsAll, setShowsAll] = useState(false)
  const [sending, setSending] = useState<{ key: number; text: string }[]>([])
  const entries = timeLine(item)
  const shown = showsAll ? entries : foldHistory(entries)

  // Shows the text at once and returns the function that takes just this one away again. Both
  // updates start from the current list, so several comments can be on their way together.
  const send = (text: string) => {
    const key = Date.now()
    setSending(now => [...now, { key, text }])
    return () => setSending(now => now.filter(one => one.key !== key))
  }
  return (
    <ItemSection title="Activity" tour="pi-talk">
      {shown.length < entries.length && (
        <button
          type="button"
          onClick={() => setShowsAll(true)}
          className="mb-3 text-muted text-xs hover:text-foreground"
        >
          Show all {entries.length} entries
        </button>
      )}
      <ul className="grid gap-3">
        {shown.map((entry, place) =>
          'body' in entry ? (
            <CommentView key={entry.id} comment={entry} boot={boot} reload={reload} />
          ) : (
            <li key={`${entry.at} ${place}`} className="flex items-baseline gap-2.5 text-muted text-xs">
              <span className="ml-2.5 size-1.5 shrink-0 self-center rounded-full bg-line-strong" />
              <span className="ml-1.5 min-w-0 grow">
                <span className="font-medium text-foreground">{entry.who}</span> {entry.what}
              </span>
              <span className="num shrink-0">{agoLabel(entry.at)}</span>
            </li>
          ),
        )}
        {sending.map(({ key, text }) => (
          <li key={key} className="flex gap-2.5 opacity-60">
            <Avatar id={boot.me.id} name={boot.me.name} size={26} />
            <div className="min-w-0 grow rounded-lg border border-line px-3 py-2 text-sm">
              <p className="text-muted text-xs">Sending…</p>
              <p className="whitespace-pre-wrap break-words">{text}</p>
            </div>
          </li>
        ))}
      </ul>
      <CommentBox boot={boot} itemId={item.id} presence={presence} onSend={send} reload={reload} />
    </ItemSection>
  )
}

/**
 * The two kinds are told apart by whether `body` is present, in the list as well as in
 * foldHistory.
 */
type Entry = WorkComment | WorkActivity

/**
 * Spreading makes a new array, so the item's own lists keep their order. The sort is stable: at
 * equal times, comments stand before changes.
 */
const timeLine = ({ comments, activity }: Pick<ItemDetail, 'comments' | 'activity'>): Entry[] =>
  [...comments, ...activity].sort((one, other) => (one.at < other.at ? -1 : one.at > other.at ? 1 : 0))

/**
 * Counts places in the whole line of time, not changes alone. Of 10 entries, places 4 to 9 stay
 * whatever they are, and of places 0 to 3 only the comments do.
 */
const NEWEST = 6

/** Everything said, and of what was done only the newest. */
const foldHistory = (entries: Entry[]) =>
  entries.filter((entry, place) => 'body' in entry || place >= entries.length - NEWEST)
