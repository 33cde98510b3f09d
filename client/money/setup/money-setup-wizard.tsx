/*
 * Collects the answers for switching Money on in three steps and sends them in one call at the
 * end. The wizard component owns the answers; the steps keep no state and hand back partial
 * changes that it merges, so going back loses nothing. The dates are not stored but derived from
 * the answers on each render. The same function serves the last step's cards and the call, so what
 * is shown is what is sent.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import { addDays, laterOf, shortDate } from '../../../model/dates'
import {
  type BooksStart,
  correctableUntil,
  type FirstYear,
  SELLS,
  type Sells,
  type SetupState,
  STARTS,
  VAT_STATUSES,
  type VatStatus,
} from '../../../model/money/setup'
import { periodOf } from '../../../model/periods'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { Button } from '../../ui/button'
import { ChoicePills } from '../../ui/form/choice-pills'
import { Field } from '../../ui/form/field'
import { FormError } from '../../ui/form/form-error'
import { RadioCard } from '../../ui/form/radio-card'
import { useSaving } from '../../ui/form/use-saving'
import { DateInput } from '../../ui/inputs/date-input'
import { mergeClasses } from '../../ui/merge-classes'
import { NoteBox } from '../../ui/note-box'
import { Page } from '../../ui/page'
import { PageHeader } from '../../ui/page-header'

/** With the company, after its first financial year, or with the one that runs now. */
type BooksFrom = 'start' | 'second' | 'now'

interface Answers {
  sells: Sells[]
  vat: VatStatus
  start: BooksStart
  incorporated: string
  firstYear: FirstYear
  /**
   * Counts only while firstYear is 'yes'; under the other answers it is kept but ignored.
   */
  firstEnd: string
  /**
   * A kind of start, not a date, so the start moves along when the incorporation date or the first
   * period changes.
   */
  from: BooksFrom
  /** the month in which the company's years begin */
  fy_start: number
}

/** Three steps that switch Money on; nothing is final until setup is finished. */
export function MoneySetupWizard({ today, setup }: { today: string; setup: SetupState }) {
  const [step, setStep] = useState(1)
  // These values seed the state once; a later setup prop doesn't overwrite the answers. An empty
  // sells list becomes services, so the first step can be passed at once, and a missing
  // incorporation date becomes today.
  const [answers, setAnswers] = useState<Answers>({
    ...{ sells: setup.sells.length ? setup.sells : ['services'], vat: setup.vat, start: setup.start },
    ...{ incorporated: setup.incorporated || today, firstYear: 'not_sure', firstEnd: '' },
    from: setup.start === 'new' ? 'start' : 'now',
    fy_start: setup.fy_start ?? 7,
  })
  const { busy, error, save } = useSaving()
  // Merges over the answers of this render, so two calls in one event would lose the first change.
  // A step that changes two fields passes them together.
  const set = (part: Partial<Answers>) => setAnswers({ ...answers, ...part })
  const dates = datesOf(answers, today)
  // The first step needs something sold, and the last an incorporation date, which the date field
  // can clear. The second never blocks.
  const canGoOn = step === 1 ? answers.sells.length > 0 : step === 2 || Boolean(answers.incorporated)
  // The end of the first period travels as first_to, whether chosen or derived. The message shows
  // the start date the service answers with, not the local one.
  const switchOn = () =>
    save(
      () =>
        rpc('acc.setup.switchOn', {
          ...{ first_from: dates.first_from, first_to: dates.first_to, books_from: dates.books_from },
          ...{
            fy_start: answers.fy_start,
            sells: answers.sells,
            first_year: answers.firstYear,
            start: answers.start,
          },
          vat_status: answers.vat,
        }),
      ({ books_from }) => toast.success(`Money is on. Your books start ${shortDate(books_from)}.`),
    )
  return (
    <Page width="form">
      <PageHeader
        title={translate('setup.title')}
        desc={`Step ${step} of 3. Nothing here is final until you tap Finish setup.`}
      />
      <div className="grid grid-cols-1 gap-6">
        {step === 1 && <WhatYouSell answers={answers} onChange={set} />}
        {step === 2 && <HowToStart answers={answers} onChange={set} />}
        {step === 3 && <Dates answers={answers} today={today} onChange={set} />}
        <FormError error={error} />
        <div className="flex justify-end gap-2">
          {step > 1 && (
            <Button variant="outline" onClick={() => setStep(step - 1)}>
              {translate('entry.back')}
            </Button>
          )}
          <Button disabled={!canGoOn || busy} onClick={step < 3 ? () => setStep(step + 1) : switchOn}>
            {step < 3 ? translate('entry.next') : busy ? 'Switching on…' : 'Switch Money on'}
          </Button>
        </div>
      </div>
    </Page>
  )
}

