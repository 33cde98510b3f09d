/*
 * Edits a list of chosen values as chips, with a popover to search for and add another. The chosen
 * list belongs to the parent: removing or adding builds a new array, hands it to onChange, and the
 * chips change once the parent passes it back. The popover keeps only its own open state and
 * search text. It is offered just the choices that aren't chosen yet, which keeps a value from
 * being added twice.
 */
import { Plus, X } from 'lucide-react'
import { useState } from 'react'
import { normText } from '../../../../model/words'
import { Popover, PopoverContent, PopoverTrigger } from '../../../ui/popover'
import { SearchInput } from '../../../ui/search-input'

/**
 * The value is what gets stored and compared, the label what is shown. The order matters, since
 * the pairs are also fed to a Map as key and value.
 */
type Choice = readonly [value: string, label: string]

interface ChipListEditorProps {
  label: string
  /**
   * Values, not labels, in the order in which the chips appear.
   */
  chosen: string[]
  /**
   * Everything that can be chosen, including what already is: the chips take their labels from
   * here.
   */
  choices: readonly Choice[]
  /**
   * Stops both removing and adding, for instance while an earlier change is being saved.
   */
  disabled: boolean
  /**
   * Gets the whole new list, not just the value that was added or removed.
   */
  onChange(chosen: string[]): void
}

/** A few out of many, each with a way to take it out again. */
export function ChipListEditor({ label, chosen, choices, disabled, onChange }: ChipListEditorProps) {
  // A chosen value that is no longer among the choices has no label here; its chip then shows the
  // value itself and can still be removed.
  const labels = new Map(choices)
  const left = choices.filter(([value]) => !chosen.includes(value))
  return (
    <div
      role="group"
      aria-label={label}
      className="grid grid-cols-[88px_minmax(0,1fr)] items-baseline gap-2 text-compact"
    >
      <span className="text-muted">{label}</span>
      <div className="flex flex-wrap items-center gap-1.5">
        {chosen.map(value => (
          <span key={value} className="inline-flex h-7 min-w-0 items-center rounded-full bg-surface pl-3">
            <span className="truncate">{labels.get(value) ?? value}</span>
            <button
              type="button"
              aria-label={`Remove ${labels.get(value) ?? value}`}
              disabled={disabled}
              onClick={() => onChange(chosen.filter(other => other !== value))}
              className="hit mx-0.5 grid size-6 shrink-0 place-items-center rounded-full text-muted hover:bg-hover hover:text-foreground"
            >
              <X className="size-3.5" aria-hidden="true" />
            </button>
          </span>
        ))}
        <AddChoice
          label={label}
          left={left}
          disabled={disabled || !choices.length}
          onAdd={value => onChange([...chosen, value])}
        />
      </div>
    </div>
  )
}

/** As many as anybody looks through; typing finds the others. */
const MOST_ROWS = 100

interface AddChoiceProps {
  label: string
  /**
   * The choices not chosen yet. When it is empty the button still works, and the popover says that
   * there is nothing more to add.
   */
  left: Choice[]
  disabled: boolean
  onAdd(value: string): void
}

function AddChoice({ label, left, disabled, onAdd }: AddChoiceProps) {
  const [open, setOpen] = useState(false)
  const [text, setText] = useState('')
  // Looks in the labels only, never in the values. The cut to MOST_ROWS comes after this, so with
  // 250 choices the first 100 are drawn, and typing can bring up number 180.
  const found = left.filter(([, name]) => name.toLowerCase().includes(normText(text)))
  // Every opening and closing goes through here, so the search starts empty each time.
  const show = (next: boolean) => {
    setOpen(next)
    setText('')
  }
  // The line about nothing more to add stands both for an empty rest and for a search without
  // matches.
  return (
    <Popover open={open} onOpenChange={show}>
      <PopoverTrigger
        disabled={disabled}
        aria-label={`Add to ${label.toLowerCase()}`}
        className="hit inline-flex h-7 items-center gap-1 rounded-full border border-line-strong border-dashed px-2.5 text-muted hover:text-foreground disabled:opacity-50"
      >
        <Plus className="size-3.5" aria-hidden="true" />
        Add
      </PopoverTrigger>
      <PopoverContent align="start" aria-label={label} className="w-60 p-2">
        <SearchInput
          autoFocus
          aria-label={`Find ${label.toLowerCase()}`}
          placeholder={`Find ${label.toLowerCase()}`}
          value={text}
          onChange={setText}
        />
        <ul className="quiet-scroll mt-1.5 max-h-60 overflow-y-auto">
          {found.slice(0, MOST_ROWS).map(([value, name]) => (
            <li key={value}>
              <button
                type="button"
                onClick={() => {
                  onAdd(value)
                  // One pick closes the popover. Calling show rather than setOpen clears the
                  // search as well.
                  show(false)
                }}
                className="no-hit -outline-offset-2 w-full truncate rounded-sm px-2 py-1.5 text-left text-sm hover:bg-hover coarse:min-h-11"
              >
                {name}
              </button>
            </li>
          ))}
        </ul>
        {!found.length && <p className="px-2 py-1.5 text-compact text-muted">Nothing more to add.</p>}
      </PopoverContent>
    </Popover>
  )
}
