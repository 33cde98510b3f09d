/*
 * Shows a crash with its reference, ways to go on, and a button that copies the details for
 * support. The card holds no more than the short "copied" notice; what "Try again" and "Go home"
 * do is up to the boundary that draws it. The copied text is put together by crashDetails, which
 * takes the keys of links out before it leaves the page.
 */
import { Copy, House, RefreshCw, TriangleAlert } from 'lucide-react'
import { keyNames, withoutKeys } from '../../../model/outside-links'
import { toClipboard } from '../../core/clipboard'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { PagePreview } from '../../ui/page-preview'
import { previewIdFor } from '../../ui/preview-map'
import { useBriefly } from '../../ui/use-briefly'

interface CrashCardProps {
  title: string
  body: string
  code: string
  error: unknown
  onRetry(): void
  onHome?(): void
  /** over the whole screen */
  full?: boolean
}

export function CrashCard({ title, body, code, error, onRetry, onHome, full = false }: CrashCardProps) {
  // Set for 1.8 seconds, then the button shows the reference again.
  const [copied, setCopied] = useBriefly<true>(1_800)
  const copy = async () => {
    // The notice appears only if the clipboard took the text.
    if (await toClipboard(crashDetails(error, code))) setCopied(true)
  }
  return (
    <div
      role="alert"
      className={mergeClasses(
        'flex flex-col items-center justify-center gap-4 p-6 text-center',
        full ? 'h-dvh' : 'h-full',
      )}
    >
      <span className="relative">
        {!full && previewIdFor() && <PagePreview still className="w-[200px] opacity-60 grayscale" />}
        <span className="mx-auto grid size-10 place-items-center rounded-lg bg-warn-soft text-warn">
          <TriangleAlert className="size-5" aria-hidden="true" />
        </span>
      </span>
      <div>
        <h1 className="font-semibold text-xl">{title}</h1>
        <p className="mt-1.5 max-w-md text-muted text-reading">{body}</p>
      </div>
      <div className="flex gap-2 max-sm:w-full max-sm:flex-col">
        <Button onClick={onRetry}>
          <RefreshCw />
          Try again
        </Button>
        {onHome && (
          <Button variant="outline" onClick={onHome}>
            <House />
            Go home
          </Button>
        )}
      </div>
      <button
        type="button"
        onClick={copy}
        className="hit flex items-center gap-1.5 text-faint text-xs hover:text-foreground"
      >
        <Copy className="size-3.5" aria-hidden="true" />
        {copied ? 'Copied. Send it to support.' : `Reference ${code} · copy details`}
      </button>
    </div>
  )
}

/** What people send around, without the keys of links. */
export function crashDetails(error: unknown, code: string) {
  // A copy of the query, so deleting from it leaves the address itself alone.
  const query = new URLSearchParams(location.search)
  for (const name of keyNames()) query.delete(name)
  // A thrown string such as "boom" is wrapped to get a message. The wrapper's own stack would
  // point to this line instead of the fault, so the next line leaves it out.
  const { message, stack } = error instanceof Error ? error : new Error(String(error))
  // The first six lines are enough to place the fault and keep the message short.
  const lines = error instanceof Error ? (stack ?? '').split('\n').slice(0, 6) : []
  const details = [
    `VexoKX problem ${code}`,
    `When: ${new Date().toISOString()}`,
    `Page: ${query.size ? `?${query}` : '/'}`,
    `Error: ${message}`,
    ...lines,
  ]
  // Messages and stacks can hold addresses too, so the joined text is cleaned once more; the
  // deletions above reach only the page's query.
  return withoutKeys(details.join('\n'))
}
