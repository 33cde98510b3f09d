/*
 * Turns one question of a decision or letter into the control that fits its kind, and hands the
 * answer back through `onChange`. An answer is a text, a list of ids or a list of allotment lines,
 * so it is first narrowed to a text and to ids, and each kind takes the form it needs. Numbers
 * travel as text too. Where somebody new may be named, `onAddPerson` opens the sheet for them and
 * later returns the id that goes into the answer.
 */
import type { ComponentProps } from 'react'
import type { AllotmentLine, DecisionAnswers } from '../../../model/secretarial/book'
import type { BookView } from '../../../model/secretarial/book-view'
import type { DecisionQuestion } from '../../../model/secretarial/decision'
import { formatTk } from '../../../model/secretarial/phrases'
import { upperFirst } from '../../../model/words'
import { Field } from '../../ui/form/field'
import { FormInput, FormSelect, FormTextArea } from '../../ui/form/form-entries'
import { NativeSelect } from '../../ui/form/native-select'
import { NumberInput } from '../../ui/form/number-input'
import { AllotteeLines } from './allottee-lines'
import { BookPeopleChips } from './book-people-chips'
import { BookPersonSelect } from './book-person-select'
import { DateField } from './date-field'
import { useCandidates, useOfferedColleagues } from './directory'
import type { AddPerson } from './use-add-person'

type Answer = DecisionAnswers[string]

interface DecisionFieldProps {
  q: DecisionQuestion
  value: Answer
  /**
   * A cleared control answers with '' or an empty list, not with undefined.
   */
  onChange(value: NonNullable<Answer>): void
  view: BookView
  onAddPerson: AddPerson
}

/** One question of a decision or a letter. */
export function DecisionField(props: DecisionFieldProps) {
  // A label that says "optional" itself, such as "Note (optional)", isn't marked a second time.
  const { label, optional = false, hint } = props.q
  return (
    <Field label={label} optional={optional && !/optional/i.test(label)} hint={hint}>
      <AnswerControl {...props} />
    </Field>
  )
}

/**
 * Further props it is given gather in `field` and go to the control that is chosen, so a new case
 * has to spread them as well.
 */
function AnswerControl({ q, value, onChange, view, onAddPerson, ...field }: DecisionFieldProps) {
  const text = typeof value === 'string' ? value : ''
  // Allotment lines are objects and drop out here, which leaves ids alone.
  const ids = Array.isArray(value) ? value.filter(one => typeof one === 'string') : []
  const entry = { ...field, value: text, onChange, placeholder: q.placeholder }
  // An unanswered question gives [''], which matches nobody, so the board stays as it is.
  const board = boardWith(view, q.kind === 'directors' ? ids : [text])
  // The new id becomes the whole answer, while `onAdd` in `several` appends it: ['karim'] becomes
  // ['karim', 'new'].
  const addOne = (draft?: Parameters<AddPerson>[1]) => onAddPerson(onChange, draft)
  const several = {
    ...field,
    value: ids,
    onChange,
    onAdd: (draft?: Parameters<AddPerson>[1]) => onAddPerson(id => onChange([...ids, id]), draft),
  }

  switch (q.kind) {
    case 'long':
      return <FormTextArea {...entry} />
    case 'date':
      return <DateField {...field} value={text} onChange={onChange} />
    case 'money':
    // Commas and other signs are stripped before the conversion: "1,500" gives 1500. An empty text
    // stays undefined, because Number('') would show a 0 that nobody typed.
    case 'number':
      return (
        <NumberInput
          {...field}
          grouped={q.kind === 'money'}
          prefix={q.kind === 'money' && 'Tk'}
          placeholder={q.placeholder}
          value={text ? Number(text.replaceAll(/[^\d.]/g, '')) : undefined}
          onChange={number => onChange(number === undefined ? '' : String(number))}
        />
      )
    case 'select':
      return <OptionSelect {...field} options={q.options ?? []} value={text} onChange={onChange} />
    case 'person':
      return <BookPersonSelect {...entry} people={view.b.people} onAdd={addOne} />
    case 'director':
      return <DirectorSelect {...entry} view={view} people={board} onAdd={addOne} />
    // No `onAdd` here: the choice is limited to the members in the view.
    case 'member':
      return (
        <BookPersonSelect
          {...entry}
          people={view.members}
          placeholder={view.members.length ? 'Choose' : 'No shareholders recorded yet'}
        />
      )
    case 'people':
      return <BookPeopleChips {...several} people={view.b.people} />
    case 'directors':
      return <DirectorChips {...several} view={view} people={board} />
    case 'bank':
      return (
        <FormSelect
          {...entry}
          placeholder={view.s.banks.length ? 'Another account' : 'Type it below'}
          options={bankChoices(view)}
        />
      )
    case 'charge':
      return <FormSelect {...entry} placeholder="Choose" options={chargeChoices(view)} />
    case 'lines': {
      const lines = Array.isArray(value) ? (value as AllotmentLine[]) : []
      // `place` is the row whose holder is being added; the other rows are kept unchanged.
      const addAllottee = (place: number, draft?: Parameters<AddPerson>[1]) =>
        onAddPerson(holderId => {
          // An empty answer still shows one blank row, so that row is made here. Mapping over []
          // would lose the id; this way place 0 gives one line with the new holder.
          const all = lines.length ? lines : [{ holderId: '', shares: '', price: '' }]
          onChange(all.map((line, at) => (at === place ? { ...line, holderId } : line)))
        }, draft)
      return <AllotteeLines {...field} value={lines} onChange={onChange} view={view} onAdd={addAllottee} />
    }
    // Kinds without a case of their own get a single line of text.
    default:
      return <FormInput {...entry} />
  }
}

