/*
 * Lets the user pick a colleague and opens the app as that person sees it. The people come from
 * the access board and are narrowed by the given role and the typed text, then put under headings
 * by role name. Only the search text is kept here; the board and the open state belong to the
 * parent. A click on a person goes straight to enterViewAs with their id, with no step to confirm
 * in between.
 */
import { ChevronRight, Eye } from 'lucide-react'
import { useState } from 'react'
import { ROLE_LABELS } from '../../../model/access'
import { groupBy } from '../../../model/group-by'
import type { AccessPerson } from '../../../model/people/access-page'
import { normText } from '../../../model/words'
import { enterViewAs } from '../../core/view-as'
import { Avatar } from '../../ui/avatar'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import { FormInput } from '../../ui/form/form-entries'
import { FormModal } from '../../ui/form/form-modal'
import { VirtualList } from '../../ui/virtual-list'
import { BUILTIN_ROLES, builtinKey, roleKeyOf, roleNameOf } from './roles'
import type { AccessBoard } from './use-access'

interface ViewAsPickerProps {
  open: boolean
  /**
   * Read for its people and for its role profiles, which turn role keys into names.
   */
  board: AccessBoard
  /** the key of a role, to choose among its people; empty for everybody */
  role: string
  onClose(): void
}

/** Whom to see the app as. */
export function ViewAsPicker({ open, board, role, onClose }: ViewAsPickerProps) {
  // Lives as long as the component is mounted, not as long as the dialog is open, since open is
  // merely handed on to the modal.
  const [search, setSearch] = useState('')
  const { profiles } = board.roles
  // Serves both the headings and the search, so typing the name of a role finds its people.
  const groupOf = (person: AccessPerson) => roleNameOf(person, profiles)
  // You and the owners are left out whatever the role or the search. The fields are joined into
  // one text before matching, so a search may run from one into the next: for Ann with the title
  // Cook, "ann cook" matches.
  const found = board.people.filter(
    person =>
      !person.you &&
      person.role !== 'owner' &&
      (!role || roleKeyOf(person) === role) &&
      normText([person.name, person.title, person.dept, groupOf(person)].join(' ')).includes(
        normText(search),
      ),
  )
  // The list is flat: each heading is a string and each person an object, and typeof tells them
  // apart for the key and for drawing. Grouping comes after filtering, so a role without matches
  // gets no heading and the number beside a name counts the matches only.
  return (
    <FormModal
      open={open}
      onClose={onClose}
      title={
        <span className="flex items-center gap-2">
          <Eye className="size-5 shrink-0 text-muted" aria-hidden="true" />
          View as {whom(role, board)}
        </span>
      }
      desc="See every page exactly as they do, with their access. It's read-only: nothing you click changes or sends anything. A bar at the top brings you back."
    >
      <FormInput
        type="search"
        autoFocus
        aria-label="Find someone"
        placeholder="Find someone"
        value={search}
        onChange={setSearch}
      />
      <div className="quiet-scroll -mx-2 max-h-[46dvh] overflow-y-auto px-2">
        <VirtualList
          animate={false}
          items={[...groupBy(found, groupOf)].flatMap(([name, people]) => [
            `${name} · ${people.length}`,
            ...people,
          ])}
          keyOf={item => (typeof item === 'string' ? item : item.id)}
          estimate={50}
          render={item =>
            typeof item === 'string' ? (
              <h3 className="num px-2 pt-3 pb-1.5 text-faint text-xs">{item}</h3>
            ) : (
              <PersonButton person={item} />
            )
          }
        />
        {found.length === 0 && (
          <p className="px-2 py-6 text-center text-muted text-sm">
            {role && !search
              ? 'Nobody has this role yet. Give it to someone, then view as them.'
              : 'No one matches.'}
          </p>
        )}
      </div>
      <DialogFooter>
        <Button variant="outline" onClick={onClose}>
          Close
        </Button>
      </DialogFooter>
    </FormModal>
  )
}

/**
 * Ends the title "View as …". An empty key gives "someone", a built-in role its label in lower
 * case, a profile its name as written, and a key found in neither "this role".
 */
function whom(key: string, { roles }: AccessBoard) {
  if (!key) return 'someone'
  // Built-in roles have keys made by builtinKey, so the role itself can't be compared with the key
  // directly.
  const builtin = BUILTIN_ROLES.find(role => builtinKey(role) === key)
  if (builtin) return ROLE_LABELS[builtin].toLowerCase()
  return roles.profiles.find(({ id }) => id === key)?.name ?? 'this role'
}

/**
 * Someone without sign-in stays in the list but can't be chosen. The second line shows title and
 * department; "Can't sign in" takes its place only when both are empty.
 */
function PersonButton({ person: { id, name, title, dept, signIn } }: { person: AccessPerson }) {
  return (
    <button
      type="button"
      disabled={!signIn}
      onClick={() => enterViewAs(id)}
      className="no-hit group flex min-h-12 w-full items-center gap-3 rounded-md px-2 py-1.5 text-left transition-colors focus-visible:-outline-offset-2 enabled:hover:bg-hover disabled:opacity-50"
    >
      <Avatar id={id} name={name} size={30} />
      <span className="min-w-0 grow">
        <span className="block truncate font-medium text-sm">{name}</span>
        <span className="block truncate text-compact text-muted">
          {[title, dept].filter(Boolean).join(' · ') || (!signIn && "Can't sign in")}
        </span>
      </span>
      {signIn && (
        <span className="flex items-center gap-1 text-compact text-muted opacity-0 group-hover:opacity-100 group-focus-visible:opacity-100">
          View as
          <ChevronRight className="size-4" aria-hidden="true" />
        </span>
      )}
    </button>
  )
}
