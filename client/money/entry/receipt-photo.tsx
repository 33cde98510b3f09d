import { ZoomIn } from 'lucide-react'
import { useState } from 'react'
import { openBlob } from '../../core/open-file'

/** The receipt that was just photographed, to read its amount from; a tap opens it over the page. */
export function ReceiptPhoto({ photo }: { photo: File }) {
  const [url] = useState(() => URL.createObjectURL(photo))
  return (
    <button
      type="button"
      aria-label="Enlarge the receipt"
      onClick={() => openBlob(photo.name, photo)}
      className="relative block w-full cursor-zoom-in overflow-hidden rounded-lg bg-surface"
    >
      <img
        src={url}
        alt="The receipt you added"
        onLoad={() => URL.revokeObjectURL(url)}
        className="h-40 w-full object-contain"
      />
      <span className="absolute right-2 bottom-2 grid size-8 place-items-center rounded-full border border-line bg-card text-muted">
        <ZoomIn className="size-4" aria-hidden="true" />
      </span>
    </button>
  )
}
