/*
 * Edits the company's reasons for closing a lead, as two lists that are saved together. ownReasons
 * splits the stored reasons into those lists and leaves the fixed ones out; these are shown as
 * badges and never enter the form's value. Both lists go through filled on saving, not while
 * typing, so a new empty row can stand until then.
 */
import { Badge } from '../../ui/badge'
import type { PartProps } from './part-props'
import { SetupCard } from './setup-card'
import { SetupForm } from './setup-form'
import { SetupScreen } from './setup-screen'
import { lockedReason, ownReasons, triesOf } from './setup-words'
import { filled, TextList } from './text-list'
import { usePart } from './use-part'

export function ReasonsSetup({ setup, head, onSaved }: PartProps) {
  // The texts in unq come without their UNQUALIFIED prefix and are saved without it too. The list
  // a reason stands in is what tells its kind.
  const { value, change, form, save } = usePart('reasons', () => ownReasons(setup), { onSaved })
  // Locked reasons pass through lockedReason, so that the one about no contact shows the company's
  // own number of tries.
  return (
    <SetupScreen {...head}>
      <SetupForm
        {...form}
        label="Save the reasons"
        onSave={() =>
          save({ lost: filled(value.lost), unq: filled(value.unq) }, 'Reasons for closing a lead saved.')
        }
      >
        <SetupCard
          title="Always there"
          tip="Leads uses these on its own, so they can’t be changed. “Bad timing” keeps the lead and asks again later."
        >
          <ul className="flex flex-wrap gap-2">
            {setup.locked.map(reason => (
              <li key={reason}>
                <Badge>{lockedReason(reason, triesOf(setup))}</Badge>
              </li>
            ))}
          </ul>
        </SetupCard>
        <SetupCard
          title="Not a sale"
          tip="Leads already closed with a reason you remove keep it in their history."
        >
          <TextList
            noun="Reason"
            placeholder="E.g. Price too high"
            texts={value.lost}
            onChange={lost => change({ lost })}
          />
        </SetupCard>
        <SetupCard title="Unqualified: not a fit for us">
          <TextList
            noun="Reason"
            placeholder="E.g. Outside our area"
            texts={value.unq}
            onChange={unq => change({ unq })}
          />
        </SetupCard>
      </SetupForm>
    </SetupScreen>
  )
}
