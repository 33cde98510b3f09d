/*
 * Edits the text that networks share, with its length, a bold button, and pictures by paste, drop
 * or file picker, which all end in `onPictures`. The text belongs to the parent and comes back
 * through `body`. While the assistant writes, the box is read-only and bold is disabled, but
 * pictures can still be added.
 */
import { Bold, ImagePlus, Undo2 } from 'lucide-react'
import { type ClipboardEvent, useId, useRef } from 'react'
import { toast } from 'sonner'
import { SOCIAL_NETWORKS, type SocialNetwork } from '../../../model/social/networks'
import { postLength } from '../../../model/social/post-rules'
import { fromUnicodeBold, hasUnicodeBold, toUnicodeBold } from '../../../model/social/unicode-bold'
import { Button } from '../../ui/button'
import { FileInput } from '../../ui/form/file-input'
import { FormTextArea } from '../../ui/form/form-entries'
import { mergeClasses } from '../../ui/merge-classes'
import { PICTURE_TYPES } from '../../ui/rich/pictures/prepare-picture'
import { typeInto } from '../../ui/type-into'
import { useDropping } from '../../ui/use-dropping'

interface PostBodyProps {
  body: string
  reached: SocialNetwork[]
  /** the assistant writes it just now */
  isWritten: boolean
  /** what it can do with it */
  tip: string
  onChange(body: string): void
  onPictures(files: File[]): void
  /**
   * Undefined when there is nothing to take back; the button is then absent.
   */
  onUndo: (() => void) | undefined
}

/** The text for every network; pictures can be pasted and dropped into it. */
export function PostBody({ body, reached, isWritten, tip, onChange, onPictures, onUndo }: PostBodyProps) {
  const id = useId()
  // Gives `changeBold` the selection, which is known to the DOM element and not to React.
  const field = useRef<HTMLTextAreaElement>(null)
  // The file input is hidden; the visible button opens it by clicking it through this ref.
  const picker = useRef<HTMLInputElement>(null)
  const dropping = useDropping(onPictures)

  // With text beside the picture it returns early, and the browser pastes the text as usual. A
  // picture alone is taken over here.
  const paste = (event: ClipboardEvent) => {
    const { files } = event.clipboardData
    // cells of a spreadsheet come as a picture, too
    if (!files.length || event.clipboardData.getData('text/plain')) return
    event.preventDefault()
    onPictures([...files])
  }

  return (
    <div className="grid gap-1.5">
      <div className="flex items-baseline justify-between gap-3">
        <label htmlFor={id} className="font-medium text-compact">
          Post
        </label>
        <Length body={body} reached={reached} />
      </div>
      <FormTextArea
        {...dropping.on}
        ref={field}
        id={id}
        rows={9}
        placeholder={`${PLACEHOLDER}\n\nTip: ${tip}`}
        readOnly={isWritten}
        value={body}
        onChange={onChange}
        onPaste={paste}
        className={mergeClasses('resize-y', dropping.isOver && 'border-violet bg-violet-soft')}
      />
      <div className="flex flex-wrap gap-2">
        <Button
          variant="outline"
          size="sm"
          title="Bold the selected words (Unicode bold: shows on every network)"
          disabled={isWritten}
          onClick={() => field.current && changeBold(field.current)}
        >
          <Bold />
          Bold
        </Button>
        <Button variant="outline" size="sm" onClick={() => picker.current?.click()}>
          <ImagePlus />
          Add pictures
        </Button>
        <FileInput ref={picker} hidden multiple accept={PICTURE_TYPES.join()} onPick={onPictures} />
        {onUndo && (
          <Button variant="outline" size="sm" onClick={onUndo}>
            <Undo2 />
            Undo Vexo
          </Button>
        )}
      </div>
    </div>
  )
}

const PLACEHOLDER = 'Write your post once. Line breaks, emoji and #hashtags are kept as you write them.'

/** As the network with the least room counts it. */
function Length({ body, reached }: Pick<PostBodyProps, 'body' | 'reached'>) {
  // `filter` makes a new array, so the sort leaves the parent's `reached` in its order. Of two
  // networks with room for 500 and 3000 characters, the one with 500 is shown. Reddit is left out;
  // with it alone, or nothing reached, there is no strictest.
  const [strictest] = reached
    .filter(network => network !== 'reddit')
    .sort((one, other) => SOCIAL_NETWORKS[one].max - SOCIAL_NETWORKS[other].max)
  const count = postLength(strictest ?? 'reddit', body)
  const { max, label } = SOCIAL_NETWORKS[strictest ?? 'reddit']
  return (
    <span
      aria-live="polite"
      className={mergeClasses('num text-compact text-muted', strictest && count > max && 'text-bad')}
    >
      {strictest
        ? `${count.toLocaleString()} / ${max.toLocaleString()} for ${label}`
        : `${count.toLocaleString()} characters`}
    </span>
  )
}

/** Makes the chosen words bold, or plain where any of them is bold; they stay chosen. */
function changeBold(field: HTMLTextAreaElement) {
  // Read first, because typing the new words changes the selection.
  const { selectionStart: from, selectionEnd: to, value } = field
  if (from === to) return toast('Select the words to make bold.')
  const words = value.slice(from, to)
  // A selection that mixes bold and plain becomes plain as a whole; pressing again makes all of it
  // bold.
  const changed = hasUnicodeBold(words) ? fromUnicodeBold(words) : toUnicodeBold(words)
  // The click may have moved the focus to the button.
  field.focus()
  typeInto(field, changed)
  // Uses the new length, since a Unicode bold letter takes two units of a string where a plain one
  // takes one. "Hey" chosen at 4 ended at 7; in bold it ends at 10.
  field.setSelectionRange(from, from + changed.length)
}
