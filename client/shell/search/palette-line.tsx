import type { ReactNode } from 'react'

/** One line of the palette, its words in one column with those of the others. */
export function PaletteLine({ icon, children }: { icon: ReactNode; children: ReactNode }) {
  return (
    <>
      <span className="grid w-8 shrink-0 place-items-center">{icon}</span>
      <span className="min-w-0 grow truncate">{children}</span>
    </>
  )
}
