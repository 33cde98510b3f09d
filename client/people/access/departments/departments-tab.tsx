/*
 * The departments tab: an intro with an add button, a row for each department, and a last row for
 * staff who have none. It matches the board's departments to its people and hands each row its own
 * list. Three pieces of state say which department the edit, people and merge dialogs are open
 * for; rows and menus set them, closing clears them. After a save, a merge or a removal onChanged
 * is called, as nothing here alters the board itself.
 */
import { Check, Plus } from 'lucide-react'
import { useState } from 'react'
import type { AccessPerson, Department } from '../../../../model/people/access-page'
import { useApp } from '../../../core/app-context'
import { Button } from '../../../ui/button'
import { DialogFor } from '../../../ui/dialog-for'
import { LinkButton } from '../../../ui/form/link-button'
import { Card } from '../../../ui/layout'
import { EmptyState } from '../../../ui/states'
import type { BulkPick } from '../bulk-access-dialog'
import { NO_DEPARTMENT } from '../find-people'
import { TabIntro } from '../tab-intro'
import type { AccessBoard } from '../use-access'
import { DepartmentDialog } from './department-dialog'
import { DepartmentMembersDialog } from './department-members-dialog'
import { DepartmentMenu } from './department-menu'
import { DepartmentRow } from './department-row'
import { MergeDepartmentDialog } from './merge-department-dialog'

interface DepartmentsTabProps {
  board: AccessBoard
  onChanged(): void
  /**
   * Takes the people themselves along with a title, so the access dialog covers exactly those the
   * row counted.
   */
  onSetAccess(pick: BulkPick): void
  /**
   * Takes a name, not an id; for the last row it is NO_DEPARTMENT, which the people filter
   * understands as well.
   */
  onSeePeople(department: string): void
}

/** Where people sit in the company. */
export function DepartmentsTab({ board, onChanged, onSetAccess, onSeePeople }: DepartmentsTabProps) {
  const { go } = useApp()
  const { departments } = board
  // Those who left are dropped once, here. The rows, the list of possible heads and the members
  // dialog all use this list, so none of them offers or counts a person marked as Left.
  const staff = board.people.filter(({ hr }) => hr !== 'Left')
  // Fills the last row. When it is empty, and there are both staff and departments, the intro says
  // that everyone is in one.
  const unplaced = staff.filter(({ depts }) => !depts.length)
  // Undefined means closed, and an empty object means a new department, as it has no id. Test for
  // undefined here, not for an id.
  const [edited, setEdited] = useState<Partial<Department>>()
  // Set from two places: the "Add people" button of an empty row and the menu of any department.
  const [peopled, setPeopled] = useState<Department>()
  // The merge dialog gets every department but this one. The menu item is off unless there are at
  // least two, so it opens with a target to choose.
  const [merged, setMerged] = useState<Department>()

  return (
    <>
      <TabIntro
        text={
          <>
            Anyone can be in several. A work team tied to a department includes everyone in it.
            {departments.length > 0 && staff.length > 0 && !unplaced.length && (
              <span className="ml-1 inline-flex items-center gap-1 text-good">
                <Check className="size-3.5" aria-hidden="true" />
                Everyone on staff is in one.
              </span>
            )}
          </>
        }
      >
        <Button variant="outline" onClick={() => setEdited({})}>
          <Plus />
          New department
        </Button>
      </TabIntro>

      {departments.length === 0 && (
        <EmptyState
          title="No departments yet"
          body={
            <>
              Add the ones you have, like Leadership, Product or Sales, then put people in them. Or set each
              person's department on their profile in{' '}
              <LinkButton onClick={() => go('people.directory')}>People</LinkButton>.
            </>
          }
        />
      )}
      {departments.length > 0 && (
        <Card>
          {departments.map(department => {
            // A department can have members and still show as empty, if all of them have left.
            const people = membersOf(department, staff)
            return (
              <DepartmentRow
                key={department.id}
                name={department.name}
                people={people}
                about={aboutDepartment(department)}
                onSetAccess={() => onSetAccess({ title: `Everyone in ${department.name}`, people })}
                onSeePeople={() => onSeePeople(department.name)}
                onAddPeople={() => setPeopled(department)}
                menu={
                  <DepartmentMenu
                    department={department}
                    canMerge={departments.length > 1}
                    onEditPeople={() => setPeopled(department)}
                    onEdit={() => setEdited(department)}
                    onMerge={() => setMerged(department)}
                    onChanged={onChanged}
                  />
                }
              />
            )
          })}
          {unplaced.length > 0 && (
            <DepartmentRow
              name={NO_DEPARTMENT}
              people={unplaced}
              onSetAccess={() => onSetAccess({ title: 'People with no department', people: unplaced })}
              onSeePeople={() => onSeePeople(NO_DEPARTMENT)}
            />
          )}
        </Card>
      )}

      <DialogFor value={edited}>
        {(department, open) => (
          <DepartmentDialog
            open={open}
            department={department}
            people={staff}
            onClose={() => setEdited(undefined)}
            onSaved={onChanged}
          />
        )}
      </DialogFor>
      <DialogFor value={peopled}>
        {(department, open) => (
          <DepartmentMembersDialog
            open={open}
            department={department}
            people={staff}
            onClose={() => setPeopled(undefined)}
            onSaved={onChanged}
          />
        )}
      </DialogFor>
      <DialogFor value={merged}>
        {(department, open) => (
          <MergeDepartmentDialog
            open={open}
            department={department}
            others={departments.filter(({ id }) => id !== department.id)}
            onClose={() => setMerged(undefined)}
            onMerged={onChanged}
          />
        )}
      </DialogFor>
    </>
  )
}

/**
 * Both halves are always written out: with a head but no team, the line still ends in "No work
 * team".
 */
const aboutDepartment = ({ headName, teamName }: Department) =>
  `${headName ? `Head: ${headName}` : 'No head'} · ${teamName ? `Work team: ${teamName}` : 'No work team'}`

/**
 * Filters the staff by id, so the result keeps the staff order, not that of the member list. Ids
 * without a match drop out: members a, b and c, with c gone from staff, give a and b. The Set
 * spares a scan of the member list for each person.
 */
function membersOf({ members }: Department, staff: AccessPerson[]) {
  const ids = new Set(members)
  return staff.filter(({ id }) => ids.has(id))
}
