/*
 * Edits the lines of a share allotment: who receives shares, how many, and at what price. The
 * parent owns the array; each edit, addition or removal builds a new one and passes it to
 * onChange. Lines are addressed by their place, since they have no id of their own, and onAdd
 * passes that place on so that a person created elsewhere can be put into the right line. Numbers
 * are kept as text in the lines and converted only at the inputs and for the total.
 */
import { Plus, X } from 'lucide-react'
import { useId } from 'react'
import { sumOf } from '../../../model/numbers'
import type { AllotmentLine, BookPerson } from '../../../model/secretarial/book'
import type { BookView } from '../../../model/secretarial/book-view'
import { formatTk, groupIN } from '../../../model/secretarial/phrases'
import { Button } from '../../ui/button'
import { NumberInput } from '../../ui/form/number-input'
import { ICON_BUTTON } from '../../ui/toolbar'
import { BookPersonSelect } from './book-person-select'

interface AllotteeLinesProps {
  id?: string
  'aria-describedby'?: string
  /**
   * May be empty; one blank line is then shown without being reported to the parent.
   */
  value: AllotmentLine[]
  onChange(lines: AllotmentLine[]): void
  view: BookView
  /** the place of the line that somebody new is for */
  onAdd(place: number, draft?: Partial<BookPerson>): void
}

/**
 * One shared object serves for every blank line, which works because edits copy a line and never
 * write to it.
 */
const BLANK: AllotmentLine = { holderId: '', shares: '', price: '' }

/** Who is allotted how many shares, and at which price. */
export function AllotteeLines({ id, value, onChange, view, onAdd, ...field }: AllotteeLinesProps) {
  // Edits start from these lines, not from value. With an empty value, typing 100 shares in the
  // blank line reports one line with shares '100'. Removing the only line reports an empty array,
  // and a blank one shows again.
  const lines = value.length ? value : [BLANK]
  const { nominal } = view.s
  // Empty or unreadable shares count as 0. The amount below multiplies this by the nominal value,
  // not by the issue price: 250 shares at a nominal 10 come to 2,500, whatever price is typed.
  const shares = sumOf(lines, line => Number(line.shares) || 0)
  const change = (place: number, part: Partial<AllotmentLine>) =>
    onChange(lines.map((line, at) => (at === place ? { ...line, ...part } : line)))
  return (
    <div id={id} role="group" aria-labelledby={id && `${id}-label`} {...field} className="grid gap-2">
      {lines.map((line, place) => (
        <AllotteeLine
          key={place}
          line={line}
          number={place + 1}
          view={view}
          onChange={part => change(place, part)}
          onAdd={draft => onAdd(place, draft)}
          onRemove={() => onChange(lines.filter((_, at) => at !== place))}
        />
      ))}
      <div className="flex flex-wrap items-center gap-3">
        <Button variant="ghost" size="sm" onClick={() => onChange([...lines, BLANK])}>
          <Plus />
          Another allottee
        </Button>
        {shares > 0 && (
          <p className="num ml-auto text-compact text-muted">
            {groupIN(shares)} shares · {formatTk(Math.round(shares * nominal))}
          </p>
        )}
      </div>
    </div>
  )
}

interface AllotteeLineProps {
  line: AllotmentLine
  number: number
  view: BookView
  onChange(part: Partial<AllotmentLine>): void
  onAdd(draft?: Partial<BookPerson>): void
  onRemove(): void
}

function AllotteeLine({ line, number, view, onChange, onAdd, onRemove }: AllotteeLineProps) {
  // Keeps the hidden label's id distinct from those of the other lines.
  const id = useId()
  return (
    <div className="grid grid-cols-[minmax(0,1fr)_minmax(0,1fr)_36px] items-center gap-2">
      <div className="col-span-3">
        <span id={`${id}-label`} className="sr-only">
          Allottee {number}
        </span>
        <BookPersonSelect
          id={id}
          placeholder="Allottee"
          people={view.b.people}
          value={line.holderId}
          onChange={holderId => onChange({ holderId })}
          onAdd={onAdd}
        />
      </div>
      <NumberInput
        grouped
        step={1}
        label={`Shares for allottee ${number}`}
        placeholder="Shares"
        value={typed(line.shares)}
        onChange={shares => onChange({ shares: textOf(shares) })}
      />
      <span title="Issue price per share (Tk). Leave empty at nominal; above nominal, the rest is share premium.">
        <NumberInput
          label={`Issue price per share for allottee ${number}`}
          placeholder={formatTk(view.s.nominal)}
          value={typed(line.price)}
          onChange={price => onChange({ price: textOf(price) })}
        />
      </span>
      <button type="button" aria-label="Remove" className={ICON_BUTTON} onClick={onRemove}>
        <X aria-hidden="true" />
      </button>
    </div>
  )
}

/**
 * Empty text becomes undefined, not 0, so the input stays blank and its placeholder can show. The
 * text '0' isn't empty and does become 0.
 */
const typed = (text: string) => (text ? Number(text) : undefined)
/**
 * The way back: a cleared input is stored as '', while 0 is stored as '0'.
 */
const textOf = (number: number | undefined) => (number === undefined ? '' : String(number))
