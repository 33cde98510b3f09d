/*
 * Lets a priority be chosen from a short list by name, by number or with a single digit key. All
 * three end in the same `onPick`, which the picker ties to closing its popover. Without a value no
 * row is marked.
 */
import { useState } from 'react'
import { PRIORITIES, type Priority } from '../../../model/projects/work'
import { PickerPopover } from '../glyphs/picker-popover'
import { PriorityIcon } from '../glyphs/priority-icon'
import { matching } from './matching'
import { PickMenu, PickRow } from './pick-menu'
import type { MenuProps, PickerProps } from './picker-props'
import { thenClose } from './then-close'

/**
 * Takes any number as the current value but reports only a real `Priority`.
 */
type PriorityMenuProps = MenuProps<number, Priority>

export function PriorityMenu({ value: chosen, onPick }: PriorityMenuProps) {
  const [text, setText] = useState('')
  // The menu asks this only while nothing is typed. True stops the digit from landing in the
  // search field; a digit without a priority returns false and is typed as usual.
  const pickNumber = (digit: number) => {
    // Finds the whole entry and not just its number, so that a priority numbered 0 wouldn't be
    // taken for none.
    const priority = PRIORITIES.find(({ value }) => value === digit)
    if (priority) onPick(priority.value)
    return !!priority
  }
  return (
    <PickMenu placeholder="Priority…" text={text} onText={setText} onDigit={pickNumber}>
      {matching(PRIORITIES, text, ({ name, value }) => `${name} ${value}`).map(({ value, name, hint }) => (
        <PickRow
          key={value}
          id={name}
          icon={<PriorityIcon priority={value} />}
          note={hint}
          isChosen={value === chosen}
          aside={value}
          onPick={() => onPick(value)}
        >
          {name}
        </PickRow>
      ))}
    </PickMenu>
  )
}

export const PriorityPicker = ({ trigger, disabled, value, onPick }: PriorityMenuProps & PickerProps) => (
  <PickerPopover label="Priority" width={280} trigger={trigger} disabled={disabled}>
    {close => <PriorityMenu value={value} onPick={thenClose(onPick, close)} />}
  </PickerPopover>
)
