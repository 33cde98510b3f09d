/*
 * Lists suggested changes under a heading for each kind, each with a checkbox and a picture of
 * what it does. It holds no ticks itself: `ticked` comes from the caller, and each click goes back
 * through `onTick` as a list of ids with the state they should get. A single row and the link for
 * a whole group use that same callback.
 */
import { useId } from 'react'
import type { AssistChange } from '../../../../model/hiring/contract-help'
import { Badge } from '../../../ui/badge'
import { Checkbox } from '../../../ui/checkbox'
import { LinkButton } from '../../../ui/form/link-button'
import { mergeClasses } from '../../../ui/merge-classes'
import { ChangeCard } from './change-card'

/**
 * The order here is the order on the page. A change whose `action` isn't a key here isn't listed
 * at all, which is the case for 'law'.
 */
const ASSIST_GROUP_LABELS = {
  structure: 'Format and structure',
  spelling: 'Spelling and grammar',
  fields: 'Fields',
}

interface ChangeGroupsProps {
  changes: AssistChange[]
  ticked: string[]
  onTick(ids: string[], isOn: boolean): void
}

export function ChangeGroups({ changes, ticked, onTick }: ChangeGroupsProps) {
  const groups = Object.entries(ASSIST_GROUP_LABELS).map(([action, title]) => ({
    title,
    own: changes.filter(change => change.action === action),
  }))
  // Empty groups go before the mapping; `every` below would call an empty group fully ticked.
  return groups
    .filter(({ own }) => own.length)
    .map(({ title, own }) => {
      const ids = own.map(({ id }) => id)
      // With c1 and c2 in the group and only c1 ticked, this is false, so the link reads "All" and
      // sends both ids with `true`. The receiver of `onTick` therefore has to cope with ids that
      // are ticked already.
      const isAll = ids.every(id => ticked.includes(id))
      return (
        <section key={title} aria-label={title} className="grid gap-2">
          <div className="flex items-baseline gap-2">
            <h2 className="grow font-semibold">
              {title} <span className="num font-normal text-muted">{own.length}</span>
            </h2>
            <LinkButton onClick={() => onTick(ids, !isAll)}>{isAll ? 'None' : 'All'}</LinkButton>
          </div>
          <ul className="grid gap-2">
            {own.map(change => (
              <Change
                key={change.id}
                change={change}
                isTicked={ticked.includes(change.id)}
                onTick={isOn => onTick([change.id], isOn)}
              />
            ))}
          </ul>
        </section>
      )
    })
}

interface ChangeProps {
  change: AssistChange
  isTicked: boolean
  onTick(isOn: boolean): void
}

/**
 * The label covers the name and the reason but not the `ChangeCard` below, so clicking in the
 * changed text doesn't toggle the box.
 */
function Change({ change, isTicked, onTick }: ChangeProps) {
  const { label, why, from } = change
  // Ties the label to its checkbox, with an id that stays unique among all the rows on the page.
  const id = useId()
  return (
    <li
      className={mergeClasses(
        'flex gap-3 rounded-lg border border-line bg-card p-3 transition-opacity',
        !isTicked && 'opacity-60',
      )}
    >
      <Checkbox
        id={id}
        checked={isTicked}
        onCheckedChange={isOn => onTick(isOn === true)}
        className="mt-0.5"
      />
      <div className="grid min-w-0 grow gap-1.5">
        <label htmlFor={id} className="cursor-pointer">
          <span className="flex flex-wrap items-center gap-2 font-medium text-sm">
            {label}
            {from === 'vexo' && <Badge tone="violet">Vexo</Badge>}
          </span>
          <span className="block text-compact text-muted">{why}</span>
        </label>
        <ChangeCard change={change} />
      </div>
    </li>
  )
}
