/*
 * A searchable list of companies for use inside a picker. What is typed narrows the companies by
 * name, a capped number of them is drawn, and the chosen id goes to `onChoose`; closing the picker
 * is left to the caller.
 */
import { useState } from 'react'
import { Command, CommandEmpty, CommandInput, CommandItem, CommandList } from '../../ui/command'
import { ChosenMark } from '../../ui/pickers/choice-list'

interface CompanyListProps {
  companies: { id: string; name: string }[]
  /**
   * An empty string means that all companies are chosen and marks the `all` row. Left out, no
   * company row has a mark, as when companies are only being added to a list.
   */
  value?: string
  /** the choice of none in particular */
  all?: string
  /**
   * Gets an empty string when the `all` row is picked.
   */
  onChoose(id: string): void
}

/** More are found sooner by typing than by scrolling. */
const MOST_LISTED = 100

/** One of thousands of companies, found by typing. */
export function CompanyList({ companies, value, all, onChoose }: CompanyListProps) {
  const [search, setSearch] = useState('')
  // Spaces around the text and its case don't count: " MEGH" finds "Meghna Trading". Empty text is
  // part of every name, so then all companies are found.
  const typed = search.trim().toLowerCase()
  const found = companies.filter(({ name }) => name.toLowerCase().includes(typed))
  // The command's own filter is off because `found` is already filtered by name, while the items'
  // values are ids.
  return (
    <Command label="Companies" loop shouldFilter={false} defaultValue={value || 'all'} className="w-72">
      <CommandInput
        autoFocus
        autoComplete="off"
        value={search}
        onValueChange={setSearch}
        aria-label="Find a company"
        placeholder="Find a company"
      />
      <CommandList className="max-h-80 p-1">
        <CommandEmpty>No company matches “{search.trim()}”.</CommandEmpty>
        {all && !typed && (
          <CommandItem value="all" onSelect={() => onChoose('')}>
            <span className="grow">{all}</span>
            <ChosenMark on={!value} />
          </CommandItem>
        )}
        {found.slice(0, MOST_LISTED).map(({ id, name }) => (
          <CommandItem key={id} value={id} onSelect={() => onChoose(id)} className="coarse:min-h-11">
            <span className="grow truncate">{name}</span>
            {value !== undefined && <ChosenMark on={id === value} />}
          </CommandItem>
        ))}
        {found.length > MOST_LISTED && (
          <p className="num px-3 py-2 text-compact text-muted">
            {found.length - MOST_LISTED} more. Type a name to find them.
          </p>
        )}
      </CommandList>
    </Command>
  )
}
