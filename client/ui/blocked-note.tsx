import { Info } from 'lucide-react'

/** Why something can't be done here and now. */
export const BlockedNote = ({ text }: { text: string }) => (
  <p className="flex items-start gap-2 rounded-md bg-surface p-3 text-muted text-sm">
    <Info className="mt-0.5 size-4 shrink-0" aria-hidden="true" />
    {text}
  </p>
)
