/*
 * Shows the leads it is given, newest first, with two ways to hand them out. The menu in a row
 * opens the `assign` sheet for that one lead with the chosen person filled in, and the button
 * above the list opens a dialog that splits them all. Neither changes an owner here: both only
 * pass ids on. The list shrinks when the caller passes fewer leads.
 */
import { ChevronDown } from 'lucide-react'
import { useState } from 'react'
import { askedAt, type Lead } from '../../../model/leads/lead'
import { Avatar } from '../../ui/avatar'
import { Button } from '../../ui/button'
import { DialogFor } from '../../ui/dialog-for'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { Card } from '../../ui/layout'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { EmptyState } from '../../ui/states'
import { VirtualList } from '../../ui/virtual-list'
import { AssignDialog } from '../assign/assign-dialog'
import { useLeads } from '../data/leads-data'
import { AwayUntil } from '../kit/away-until'
import { LeadLogo } from '../kit/lead-logo'
import { LeadName } from '../kit/lead-name'
import { useSheets } from '../sheets/use-sheets'
import { waitingOf } from '../words/waiting-text'
import { LeadFieldChips } from './lead-field-chips'
import { OpenLead } from './open-lead'

/** New leads of nobody, to be given to those who call them. */
export function AssignTab({ leads }: { leads: Lead[] }) {
  // The ids as they were at the press, or undefined when nothing is being split. As a copy it
  // doesn't follow `leads`, so the open dialog keeps its leads while the list beneath it changes
  // or runs empty.
  const [splitting, setSplitting] = useState<string[]>()
  const { open } = useSheets()
  // `toSorted` makes a new array, so the caller's list keeps its order. The texts of `askedAt` are
  // compared the other way round, which puts the latest first; leads with equal texts stay in the
  // order they came in.
  const newest = leads.toSorted((one, other) => askedAt(other).localeCompare(askedAt(one)))
  // Splitting is offered from two leads on, as a single one can only go to one person. The empty
  // state stands in for the card, but not for the dialog, which is drawn in either case.
  return (
    <>
      {newest.length > 1 && (
        <Button
          variant="outline"
          data-tour="assign-split"
          className="mb-4"
          onClick={() => setSplitting(newest.map(({ id }) => id))}
        >
          Split all {newest.length} evenly…
        </Button>
      )}
      {newest.length > 0 ? (
        <Card>
          <VirtualList
            divided
            items={newest}
            keyOf={({ id }) => id}
            estimate={68}
            render={(lead, place) => (
              <WaitingLead
                lead={lead}
                isFirst={place === 0}
                onGive={to => open({ k: 'assign', id: lead.id, to })}
              />
            )}
          />
        </Card>
      ) : (
        <EmptyState
          title="Every open lead has an owner"
          body="New leads land here first. You get an email when one arrives."
        />
      )}
      {/* also while the list is empty, as it is from the press that gives the last ones away */}
      <DialogFor value={splitting}>
        {(ids, isOpen) => (
          <AssignDialog open={isOpen} ids={ids} splits onClose={() => setSplitting(undefined)} />
        )}
      </DialogFor>
    </>
  )
}

interface WaitingLeadProps {
  lead: Lead
  /**
   * Just one row may carry the mark that the tour looks for, so the list sets this for place 0
   * alone.
   */
  isFirst: boolean
  /** the id of whoever is to call them */
  onGive(to: string): void
}

/**
 * A row with the name, the business or else the phone number, where the lead came from and how
 * long it has been waiting.
 */
function WaitingLead({ lead, isFirst, onGive }: WaitingLeadProps) {
  const { biz, phone, cameFrom } = lead
  const waiting = waitingOf(lead)
  // Used twice in the row: below the name on narrow screens and at the right on wider ones. `look`
  // holds the class that hides the one or the other, so only one is seen at a time. With no
  // waiting text it draws nothing, and a long wait turns red.
  const wait = (look: string) =>
    waiting.text && (
      <span
        className={mergeClasses(
          'num whitespace-nowrap text-compact',
          waiting.isLong ? 'font-medium text-bad' : 'text-muted',
          look,
        )}
      >
        Waiting {waiting.text}
      </span>
    )
  // The row is positioned, so whatever is placed absolutely inside it is measured against the row.
  // The menu's button is positioned too and comes later, which keeps it above such an element if
  // neither has a z-index, so that it gets its own clicks.
  return (
    <div className="relative flex items-center gap-3 px-4 py-3 transition-colors hover:bg-hover">
      <OpenLead lead={lead} />
      <LeadLogo lead={lead} size={38} />
      <div className="min-w-0 grow">
        <LeadName lead={lead} />
        <p className="truncate text-compact text-muted">
          <OutsideText>{biz || phone}</OutsideText>
          {cameFrom && ` · ${cameFrom}`}
        </p>
        {wait('sm:hidden')}
        <LeadFieldChips lead={lead} />
      </div>
      {wait('max-sm:hidden')}
      <GiveToMenu tour={isFirst ? 'assign-give' : undefined} onGive={onGive} />
    </div>
  )
}

/**
 * Lists the whole team, including people on leave: the note beside their name warns, but they can
 * still be chosen. Choosing somebody reports their id through `onGive` and does nothing more here.
 * Without a `tour` the attribute is left off the button.
 */
function GiveToMenu({ tour, onGive }: { tour: string | undefined; onGive: WaitingLeadProps['onGive'] }) {
  const { me } = useLeads()
  return (
    <DropdownMenu>
      <DropdownMenuTrigger asChild>
        <Button variant="outline" size="sm" data-tour={tour} className="relative">
          Give to
          <ChevronDown />
        </Button>
      </DropdownMenuTrigger>
      <DropdownMenuContent align="end">
        {me.team.map(person => (
          <DropdownMenuItem key={person.id} onSelect={() => onGive(person.id)}>
            <Avatar id={person.id} name={person.name} size={22} />
            {person.name}
            <AwayUntil awayUntil={person.awayUntil} />
          </DropdownMenuItem>
        ))}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}
