import type { ReactNode } from 'react'

/** A name over what isn't a single control. */
export function LabelledField({
  label,
  hint,
  children,
}: {
  label: string
  hint?: ReactNode
  children: ReactNode
}) {
  return (
    <div>
      <p className="font-medium text-sm">{label}</p>
      {hint && <p className="mt-0.5 text-compact text-muted">{hint}</p>}
      <div className="mt-2">{children}</div>
    </div>
  )
}
