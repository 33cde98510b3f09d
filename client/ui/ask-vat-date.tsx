/*
 * Saves without saying what the date means, and asks only when that fails with the code `vatdate`;
 * the answer goes into a second save. The choice is held twice: in the state of the radio cards,
 * which redraws them, and in a variable of the waiting save, which the cards set through a
 * callback. The second is needed because the dialog itself answers just yes or no.
 */
import { useState } from 'react'
import type { VatDate } from '../../model/company/details'
import { RpcError } from '../core/rpc'
import { ask } from './ask'
import { RadioCard } from './form/radio-card'

/** Saves a date of VAT registration; where sales depend on it, only once somebody said what it is. */
export async function saveVatDate<Result>(save: (vatDate?: VatDate) => Promise<Result>) {
  try {
    return await save()
  } catch (failure) {
    if (!(failure instanceof RpcError) || failure.code !== 'vatdate') throw failure
    // Has to begin with the card that is shown as chosen, for a yes without a click on the cards
    // saves this value.
    let chosen: VatDate = 'newer'
    const isSure = await ask({
      title: 'What is the new date?',
      body: <Choice text={failure.message} first={chosen} onChoice={date => (chosen = date)} />,
      confirm: 'Save',
    })
    if (!isSure) throw failure
    return save(chosen)
  }
}

interface ChoiceProps {
  text: string
  first: VatDate
  onChoice(date: VatDate): void
}

function Choice({ text, first, onChoice }: ChoiceProps) {
  const [on, setOn] = useState(first)
  return (
    <>
      {text}
      <div role="radiogroup" aria-label="What the new date is" className="mt-4 grid gap-3 text-foreground">
        {(Object.keys(DATES) as VatDate[]).map(date => (
          <RadioCard
            key={date}
            {...DATES[date]}
            on={date === on}
            onClick={() => {
              setOn(date)
              onChoice(date)
            }}
          />
        ))}
      </div>
    </>
  )
}

const DATES: Record<VatDate, { title: string; desc: string }> = {
  newer: { title: 'That of a newer certificate', desc: 'The VAT of earlier months stays as it is.' },
  right: {
    title: 'The right one: before, it was wrong',
    desc: 'Months that are neither closed nor filed are worked out anew.',
  },
}
