/*
 * Draws suggestions as rows that can be approved, rejected, explained, previewed and, where the
 * parent passes onPick, ticked. The list owns which row is explained and which is previewed, while
 * the ticks belong to the parent and come back in through picked. stepsOf builds the same actions
 * for a row and for its preview, and both get one busy value, so a running step disables the
 * decision buttons in both places.
 */
import { Check, FileText, Image, Landmark, type LucideIcon, TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import type { SortSuggestion } from '../../../model/money/sorting'
import { Button } from '../../ui/button'
import { Checkbox } from '../../ui/checkbox'
import { DialogFor } from '../../ui/dialog-for'
import { LinkButton } from '../../ui/form/link-button'
import { Spinner } from '../../ui/spinner'
import { SuggestionChecks } from './suggestion-checks'
import { SuggestionPreview } from './suggestion-preview'
import { suggestionConcern, suggestionTitle } from './suggestion-rows'
import { type RowSteps, useApproving } from './use-approving'

interface SuggestionListProps {
  items: SortSuggestion[]
  /** the ids that are ticked, where several can be approved together */
  picked?: string[]
  /**
   * Gets the complete new selection, not just the id that changed; leaving it out removes the
   * checkboxes.
   */
  onPick?(ids: string[]): void
}

export function SuggestionList({ items, picked = [], onPick }: SuggestionListProps) {
  const { busy, approve, reject } = useApproving()
  // One id for the whole list, so opening one explanation closes another; the empty string means
  // that none is open.
  const [explained, setExplained] = useState('')
  // Holds the id rather than the item, so the preview follows the current items and its lookup
  // gives undefined once the row is gone.
  const [previewed, setPreviewed] = useState<string>()
  // An undefined step means that its button isn't drawn. Without can_confirm both are missing; a
  // tranche that can be confirmed gets Approve but no Not this.
  const stepsOf = (item: SortSuggestion) => ({
    busy,
    onApprove: item.can_confirm ? () => approve(item.id, [item]) : undefined,
    onReject: item.can_confirm && item.kind !== 'tranche' ? () => reject(item) : undefined,
  })
  return (
    <>
      <ul className="divide-y divide-line rounded-lg border border-line bg-card">
        {items.map(item => {
          const { id } = item
          return (
            <Row
              key={id}
              item={item}
              steps={stepsOf(item)}
              isExplained={explained === id}
              onExplain={() => setExplained(explained === id ? '' : id)}
              onPreview={() => setPreviewed(id)}
              {...(onPick && {
                isPicked: picked.includes(id),
                // Removes the id first and adds it back only when ticked, so it can't appear
                // twice. Ids that belong to other groups survive: with ['a', 'b'], ticking c gives
                // ['a', 'b', 'c'] and unticking a gives ['b'].
                onToggle: isPicked =>
                  onPick([...picked.filter(other => other !== id), ...(isPicked ? [id] : [])]),
              })}
            />
          )
        })}
      </ul>
      <DialogFor value={items.find(({ id }) => id === previewed)}>
        {(item, open) => (
          <SuggestionPreview
            item={item}
            steps={stepsOf(item)}
            open={open}
            onClose={() => setPreviewed(undefined)}
          />
        )}
      </DialogFor>
    </>
  )
}

interface RowProps {
  item: SortSuggestion
  steps: RowSteps
  isExplained: boolean
  onExplain(): void
  onPreview(): void
  isPicked?: boolean
  onToggle?(isPicked: boolean): void
}

/**
 * The checkbox needs both onToggle and onApprove, so a row that can't be confirmed can't be
 * ticked. A busy value disables the decision buttons of every row, but the spinner shows only
 * where it equals the item's own id, which is the name that stepsOf gives to approve.
 */
function Row({ item, steps, isExplained, onExplain, onPreview, isPicked = false, onToggle }: RowProps) {
  const { busy, onApprove, onReject } = steps
  const title = suggestionTitle(item)
  const concern = suggestionConcern(item)
  const Icon = iconOf(item)
  return (
    <li className="flex gap-3 px-4 py-3.5 text-sm">
      {onToggle && onApprove && (
        <Checkbox
          aria-label={`Select ${title}`}
          checked={isPicked}
          onCheckedChange={checked => onToggle(checked === true)}
          className="mt-0.5"
        />
      )}
      <button
        type="button"
        aria-label="Preview"
        className="hit mt-0.5 size-4 shrink-0 text-muted hover:text-foreground"
        onClick={onPreview}
      >
        <Icon className="size-4" aria-hidden="true" />
      </button>
      <div className="grid min-w-0 grow grid-cols-1 gap-1">
        <p data-vexo-money="" className="break-words font-medium">
          {title}
        </p>
        <p data-vexo-money="">{item.view.what}</p>
        <p className={`flex items-center gap-1.5 text-compact ${concern ? 'text-warn' : 'text-good'}`}>
          {concern ? (
            <TriangleAlert className="size-3.5 shrink-0" aria-hidden="true" />
          ) : (
            <Check className="size-3.5 shrink-0" aria-hidden="true" />
          )}
          {concern ? `Needs a look: ${concern}` : 'Ready'}
        </p>
        <div className="mt-1 flex flex-wrap items-center gap-x-2.5 gap-y-2">
          {onApprove && (
            <Button size="sm" variant="outline" disabled={Boolean(busy)} onClick={onApprove}>
              {busy === item.id && <Spinner />}
              Approve
            </Button>
          )}
          {onReject && (
            <Button size="sm" variant="ghost" className="px-2" disabled={Boolean(busy)} onClick={onReject}>
              Not this
            </Button>
          )}
          <LinkButton onClick={onPreview}>Preview</LinkButton>
          <LinkButton aria-expanded={isExplained} onClick={onExplain}>
            Why?
          </LinkButton>
        </div>
        {isExplained && <SuggestionWhy item={item} />}
      </div>
    </li>
  )
}

function iconOf({ document }: SortSuggestion): LucideIcon {
  if (!document) return Landmark
  // A document may have no file; the optional chain then yields undefined and the text icon is
  // used.
  return document.file?.mime.startsWith('image/') ? Image : FileText
}

const SuggestionWhy = ({ item: { confidence, reason, target, checks } }: { item: SortSuggestion }) => (
  <div className="mt-2 grid gap-1 rounded-md bg-surface px-3 py-2.5 text-compact">
    <p data-vexo-money="">{reason}</p>
    <p className="text-muted">
      {confidence}% sure · {target}
    </p>
    <SuggestionChecks checks={checks} />
  </div>
)
