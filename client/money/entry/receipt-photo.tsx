import { useState } from 'react'

/** The receipt that was just photographed, to read its amount from. */
export function ReceiptPhoto({ photo }: { photo: File }) {
  const [url] = useState(() => URL.createObjectURL(photo))
  return (
    <img
      src={url}
      alt="The receipt you added"
      onLoad={() => URL.revokeObjectURL(url)}
      className="h-40 w-full rounded-lg bg-surface object-contain"
    />
  )
}
