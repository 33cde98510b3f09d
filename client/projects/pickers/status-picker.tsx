/*
 * Lets somebody change a status by row, by search text or by digit. The states are put in order
 * and numbered first and only then filtered by the text, and a pick by row or digit ends in the
 * same onPick with the whole state.
 */
import { useState } from 'react'
import type { WorkState } from '../../../model/projects/work'
import { PickerPopover } from '../glyphs/picker-popover'
import { StatusIcon } from '../glyphs/status-icon'
import { matching } from './matching'
import { PickMenu, PickRow } from './pick-menu'
import type { MenuProps, PickerProps } from './picker-props'
import { thenClose } from './then-close'

interface StatusMenuProps extends MenuProps<string, WorkState> {
  states: WorkState[]
}

export function StatusMenu({ states, value, onPick }: StatusMenuProps) {
  const [text, setText] = useState('')
  // Numbers are given before the search narrows the list, so they stay put while somebody types:
  // positions 10, 30, 20 become 1, 3, 2. The copy made by toSorted leaves the caller's array in
  // its order.
  const numbered = states
    .toSorted((one, other) => one.position - other.position)
    .map((state, index) => ({ state, number: index + 1 }))
  // Looks through all numbered states, not just the rows the search leaves. The result says
  // whether the digit stood for a state; with four states a 7 picks nothing and gives false.
  const pickNumber = (digit: number) => {
    const chosen = numbered.find(({ number }) => number === digit)
    if (chosen) onPick(chosen.state)
    return !!chosen
  }
  return (
    <PickMenu
      placeholder="Change status…"
      empty="No status by that name."
      text={text}
      onText={setText}
      onDigit={pickNumber}
    >
      {matching(numbered, text, ({ state, number }) => `${state.name} ${number}`).map(({ state, number }) => (
        <PickRow
          key={state.id}
          id={state.id}
          icon={<StatusIcon cat={state.cat} />}
          isChosen={state.id === value}
          aside={number}
          onPick={() => onPick(state)}
        >
          {state.name}
        </PickRow>
      ))}
    </PickMenu>
  )
}

export const StatusPicker = ({ trigger, disabled, onPick, ...menu }: StatusMenuProps & PickerProps) => (
  <PickerPopover label="Status" width={260} trigger={trigger} disabled={disabled}>
    {close => <StatusMenu {...menu} onPick={thenClose(onPick, close)} />}
  </PickerPopover>
)
