import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'

interface TopStripProps {
  label: string
  icon: LucideIcon
  title: string
  /** in a line below the title */
  about?: ReactNode
  /** the one step that it offers */
  children: ReactNode
}

/** On top of Home: something of one's own, one tap away. */
export const TopStrip = ({ label, icon: Icon, title, about, children }: TopStripProps) => (
  <section
    aria-label={label}
    className="mb-5 flex items-center gap-3 rounded-lg border border-line bg-card py-2.5 pr-2.5 pl-4"
  >
    <Icon className="size-5 shrink-0 text-muted" />
    <p className="min-w-0 grow text-sm">
      <span className="font-medium">{title}</span>
      {about && <span className="block text-compact text-muted">{about}</span>}
    </p>
    {children}
  </section>
)
