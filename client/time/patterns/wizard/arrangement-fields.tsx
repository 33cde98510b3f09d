/*
 * Picks the form for `body.arrangement` and passes its props through untouched, so all the forms
 * edit the same body through the same `set`. Arrangements without numbers get a short explanation
 * instead.
 */
import type { ArrangementFieldsProps } from './arrangement-fields-props'
import { FixedFields } from './fixed-fields'
import { FlexibleFields } from './flexible-fields'
import { RotatingFields } from './rotating-fields'
import { WeeklyFields } from './weekly-fields'

/** The numbers that matter for an arrangement, and no others. */
export function ArrangementFields(props: ArrangementFieldsProps) {
  switch (props.body.arrangement) {
    case 'fixed':
      return <FixedFields {...props} />
    case 'flex_day':
      return <FlexibleFields {...props} />
    case 'weekly':
      return <WeeklyFields {...props} />
    case 'rotating':
      return <RotatingFields {...props} />
    case 'output':
      return (
        <NothingToSet>
          They can check in to log visits and where they were, but they're never late, absent or short of
          hours. Pay follows their results.
        </NothingToSet>
      )
    // Takes whatever the cases above don't name. A new arrangement would land here and claim that
    // check-in is hidden, so it needs a case of its own.
    default:
      return (
        <NothingToSet>
          The check-in button is hidden for them and no attendance is judged. Their leave still works.
        </NothingToSet>
      )
  }
}

/**
 * A `const` may stand below its use here, because it is read when the component renders, after the
 * module has loaded.
 */
const NothingToSet = ({ children }: { children: string }) => (
  <div className="rounded-md bg-surface p-4 text-sm">
    <p className="font-medium">Nothing to set.</p>
    <p className="mt-1 text-muted">{children}</p>
  </div>
)
