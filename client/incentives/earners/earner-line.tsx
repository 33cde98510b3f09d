/*
 * Shows one person in the list of those who can earn incentives. Someone who may change it gets a
 * switch, others get a plain text, and a popover lists past changes if there are some and they may
 * be shown. The row holds no state: flipping the switch calls onSwitch, and the new value has to
 * come back through person.
 */
import { History } from 'lucide-react'
import { ROLE_LABELS } from '../../../model/access'
import type { EarnerRow } from '../../../model/incentives/methods'
import { monthText } from '../../../model/incentives/words/month-text'
import { plural } from '../../../model/words'
import { Avatar } from '../../ui/avatar'
import { MetaLine } from '../../ui/layout'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'
import { Switch } from '../../ui/switch'
import { ICON_BUTTON } from '../../ui/toolbar'

/**
 * Widened to plain string keys so that a role given as a string can be looked up; a role without a
 * label is shown as it stands.
 */
const roleNames: Record<string, string> = ROLE_LABELS

interface EarnerLineProps {
  person: EarnerRow
  canChange: boolean
  /**
   * Not enough by itself: the button also needs at least one entry in the history.
   */
  showsHistory: boolean
  /**
   * Marks the row the guided tour points at, so that one row in the list carries the anchor.
   */
  isFirst: boolean
  /**
   * Gets neither the person nor the new value, so the parent has to bind the person when it passes
   * this in.
   */
  onSwitch(): void
}

export function EarnerLine({ person, canChange, showsHistory, isFirst, onSwitch }: EarnerLineProps) {
  // When you is set, the row is the viewer's own: the switch is disabled, and a note and a tooltip
  // say why.
  const { id, name, you, role, fn, customers, eligible, since, next, history } = person
  // Shown in one of two places for those who can change it: beside the switch on wide screens,
  // under the name on narrow ones. On the viewer's own row the line under the name carries the
  // explanation instead.
  const state = eligible ? `On since ${monthText(since)}` : 'Off'
  return (
    <div data-tour={isFirst ? 'who-list' : undefined} className="flex items-center gap-3 px-4 py-3">
      <Avatar id={id} name={name} size={30} />
      <div className="min-w-0 grow">
        <p className="truncate font-medium">
          {name}
          {you && <span className="font-normal text-muted"> (you)</span>}
        </p>
        <MetaLine
          items={[
            roleNames[role] ?? role,
            fn,
            customers > 0 && plural(customers, 'paying customer'),
            next && <span className="text-violet-ink">{changeText(next)}</span>,
          ]}
        />
        {canChange && (
          <p className={you ? 'text-compact text-muted' : 'text-compact text-muted sm:hidden'}>
            {you ? "You can't change your own" : state}
          </p>
        )}
      </div>
      {showsHistory && history.length > 0 && <ChangesButton person={person} />}
      {canChange ? (
        <>
          <span className="shrink-0 text-compact text-muted max-sm:hidden">{state}</span>
          <span
            data-tour={you ? undefined : 'who-switch'}
            title={you ? "You can't change your own" : undefined}
            className="flex shrink-0"
          >
            <Switch
              aria-label={`${name} can earn incentives`}
              checked={eligible}
              disabled={you}
              onCheckedChange={onSwitch}
            />
          </span>
        </>
      ) : (
        <span className={`shrink-0 text-compact ${eligible ? 'text-good' : 'text-muted'}`}>
          {eligible ? `Earns since ${monthText(since)}` : "Doesn't earn"}
        </span>
      )}
    </div>
  )
}

/**
 * Words both a coming change and a past one, since each has on and from. With on false and a start
 * in March it reads "Off from" followed by that month.
 */
const changeText = ({ on, from }: { on: boolean; from: string }) =>
  `${on ? 'On' : 'Off'} from ${monthText(from)}`

/** When somebody was switched on and off, by whom and why. */
const ChangesButton = ({ person: { name, history } }: { person: EarnerRow }) => (
  <Popover>
    <PopoverTrigger aria-label={`History for ${name}`} data-tour="who-history" className={ICON_BUTTON}>
      <History aria-hidden="true" />
    </PopoverTrigger>
    <PopoverContent align="end">
      <p className="mb-2 font-semibold text-sm">Changes for {name}</p>
      <ul className="grid gap-2.5 text-sm">
        {history.map((change, place) => (
          <li key={place}>
            {changeText(change)}
            <span className="block break-words text-compact text-muted">
              {change.by}
              {change.note && ` · ${change.note}`}
            </span>
          </li>
        ))}
      </ul>
    </PopoverContent>
  </Popover>
)
