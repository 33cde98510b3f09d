import { Check, Copy } from 'lucide-react'
import { toast } from 'sonner'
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
}

/** Something to take elsewhere, such as a link. */
export function CopyField({ value, label, what = 'Link', mono, tour }: CopyFieldProps) {
  const [isCopied, showCopied] = useBriefly<true>(1400)
  const copy = async () => {
    if (await copyText(value, what)) showCopied(true)
  }
  return (
    <div data-tour={tour} className="flex min-w-0 items-center gap-2">
      <Input
        readOnly
        value={value}
        aria-label={label}
        onFocus={event => event.target.select()}
        className={mergeClasses('min-w-0 truncate', mono && 'font-mono text-compact md:text-compact')}
      />
      <Button variant="outline" aria-label={`Copy ${label}`} onClick={copy}>
        {isCopied ? <Check /> : <Copy />}
        <span className="max-sm:sr-only">{isCopied ? 'Copied' : 'Copy'}</span>
      </Button>
    </div>
  )
}

/** Puts a text on the clipboard, and says whether it got there. */
export async function copyText(text: string, what = 'Link') {
  try {
    await navigator.clipboard.writeText(text)
    toast.success(`${what} copied`)
    return true
  } catch {
    toast.error("Couldn't copy. Select it and copy by hand.")
    return false
  }
}
