/*
 * Shows one comment of an item with its files and reactions, and lets it be edited or deleted in
 * place when it is marked as mine. Edits and deletions go to the server by rpc, and the new state
 * comes back through the caller's reload. A reaction instead takes the server's answer into local
 * state, with no reload. The quick reactions are built once and placed in the header or, on a
 * phone, beside the reactions already given.
 */
import { type ReactNode, useState } from 'react'
import { toast } from 'sonner'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { CommentReactions, WorkComment } from '../../../model/projects/item'
import { errorOr, errorOrRetry } from '../../core/error-texts'
import { findById } from '../../core/find-by-id'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { MessageFiles } from '../../ui/files/message-files'
import { TextArea } from '../../ui/input'
import { mergeClasses } from '../../ui/merge-classes'
import { undoToast } from '../../ui/undo-toast'
import { useIsPhone } from '../../ui/use-media'
import { PersonAvatar } from '../glyphs/person-avatar'
import { agoLabel } from '../lib/day-words'
import { CommentText } from './comment-text'

interface CommentViewProps {
  comment: WorkComment
  boot: ProjectsBoot
  reload(): Promise<void>
}

/**
 * Hides by opacity and not by display, so the buttons can still take keyboard focus, which then
 * reveals them.
 */
const ON_HOVER =
  'opacity-0 focus-visible:opacity-100 group-hover/comment:opacity-100 group-focus-within/comment:opacity-100 coarse:opacity-100'

export function CommentView({ comment, boot, reload }: CommentViewProps) {
  // Undefined means that nothing is being edited. An emptied text field is still a draft, so the
  // checks compare with undefined and don't test for truth.
  const [edited, setEdited] = useState<string>()
  const [isGone, setGone] = useState(false)
  const { id, authorId, authorName, body, at, mine, files } = comment
  const author = findById(boot.people, authorId)
  const isPhone = useIsPhone()
  const { reactions, offered, react } = useReactions(comment)
  // Stands below all the hooks, since React needs the same hooks in the same order on every
  // render.
  if (isGone) return null

  // Hands the whole deletion to undoToast as callbacks: hide and restore only flip isGone on this
  // page, while run is the one that calls the server.
  const remove = () =>
    undoToast({
      done: 'Comment deleted',
      hide: () => setGone(true),
      restore: () => setGone(false),
      run: () => rpc('projects.comment.delete', id),
      onDone: () => void reload(),
    })
  const save = async () => {
    try {
      await rpc('projects.comment.edit', id, edited ?? '')
      // The editor closes only after the reload, so the old body doesn't show up again in between.
      // If either call throws, it stays open with what was typed.
      await reload()
      setEdited(undefined)
    } catch (error) {
      toast.error(errorOr(error, 'Not saved.'))
    }
  }
  // Is false when nothing is left to offer. Reactions relies on that: with no entries and a falsy
  // child it draws no row.
  const quick = offered.length > 0 && (
    <span className={`flex gap-0.5 ${ON_HOVER}`}>
      {offered.map(emoji => (
        <button
          key={emoji}
          type="button"
          aria-label={`React ${emoji}`}
          onClick={() => void react(emoji)}
          className="grid size-6 place-items-center rounded-full hover:bg-hover max-sm:size-8"
        >
          {emoji}
        </button>
      ))}
    </span>
  )
  return (
    <li className="group/comment flex gap-2.5">
      <PersonAvatar person={author} name={authorName} size={26} />
      <div className="min-w-0 grow rounded-lg border border-line px-3 py-2">
        <div className="mb-1 flex min-h-6 items-center gap-1.5 text-xs">
          <b className="font-semibold">{author?.name ?? authorName}</b>
          <span className="text-muted">
            {agoLabel(at)}
            {comment.edited && ' · edited'}
          </span>
          <span className="ml-auto">{!isPhone && quick}</span>
          {mine && edited === undefined && (
            <span className={`flex gap-2 text-muted ${ON_HOVER}`}>
              <button type="button" className="hit hover:text-foreground" onClick={() => setEdited(body)}>
                Edit
              </button>
              <button type="button" className="hit hover:text-foreground" onClick={remove}>
                Delete
              </button>
            </span>
          )}
        </div>
        {edited === undefined ? (
          <>
            {body && <CommentText text={body} people={boot.people} />}
            {files.length > 0 && (
              <div className="mt-2">
                <MessageFiles files={files} />
              </div>
            )}
          </>
        ) : (
          <div className="grid gap-2">
            <TextArea
              autoFocus
              rows={3}
              aria-label="Comment"
              value={edited}
              onChange={event => setEdited(event.target.value)}
            />
            <span className="flex justify-end gap-2">
              <Button size="sm" variant="ghost" onClick={() => setEdited(undefined)}>
                Cancel
              </Button>
              <Button size="sm" onClick={() => void save()}>
                Save
              </Button>
            </span>
          </div>
        )}
        <Reactions reactions={reactions} boot={boot} onReact={react}>
          {isPhone && quick}
        </Reactions>
      </div>
    </li>
  )
}

const QUICK_REACTIONS = ['👍', '🎉', '❤️', '👀', '✅', '🙏']
/**
 * With none given, the first four are offered. With 👍 and 👀 already there, the filter leaves 🎉,
 * ❤️, ✅ and 🙏, and the cut takes nothing more.
 */
const MOST_QUICK = 4

/** What the comment came with, until a press is answered. */
function useReactions({ id, reactions }: WorkComment) {
  // The answer is kept together with the reactions object that it replaces. Once a reload brings a
  // new object, `of` no longer matches and the fresh data wins, so no effect is needed to reset
  // this.
  const [own, setOwn] = useState<{ of: CommentReactions; now: CommentReactions }>()
  const now = own?.of === reactions ? own.now : reactions
  return {
    reactions: now,
    offered: QUICK_REACTIONS.filter(emoji => !now[emoji]).slice(0, MOST_QUICK),
    // Serves the offered emojis and those already given alike. Nothing changes on screen until the
    // answer arrives, and that replaces the whole set.
    async react(emoji: string) {
      try {
        const answer = await rpc('projects.comment.react', id, emoji)
        setOwn({ of: reactions, now: answer.reactions })
      } catch (error) {
        toast.error(errorOrRetry(error))
      }
    },
  }
}

interface ReactionsProps {
  reactions: CommentReactions
  boot: ProjectsBoot
  onReact(emoji: string): void
  /** more to choose from, where they stand here */
  children: ReactNode
}

function Reactions({ reactions, boot: { people, me }, onReact, children }: ReactionsProps) {
  // Pairs each emoji with the ids of those who gave it. The ids yield the count, the names in the
  // title and whether my own button is pressed.
  const entries = Object.entries(reactions)
  if (!entries.length && !children) return null
  return (
    <div className="mt-2 flex flex-wrap items-center gap-1">
      {entries.map(([emoji, by]) => (
        <button
          key={emoji}
          type="button"
          title={by.map(id => findById(people, id)?.name ?? 'Someone').join(', ')}
          aria-pressed={by.includes(me.id)}
          onClick={() => onReact(emoji)}
          className={mergeClasses(
            'num flex h-6 items-center gap-1 rounded-full border border-line px-2 text-xs max-sm:h-8',
            by.includes(me.id) && 'border-violet bg-violet-soft',
          )}
        >
          {emoji} {by.length}
        </button>
      ))}
      {children}
    </div>
  )
}
