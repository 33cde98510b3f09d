/*
 * Gives a titled card an icon in front of its title and an optional anchor for a guided tour.
 */
import type { LucideIcon } from 'lucide-react'
import type { ReactNode } from 'react'
import { TitledCard } from '../../ui/titled-card'

interface ProfileCardProps {
  title: string
  icon: LucideIcon
  action?: ReactNode
  /** the name a guided tour points at */
  tour?: string
  children: ReactNode
}

/**
 * `icon` is renamed to `Icon` because JSX takes a lowercase tag for an HTML element. Without
 * `tour`, React leaves the `data-tour` attribute out.
 */
export const ProfileCard = ({ title, icon: Icon, action, tour, children }: ProfileCardProps) => (
  <div data-tour={tour}>
    <TitledCard
      title={
        <>
          <Icon className="mr-1 size-4 shrink-0 text-muted" aria-hidden="true" />
          {title}
        </>
      }
      action={action}
    >
      {children}
    </TitledCard>
  </div>
)