/**
 * `candidates` and `group` are left out of the props because DirectorSelect sets them itself.
 */
interface DirectorSelectProps extends Omit<ComponentProps<typeof BookPersonSelect>, 'candidates' | 'group'> {
  view: BookView
}

/** Also a colleague who isn't in the book yet: they may be about to join the board. */
const DirectorSelect = ({ view, ...select }: DirectorSelectProps) => (
  <BookPersonSelect
    {...select}
    candidates={useCandidates(view.b.people)}
    group={view.directors.length ? 'Directors' : undefined}
  />
)

/**
 * A component of its own, like DirectorSelect, because a hook can't be called in just one branch
 * of the switch. Above twelve candidates it offers none by name.
 */
const DirectorChips = ({ view, ...chips }: ComponentProps<typeof BookPeopleChips> & { view: BookView }) => (
  <BookPeopleChips {...chips} candidates={useOfferedColleagues(view.b.people)} />
)

interface OptionSelectProps extends Omit<ComponentProps<typeof NativeSelect>, 'value' | 'children'> {
  options: readonly string[]
  value: string
}

function OptionSelect({ options, value, ...select }: OptionSelectProps) {
  // A value that isn't among the options shows as "Choose". Once a known one is set, the empty
  // option goes, so the choice can be changed but not cleared.
  const isKnown = options.includes(value)
  return (
    <NativeSelect {...select} value={isKnown ? value : ''}>
      {!isKnown && <option value="">Choose</option>}
      {options.map(option => (
        <option key={option} value={option}>
          {upperFirst(option)}
        </option>
      ))}
    </NativeSelect>
  )
}

/** Whoever just joined the book to be chosen isn't a director yet. */
function boardWith({ directors, b: { people } }: BookView, chosen: string[]) {
  // With no directors recorded the list would be empty, so the whole book is offered.
  if (!directors.length) return people
  // Adds the chosen people who aren't directors, or their names would be missing from the control.
  // `includes` compares objects and not ids, so a director is kept from appearing twice only while
  // both lists hold the same objects.
  return [...directors, ...people.filter(person => chosen.includes(person.id) && !directors.includes(person))]
}

const bankChoices = ({ s: { banks } }: BookView) =>
  banks
    .filter(({ closed }) => !closed)
    .map(({ id, bank, branch, account }) => {
      // Missing parts leave no stray comma: "Eastern Bank" and "Gulshan" with number 150 give
      // "Eastern Bank, Gulshan (150)", and without a branch the bank stands alone.
      const name = [bank, branch].filter(Boolean).join(', ')
      return [id, account ? `${name} (${account})` : name] as const
    })

const chargeChoices = ({ b: { charges } }: BookView) =>
  charges
    .filter(({ satisfied }) => !satisfied)
    .map(({ id, holder, amount, date }) => {
      // An empty amount is dropped before it reaches `formatTk`, leaving the holder and the date.
      const name = [holder, amount && formatTk(amount)].filter(Boolean).join(', ')
      return [id, `${name} (${date})`] as const
    })
