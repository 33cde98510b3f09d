/*
 * Asks when the company's books begin and switches Money on, or confirms the dates if it's already
 * on. Books loads the current setup and chooses between the two. In SwitchOn, what the user says
 * goes through firstBooks, whose dates are both shown on screen and sent to the server, so the two
 * agree. Switching on comes first and the question is answered after it, so that a failed switch
 * leaves the question open.
 */
import { CalendarDays, Check, Sparkles } from 'lucide-react'
import { useState } from 'react'
import { shortDate } from '../../../model/dates'
import { type OnboardState, setupStepData } from '../../../model/setup/setup'
import { rpc } from '../../core/rpc'
import { useLoaded } from '../../core/use-loaded'
import { ChoicePills } from '../../ui/form/choice-pills'
import { Field } from '../../ui/form/field'
import { useStep } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { LabelledField } from '../../ui/inputs/labelled-field'
import { NotLoaded } from '../../ui/not-loaded'
import { AnswerButtons } from '../flow/answer-buttons'
import { ChoiceCards } from '../flow/choice-cards'
import type { StepProps } from '../flow/step-props'
import { ToldBox } from '../flow/told-box'
import { type BooksFrom, firstBooks, isDayNeeded, type Said } from './first-books'

export function Books(props: StepProps) {
  // Nothing else is drawn until this arrives, because `books.on` decides which of the two forms
  // applies.
  const { data: books, error, reload } = useLoaded(() => rpc('acc.setup.get'), [], { live: false })
  if (!books) return <NotLoaded error={error} retry={reload} rows={3} compact />
  if (!books.on) return <SwitchOn {...props} />
  return (
    <>
      <ToldBox icon={Check}>
        Money is on. Your books start on {shortDate(books.books_from)}.
        {books.state === 'setup' && ' Until you finish setup you can still change these dates.'}
      </ToldBox>
      <AnswerButtons label="Continue" {...props} onAnswer={() => props.answer('done')} />
    </>
  )
}

const FIRST_YEARS = [
  ['no', 'No'],
  ['yes', 'Yes'],
  ['not_sure', 'Not sure'],
] as const

function SwitchOn({ state, busy, answer }: StepProps) {
  // `from` is left out until somebody picks a card, so the suggested start follows the other
  // answers. "Not sure" counts like "no" for the dates: the first period ends with the usual year.
  const [said, setSaid] = useState<Said>({ incorporated: '', firstYear: 'not_sure', firstEnd: '' })
  const { busy: switching, step } = useStep()
  // Worked out again on each render. For a company begun on 2024-03-10 with a June year end, seen
  // on 2024-12-20, `starts` holds 2024-03-10 and 2024-07-01. With a trial balance the later one is
  // suggested. A picked start that no longer exists after a change of date gives way to the
  // suggestion.
  const { starts, from, dates } = firstBooks(state, said)
  const switchOn = async () => {
    // `first_year` goes along beside the dates, so "not sure" reaches the server as such and not
    // just as the usual year end.
    const isOn = await step('on', () =>
      rpc('acc.setup.switchOn', { ...dates, ...planOf(state), first_year: said.firstYear }),
    )
    // The typed day is saved with the answer only if there is one; otherwise the values stay
    // empty.
    if (isOn) await answer('done', said.incorporated ? { incorporated: said.incorporated } : {})
  }
  const asksDay = isDayNeeded(state)
  // Without the day firstBooks falls back to today, and its dates would mean nothing. So the start
  // cards and the summary stay hidden and the button is disabled until a day is typed.
  const lacksDay = asksDay && !said.incorporated
  return (
    <>
      {asksDay && (
        <Field
          label="When was the company incorporated?"
          hint="Or registered, if it isn't a limited company. Your books can start from that day on."
        >
          <DateInput
            value={said.incorporated}
            max={state.today}
            onChange={incorporated => setSaid({ ...said, incorporated })}
          />
        </Field>
      )}
      <LabelledField
        label="Did the board set a different first financial period?"
        hint="Some companies' first period runs longer, up to 18 months. Not sure is fine: you'll confirm before setup is final."
        isSmall
      >
        <ChoicePills
          label="First period"
          items={FIRST_YEARS}
          value={said.firstYear}
          onChange={firstYear => setSaid({ ...said, firstYear })}
        />
      </LabelledField>
      {said.firstYear === 'yes' && (
        <Field label="The first period ends on">
          <DateInput value={said.firstEnd} onChange={firstEnd => setSaid({ ...said, firstEnd })} />
        </Field>
      )}
      {!lacksDay && starts.after && (
        <LabelledField label="Where should the books start?" isSmall>
          <ChoiceCards
            label="Where should the books start?"
            choices={startChoices(starts)}
            value={from}
            onChange={next => setSaid({ ...said, from: next })}
          />
        </LabelledField>
      )}
      {!lacksDay && (
        <ToldBox icon={CalendarDays}>
          Your books start on {shortDate(dates.books_from)}
          {from !== 'now' && `, and your first financial year ends on ${shortDate(dates.first_to)}`}.
          Everything before the start is one opening figure; everything after is recorded entry by entry.
        </ToldBox>
      )}
      <AnswerButtons
        label={switching ? 'Switching on…' : 'Switch Money on'}
        icon={Sparkles}
        working={Boolean(switching)}
        disabled={lacksDay}
        busy={busy || Boolean(switching)}
        answer={answer}
        note={state.can.open_anyway ? undefined : 'Only an owner can switch Money on.'}
        onAnswer={switchOn}
      />
    </>
  )
}

/** What was answered on the way here. */
function planOf(state: OnboardState) {
  // Services stand in where the question about work has no answer yet.
  const { sells = ['services' as const] } = setupStepData(state, 'basics', 'work')
  // Anything but "registered" or "enlisted", an unanswered question included, is sent as not
  // registered.
  const { vat } = setupStepData(state, 'basics', 'tax')
  // "Not sure" and no answer both leave `start` out of the request altogether.
  const { how } = setupStepData(state, 'money', 'start')
  return {
    sells,
    vat_status: vat === 'registered' || vat === 'enlisted' ? vat : ('not_registered' as const),
    ...(how && how !== 'not_sure' && { start: how }),
  }
}

/** Those that a company of its age has. */
function startChoices({ inc, after, now }: Partial<Record<BooksFrom, string>>) {
  // The form shows these cards only if `after` exists, and `inc` is always set, so just `now`
  // needs a check. firstBooks picks only a start that has a date, so the selected value can't be a
  // card that's left out here.
  return {
    inc: {
      title: `From ${shortDate(inc)}`,
      desc: 'The day the company began: catch up the whole first year here.',
    },
    after: {
      title: `From ${shortDate(after)}`,
      desc: 'The first year was prepared elsewhere; start after it ends.',
    },
    ...(now && {
      now: { title: `From ${shortDate(now)}`, desc: 'Earlier years were prepared elsewhere.' },
    }),
  } as Record<BooksFrom, { title: string; desc: string }>
}
