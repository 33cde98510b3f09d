/*
 * Lets an owner choose a person's role from one list: the built-in roles first, then the company's
 * own. Both kinds are turned into keys and compared with the person's current key, so at most one
 * kind of match marks the choice. A press saves at once through the save function passed in, with
 * a question first when the new role is owner. When the section is locked, the help text gives the
 * reason.
 */
import { Check } from 'lucide-react'
import type { ReactNode } from 'react'
import { toast } from 'sonner'
import { ROLE_LABELS, type Role } from '../../../model/access'
import { firstName } from '../../../model/names'
import type { AccessPerson, RoleProfile } from '../../../model/people/access-page'
import { rpc } from '../../core/rpc'
import { ask } from '../../ui/ask'
import { Badge } from '../../ui/badge'
import { mergeClasses } from '../../ui/merge-classes'
import type { PersonSectionProps } from './person-section-props'
import { ProfileIcon, RoleIcon } from './role-icon'
import { BUILTIN_ROLES, builtinKey, ROLE_ABOUT, roleKeyOf } from './roles'
import { SheetSection } from './sheet-section'

export function RoleSection({ person, board, locked, save }: PersonSectionProps) {
  // so that their own role can be chosen anew
  const current = person.keepsRemovedRole ? '' : roleKeyOf(person)
  // Used in the messages and in the question about owners, where the full name would be long.
  const first = firstName(person.name)

  // Gives a built-in role. Only owner asks first, and a no ends it before save is called, so
  // nothing is sent and no message shows.
  async function giveRole(role: Role) {
    if (role === 'owner' && !(await askToMakeOwner(first))) return
    // Made to fit in a sentence: owner needs its article, and the other labels are put in lower
    // case.
    const label = role === 'owner' ? 'an owner' : ROLE_LABELS[role].toLowerCase()
    await save(person, `${first} is now ${label}.`, () => rpc('people.setRole', person.id, role))
  }

  const giveProfile = ({ id, name }: RoleProfile) =>
    save(person, `${first} is now ${name}.`, async () => {
      // The call takes a list of people, so one person goes in as a list of one. The work is done
      // inside the function given to save, which keeps the person busy until the notes are in.
      const { notes } = await rpc('people.profile.apply', [person.id], id)
      // Each note from the server gets a message of its own, on top of the one that says the role
      // was given.
      for (const note of notes) toast(note)
    })

  // The reason for a lock comes before the note about a removed role, as there is room for one and
  // a locked person can't act on the second.
  return (
    <SheetSection title="Role" help={whyLocked(person) || (person.keepsRemovedRole && KEEPS_REMOVED)}>
      <div role="radiogroup" aria-label="Role" className="overflow-clip rounded-lg border border-line">
        {BUILTIN_ROLES.map(role => {
          // Built-in roles are compared through builtinKey, while the company's roles further down
          // are compared by their plain id. Both must match what roleKeyOf gives.
          const chosen = current === builtinKey(role)
          return (
            <RoleChoice
              key={role}
              icon={<RoleIcon role={role} chosen={chosen} />}
              name={ROLE_LABELS[role]}
              about={ROLE_ABOUT[role]}
              chosen={chosen}
              disabled={locked}
              onChoose={() => giveRole(role)}
            />
          )
        })}
        {board.roles.profiles.map(profile => {
          // These are off for an owner even when the section isn't locked. The built-in roles stay
          // open, so an owner has to be given one of those before a company role can be chosen.
          const { id, name, about, color, baseRole } = profile
          const chosen = current === id
          return (
            <RoleChoice
              key={id}
              icon={<ProfileIcon color={color} chosen={chosen} />}
              name={name}
              tag={ROLE_LABELS[baseRole]}
              about={about || 'A role of your own.'}
              chosen={chosen}
              disabled={locked || person.role === 'owner'}
              onChoose={() => giveProfile(profile)}
            />
          )
        })}
      </div>
    </SheetSection>
  )
}

const KEEPS_REMOVED =
  'They keep what an earlier role opened. Choose a role to end that; open leads are handed on first.'

/**
 * The caller waits for the answer and goes on only if it is a yes.
 */
const askToMakeOwner = (first: string) =>
  ask({
    title: `Make ${first} an owner?`,
    body: 'Owners see and change everything, every salary included, and decide who has access. Only another owner can take it back.',
    confirm: 'Make owner',
    tone: 'warn',
  })

/**
 * The order matters: a founder looking at themselves fits all three cases and should get the first
 * text, which tells them how to step back. It gives false when none fits, so the caller can fall
 * through to its other note. A lock due to a running save has no text here.
 */
function whyLocked({ name, you, founder }: AccessPerson) {
  if (founder && you)
    return "You're the founder, so you stay an owner. To step back, make another owner the founder (open them here)."
  if (founder)
    return `${firstName(name)} is the founder: nobody can remove their owner role, switch off their sign-in or change their sign-in email. Only they can hand the founder role on.`
  return you && "You can't change your own role. Another owner can."
}

interface RoleChoiceProps {
  icon: ReactNode
  name: string
  /**
   * The base level's name, passed for the company's own roles and left out for the built-in ones.
   */
  tag?: string
  about: string
  chosen: boolean
  disabled: boolean
  onChoose(): void
}

/** Reached by Tab and chosen by pressing it: arrow keys would save every role on the way. */
function RoleChoice({ icon, name, tag, about, chosen, disabled, onChoose }: RoleChoiceProps) {
  // Pressing the role already chosen does nothing, so the same role isn't saved again. A chosen
  // row keeps its full strength when disabled, and only the others fade, so the current role stays
  // easy to read in a locked list.
  return (
    <button
      type="button"
      role="radio"
      aria-checked={chosen}
      disabled={disabled}
      onClick={() => chosen || onChoose()}
      className={mergeClasses(
        'no-hit flex w-full items-center gap-3 border-line border-t px-3 py-2.5 text-left transition-colors first:border-t-0 focus-visible:-outline-offset-2 enabled:hover:bg-hover',
        chosen && 'bg-violet-soft enabled:hover:bg-violet-soft',
        disabled && !chosen && 'opacity-55',
      )}
    >
      {icon}
      <span className="min-w-0 grow">
        <span className="flex items-center gap-2 font-medium text-sm">
          {name}
          {tag && <Badge className="h-5 px-1.5">{tag}</Badge>}
        </span>
        <span className="block text-compact text-muted">{about}</span>
      </span>
      {chosen && <Check className="size-4 shrink-0 text-violet-ink" aria-hidden="true" />}
    </button>
  )
}
