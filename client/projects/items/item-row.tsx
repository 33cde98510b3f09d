/*
 * Draws an item as a line in a list, with its marks, labels and counts, and the actions a mouse
 * finds there. What a row offers depends on the handlers it gets: onSelect brings the checkbox for
 * staff, onPeek and onContext each bring a button. Presses on the row itself go through
 * itemEvents. On phones the order classes rearrange the same elements, with status and title first
 * and the rest behind them.
 */
import { Copy, Ellipsis, Link2, MessageSquare, PanelRight, Repeat2 } from 'lucide-react'
import { memo, type ReactNode } from 'react'
import { findById } from '../../core/find-by-id'
import { peekLink } from '../../core/peek-link'
import { Checkbox } from '../../ui/checkbox'
import { mergeClasses } from '../../ui/merge-classes'
import { OutsideText } from '../../ui/outside-text'
import { ColorSquare } from '../glyphs/color-square'
import { DueChip } from '../glyphs/due-chip'
import { LabelChip } from '../glyphs/label-chip'
import { SubProgress } from '../glyphs/sub-progress'
import { copyText } from '../lib/copy-text'
import { itemLink } from '../lib/item-link'
import { isOpen } from '../lib/item-state'
import { type ItemHandlers, type ItemProps, isTemporary, itemEvents } from './item-handlers'
import { ItemAssignee, ItemPriority, ItemStatus } from './item-properties'
import { modKeyLabel } from './mod-key'
import { RowIconButton } from './row-icon-button'

/**
 * These come on top of what a card gets too. A row is drawn again when one of its props is another
 * object or function than before, so the list should keep them the same.
 */
interface ItemRowProps extends ItemProps {
  /** without its key and project: they stand above the list */
  compact?: boolean
  /**
   * Stands last in the line. An element made anew at each render makes memo useless for this row.
   */
  end?: ReactNode
}

/** One item in a line; on phones in two. */
export const ItemRow = memo(function ItemRow({
  item,
  boot,
  selected = false,
  focused = false,
  compact = false,
  end,
  ...handlers
}: ItemRowProps) {
  const finished = !isOpen(boot, item)
  // While it's temporary the row can't be focused or pressed, and has neither a peek link nor
  // hover actions: all of them would work with an id that doesn't last.
  const temporary = isTemporary(item)
  // Taken out for the parts below, but still in handlers, because itemEvents needs onSelect and
  // onContext as well.
  const { onSelect, onPeek, onContext } = handlers
  // The peek link is for lists that bring no onPeek of their own. The events are spread after it,
  // so where both have a handler of the same name, the one from itemEvents counts.
  return (
    <div
      role="listitem"
      data-row={item.id}
      tabIndex={temporary ? undefined : 0}
      {...(!onPeek && !temporary && peekLink('projects.issue', { id: item.id }))}
      {...itemEvents(item, handlers)}
      className={mergeClasses(
        'group/row relative flex min-h-11 cursor-default items-center gap-x-2 px-3 text-sm',
        'max-sm:flex-wrap max-sm:gap-y-1 max-sm:py-2.5 sm:h-11',
        selected ? 'bg-violet-soft' : focused ? 'bg-hover' : 'hover:bg-hover/60',
        focused && 'outline-none',
        temporary && 'pointer-events-none opacity-50',
      )}
    >
      {focused && <span aria-hidden="true" className="absolute inset-y-0 left-0 w-0.5 bg-violet" />}
      {onSelect && boot.me.staff && (
        <PickBox item={item} picked={selected} focused={focused} onSelect={onSelect} />
      )}
      <span className="max-sm:order-3">
        <ItemPriority item={item} boot={boot} />
      </span>
      {!compact && (
        <span className="num w-16 shrink-0 truncate text-muted text-xs max-sm:order-3 max-sm:w-auto">
          {item.key}
        </span>
      )}
      <span className="max-sm:order-1">
        <ItemStatus item={item} boot={boot} />
      </span>
      <span
        className={mergeClasses(
          'min-w-0 grow max-sm:order-2 max-sm:line-clamp-2 max-sm:basis-[calc(100%-3rem)] max-sm:[overflow-wrap:anywhere] sm:truncate',
          finished && 'text-muted',
        )}
      >
        <OutsideText>{item.title}</OutsideText>
        {item.repeat && <Repeat2 aria-label="Repeats" className="ml-1.5 inline size-3.5 text-muted" />}
      </span>
      {!temporary && <HoverActions item={item} onPeek={onPeek} onContext={onContext} />}
      <Labels item={item} boot={boot} />
      {!compact && <ProjectChip item={item} boot={boot} />}
      <span className="flex empty:hidden max-sm:hidden">
        <SubProgress done={item.subsDone} total={item.subs} />
      </span>
      {item.comments > 0 && (
        <span className="num flex shrink-0 items-center gap-1 text-muted text-xs max-sm:hidden">
          <MessageSquare className="size-3.5" aria-label="Comments" />
          {item.comments}
        </span>
      )}
      <span className="flex empty:hidden max-sm:order-4">
        <DueChip due={item.due} today={boot.today} finished={finished} />
      </span>
      <span className="flex max-sm:order-6 max-sm:ml-auto">
        <ItemAssignee item={item} boot={boot} />
      </span>
      {end && <span className="max-sm:order-7">{end}</span>}
    </div>
  )
})

