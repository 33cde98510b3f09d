/*
 * Offers the repeat values as a list to pick from, on its own or inside a popover. The popover
 * hands the list a close function, and thenClose joins that with onPick, so one pick shuts the
 * popover and then reports the value.
 */
import { Repeat as RepeatIcon } from 'lucide-react'
import { REPEAT_LABELS, REPEATS, type Repeat } from '../../../model/projects/work'
import { Command, CommandList } from '../../ui/command'
import { PickerPopover } from '../glyphs/picker-popover'
import { PickRow } from './pick-menu'
import type { MenuProps, PickerProps } from './picker-props'
import { thenClose } from './then-close'

type RepeatMenuProps = MenuProps<string, Repeat>

/**
 * Rows carry their label as id, while the pick reports the value behind it. The chosen mark
 * compares values, so a value outside REPEATS marks no row.
 */
export const RepeatMenu = ({ value, onPick }: RepeatMenuProps) => (
  // without a search field, the list itself takes the keys
  <Command loop autoFocus label="Repeat" className="outline-none">
    <CommandList className="p-1">
      {REPEATS.map(repeat => (
        <PickRow
          key={repeat}
          id={REPEAT_LABELS[repeat]}
          icon={<RepeatIcon />}
          isChosen={repeat === value}
          onPick={() => onPick(repeat)}
        >
          {REPEAT_LABELS[repeat]}
        </PickRow>
      ))}
    </CommandList>
  </Command>
)

export const RepeatPicker = ({ trigger, value, onPick }: RepeatMenuProps & Pick<PickerProps, 'trigger'>) => (
  <PickerPopover label="Repeat" width={220} trigger={trigger}>
    {close => <RepeatMenu value={value} onPick={thenClose(onPick, close)} />}
  </PickerPopover>
)
