import { type ReactNode, useId, useState } from 'react'
import { normText } from '../../../model/words'
import { Checkbox } from '../checkbox'
import { FormInput } from '../form/form-entries'
import { LinkButton } from '../form/link-button'
import { mergeClasses } from '../merge-classes'
import { VirtualList } from '../virtual-list'

interface TickListProps<Item> {
  items: Item[]
  keyOf(item: Item): string
  /** what typing finds it by */
  textOf(item: Item): string
  isPicked(item: Item): boolean
  onToggle(item: Item): void
  /** picks all that are shown, where lists are long and most of them are meant */
  onPickAll?(items: Item[]): void
  /** why it can't be picked, if so */
  whyNot?(item: Item): string | undefined
  disabled?: boolean
  searchLabel: string
  placeholder?: string
  /** to type at once; on phones the keyboard would cover the list */
  autoFocus?: boolean
  nobody(search: string): string
  /** the heading that an item stands under; items come in the order of their headings */
  headingOf?(item: Item): string
  /** sets how high the list is */
  className?: string
  children(item: Item): ReactNode
}

/** Fewer are seen at a glance. */
const WORTH_SEARCHING = 8

/** Several of many, such as people: found by typing, picked with a tick. */
export function TickList<Item>({
  items,
  keyOf,
  textOf,
  searchLabel,
  placeholder = searchLabel,
  autoFocus,
  nobody,
  onPickAll,
  headingOf,
  className,
  children,
  ...row
}: TickListProps<Item>) {
  const [search, setSearch] = useState('')
  const found = items.filter(item => normText(textOf(item)).includes(normText(search)))
  return (
    <>
      {items.length >= WORTH_SEARCHING && (
        <FormInput
          type="search"
          autoFocus={autoFocus}
          aria-label={searchLabel}
          placeholder={placeholder}
          value={search}
          onChange={setSearch}
        />
      )}
      {onPickAll && found.length > 1 && (
        <p className="text-compact">
          <LinkButton disabled={row.disabled || found.every(row.isPicked)} onClick={() => onPickAll(found)}>
            Tick all {found.length}
          </LinkButton>
        </p>
      )}
      <div
        role="group"
        aria-label="Choose"
        className={mergeClasses('quiet-scroll overflow-y-auto rounded-md border border-line', className)}
      >
        <VirtualList
          animate={false}
          divided
          items={found}
          keyOf={keyOf}
          estimate={48}
          render={(item, place) => {
            const heading = headingOf?.(item)
            const above = found[place - 1]
            return (
              <>
                {heading && heading !== (above && headingOf?.(above)) && (
                  <h3 className="bg-surface px-3 py-1.5 font-medium text-muted text-xs">{heading}</h3>
                )}
                <TickRow item={item} {...row}>
                  {children(item)}
                </TickRow>
              </>
            )
          }}
        />
        {found.length === 0 && (
          <p className="px-3 py-6 text-center text-muted text-sm">{nobody(search.trim())}</p>
        )}
      </div>
    </>
  )
}

interface TickRowProps<Item>
  extends Pick<TickListProps<Item>, 'isPicked' | 'onToggle' | 'whyNot' | 'disabled'> {
  item: Item
  children: ReactNode
}

function TickRow<Item>({ item, isPicked, onToggle, whyNot, disabled, children }: TickRowProps<Item>) {
  const id = useId()
  const why = whyNot?.(item)
  return (
    <div
      title={why || undefined}
      className={mergeClasses(
        'flex min-h-12 items-center gap-3 px-3 text-sm hover:bg-hover',
        why && 'opacity-55',
      )}
    >
      <Checkbox
        id={id}
        checked={isPicked(item)}
        disabled={disabled || Boolean(why)}
        onCheckedChange={() => onToggle(item)}
      />
      <label htmlFor={id} className="flex min-w-0 grow items-center gap-2.5 py-1.5">
        {children}
      </label>
    </div>
  )
}
