/*
 * Draws number keys that edit an amount held by the parent: each press sends the whole new text to
 * onType.
 */
import { Delete } from 'lucide-react'

interface KeypadProps {
  text: string
  onType(text: string): void
}

/**
 * With Delete after them, the eleven keys fill four rows of three.
 */
const KEYS = ['1', '2', '3', '4', '5', '6', '7', '8', '9', '.', '0']

/** Types an amount in place of a phone's keyboard, which would cover the rest. */
export const Keypad = ({ text, onType }: KeypadProps) => (
  <fieldset aria-label="Keypad" className="grid grid-cols-3 gap-1">
    {KEYS.map(key => (
      <button key={key} type="button" onClick={() => onType(bare(text) + key)} className={KEY}>
        {key}
      </button>
    ))}
    <button
      type="button"
      aria-label="Delete"
      onClick={() => onType(bare(text).slice(0, -1))}
      className={`${KEY} grid place-items-center`}
    >
      <Delete className="size-5" aria-hidden="true" />
    </button>
  </fieldset>
)

const KEY = 'num h-12 touch-manipulation rounded-lg text-xl hover:bg-hover active:bg-surface'

/**
 * Grouping commas go before each edit, as they would end up in the wrong places: 1,20,000 and a 5
 * gives 1200005, and Delete gives 12000.
 */
const bare = (text: string) => text.replaceAll(',', '')
