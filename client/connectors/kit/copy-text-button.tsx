/*
 * Puts the given text on the clipboard and says so in its own label for a moment; a copy that
 * fails shows a toast instead.
 */
import { toast } from 'sonner'
import { toClipboard } from '../../core/clipboard'
import { LinkButton } from '../../ui/form/link-button'
import { useBriefly } from '../../ui/use-briefly'

export function CopyTextButton({ text }: { text: string }) {
  const [isCopied, showCopied] = useBriefly<true>(1500)
  const copy = async () => {
    if (await toClipboard(text)) showCopied(true)
    else toast.error("Couldn't copy.")
  }
  return <LinkButton onClick={copy}>{isCopied ? 'Copied' : 'Copy'}</LinkButton>
}
