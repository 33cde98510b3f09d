/*
 * Frames one part of a profile as a titled card, and holds the open state of the form behind an
 * Edit button. EditLink is independent of the card: it hands its state to a render function, so
 * the caller decides which form opens.
 */
import { type ReactNode, useState } from 'react'
import { LinkButton } from '../../ui/form/link-button'
import { InfoTip } from '../../ui/info-tip'
import { TitledCard } from '../../ui/titled-card'

interface ProfileSectionProps {
  title: string
  info?: string
  /** the name a guided tour points at */
  tour?: string
  action?: ReactNode
  children: ReactNode
}

export function ProfileSection({ title, info, tour, action, children }: ProfileSectionProps) {
  return (
    <div data-tour={tour}>
      <TitledCard
        title={title}
        info={info && <InfoTip label={`About ${title.toLowerCase()}`}>{info}</InfoTip>}
        action={action}
      >
        {children}
      </TitledCard>
    </div>
  )
}

/** A section's "Edit" and the form it opens. */
export function EditLink({ what, children }: { what: string; children(form: FormState): ReactNode }) {
  // children is called on every render, also while closed, so the form it returns has to go by
  // open to hide itself.
  const [open, setOpen] = useState(false)
  return (
    <>
      <LinkButton quiet onClick={() => setOpen(true)}>
        Edit<span className="sr-only"> {what.toLowerCase()}</span>
      </LinkButton>
      {children({ open, onClose: () => setOpen(false) })}
    </>
  )
}

interface FormState {
  open: boolean
  onClose(): void
}
