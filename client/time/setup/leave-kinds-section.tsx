/*
 * Lists the kinds of leave from the time boot as cards and opens one shared editor for both adding
 * and changing. The edited state drives that editor: undefined keeps it closed, the template
 * without an id opens it for a new kind, and a card's own type opens it for a change. After a save
 * or a removal the editor closes and the boot is loaded again, which is what brings the change to
 * the cards.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import type { LeaveType } from '../../../model/time/leave'
import { daysText } from '../../../model/words'
import { colorVar } from '../../core/palette'
import { Badge } from '../../ui/badge'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { useTime } from '../use-time-boot'
import { type EditedType, LeaveTypeEditor } from './leave-type-editor'
import { SeeItInLink, SetupSectionHeader } from './pieces'

/**
 * It has no id, which is how the editor tells a new kind from an existing one. perDays is filled
 * although the rule is yearly, so a switch to earned starts from 18.
 */
const NEW_TYPE: EditedType = {
  name: '',
  color: 'sky',
  rule: 'yearly',
  amount: 5,
  perDays: 18,
  carryMax: 0,
  minServiceDays: 0,
  paid: true,
  halfDay: true,
  needsDoc: false,
  autoApprove: false,
  active: true,
}

/** What people can ask for. */
export function LeaveKindsSection() {
  const { boot, reload } = useTime()
  const [edited, setEdited] = useState<EditedType>()
  return (
    <>
      <SetupSectionHeader
        title="Kinds of leave"
        desc="What people can ask for, how many days they get and who approves."
      >
        <Button onClick={() => setEdited(NEW_TYPE)}>
          <Plus />
          Add a kind of leave
        </Button>
      </SetupSectionHeader>
      <ul data-tour="setup-types" className="mb-5 grid gap-3 @lg:grid-cols-2">
        {boot.types.map(type => (
          <KindCard key={type.id} type={type} onOpen={() => setEdited(type)} />
        ))}
      </ul>
      <SeeItInLink label="Time › Leave" page="time.leave" />
      <LeaveTypeEditor
        type={edited}
        onClose={() => setEdited(undefined)}
        onSaved={() => {
          setEdited(undefined)
          // Not awaited, so the dialog can close at once while the cards wait for the new boot.
          void reload()
        }}
      />
    </>
  )
}

function KindCard({ type, onOpen }: { type: LeaveType; onOpen(): void }) {
  const { code, name, color, active, paid, carryMax, minServiceDays, autoApprove, needsDoc, halfDay } = type
  // A condition that fails leaves false in the list, and the filter keeps just the strings. A
  // carryMax of 0 gives no tag, 10 gives "Carry 10". The texts all differ, so each can be its own
  // key below.
  const tags = [
    !paid && 'Unpaid',
    carryMax > 0 && `Carry ${carryMax}`,
    minServiceDays > 0 && `After ${minServiceDays} days`,
    autoApprove && 'Approves itself',
    needsDoc && 'Needs a document',
    halfDay && 'Half days',
  ].filter(tag => typeof tag === 'string')
  return (
    <li>
      <button
        type="button"
        onClick={onOpen}
        className={mergeClasses(
          'no-hit flex h-full w-full items-start gap-3.5 rounded-lg border border-line bg-card p-4 text-left transition-colors hover:border-line-strong',
          !active && 'text-muted',
        )}
      >
        <span
          aria-hidden="true"
          className="grid size-10 shrink-0 place-items-center rounded-md font-semibold text-compact"
          style={{ background: `color-mix(in srgb, ${colorVar(color)} 18%, transparent)` }}
        >
          {code}
        </span>
        <span className="min-w-0 grow">
          <span className="block font-medium text-sm">
            {name}
            {!active && ' (off)'}
          </span>
          <span className="block text-compact text-muted">{leaveRuleText(type)}</span>
          <span className="mt-2 flex flex-wrap gap-1.5">
            {tags.map(tag => (
              <Badge key={tag}>{tag}</Badge>
            ))}
          </span>
        </span>
      </button>
    </li>
  )
}

function leaveRuleText({ rule, amount, perDays }: LeaveType) {
  if (rule === 'yearly') return `${daysText(amount)} a year`
  // A perDays of 0 falls back to 18, as it does in the editor's stepper, so card and dialog show
  // the same number.
  if (rule === 'earned') return `1 day per ${perDays || 18} days worked`
  return rule === 'per_request' ? `Up to ${daysText(amount)} each time` : 'No limit'
}
