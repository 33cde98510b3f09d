/*
 * The field for writing a comment on a work item, with mentions, attached files and a draft.
 * Sending shows the comment as on its way and empties the field at once, then waits for the server
 * and the reload. If that fails, the text comes back to the field. A key sent along with the
 * request lets a repeated attempt be recognised as the same comment.
 */
import { type KeyboardEvent, useLayoutEffect, useRef } from 'react'
import { toast } from 'sonner'
import type { PresencePerson } from '../../../model/kernel/live'
import type { ProjectsBoot } from '../../../model/projects/boot'
import { rpc, withIdem } from '../../core/rpc'
import { useDraft } from '../../core/use-draft'
import { uuid } from '../../core/uuid'
import { Button } from '../../ui/button'
import { useAttachments } from '../../ui/form/use-attachments'
import { mergeClasses } from '../../ui/merge-classes'
import { TypingLine } from '../../ui/presence'
import { toastFailed } from '../../ui/toast-failed'
import { isUnsettledSave } from '../../ui/use-idempotent-submit'
import { PersonAvatar } from '../glyphs/person-avatar'
import { MOD_KEY } from '../items/mod-key'
import { uploadForWork } from './item-attachments'
import { useMentions } from './use-mentions'

interface CommentBoxProps {
  boot: ProjectsBoot
  itemId: string
  presence: { people: PresencePerson[]; typing(): void }
  /** shows it as on its way; what it answers takes that back */
  onSend(text: string): () => void
  reload(): Promise<void>
}

export function CommentBox({ boot, itemId, presence, onSend, reload }: CommentBoxProps) {
  // The draft is kept under the item's id, so what was begun on one item doesn't turn up on
  // another.
  const { text, setText, giveBack } = useDraft(`pj.comment.${itemId}`)
  // sent again while nobody knows whether it arrived, a comment must not stand there twice
  const unsettled = useRef<{ said: string; key: string }>(undefined)
  const field = useRef<HTMLTextAreaElement>(null)
  const attachments = useAttachments(uploadForWork)
  const mentions = useMentions(field, boot.people, setText)
  // It follows the text and not the typing, so the field also fits after a mention is put in or a
  // failed comment comes back.
  useGrowing(field, text)

  const send = async () => {
    // The keys reach this even while the button is disabled, so the check is needed here too.
    if (attachments.busy) {
      toast('Wait for the file to finish uploading.')
      return
    }
    const body = text.trim()
    const files = attachments.files.map(({ id }) => id)
    // Files alone make a comment; spaces alone don't.
    if (!body && !files.length) return
    // Text and files together tell whether this is the same comment as the one that failed.
    const said = JSON.stringify([body, files])
    // Sent again unchanged, the comment keeps its key; with one letter or file changed, it is a
    // new comment and gets a new key.
    const key = unsettled.current?.said === said ? unsettled.current.key : uuid()
    const takeBack = onSend(body)
    setText('')
    try {
      await withIdem(key, () => rpc('projects.comment', itemId, body, files))
      attachments.clear()
      // Waits for the reload before takeBack runs, so the real comment is there before the
      // provisional one goes.
      await reload()
    } catch (error) {
      // Only when the outcome is unknown is the key worth keeping; after a clear refusal the next
      // attempt starts with a new one.
      unsettled.current = isUnsettledSave(error) ? { said, key } : undefined
      // Gives back the text as it was typed, not the trimmed body. The files are still there, as
      // they're cleared only after the request succeeds.
      giveBack(text)
      toastFailed("Your comment wasn't sent", error)
    }
    // Reached after success and failure alike, since the catch doesn't throw again.
    takeBack()
  }
  const press = (event: KeyboardEvent) => {
    // The mentions see each key first, as the arrows and Enter pick from their list while it's
    // open. Enter without Cmd or Ctrl never sends.
    mentions.press(event)
    if (event.key !== 'Enter' || !(event.metaKey || event.ctrlKey)) return
    event.preventDefault()
    void send()
  }
  return (
    <div
      {...attachments.drop}
      className="relative mt-3 rounded-lg border border-line-strong focus-within:border-violet"
    >
      {mentions.found.length > 0 && (
        <div
          role="listbox"
          aria-label="People"
          className="absolute bottom-full left-2 z-10 mb-1 w-72 rounded-lg border border-line bg-card p-1 shadow-float"
        >
          {mentions.found.map((person, place) => (
            <button
              key={person.id}
              type="button"
              role="option"
              tabIndex={-1}
              aria-selected={place === mentions.marked}
              onMouseDown={event => event.preventDefault()}
              onClick={() => mentions.choose(person)}
              className={mergeClasses(
                'flex w-full items-center gap-2 rounded-sm px-2 py-1.5 text-left text-sm hover:bg-hover max-sm:py-2.5',
                place === mentions.marked && 'bg-hover',
              )}
            >
              <PersonAvatar person={person} size={18} />
              <span className="truncate">{person.name}</span>
              <span className="ml-auto truncate text-muted text-xs">{person.dept}</span>
            </button>
          ))}
        </div>
      )}
      <textarea
        ref={field}
        rows={3}
        aria-label="Comment"
        placeholder="Write a comment… @name to bring someone in"
        maxLength={10_000}
        value={text}
        onChange={event => {
          setText(event.target.value)
          mentions.look()
          // Others are told of typing only once there is more than spaces.
          if (event.target.value.trim()) presence.typing()
        }}
        onKeyDown={press}
        onPaste={event => {
          // Pasted text brings no files and goes into the field as usual.
          if (event.clipboardData.files.length) void attachments.add(event.clipboardData.files)
        }}
        className="block max-h-[45vh] min-h-[76px] w-full resize-none bg-transparent px-3 py-2.5 text-base outline-none placeholder:text-faint sm:text-sm"
      />
      <div className="grid gap-1.5 px-2 pb-2">
        {attachments.chips}
        <TypingLine people={presence.people} className="px-1" />
        <div className="flex items-center gap-2">
          {attachments.picker}
          <span className="grow text-right text-muted text-xs max-sm:invisible">{MOD_KEY} Enter</span>
          <Button
            size="sm"
            disabled={attachments.busy || (!text.trim() && !attachments.files.length)}
            onClick={() => void send()}
          >
            Comment
          </Button>
        </div>
      </div>
    </div>
  )
}

/** As high as its text, up to a limit of its style. */
function useGrowing(field: { current: HTMLTextAreaElement | null }, text: string) {
  // biome-ignore lint/correctness/useExhaustiveDependencies: its height follows the text
  useLayoutEffect(() => {
    if (!field.current) return
    // scrollHeight is never less than the height the field already has, so without this reset it
    // would grow but not shrink when lines are deleted. As a layout effect, it's done before the
    // browser paints.
    field.current.style.height = '0'
    field.current.style.height = `${field.current.scrollHeight}px`
  }, [text, field])
}
