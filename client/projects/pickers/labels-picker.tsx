/*
 * Shows the labels an item can carry, lets several be switched on and off, and can make a new one
 * from the typed text. Labels come from `offeredLabels`, are narrowed by `matching`, then split
 * into foldable groups and the rest. Each pick reports the whole new list of ids, not just the
 * change. The caller must pass that list back as `value`, since no choice is kept here.
 */
import { ChevronDown, ChevronRight, Circle, CircleDot, Plus, Square, SquareCheck } from 'lucide-react'
import { useState } from 'react'
import { colorDot } from '../../../model/label-colors'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { WorkLabel } from '../../../model/projects/work'
import { normText } from '../../../model/words'
import { CommandGroup, CommandSeparator } from '../../ui/command'
import { PickerPopover } from '../glyphs/picker-popover'
import { groupsOf, offeredLabels, toggleLabel } from './label-choice'
import { matching } from './matching'
import { PickMenu, PickRow } from './pick-menu'
import type { MenuProps, PickerProps } from './picker-props'
import { useMakeLabel } from './use-make-label'

interface LabelsMenuProps extends MenuProps<string[]> {
  boot: ProjectsBoot
  /**
   * Left out, labels of every team are offered.
   */
  teamId?: string | undefined
}

export function LabelsMenu({ boot, teamId = '', value = [], onPick }: LabelsMenuProps) {
  const [text, setText] = useState('')
  // Holds the groups that are closed, so all of them start open, including any that appear later.
  const [folded, setFolded] = useState<ReadonlySet<string>>(new Set())
  // Runs with the id of the label just made: clearing the text brings the full list back, and the
  // label is added to those already chosen.
  const { scope, busy, make } = useMakeLabel(boot, teamId, id => {
    setText('')
    onPick([...value, id])
  })
  const typed = text.trim()
  const offered = offeredLabels(boot, teamId)
  const matches = matching(offered, text, ({ name, group, id }) => `${name} ${group} ${id}`)
  // Built from the matches, so a group without a hit disappears while searching.
  const groups = groupsOf(matches)
  const others = matches.filter(({ group }) => !group)

  // Taken from all offered labels, not from the matches, of which `matching` returns a limited
  // number; a name beyond that limit still counts as existing.
  const names = offered.map(({ name }) => normText(name))
  // An empty `scope` means no label can be made here; the placeholder, the empty text and the
  // "Create" row all depend on it.
  const canMake = scope !== '' && typed !== ''
  // Decides what Enter does. With a label "Bugfix", typing "bug" returns false and Enter goes to
  // the highlighted row, though "Create" is still on offer. If no name contains the text, the
  // label is made, and true keeps the menu from also picking a row. Only names count here, while
  // the search also looks at groups and ids.
  const makeFirst = () => {
    const isNew = canMake && !names.some(name => name.includes(normText(typed)))
    if (isNew) void make(typed)
    return isNew
  }
  // Builds a new set each time: React would take the same one, changed in place, for no change and
  // not redraw.
  const fold = (group: string) =>
    setFolded(new Set(folded.has(group) ? [...folded].filter(other => other !== group) : [...folded, group]))
  // `toggleLabel` gets all offered labels, not only the matches, because it has to look up the
  // group of a chosen label that the search may be hiding. Picking "M" while "S" of the same group
  // is chosen thus replaces "S".
  const rowOf = (label: WorkLabel) => (
    <LabelRow
      key={label.id}
      label={label}
      isChosen={value.includes(label.id)}
      onPick={() => onPick(toggleLabel(offered, value, label))}
    />
  )

  return (
    <PickMenu
      placeholder={scope ? 'Find or make a label…' : 'Labels…'}
      empty={!scope && 'No label by that name.'}
      text={text}
      onText={setText}
      onEnter={makeFirst}
    >
      {groups.map(({ name, labels }) => {
        // A search opens folded groups, or their hits would stay hidden; `folded` is untouched, so
        // they close again once the text is cleared.
        const isOpen = typed !== '' || !folded.has(name)
        return (
          <div key={name}>
            <PickRow
              id={`group ${name}`}
              icon={isOpen ? <ChevronDown /> : <ChevronRight />}
              aside={offered.find(one => one.group === name && value.includes(one.id))?.name ?? 'pick one'}
              onPick={() => fold(name)}
            >
              <span className="font-medium text-muted text-xs">{name}</span>
            </PickRow>
            {isOpen && labels.map(rowOf)}
          </div>
        )
      })}
      {groups.length > 0 && others.length > 0 ? (
        <CommandGroup heading="Other labels" className="px-0">
          {others.map(rowOf)}
        </CommandGroup>
      ) : (
        others.map(rowOf)
      )}
      {canMake && !names.includes(normText(typed)) && (
        <>
          {matches.length > 0 && <CommandSeparator alwaysRender className="my-1" />}
          <PickRow
            id="make"
            icon={<Plus />}
            aside={scope === 'team' ? 'for this team' : 'for everyone'}
            disabled={busy}
            onPick={() => void make(typed)}
          >
            Create “{typed}”
          </PickRow>
        </>
      )}
    </PickMenu>
  )
}

interface LabelRowProps {
  label: WorkLabel
  isChosen: boolean
  onPick(): void
}

/** Of a group only one can be chosen, which its round mark says. */
function LabelRow({ label: { id, name, group, color, about }, isChosen, onPick }: LabelRowProps) {
  // Since this mark already shows the choice, `isChosen` isn't passed on to `PickRow`, which would
  // draw a second one; the words for screen readers are therefore added below.
  const Mark = group ? (isChosen ? CircleDot : Circle) : isChosen ? SquareCheck : Square
  return (
    <PickRow
      id={id}
      icon={
        <>
          <Mark className={isChosen ? 'text-violet-ink!' : undefined} aria-hidden="true" />
          <span className="size-2 shrink-0 rounded-full" style={{ background: colorDot(color) }} />
        </>
      }
      aside={about && <span className="block max-w-28 truncate">{about}</span>}
      onPick={onPick}
    >
      {name}
      {isChosen && <span className="sr-only"> Chosen</span>}
    </PickRow>
  )
}

/** Stays open: an item often gets several. */
export const LabelsPicker = ({ trigger, disabled, ...menu }: LabelsMenuProps & PickerProps) => (
  <PickerPopover label="Labels" width={280} trigger={trigger} disabled={disabled}>
    {() => <LabelsMenu {...menu} />}
  </PickerPopover>
)
