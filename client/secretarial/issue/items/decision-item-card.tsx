/*
 * Shows one decision as a card whose head folds and unfolds its form. Whether it is open is up to
 * the parent, which hears of presses and of folding through callbacks. The head sums up what the
 * form holds: what is still missing or, if nothing is, how the decision stands.
 */
import { ChevronDown } from 'lucide-react'
import type { Ref } from 'react'
import { needsMeeting } from '../../../../model/secretarial/answers'
import type { DecidedItem } from '../../../../model/secretarial/event-paper'
import { isGeneral } from '../../../../model/secretarial/issue/draft'
import type { IssuePack } from '../../../../model/secretarial/issue/pack'
import { itemContext } from '../../../../model/secretarial/papers/meeting'
import { mergeClasses } from '../../../ui/merge-classes'
import { Collapse } from '../../../ui/motion'
import type { AddPerson } from '../../book/use-add-person'
import type { DecisionEditing } from '../use-decision-editor'
import { DecisionItemForm } from './decision-item-form'

interface DecisionItemCardProps {
  editing: DecisionEditing
  item: DecidedItem
  /**
   * Counted from 0, and handed to itemContext like that; the head shows one more, so place 0 reads
   * as 1.
   */
  place: number
  isOpen: boolean
  /**
   * Lands on the button in the head, so the parent can reach that element.
   */
  head?: Ref<HTMLButtonElement> | undefined
  onToggle(): void
  onFolded(): void
  addPerson: AddPerson
}

export function DecisionItemCard(props: DecisionItemCardProps) {
  const { editing, item, place, isOpen, head, onToggle, onFolded } = props
  const { context } = editing.pack
  // Serves as test and as text: when it isn't empty, the head shows "!" for the number and this
  // text for the standing. A spec without such a check has nothing missing.
  const missing = item.spec.missing?.(item.answers, context.C, itemContext(context, place))
  return (
    <section aria-label={item.title || item.spec.name} className="rounded-lg border border-line-strong">
      <button
        type="button"
        ref={head}
        aria-expanded={isOpen}
        onClick={onToggle}
        className="no-hit -outline-offset-2 flex w-full scroll-mt-4 items-start gap-3 rounded-lg px-3.5 py-3 text-left transition-colors hover:bg-hover"
      >
        <span
          className={mergeClasses(
            'num grid size-6 shrink-0 place-items-center rounded-full font-semibold text-xs',
            missing ? 'bg-warn-soft text-warn' : 'bg-surface text-muted',
          )}
        >
          {missing ? '!' : place + 1}
        </span>
        <span className="min-w-0 grow">
          <span className="block font-medium text-sm">{item.title || item.spec.name}</span>
          <span className={mergeClasses('block text-compact text-muted', missing && 'text-warn')}>
            {missing || standingOf(item, context)}
          </span>
        </span>
        <ChevronDown
          aria-hidden="true"
          className={mergeClasses(
            'mt-1 size-4 shrink-0 text-faint transition-transform duration-200',
            isOpen && 'rotate-180',
          )}
        />
      </button>
      <Collapse open={isOpen} onFolded={onFolded}>
        <DecisionItemForm {...props} />
      </Collapse>
    </section>
  )
}

/**
 * The order of the tests matters. A decision that failed says so whatever its kind, and one for
 * the members returns before needsMeeting is asked, so that test is left to the others. Passed has
 * to be exactly false: an item on which it isn't set goes on to the next test.
 */
function standingOf({ passed, special, spec, answers }: DecidedItem, { kind, C }: IssuePack['context']) {
  if (passed === false) return 'Not passed'
  if (isGeneral(kind)) return special ? 'Special resolution' : 'Ordinary resolution'
  return needsMeeting(spec, answers, C) ? 'At a meeting only' : 'Ready'
}
