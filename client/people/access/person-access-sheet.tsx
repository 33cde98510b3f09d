/*
 * Shows one person's access in a side sheet: who they are, what they can see, then a section for
 * each thing that can be set. The person is looked up on the board by id at each render, so a
 * fresh board shows through without a copy to keep in step. The sections share one bundle of
 * props, which is where busy and locked are decided for them all.
 */
import { Eye } from 'lucide-react'
import { firstName } from '../../../model/names'
import type { AccessPerson } from '../../../model/people/access-page'
import { canOpenWork, type TeamVisibility } from '../../../model/projects/visibility'
import { useApp } from '../../core/app-context'
import { enterViewAs } from '../../core/view-as'
import { Avatar } from '../../ui/avatar'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { focusPanel } from '../../ui/panel-parts'
import { Sheet, SheetContent, SheetDescription, SheetTitle } from '../../ui/sheet'
import { Spinner } from '../../ui/spinner'
import { useLingering } from '../../ui/use-lingering'
import { ComplianceSection } from './compliance-section'
import { FounderBadge } from './founder-badge'
import { FounderSection } from './founder-section'
import { LeadsSection } from './leads-section'
import type { PersonSectionProps } from './person-section-props'
import { RoleSection } from './role-section'
import { whatTheySee } from './roles'
import { RulesSection } from './rules-section'
import { SheetSection } from './sheet-section'
import { SignInSection } from './sign-in-section'

interface PersonAccessSheetProps extends Pick<PersonSectionProps, 'board' | 'save'> {
  id: string
  /** of Projects, with who can open their work; none while that isn't known */
  teams: TeamVisibility[] | undefined
  busyPerson: string
  onClose(): void
}

export function PersonAccessSheet({ id, board, teams, busyPerson, save, onClose }: PersonAccessSheetProps) {
  // Undefined when the id matches no one on the board, which closes the sheet.
  const person = board.people.find(one => one.id === id)
  // Two values on purpose: open follows person, while the content is drawn from shown, so the
  // sheet can close with its last person still in it. The hook has to stay above the early return,
  // as React needs the same hooks on each render.
  const shown = useLingering(person)
  // Compared with the person shown, so a save for someone else doesn't lock this sheet.
  const busy = busyPerson !== '' && busyPerson === shown?.id
  if (!shown) return null
  // Locked covers the viewer's own record, the founder's and a save under way. For a founder seen
  // by another owner, you is false but founder is true, so it is locked even when nothing is being
  // saved.
  const section = { person: shown, board, busy, locked: shown.you || shown.founder || busy, save }
  return (
    <Sheet open={Boolean(person)} onOpenChange={open => !open && onClose()}>
      <SheetContent
        key={shown.id}
        onOpenAutoFocus={focusPanel}
        className="gap-7 max-sm:px-5 sm:w-[460px] sm:max-w-[92vw]"
      >
        <PersonHead person={shown} busy={busy} />
        <WhatTheySee person={shown} board={board} teams={teams} />
        <RoleSection {...section} />
        <FounderSection {...section} />
        <LeadsSection {...section} />
        <ComplianceSection {...section} />
        <RulesSection {...section} />
        <SignInSection {...section} />
        <p className="text-compact text-muted">
          Changes save straight away and apply the next time they open a page.
        </p>
      </SheetContent>
    </Sheet>
  )
}

/**
 * Offers 'View as' just for someone else who can sign in and isn't an owner. Unlike the sections,
 * it doesn't look at locked.
 */
function PersonHead({ person, busy }: Pick<PersonSectionProps, 'person' | 'busy'>) {
  const { id, name, email, title, dept, role, you, founder, signIn } = person
  return (
    <header className="flex flex-wrap items-center gap-3 pr-8">
      <Avatar id={id} name={name} size={44} />
      <div className="min-w-0 grow basis-44">
        <div className="flex flex-wrap items-center gap-x-2">
          <SheetTitle>{name}</SheetTitle>
          {founder && <FounderBadge />}
          {busy && <Spinner className="text-muted" />}
        </div>
        <SheetDescription className="break-words text-compact">
          {[title, dept, email].filter(Boolean).join(' · ') || 'No email yet'}
        </SheetDescription>
      </div>
      {!you && role !== 'owner' && signIn && (
        <Button
          variant="outline"
          title={`See VexoKX exactly as ${firstName(name)} does (read-only)`}
          onClick={() => enterViewAs(id)}
        >
          <Eye />
          View as
        </Button>
      )}
    </header>
  )
}

function WhatTheySee({
  person,
  board,
  teams,
}: Pick<PersonSectionProps, 'person' | 'board'> & Pick<PersonAccessSheetProps, 'teams'>) {
  const { allows } = useApp()
  // Without sign-in the role no longer matters, so one line replaces the lot. Otherwise the work
  // line comes last, and is left out for owners and while teams is undefined. The texts double as
  // React keys, so no two may be the same.
  const chips = person.signIn
    ? [
        ...whatTheySee(person, board.roles, allows),
        ...(teams && person.role !== 'owner' ? [workTheySee(person, teams)] : []),
      ]
    : ["Nothing: they can't sign in"]
  return (
    <SheetSection title="What they see">
      <ul className="flex flex-wrap gap-1.5">
        {chips.map(chip => (
          <li key={chip}>
            <Badge className="h-auto min-h-6 whitespace-normal py-0.5">{chip}</Badge>
          </li>
        ))}
      </ul>
    </SheetSection>
  )
}

/** "Work: Production, Quality" */
function workTheySee(person: AccessPerson, teams: TeamVisibility[]) {
  // Uses the same canOpenWork rule for each team. If no team passes, the joined text is empty and
  // the line reads "Work: only what's given to them".
  const open = teams.filter(team => canOpenWork(team, person)).map(({ name }) => name)
  return `Work: ${open.join(', ') || "only what's given to them"}`
}
