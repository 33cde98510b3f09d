/*
 * Shows a value with a copy control, under an optional label and above an optional hint.
 */
import type { ReactNode } from 'react'
import { toast } from 'sonner'
import { toClipboard } from '../../core/clipboard'
import { CopyField } from '../../ui/copy-field'

interface CopyBoxProps {
  label?: string
  value: string
  /**
   * On unless switched off, since values here are mostly addresses and keys.
   */
  mono?: boolean
  hint?: ReactNode
}

/** Something to paste into another tool. */
export const CopyBox = ({ label, value, mono = true, hint }: CopyBoxProps) => (
  <div className="grid grid-cols-1 gap-1.5">
    {label && <span className="font-medium text-compact">{label}</span>}
    <CopyField label={label ?? 'Value'} value={value} mono={mono} copy={copy} />
    {hint && <p className="text-compact text-muted">{hint}</p>}
  </div>
)

/**
 * Failure comes back as false, not as an error. It's told in a toast and also returned, so
 * CopyField learns the outcome.
 */
async function copy(text: string) {
  const isCopied = await toClipboard(text)
  if (!isCopied) toast.error("Couldn't copy. Select the text and copy it yourself.")
  return isCopied
}
