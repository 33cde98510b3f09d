/*
 * Provides the common parts of the calculators: input state, two kinds of field, the page around
 * them and the result list. Fields read and write text through the object from useCalcInputs, and
 * a calculator takes numbers from that same object to work out its rows. Keeping text as the only
 * state lets a field show exactly what was typed while the sums use a cleaned-up number.
 */
import { type ReactNode, useState } from 'react'
import { latinDigits } from '../../../../model/bangla-digits'
import { formatTakaGrouped } from '../../../../model/money-text'
import { AnimatedNumber } from '../../../ui/animated-number'
import { ChoicePills } from '../../../ui/form/choice-pills'
import { FormInput } from '../../../ui/form/form-entries'
import { FormRow } from '../../../ui/form/form-row'
import { InfoPopover } from '../../../ui/form/info-popover'
import { Page } from '../../../ui/page'
import { PageHeader } from '../../../ui/page-header'
import { usePartTour } from '../../../ui/tours'
import { CALCULATOR_TOURS } from '../../part-tours'

/** What somebody typed or picked, by key; what they never touched has its default, which may follow the rest. */
export function useCalcInputs<Key extends string>(
  defaultsFor: (typed: Partial<Record<Key, string>>) => Record<Key, string>,
) {
  // Holds touched fields only; a missing key is what marks a field as untouched.
  const [typed, setTyped] = useState<Partial<Record<Key, string>>>({})
  // Worked out again at each render from what was typed, so one field's default can change with
  // another field's choice.
  const defaults = defaultsFor(typed)
  // An emptied field holds '' and must stay empty, hence ?? and not ||, which would bring the
  // default back.
  const text = (key: Key) => typed[key] ?? defaults[key]
  return {
    text,
    // Bangla digits are turned into Latin ones, then commas, taka signs and spaces are dropped: "৳
    // ১,২০০" gives 1200. Empty text and "abc" both give 0, so sums never meet NaN.
    number: (key: Key) => readNumber(text(key)),
    set: (key: Key, value: string) => setTyped(now => ({ ...now, [key]: value })),
  }
}

/** What is no number counts as nothing. */
const readNumber = (typed: string) => Number(latinDigits(typed).replaceAll(/[,৳\s]/g, '')) || 0

type Inputs<Key extends string> = ReturnType<typeof useCalcInputs<Key>>

/**
 * The shared Key ties `name` to the calculator's own inputs, so a misspelt name fails to compile.
 */
interface EntryProps<Key extends string> {
  inputs: Inputs<Key>
  name: Key
  label: string
}

/**
 * The id made from `name` connects label and field, so a name may appear only once on a page.
 */
export const CalcAmount = <Key extends string>({
  inputs,
  name,
  label,
  placeholder,
}: EntryProps<Key> & { placeholder?: string }) => (
  <FormRow label={label} htmlFor={`calc-${name}`}>
    <FormInput
      id={`calc-${name}`}
      inputMode="decimal"
      placeholder={placeholder}
      value={inputs.text(name)}
      onChange={value => inputs.set(name, value)}
    />
  </FormRow>
)

/**
 * The picked value is stored as text beside the typed ones, which lets the defaults of other
 * fields depend on it.
 */
export const CalcChoice = <Key extends string>({
  inputs,
  name,
  label,
  items,
}: EntryProps<Key> & { items: readonly (readonly [string, string])[] }) => (
  <FormRow label={label}>
    <ChoicePills
      label={label}
      size="sm"
      items={items}
      value={inputs.text(name)}
      onChange={value => inputs.set(name, value)}
    />
  </FormRow>
)

interface CalculatorProps {
  tour: keyof typeof CALCULATOR_TOURS
  title: string
  desc: string
  back: ReactNode
  /** the fields */
  children: ReactNode
  result: ReactNode
  /** what else the law asks */
  note?: ReactNode
  /** what leads on from here */
  more?: ReactNode
}

/**
 * The calculator passes in its fields and finished result; nothing is computed here. An empty note
 * leaves out its paragraph too, not just the text.
 */
export function Calculator({ tour, title, desc, back, children, result, note, more }: CalculatorProps) {
  usePartTour(CALCULATOR_TOURS[tour])
  return (
    <Page width="form">
      <div className="mb-2 -ml-3">{back}</div>
      <PageHeader title={title} desc={desc} />
      <div data-tour="calc-in">{children}</div>
      {result}
      {note && (
        <p data-tour="calc-note" className="mt-3 text-compact text-muted">
          {note}
        </p>
      )}
      {more}
    </Page>
  )
}

/** A text is shown as it is, an amount in whole taka; the ones that matter are larger. */
export type ResultRow = [label: string, value: string | number, isMain?: boolean]

/**
 * The type of a value decides its look: '3' is shown as it stands, while 3000 is formatted as
 * taka, animated if the row is a main one. Labels serve as React keys, so they must differ within
 * one result.
 */
export const CalcResult = ({ rows, how }: { rows: ResultRow[]; how: ReactNode }) => (
  <section data-tour="calc-out" className="mt-6 rounded-lg border border-line bg-card p-5">
    <h2 className="mb-2 flex items-center gap-1.5 font-semibold text-base">
      Result
      <InfoPopover label="How it's worked out">{how}</InfoPopover>
    </h2>
    <dl>
      {rows.map(([label, value, isMain]) => (
        <div key={label} className="flex items-baseline justify-between gap-4 py-1.5">
          <dt className={isMain ? 'font-medium text-sm' : 'text-muted text-sm'}>{label}</dt>
          <dd
            className={
              isMain ? 'num whitespace-nowrap font-semibold text-lg' : 'num whitespace-nowrap text-sm'
            }
          >
            {typeof value === 'string' ? (
              value
            ) : isMain ? (
              <AnimatedNumber value={value} format={formatTakaGrouped} />
            ) : (
              formatTakaGrouped(value)
            )}
          </dd>
        </div>
      ))}
    </dl>
  </section>
)
