/*
 * A card for picking one file, shown as an empty place or as the file that is there. The real
 * input is only hidden from sight and sits inside the label, so a click on the card opens the
 * picker and the keyboard still reaches it. The card checks nothing: the file goes straight to
 * onPick.
 */
import { FileText, Upload } from 'lucide-react'
import { Spinner } from '../../../ui/spinner'

interface FilePickCardProps {
  id?: string
  /** of the file that is there */
  name?: string | undefined
  title: string
  hint: string
  /**
   * Only swaps the icon for a spinner; another file can still be picked meanwhile.
   */
  isBusy?: boolean
  isMissing?: boolean
  accept?: string | undefined
  describedBy?: string | undefined
  labelledBy?: string | undefined
  onPick(file: File): void
}

export function FilePickCard({ name, title, hint, isBusy = false, ...field }: FilePickCardProps) {
  // A name is what tells a filled card from an empty one: it also replaces the title and the hint.
  const Icon = name ? FileText : Upload
  return (
    <label
      className={`flex min-h-16 cursor-pointer items-center gap-4 rounded-lg border border-dashed bg-card px-4 py-3 focus-within:ring-3 focus-within:ring-violet/20 hover:bg-hover ${
        field.isMissing ? 'border-bad' : 'border-line-strong'
      }`}
    >
      <span className="grid size-10 shrink-0 place-items-center rounded-full bg-violet-soft text-violet-ink [&_svg]:size-5">
        {isBusy ? <Spinner /> : <Icon aria-hidden="true" />}
      </span>
      <span className="min-w-0">
        <span className="block truncate font-medium text-base">{name ?? title}</span>
        <span className="block text-compact text-muted">
          {name ? 'Added. Choose another to replace it.' : hint}
        </span>
      </span>
      <input
        type="file"
        id={field.id}
        accept={field.accept}
        aria-describedby={field.describedBy}
        aria-labelledby={field.labelledBy}
        className="sr-only"
        onChange={({ target }) => {
          // The list is empty when nothing was picked, and then onPick isn't called.
          const [file] = target.files ?? []
          if (file) field.onPick(file)
          // the same one can be picked again
          target.value = ''
        }}
      />
    </label>
  )
}
