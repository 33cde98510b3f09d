/*
 * Loads who may earn and draws a line for each person, under a sentence that counts those switched
 * on. Pressing a line's switch changes nothing yet: it puts the person in `asked`, which opens the
 * dialog. The dialog's reply replaces the loaded data through setData, so the list and the count
 * follow without another load.
 */
import { useState } from 'react'
import type { EarnerRow, IncentiveEligibility } from '../../../model/incentives/methods'
import { monthText } from '../../../model/incentives/words/month-text'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { DialogFor } from '../../ui/dialog-for'
import { Card } from '../../ui/layout'
import { Loading } from '../../ui/loading'
import { ErrorState } from '../../ui/states'
import { VirtualList } from '../../ui/virtual-list'
import { EarnerLine } from './earner-line'
import { EligibilityDialog } from './eligibility-dialog'

/** Who is switched on to earn. `compact` leaves out how that came about. */
export function EligibilityList({ compact = false }: { compact?: boolean }) {
  const { data, setData, error, reload } = useLoaded(() => rpc('inc.eligibility'), [], {
    seenAs: 'inc.eligibility',
  })
  // The person whom the dialog is about; undefined while none is asked for.
  const [asked, setAsked] = useState<EarnerRow>()
  // An error takes the list's place just when there is no data to show. Once data is there, it
  // stays on screen.
  if (!data)
    return error ? (
      <ErrorState compact={compact} error={error} retry={reload} />
    ) : (
      <Loading label="Loading the team" className="min-h-40" />
    )
  return (
    <>
      <p className="mb-3 text-muted text-sm">{countText(data)}</p>
      <Card>
        <VirtualList
          divided
          animate={false}
          items={data.people}
          keyOf={({ id }) => id}
          render={(person, place) => (
            <EarnerLine
              person={person}
              canChange={data.canChange}
              showsHistory={!compact}
              isFirst={place === 0}
              onSwitch={() => setAsked(person)}
            />
          )}
        />
      </Card>
      <DialogFor value={asked}>
        {(person, open) => (
          <EligibilityDialog
            person={person}
            thisMonth={data.month}
            open={open}
            onClose={() => setAsked(undefined)}
            onChanged={setData}
          />
        )}
      </DialogFor>
    </>
  )
}

function countText({ people, month, canChange }: IncentiveEligibility) {
  // With 3 of 12 people eligible the text reads "3 of 12 switched on in" and the month. With none
  // it names no numbers and no month.
  const on = people.filter(({ eligible }) => eligible).length
  const count = on
    ? `${on} of ${people.length} switched on in ${monthText(month)}.`
    : 'Nobody is switched on yet.'
  // Readers without the right to change get the reason added to the same count.
  return canChange ? count : `${count} Only an owner can change this.`
}
