/*
 * Draws the list from which one person, or no one, is chosen for an item, and the popover that
 * holds it. The typed text narrows the people through `matching`, since the menu itself doesn't
 * filter. Each remaining person gets a row with a note put together from department, open work and
 * leave. A pick goes out as the person's id, or as an empty string for no one.
 */
import { useMemo, useState } from 'react'
import type { ProjectsBoot } from '../../../model/projects/boot'
import type { WorkItem, WorkPerson } from '../../../model/projects/work'
import { Badge } from '../../ui/badge'
import { PersonAvatar } from '../glyphs/person-avatar'
import { PickerPopover } from '../glyphs/picker-popover'
import { formatDay } from '../lib/day-words'
import { leaveOn } from '../lib/leave-on'
import { matching } from './matching'
import { PickMenu, PickRow } from './pick-menu'
import type { MenuProps, PickerProps } from './picker-props'
import { thenClose } from './then-close'

interface AssigneeMenuProps extends MenuProps<string> {
  boot: Pick<ProjectsBoot, 'me' | 'people' | 'today'>
  /** to say how much each of them has open */
  issues?: WorkItem[] | undefined
  /** of the item: who is away until then is marked */
  due?: string | undefined
  /**
   * False takes away the "No one" row, for places where somebody has to be named.
   */
  allowNone?: boolean | undefined
}

export function AssigneeMenu({ boot, issues, due = '', allowNone = true, value, onPick }: AssigneeMenuProps) {
  const { me, people, today } = boot
  const [text, setText] = useState('')
  // Without `issues` this stays undefined, and the notes leave out the count altogether instead of
  // claiming "0 open".
  const openOf = useMemo(() => issues && openByPerson(issues), [issues])
  // Puts the user's own row first and keeps the given order for the rest. It builds a new array,
  // so the list in `boot` isn't reordered.
  const meFirst = useMemo(
    () => [...people.filter(({ id }) => id === me.id), ...people.filter(({ id }) => id !== me.id)],
    [people, me.id],
  )
  // Parts that don't apply are falsy and drop out before the join, so no stray dots remain.
  // Someone with no open items still reads "0 open", because that part is a string by then.
  const noteOf = ({ id, dept }: WorkPerson, leave?: { to: string }) =>
    [dept, openOf && `${openOf.get(id) ?? 0} open`, leave && `on leave to ${formatDay(leave.to)}`]
      .filter(Boolean)
      .join(' · ')
  return (
    <PickMenu placeholder="Give it to…" empty="No one by that name." text={text} onText={setText}>
      {allowNone && matching(['no one unassigned'], text, words => words).length > 0 && (
        <PickRow
          id="none"
          icon={<PersonAvatar size={20} />}
          isChosen={value === ''}
          onPick={() => onPick('')}
        >
          No one
        </PickRow>
      )}
      {matching(meFirst, text, ({ name, dept, id }) => `${name} ${dept} ${id}`).map(person => {
        // Days are ISO strings, so `>` compares them by date. With today 2027-02-04, a due day of
        // 2027-02-12 checks leave up to the 12th; an empty or past one checks today alone, as the
        // end must not lie before the start.
        const leave = leaveOn(person, today, due > today ? due : today)
        return (
          <PickRow
            key={person.id}
            id={person.id}
            icon={<PersonAvatar person={person} size={20} />}
            note={noteOf(person, leave)}
            isChosen={person.id === value}
            aside={leave && <Badge tone="warn">Leave</Badge>}
            onPick={() => onPick(person.id)}
          >
            {person.name}
            {person.id === me.id && ' (me)'}
          </PickRow>
        )
      })}
    </PickMenu>
  )
}

/**
 * Counts items that are neither done nor canceled, by assignee. A person without any has no entry,
 * which is why the reader falls back to 0.
 */
function openByPerson(issues: WorkItem[]) {
  const open = new Map<string, number>()
  for (const { assigneeId, doneAt, canceledAt } of issues)
    if (!doneAt && !canceledAt) open.set(assigneeId, (open.get(assigneeId) ?? 0) + 1)
  return open
}

interface AssigneePickerProps extends AssigneeMenuProps, PickerProps {
  /** what the person is chosen as, such as "Lead" */
  label?: string
}

/**
 * `onPick` is taken out of the rest so that the menu gets the version tied to the popover's
 * `close`, not the bare one.
 */
export const AssigneePicker = ({
  trigger,
  disabled,
  label = 'Assignee',
  onPick,
  ...menu
}: AssigneePickerProps) => (
  <PickerPopover label={label} width={300} trigger={trigger} disabled={disabled}>
    {close => <AssigneeMenu {...menu} onPick={thenClose(onPick, close)} />}
  </PickerPopover>
)
