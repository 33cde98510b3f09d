/*
 * Lists pages from the navigation and people from the team in one dialog, and leaves the matching
 * to the command list, which compares the typed text with each item's value. Choosing an item
 * closes the palette and then goes to the page. The component has no open state: it is open as
 * long as its parent renders it.
 */
import { useAuth } from '../../core/auth'
import { Avatar } from '../../ui/avatar'
import {
  CommandDialog,
  CommandEmpty,
  CommandGroup,
  CommandInput,
  CommandItem,
  CommandList,
} from '../../ui/command'
import { useApp } from '../app/app-context'
import { useNav } from '../chrome/use-nav'

/** Goes to any page or person by a few letters. */
export function SearchPalette({ onClose }: { onClose(): void }) {
  const { go, allows } = useApp()
  const { sections } = useNav()
  // Without sign-in data the team is empty, and the People heading is left out along with it.
  const team = useAuth()?.boot.team ?? []
  const open = (page: string, params?: Record<string, string>) => {
    onClose()
    go(page, params)
  }
  // An entry with a page of its own gives one row; one without gives a row for each child, with
  // the entry's icon and its label as around. A heading Sales over Leads and Deals gives two rows,
  // and typing sales finds both.
  const pages = sections.flatMap(({ items }) =>
    items.flatMap(({ entry, children }) =>
      (entry.page ? [{ id: entry.id, label: entry.label, page: entry.page }] : children).map(row => ({
        ...row,
        icon: entry.icon,
        around: entry.page ? '' : entry.label,
      })),
    ),
  )
  // The dialog also reports opening, so just a closing is passed on. Items are told apart by their
  // value, which is why a page's value ends with its id: two pages with the same label would
  // otherwise be marked together.
  return (
    <CommandDialog open onOpenChange={next => !next && onClose()}>
      <CommandInput placeholder="Search pages and people" />
      <CommandList>
        <CommandEmpty>Nothing matches.</CommandEmpty>
        <CommandGroup heading="Pages">
          {pages.map(({ id, label, page, icon: Icon, around }) => (
            <CommandItem key={id} value={`${label} ${around} ${id}`} onSelect={() => open(page)}>
              <Icon />
              {label}
              <span className="ml-auto text-faint text-xs">{around}</span>
            </CommandItem>
          ))}
        </CommandGroup>
        {allows('people.profile') && team.length > 0 && (
          <CommandGroup heading="People">
            {team.map(({ pid, name, title, email }) => (
              <CommandItem
                key={pid}
                value={`${name} ${title} ${email}`}
                onSelect={() => open('people.profile', { id: pid })}
              >
                <Avatar id={pid} name={name} size={22} />
                {name}
                <span className="ml-auto truncate text-faint text-xs">{title}</span>
              </CommandItem>
            ))}
          </CommandGroup>
        )}
      </CommandList>
    </CommandDialog>
  )
}
