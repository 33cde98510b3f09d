/*
 * Lists the built-in roles and then the company's own profiles as rows, and opens the editor that
 * belongs to a row. Each row is tied to people by a role key from the roles helpers, and the same
 * key feeds the head count, the jump to those people and the view-as action. Two state slots
 * decide which dialog is open, one for a built-in role and one for a profile. A save in a dialog
 * ends in the parent's onChanged, and the rows are drawn again from the board the parent passes
 * in.
 */
import { Eye, Pencil, Plus } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { toast } from 'sonner'
import { ROLE_LABELS, type Role } from '../../../model/access'
import type { RoleProfile } from '../../../model/people/access-page'
import { plural } from '../../../model/words'
import { rpc } from '../../core/rpc'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import { useStep } from '../../ui/form/use-saving'
import { Card } from '../../ui/layout'
import { complianceWords } from './compliance-levels'
import { leadsWords } from './leads-levels'
import { ProfileIcon, RoleIcon } from './role-icon'
import { RoleProfileEditor } from './role-profile-editor'
import { BUILTIN_ROLES, builtinKey, builtinRules, ROLE_ABOUT, roleKeyOf } from './roles'
import { rulesSummary } from './rules'
import { RulesEditor } from './rules-editor'
import { TabIntro } from './tab-intro'
import type { AccessBoard } from './use-access'
import { useAccessActions } from './use-access-actions'

interface RolesTabProps {
  board: AccessBoard
  /**
   * Handed to both editors as onSaved. The built-in editor waits for it before it reports success,
   * so the promise should settle once the board is up to date.
   */
  onChanged(): Promise<void>
  /** both take the key of a role */
  onViewAs(role: string): void
  onSeePeople(role: string): void
}

/** The built-in roles and the company's own, with what each opens. */
export function RolesTab({ board, onChanged, onViewAs, onSeePeople }: RolesTabProps) {
  const { people, roles } = board
  // Undefined until the list has loaded. rulesSummary then finds no labels and writes an area's
  // key in place of its label, so the rows can be drawn at once.
  const sections = useAccessActions()
  // The built-in role being edited, or undefined when that dialog is closed. Owner never lands
  // here, because its row gets no onChange.
  const [builtin, setBuiltin] = useState<Role>()
  // Three cases: undefined keeps the dialog closed, 'new' opens the editor without a profile, and
  // a profile opens it for that one. 'new' is turned into undefined just before it reaches the
  // editor.
  const [profile, setProfile] = useState<RoleProfile | 'new'>()

  // Builds the part of a row that depends on its key alone. A person has one key, so nobody is
  // counted in two rows: someone with role 'member' and profileId 'p1' counts under 'p1' and not
  // under 'role:member'.
  const rowOf = (key: string) => ({
    people: people.filter(person => roleKeyOf(person) === key).length,
    onSeePeople: () => onSeePeople(key),
    onViewAs: () => onViewAs(key),
  })
  return (
    <>
      <TabIntro text="The five built in, and the ones you make for a job (like Engineer). Change what any of them opens; owners always have everything.">
        <Button variant="outline" onClick={() => setProfile('new')}>
          <Plus />
          New role
        </Button>
      </TabIntro>
      <Card>
        {BUILTIN_ROLES.map(role => (
          <RoleRow
            key={role}
            {...rowOf(builtinKey(role))}
            icon={<RoleIcon role={role} />}
            name={ROLE_LABELS[role]}
            tag="Built in"
            about={ROLE_ABOUT[role]}
            changes={rulesSummary(builtinRules(role, roles), sections)}
            onChange={role === 'owner' ? undefined : () => setBuiltin(role)}
          />
        ))}
        {roles.profiles.map(one => (
          <RoleRow
            key={one.id}
            {...rowOf(one.id)}
            icon={<ProfileIcon color={one.color} />}
            name={one.name}
            tag={`${ROLE_LABELS[one.baseRole]} level`}
            about={[one.about, leadsWords(one.leads), complianceWords(one.compliance)]
              .filter(Boolean)
              .join(' · ')}
            changes={rulesSummary(one.rules, sections)}
            onChange={() => setProfile(one)}
          />
        ))}
      </Card>
      <DialogFor value={builtin}>
        {(role, open) => (
          <BuiltinRulesEditor
            open={open}
            role={role}
            board={board}
            onClose={() => setBuiltin(undefined)}
            onSaved={onChanged}
          />
        )}
      </DialogFor>
      <DialogFor value={profile}>
        {(one, open) => (
          <RoleProfileEditor
            open={open}
            profile={one === 'new' ? undefined : one}
            abilities={roles.caps}
            onClose={() => setProfile(undefined)}
            onSaved={onChanged}
          />
        )}
      </DialogFor>
    </>
  )
}

