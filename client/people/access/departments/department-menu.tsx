/*
 * The "more" menu of one department. Editing people, renaming and merging are passed up to the
 * caller, which owns those dialogs, while removal is handled here: it builds a confirmation text
 * from the department's size and team, and the confirm step runs the call and then reports the
 * change.
 */
import { Ellipsis } from 'lucide-react'
import { toast } from 'sonner'
import type { Department } from '../../../../model/people/access-page'
import { plural } from '../../../../model/words'
import { rpc } from '../../../core/rpc'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuSeparator,
  DropdownMenuTrigger,
} from '../../../ui/dropdown-menu'
import { ICON_BUTTON } from '../../../ui/toolbar'
import { useConfirmDelete } from '../../../ui/use-confirm-step'

interface DepartmentMenuProps {
  department: Department
  /**
   * Merging needs a second department, so the caller sets this from how many there are.
   */
  canMerge: boolean
  onEditPeople(): void
  onEdit(): void
  onMerge(): void
  onChanged(): void
}

export function DepartmentMenu({
  department: { id, name, people, teamName },
  canMerge,
  onEditPeople,
  onEdit,
  onMerge,
  onChanged,
}: DepartmentMenuProps) {
  const { ask, dialog } = useConfirmDelete()
  const remove = () => {
    // Here people is a head count, not a list: 3 gives "3 people won't be in it any more", and 0
    // takes the other text.
    const who = people
      ? `${plural(people, 'person', 'people')} won't be in it any more; their other departments stay.`
      : 'Nobody is in it.'
    // The leading space belongs to the sentence, so a department without a team leaves no double
    // space in the body.
    const team = teamName ? ` ${teamName} keeps its people but no department.` : ''
    ask({
      title: `Remove ${name}?`,
      body: `${who}${team} Their access doesn't change. Working hours that the department had end today; whoever gets others is told.`,
      action: 'Remove',
      cancel: 'Keep it',
      run: () => rpc('people.depts.remove', id),
      onDone() {
        toast.success(`${name} removed.`)
        onChanged()
      },
    })
  }
  // The confirm dialog is placed beside the menu, not in its content, so it doesn't depend on the
  // menu staying open.
  return (
    <>
      <DropdownMenu>
        <DropdownMenuTrigger className={ICON_BUTTON} aria-label={`More for ${name}`}>
          <Ellipsis />
        </DropdownMenuTrigger>
        <DropdownMenuContent align="end">
          <DropdownMenuItem onSelect={onEditPeople}>Add or remove people</DropdownMenuItem>
          <DropdownMenuItem onSelect={onEdit}>Rename or set head</DropdownMenuItem>
          <DropdownMenuItem disabled={!canMerge} onSelect={onMerge}>
            Merge into…
          </DropdownMenuItem>
          <DropdownMenuSeparator />
          <DropdownMenuItem className="text-bad" onSelect={remove}>
            Remove
          </DropdownMenuItem>
        </DropdownMenuContent>
      </DropdownMenu>
      {dialog}
    </>
  )
}