/** The books can leave out only years that are over. */
function datesOf({ incorporated, firstYear, firstEnd, from, fy_start }: Answers, today: string) {
  // The twelve-month year around a day: with fy_start 7, 2025-09-01 falls in the year from
  // 2025-07-01 to 2026-06-30.
  const yearOf = (day: string) => periodOf(day, 12, fy_start)
  // A chosen end counts once it is filled in; until then the regular year end stands in. An empty
  // incorporation date skips yearOf here and addDays below.
  const first_to = firstYear === 'yes' && firstEnd ? firstEnd : incorporated && yearOf(incorporated).to
  const second = incorporated && addDays(first_to, 1)
  // Days are written year-month-day, so comparing the strings compares the dates. A first year
  // that ended yesterday counts as over, because second is then today.
  const isOver = second <= today
  // While the first year runs, the three starts are the incorporation date. laterOf matters after
  // a first period that ends inside the current year: if it ends on 2026-09-30, with today
  // 2026-12-24 and July years, second is 2026-10-01 but the year began on 2026-07-01. The later
  // day wins, so the books don't start inside the first period.
  const starts = {
    start: incorporated,
    second: isOver ? second : incorporated,
    now: isOver ? laterOf(second, yearOf(today).from) : incorporated,
  }
  return { first_from: incorporated, first_to, starts, books_from: starts[from] }
}

interface StepProps {
  answers: Answers
  onChange(part: Partial<Answers>): void
}

function WhatYouSell({ answers: { sells, vat }, onChange }: StepProps) {
  // Removes a kind that is chosen and appends one that isn't. The list may become empty, which
  // disables Next.
  const toggle = (kind: Sells) =>
    onChange({ sells: sells.includes(kind) ? sells.filter(one => one !== kind) : [...sells, kind] })
  return (
    <>
      <fieldset>
        <legend className="mb-2 font-medium text-sm">{translate('setup.sells')}</legend>
        <div className="flex flex-wrap gap-2">
          {Object.entries(SELLS).map(([kind, label]) => (
            <button
              key={kind}
              type="button"
              aria-pressed={sells.includes(kind as Sells)}
              onClick={() => toggle(kind as Sells)}
              className={mergeClasses(
                'min-h-10 rounded-full border border-line px-4 py-2 text-left text-sm hover:bg-hover',
                sells.includes(kind as Sells) && 'border-primary bg-primary text-on-primary hover:bg-primary',
              )}
            >
              {label}
            </button>
          ))}
        </div>
      </fieldset>
      {(sells.includes('goods') || sells.includes('cod')) && (
        <NoteBox tone="violet">
          We value stock at average cost, by a month-end count. Your accountant can change this.
        </NoteBox>
      )}
      <div>
        <p className="mb-2 font-medium text-sm">{translate('setup.vat')}</p>
        <ChoicePills
          label={translate('setup.vat')}
          dropdown={false}
          items={Object.entries(VAT_STATUSES).map(([key, label]) => [key as VatStatus, label] as const)}
          value={vat}
          onChange={next => onChange({ vat: next })}
          className="flex-wrap"
        />
      </div>
      {vat === 'enlisted' && (
        <NoteBox>
          Your sales carry no VAT. Turnover tax is filed with Mushak 9.2, which Money doesn’t prepare.
        </NoteBox>
      )}
    </>
  )
}

