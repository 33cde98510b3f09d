/*
 * Shows the findings of the law check as cards, and lets a card add or remove the clause that
 * answers it. The list holds no state: a card's added look is worked out from the ticked ids that
 * the caller owns, and its buttons report back through onTick. Without findings, the text depends
 * on whether the contract is held to the law at all, so an unchecked contract isn't presented as
 * one that passed.
 */
import { Check, Plus } from 'lucide-react'
import { withFieldLabels } from '../../../../model/hiring/contract-fields'
import { type AssistChange, LAW_TOPICS, type LawItem } from '../../../../model/hiring/contract-help'
import { joinNames } from '../../../../model/names'
import { Badge } from '../../../ui/badge'
import { Button } from '../../../ui/button'
import { LinkButton } from '../../../ui/form/link-button'
import { mergeClasses } from '../../../ui/merge-classes'

interface LawCheckListProps {
  items: LawItem[]
  /** only employment contracts are */
  isHeldToLaw: boolean
  /**
   * Each item's clause is looked up in here by id, so this has to be the full list of changes,
   * with those of the law check still in it.
   */
  changes: AssistChange[]
  ticked: string[]
  onTick(ids: string[], isOn: boolean): void
}

export const LawCheckList = ({ items, isHeldToLaw, changes, ticked, onTick }: LawCheckListProps) => (
  <section aria-label="Bangladesh labour law" className="grid gap-2">
    <h2 className="font-semibold">Bangladesh labour law</h2>
    {!items.length && (
      <p className="text-muted text-sm">
        {isHeldToLaw
          ? `Everything that a letter of appointment has to state is there. The check also looked for wordings that give less than the law on ${joinNames(Object.values(LAW_TOPICS))}, and found none. It can miss one that is written in another way.`
          : 'Nothing was checked: this reads as no employment contract, and the check knows those alone.'}
      </p>
    )}
    <ul className="grid gap-2">
      {items.map(item => {
        // An item without a matching change gives undefined here. Its card then gets no onAdd and
        // shows neither button, so it only informs.
        const change = changes.find(({ id }) => id === item.change)
        return (
          <LawCard
            key={item.id}
            item={item}
            isAdded={Boolean(change && ticked.includes(change.id))}
            onAdd={change && (isOn => onTick([change.id], isOn))}
          />
        )
      })}
    </ul>
    <p className="text-compact text-muted">
      Checked against points of the Bangladesh Labour Act 2006 and the Labour Rules 2015; later amendments may
      ask for more. Not legal advice: have your lawyer check the wording before first use.
    </p>
  </section>
)

/**
 * Used for items whose status is 'flag', keyed by their severity. The keys must cover each
 * severity, or the card would show no badge.
 */
const LAW_SEVERITY = {
  high: <Badge tone="bad">Below the law</Badge>,
  review: <Badge tone="warn">Needs a look</Badge>,
  gap: <Badge tone="warn">Missing</Badge>,
}
/**
 * Used for items with any status but 'flag', keyed by the item's type instead of a severity.
 */
const TYPE = {
  required: <Badge tone="bad">Required</Badge>,
  recommended: <Badge>Recommended</Badge>,
}

interface LawCardProps {
  item: LawItem
  /**
   * Called with true to add the clause and false to take it out again. Undefined hides both
   * controls.
   */
  isAdded: boolean
  /** where a clause would fix it */
  onAdd: ((isOn: boolean) => void) | undefined
}

/**
 * Draws one finding. The added state comes from outside, so a click changes the card only after
 * the owner of the ticks has rendered again with the new list.
 */
function LawCard({ item, isAdded, onAdd }: LawCardProps) {
  const { title, explain, detail, cite, confirm } = item
  return (
    <li
      className={mergeClasses(
        'grid gap-1.5 rounded-lg border border-line bg-card p-3 text-sm transition-colors',
        isAdded && 'border-good',
      )}
    >
      <div className="flex flex-wrap items-center gap-2">
        {item.status === 'flag' ? LAW_SEVERITY[item.severity] : TYPE[item.type]}
        <span className="font-medium">{title}</span>
        {confirm && (
          <span title="The research couldn't confirm this one from the official text">
            <Badge>Check with your adviser</Badge>
          </span>
        )}
      </div>
      <p className="text-muted">{explain}</p>
      {detail && <p data-vexo-outside="">{withFieldLabels(detail, label => label)}</p>}
      <div className="flex flex-wrap items-center gap-2">
        <span className="grow font-mono text-muted text-xs">{cite}</span>
        {onAdd &&
          (isAdded ? (
            <span className="flex items-center gap-1 text-compact text-good">
              <Check aria-hidden="true" className="size-3.5" />
              Clause added <LinkButton onClick={() => onAdd(false)}>· remove</LinkButton>
            </span>
          ) : (
            <Button variant="outline" size="sm" onClick={() => onAdd(true)}>
              <Plus />
              Add clause
            </Button>
          ))}
      </div>
    </li>
  )
}
