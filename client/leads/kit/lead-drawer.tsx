import type { ComponentProps } from 'react'
import { FormModal } from '../../ui/form/form-modal'

type LeadDrawerProps = Omit<ComponentProps<typeof FormModal>, 'size'> & {
  /** a line above the title, such as whom it's about */
  kicker?: string | undefined
}

/** The sheet of everything that is done with one lead. */
export function LeadDrawer({ kicker, title, ...rest }: LeadDrawerProps) {
  return (
    <FormModal
      {...rest}
      title={
        <>
          {kicker && (
            <span className="mb-1 block truncate font-normal text-compact text-muted">{kicker}</span>
          )}
          {title}
        </>
      }
    />
  )
}
