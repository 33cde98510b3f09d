/*
 * Shows a lead's contact details and where it came from, with the actions that change them. The
 * card turns the lead into labelled rows and leaves it to DetailRows to skip the empty ones.
 * Editing and erasing live in a separate component with its own dialog state, left out once the
 * details are erased.
 */
import {
  CalendarClock,
  Contact,
  Ellipsis,
  Flame,
  Globe,
  Inbox,
  Mail,
  Megaphone,
  Pencil,
  Phone,
  UserRound,
} from 'lucide-react'
import { useState } from 'react'
import { ERASED, type Lead } from '../../../../model/leads/lead'
import { Button } from '../../../ui/button'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../../ui/dropdown-menu'
import { ICON_BUTTON } from '../../../ui/toolbar'
import { useLeads } from '../../data/leads-data'
import { timeText } from '../../words/where-it-stands'
import { ProfileCard } from '../profile-card'
import { type Detail, DetailRows } from './detail-rows'
import { EditContactDialog } from './edit-contact-dialog'
import { useErasing } from './use-erasing'
import { useOwnerName } from './use-owner-name'

export function ContactSourceCard({ lead, showsOwner }: { lead: Lead; showsOwner: boolean }) {
  // Called even when the owner isn't shown, because hooks must run on each render in the same
  // order.
  const owner = useOwnerName(lead)
  // The order here is the order on screen. An empty value removes its row, which is how the owner
  // is hidden when showsOwner is false.
  const rows: Detail[] = [
    ['Phone', lead.phone, Phone],
    ['Email', lead.email, Mail],
    ['Page', lead.page, Globe],
    ['Website', lead.website, Globe],
    ['Came from', lead.cameFrom, Inbox],
    ['Ad / form', lead.adForm, Megaphone],
    ['Came in', timeText(lead.cameIn), CalendarClock],
    ['Owner', showsOwner ? owner : '', UserRound],
    ['Priority', lead.heat, Flame],
  ]
  return (
    <ProfileCard
      title="Contact and source"
      icon={Contact}
      action={lead.name !== ERASED && <Changes lead={lead} />}
    >
      <DetailRows rows={rows} />
    </ProfileCard>
  )
}

function Changes({ lead }: { lead: Lead }) {
  const { me } = useLeads()
  const [isEditing, setEditing] = useState(false)
  // Supplies both the question and its dialog. The dialog is rendered beside the menu, so it
  // doesn't depend on the menu staying open.
  const erasing = useErasing(lead)
  return (
    <div className="flex items-center gap-1">
      <Button variant="ghost" size="sm" onClick={() => setEditing(true)}>
        <Pencil />
        Edit
      </Button>
      {me.admin && (
        <DropdownMenu>
          <DropdownMenuTrigger aria-label="More for these details" className={ICON_BUTTON}>
            <Ellipsis />
          </DropdownMenuTrigger>
          <DropdownMenuContent align="end">
            <DropdownMenuItem className="text-bad" onSelect={erasing.ask}>
              Erase personal details…
            </DropdownMenuItem>
          </DropdownMenuContent>
        </DropdownMenu>
      )}
      <EditContactDialog lead={lead} open={isEditing} onClose={() => setEditing(false)} />
      {erasing.dialog}
    </div>
  )
}