/**
 * Picking a card also resets from, so coming back to this step and tapping replaces a start chosen
 * on the last one: 'new' goes with incorporation, the others with the current year.
 */
const HowToStart = ({ answers: { start }, onChange }: StepProps) => (
  <div role="radiogroup" aria-label={translate('setup.start')} className="grid grid-cols-1 gap-3">
    <p className="font-medium text-sm">{translate('setup.start')}</p>
    {Object.entries(STARTS).map(([key, { title, desc }]) => (
      <RadioCard
        key={key}
        on={start === key}
        onClick={() => onChange({ start: key as BooksStart, from: key === 'new' ? 'start' : 'now' })}
        title={title}
        badge={key === 'catchup' && 'Recommended'}
        desc={desc}
      />
    ))}
  </div>
)

function Dates({ answers, today, onChange }: StepProps & { today: string }) {
  const { incorporated, firstYear, firstEnd, fy_start } = answers
  // Without a date there is nothing to derive or format, so just this field is shown until one is
  // entered.
  if (!incorporated)
    return (
      <Field label="When was the company incorporated?" hint="From Company secretarial where it is recorded.">
        <DateInput value="" max={today} onChange={day => onChange({ incorporated: day })} />
      </Field>
    )
  const { first_to, books_from, starts } = datesOf(answers, today)
  const choices = [
    {
      from: 'start',
      title: `From incorporation (${shortDate(starts.start)})`,
      desc: 'Catch up the whole first year',
    },
    {
      from: 'second',
      title: `From ${shortDate(starts.second)}`,
      desc: 'The first year is prepared elsewhere',
    },
    { from: 'now', title: `From ${shortDate(starts.now)}`, desc: 'Earlier years are prepared elsewhere' },
  ] as const
  // Keeps the first card for each date. For a company of 2025-09-01 seen on 2026-12-24 with July
  // years, 'second' and 'now' both give 2026-07-01, so the 'now' card is dropped.
  const different = choices.filter(
    ({ from }, at) => !choices.slice(0, at).some(before => starts[before.from] === starts[from]),
  )
  // A card is on when its date equals books_from, not when its from matches the answer: with 'now'
  // chosen but its card dropped as a duplicate, the 'second' card must still show as selected. A
  // single remaining card is no choice, so the group is hidden.
  return (
    <>
      <Field label="When was the company incorporated?" hint="From Company secretarial where it is recorded.">
        <DateInput value={incorporated} max={today} onChange={day => onChange({ incorporated: day })} />
      </Field>
      <div>
        <p className="mb-1 font-medium text-sm">{translate('setup.firstPeriod')}</p>
        <p className="mb-2 text-compact text-muted">
          The income-year audit and the tax return are required either way: the company's income year runs{' '}
          {fy_start === 1 ? '1 January to 31 December' : '1 July to 30 June'}.
        </p>
        <ChoicePills
          label="A first period of its own"
          items={[
            ['yes', 'Yes'],
            ['no', 'No'],
            ['not_sure', 'Not sure'],
          ]}
          value={firstYear}
          onChange={next => onChange({ firstYear: next })}
        />
      </div>
      {firstYear === 'yes' && (
        <Field label="The first period ends on">
          <DateInput value={firstEnd} min={incorporated} onChange={day => onChange({ firstEnd: day })} />
        </Field>
      )}
      {different.length > 1 && (
        <div role="radiogroup" aria-label="Where should the books start?" className="grid grid-cols-1 gap-3">
          <p className="font-medium text-sm">Where should the books start?</p>
          {different.map(({ from, title, desc }) => (
            <RadioCard
              key={from}
              on={starts[from] === books_from}
              onClick={() => onChange({ from })}
              title={title}
              desc={desc}
            />
          ))}
        </div>
      )}
      <NoteBox tone="violet">
        Your books start on {shortDate(books_from)}. Your first financial year ends {shortDate(first_to)}.{' '}
        {translate('setup.window', { d: shortDate(correctableUntil(today)) })}
      </NoteBox>
    </>
  )
}
