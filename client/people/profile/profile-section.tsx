import { type ReactNode, useState } from 'react'
import { BlockTitle } from '../../ui/form/block-title'
import { LinkButton } from '../../ui/form/link-button'
import { InfoTip } from '../../ui/info-tip'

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
    <section data-tour={tour} className="rounded-lg border border-line bg-card px-5 pt-4 pb-3">
      <BlockTitle
        title={title}
        info={info && <InfoTip label={`About ${title.toLowerCase()}`}>{info}</InfoTip>}
        action={action}
      />
      {children}
    </section>
  )
}

/** A section's "Edit" and the form it opens. */
export function EditLink({ what, children }: { what: string; children(form: FormState): ReactNode }) {
  const [open, setOpen] = useState(false)
  return (
    <>
      <LinkButton onClick={() => setOpen(true)}>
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