interface PickBoxProps {
  item: ItemProps['item']
  picked: boolean
  focused: boolean
  /**
   * Optional for a row but needed here: the box is drawn only where the list can pick.
   */
  onSelect: NonNullable<ItemHandlers['onSelect']>
}

/**
 * Unless it's picked or the list's keys are on the row, the box is merely transparent. So it keeps
 * its place, the text doesn't jump when the mouse comes, and Tab still reaches it, which makes it
 * visible. Phones don't have it.
 */
const PickBox = ({ item, picked, focused, onSelect }: PickBoxProps) => (
  <span
    className={mergeClasses(
      'flex max-sm:hidden',
      !picked && !focused && 'opacity-0 focus-within:opacity-100 group-hover/row:opacity-100',
    )}
  >
    <Checkbox
      checked={picked}
      aria-label={`Pick ${item.key}`}
      onClick={event => {
        // Otherwise the click would go on to the row and open the item or, with Shift held, pick
        // it a second time.
        event.stopPropagation()
        onSelect(event, item)
      }}
    />
  </span>
)

/** Only a mouse sees them: fingers hold the row, keys have their own ways. */
const HoverActions = ({ item, onPeek, onContext }: { item: ItemProps['item'] } & ItemHandlers) => (
  <span className="hidden shrink-0 items-center group-hover/row:lg:flex">
    {onPeek && <RowIconButton icon={PanelRight} label="Peek (Space)" onClick={() => onPeek(item)} />}
    <RowIconButton
      icon={Copy}
      label={`Copy ${item.key} (${modKeyLabel('.')})`}
      onClick={() => void copyText(item.key, `${item.key} copied.`)}
    />
    <RowIconButton
      icon={Link2}
      label="Copy link"
      onClick={() => void copyText(itemLink(item), 'Link copied.')}
    />
    {onContext && <RowIconButton icon={Ellipsis} label="More" onClick={event => onContext(event, item)} />}
  </span>
)

/**
 * Two labels are shown and the others counted: five make two chips and +3, with the names of those
 * three in the title. Phones show the first alone, without the number. Ids that boot has no label
 * for are left out before counting.
 */
function Labels({ item, boot }: Pick<ItemProps, 'item' | 'boot'>) {
  const labels = item.labelIds.flatMap(id => findById(boot.labels, id) ?? [])
  const others = labels.slice(2)
  if (!labels.length) return null
  return (
    <span className="flex min-w-0 shrink-0 items-center gap-1 max-sm:order-5 max-sm:grow max-sm:basis-12">
      {labels.slice(0, 2).map((label, place) => (
        <span key={label.id} className={place ? 'max-sm:hidden' : 'flex min-w-0'}>
          <LabelChip label={label} small />
        </span>
      ))}
      {others.length > 0 && (
        <span
          title={others.map(({ name }) => name).join(', ')}
          className="num text-muted text-xs max-sm:hidden"
        >
          +{others.length}
        </span>
      )}
    </span>
  )
}

/**
 * Nothing is drawn for an item without a project, or with one that boot doesn't have. The chip is
 * at most 150 pixels wide and cuts a longer name, so the title has it in full.
 */
function ProjectChip({ item, boot }: Pick<ItemProps, 'item' | 'boot'>) {
  const project = findById(boot.projects, item.projectId)
  if (!project) return null
  return (
    <span
      title={project.name}
      className="flex max-w-[150px] shrink-0 items-center gap-1.5 text-muted text-xs max-lg:hidden"
    >
      <ColorSquare color={project.color} className="size-2.5" />
      <OutsideText className="truncate">{project.name}</OutsideText>
    </span>
  )
}