interface RoleRowProps {
  icon: ReactNode
  name: string
  tag: string
  /**
   * An empty text draws no line. For a profile it is joined from up to three parts, with the empty
   * ones filtered out first so that no stray separator shows.
   */
  about: string
  /** what is set beyond the role itself */
  changes: string
  /**
   * Counted by role key, so for a built-in role it leaves out those who are on a profile based on
   * it.
   */
  people: number
  onSeePeople(): void
  /**
   * Passed for each row but drawn only beside the change button, so the owner row shows
   * "Everything" instead of both.
   */
  onViewAs(): void
  /** owners have everything, so that there is nothing to change or to check */
  onChange?(): void
}

function RoleRow({ icon, name, tag, about, changes, people, onSeePeople, onViewAs, onChange }: RoleRowProps) {
  return (
    <div className="flex flex-wrap items-center gap-x-3 gap-y-2 border-line border-t px-4 py-3 first:border-t-0">
      {icon}
      <div className="min-w-0 grow basis-64">
        <h2 className="flex items-center gap-2 font-medium text-sm">
          {name}
          <Badge className="h-5 px-1.5">{tag}</Badge>
        </h2>
        {about && <p className="text-compact text-muted">{about}</p>}
        {changes && <p className="text-compact">{changes}</p>}
      </div>
      <div className="flex items-center gap-1.5 max-sm:w-full">
        <Button variant="ghost" size="sm" className="num" onClick={onSeePeople}>
          {plural(people, 'person', 'people')}
        </Button>
        {onChange ? (
          <>
            <Button variant="ghost" size="sm" aria-label={`View as ${name}`} onClick={onViewAs}>
              <Eye />
              View as
            </Button>
            <Button variant="outline" size="sm" aria-label={`Change ${name}`} onClick={onChange}>
              <Pencil />
              Change
            </Button>
          </>
        ) : (
          <span className="px-3 text-compact text-muted">Everything</span>
        )}
      </div>
    </div>
  )
}

interface BuiltinRulesEditorProps {
  open: boolean
  role: Role
  board: AccessBoard
  onClose(): void
  onSaved(): Promise<void>
}

/**
 * Wraps RulesEditor for one built-in role. It passes no base, so the editor falls back to NO_RULES
 * there: these rules are the bottom layer, and no action is shown as held back by something
 * underneath.
 */
function BuiltinRulesEditor({ open, role, board, onClose, onSaved }: BuiltinRulesEditorProps) {
  const label = ROLE_LABELS[role]
  const { step } = useStep()
  return (
    <RulesEditor
      open={open}
      title={`Sections and actions: every ${label}`}
      desc={`For everyone who is a ${label} (people on one of your roles follow that role instead). Anyone can still be adjusted one by one.`}
      value={builtinRules(role, board.roles)}
      onClose={onClose}
      onSave={(rules, before) =>
        step('save', async () => {
          // Sends the rules the editor started from along with the new ones. An error here or in
          // the next call skips the success message.
          await rpc('people.builtin.rules', role, rules, before)
          // Awaited inside the step, so the editor stays in its saving state until the parent has
          // finished, and closes after that.
          await onSaved()
          toast.success(`Saved for every ${label}.`)
        })
      }
    />
  )
}
