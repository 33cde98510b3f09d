/*
 * Draws an item as a card: key and assignee on top, status and title below, then priority, labels,
 * due date and counts. Presses on the card go through itemEvents to the handlers that were passed
 * in, while status, priority and assignee bring their own pickers. A drag carries the item's id,
 * and the two drag callbacks tell the board when it begins and ends.
 */
import { MessageSquare } from 'lucide-react'
import { memo } from 'react'
import { findById } from '../../core/find-by-id'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { DueChip } from '../glyphs/due-chip'
import { LabelChip } from '../glyphs/label-chip'
import { SubProgress } from '../glyphs/sub-progress'
import { isOpen } from '../lib/item-state'
import { type ItemProps, isTemporary, itemEvents } from './item-handlers'
import { ItemAssignee, ItemPriority, ItemStatus } from './item-properties'

/**
 * Pass the same two functions at each render: with new ones, memo would draw every card again. The
 * end of a drag is told also when the card was dropped nowhere, so it's the place to clear what
 * the start has set.
 */
interface ItemCardProps extends ItemProps {
  onDragStart(id: string): void
  onDragEnd(): void
}

/** One item on the board. */
export const ItemCard = memo(function ItemCard({
  item,
  boot,
  selected = false,
  focused = false,
  onDragStart,
  onDragEnd,
  ...handlers
}: ItemCardProps) {
  const finished = !isOpen(boot, item)
  // While it's temporary the card can't be focused, dragged or pressed, as its id isn't yet one to
  // work with.
  const temporary = isTemporary(item)
  // An id without a label in boot is left out, so the chips and the number behind them count known
  // labels: five of them show as three chips and +2.
  const labels = item.labelIds.flatMap(id => findById(boot.labels, id) ?? [])
  return (
    <div
      role="listitem"
      data-row={item.id}
      tabIndex={temporary ? undefined : 0}
      draggable={!temporary}
      onDragStart={event => {
        // A column can't read this while the card is merely over it, browsers give it out at the
        // drop; onDragStart names the item from the beginning.
        event.dataTransfer.setData('text/plain', item.id)
        event.dataTransfer.effectAllowed = 'move'
        onDragStart(item.id)
      }}
      onDragEnd={onDragEnd}
      {...itemEvents(item, handlers)}
      className={mergeClasses(
        'grid cursor-default gap-1.5 rounded-lg border border-line bg-card p-2.5 text-sm shadow-raised hover:border-line-strong',
        selected && 'border-violet bg-violet-soft',
        focused && 'outline-none ring-2 ring-violet',
        temporary && 'pointer-events-none opacity-50',
      )}
    >
      <div className="flex items-center justify-between gap-2">
        <span className="num text-muted text-xs">{item.key}</span>
        <ItemAssignee item={item} boot={boot} size={20} />
      </div>
      <div className="flex items-start gap-1">
        <span className="-mt-0.5 -ml-1">
          <ItemStatus item={item} boot={boot} size={14} />
        </span>
        <OutsideText className={mergeClasses('line-clamp-2 min-w-0', finished && 'text-muted')}>
          {item.title}
        </OutsideText>
      </div>
      <div className="flex flex-wrap items-center gap-1.5">
        <ItemPriority item={item} boot={boot} size={12} />
        {labels.slice(0, 3).map(label => (
          <LabelChip key={label.id} label={label} small />
        ))}
        {labels.length > 3 && <span className="num text-muted text-xs">+{labels.length - 3}</span>}
        <DueChip due={item.due} today={boot.today} finished={finished} />
        <SubProgress done={item.subsDone} total={item.subs} />
        {item.comments > 0 && (
          <span className="num flex items-center gap-1 text-muted text-xs">
            <MessageSquare className="size-3.5" aria-label="Comments" />
            {item.comments}
          </span>
        )}
      </div>
    </div>
  )
})
