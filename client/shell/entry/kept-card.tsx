/*
 * Shows a card with the texts that could not be put back, each with a button that copies it.
 * showKept makes its own React root in a div at the end of the body, so the card depends on no
 * other component to draw it. Its items are fixed when it opens, and closing takes away both the
 * root and the div.
 */
import { Check, Copy, X } from 'lucide-react'
import { useId } from 'react'
import { createRoot } from 'react-dom/client'
import { toClipboard } from '../../core/clipboard'
import type { KeptItem } from '../../core/kept-fields'
import { BottomCard } from '../../ui/bottom-card'
import { Button } from '../../ui/button'
import { useBriefly } from '../../ui/use-briefly'

const ID = 'vkx-kept'

/** Offers what was typed before an update and found no place afterwards. */
export function showKept(items: Pick<KeptItem, 'label' | 'value'>[]) {
  // With no items there is nothing to offer. While a card is open, a second call is dropped whole,
  // and its items don't join those on show.
  if (!items.length || document.getElementById(ID)) return
  const place = document.createElement('div')
  place.id = ID
  document.body.append(place)
  const root = createRoot(place)
  const close = () => {
    // Both steps are needed: with unmounting alone the empty div would stay, and its id would stop
    // the next call from showing anything.
    root.unmount()
    place.remove()
  }
  root.render(<KeptCard items={items} onClose={close} />)
}

function KeptCard({ items, onClose }: { items: Pick<KeptItem, 'label' | 'value'>[]; onClose(): void }) {
  const title = useId()
  return (
    <BottomCard corner aria-labelledby={title} data-no-keep="">
      <div className="flex items-start gap-3">
        <h2 id={title} className="grow font-semibold text-lg">
          Kept from before the update
        </h2>
        <Button variant="ghost" aria-label="Close" onClick={onClose} className="-my-1 -mr-1.5 size-8 p-0">
          <X />
        </Button>
      </div>
      <p className="mt-1 text-compact text-muted">
        You were typing this when VexoKX updated. Copy it back where it belongs.
      </p>
      <ul className="quiet-scroll mt-3 max-h-[40dvh] divide-y divide-line overflow-y-auto">
        {items.map(({ label, value }, index) => (
          <li key={index} className="flex items-start gap-3 py-2.5">
            <div className="min-w-0 grow">
              {label && <p className="font-medium text-2xs text-muted uppercase tracking-wide">{label}</p>}
              <p className="line-clamp-4 whitespace-pre-wrap break-words text-sm">{value}</p>
            </div>
            <CopyButton text={value} />
          </li>
        ))}
      </ul>
    </BottomCard>
  )
}

function CopyButton({ text }: { text: string }) {
  const [copied, setCopied] = useBriefly<true>(1_500)
  // whoever's browser refuses can still select the text
  const copy = async () => {
    // Only a copy that went through changes the label; after a refusal the button still reads
    // Copy.
    if (await toClipboard(text)) setCopied(true)
  }
  return (
    <Button size="sm" variant="outline" onClick={copy} className="min-w-[88px]">
      {copied ? <Check /> : <Copy />}
      {copied ? 'Copied' : 'Copy'}
    </Button>
  )
}
