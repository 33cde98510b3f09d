import { Check, Copy } from 'lucide-react'
import { toast } from 'sonner'
import { toClipboard } from '../core/clipboard'
import { Button } from './button'
import { Input } from './input'
import { mergeClasses } from './merge-classes'
import { useBriefly } from './use-briefly'

interface CopyFieldProps {
  value: string
  label: string
  /** what was copied, for the toast */
  what?: string
  mono?: boolean
  tour?: string
  /** in place of the usual toasts; answers whether it was copied */
  copy?(text: string): Promise<boolean>
}

/** Something to take elsewhere, such as a link. */
export function CopyField({
  value,
  label,
  what,
  mono,
  tour,
  copy = text => copyText(text, what),
}: CopyFieldProps) {
  const [isCopied, showCopied] = useBriefly<true>(1600)
  return (
    <div data-tour={tour} className="flex min-w-0 items-center gap-2">
      <Input
        readOnly
        value={value}
        aria-label={label}
        onFocus={event => event.target.select()}
        className={mergeClasses('min-w-0 truncate', mono && 'font-mono text-compact md:text-compact')}
      />
      <Button
        variant="outline"
        aria-label={`Copy ${label}`}
        onClick={async () => (await copy(value)) && showCopied(true)}
      >
        {isCopied ? <Check /> : <Copy />}
        <span className="max-sm:sr-only">{isCopied ? 'Copied' : 'Copy'}</span>
      </Button>
    </div>
  )
}

/** Puts a text on the clipboard, and tells how that went. */
export async function copyText(text: string, what = 'Link') {
  const isCopied = await toClipboard(text)
  if (isCopied) toast.success(`${what} copied`)
  else toast.error("Couldn't copy. Select it and copy by hand.")
  return isCopied
}
