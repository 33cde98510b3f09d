import { Check, Copy, X } from 'lucide-react'
import { useId, useState } from 'react'
import { createRoot } from 'react-dom/client'
import { Button } from '../../ui/button'
import type { KeptField } from './typed-fields'

const ID = 'vkx-kept'

/** Offers texts that were typed before an update and found no place after it. */
export function showKept(fields: KeptField[]) {
  if (!fields.length || document.getElementById(ID)) return
  const place = document.createElement('div')
  place.id = ID
  document.body.append(place)
  const root = createRoot(place)
  const close = () => {
    root.unmount()
    place.remove()
  }
  root.render(<KeptCard fields={fields} onClose={close} />)
}

function KeptCard({ fields, onClose }: { fields: KeptField[]; onClose(): void }) {
  const title = useId()
  return (
    <section
      role="dialog"
      aria-labelledby={title}
      data-no-keep=""
      className="vkx-fade-in fixed inset-x-3 bottom-[calc(12px+var(--above-tabs)+var(--below-tabs))] z-40 rounded-xl border border-line bg-card p-5 shadow-float [--from:0_24px] sm:right-5 sm:left-auto sm:w-[400px]"
    >
      <div className="flex items-start gap-3">
        <h2 id={title} className="grow font-semibold text-lg">
          Kept from before the update
        </h2>
        <Button variant="ghost" size="icon" aria-label="Close" className="-mt-1 -mr-2" onClick={onClose}>
          <X />
        </Button>
      </div>
      <p className="mt-1 text-muted text-sm">
        You were typing this when VexoKX updated. Copy it back where it belongs.
      </p>
      <ul className="quiet-scroll mt-3 max-h-[40vh] divide-y divide-line overflow-y-auto">
        {fields.map(({ key, label, value }) => (
          <li key={key} className="flex items-start gap-3 py-3">
            <div className="min-w-0 grow">
              {label && <p className="font-medium text-2xs text-muted uppercase tracking-wide">{label}</p>}
              <p className="line-clamp-4 whitespace-pre-line break-words text-sm">{value}</p>
            </div>
            <CopyButton text={value} />
          </li>
        ))}
      </ul>
    </section>
  )
}

function CopyButton({ text }: { text: string }) {
  const [isCopied, setCopied] = useState(false)
  const copy = async () => {
    await navigator.clipboard.writeText(text)
    setCopied(true)
    setTimeout(() => setCopied(false), 1_500)
  }
  return (
    <Button variant="outline" size="sm" onClick={() => copy().catch(() => {})}>
      {isCopied ? <Check /> : <Copy />}
      {isCopied ? 'Copied' : 'Copy'}
    </Button>
  )
}
