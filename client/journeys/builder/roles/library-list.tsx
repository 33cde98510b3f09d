/*
 * Lists the library's roles with a text search and family chips. Both filters live in the
 * builder's view.found rather than here, so they are still set when a role has been opened and the
 * list comes back. With no filter set, the suggested roles and the essentials stand above the full
 * list; any filter leaves just the matches. Opening a card or the essentials only reports an id
 * through onOpen.
 */
import { ChevronRight, Scale } from 'lucide-react'
import type { RoleLibrary } from '../../../../model/journeys/role-library'
import { plural } from '../../../../model/words'
import { FilterChip } from '../../../ui/form/filter-chip'
import { HScroll } from '../../../ui/hscroll'
import { SearchField } from '../../../ui/search-field'
import { KindIcon } from '../../../ui/workplace/palette'
import { roleIcon } from '../../role-icons'
import type { JourneyBuilder } from '../use-journey-builder'
import { LibraryRoleCard } from './library-role-card'

/** Opened and added like a role. */
export const ESSENTIALS = 'essentials'

interface LibraryListProps {
  library: RoleLibrary
  builder: JourneyBuilder
  onOpen(role: string): void
}

/** What fits the company first, unless somebody looks for something. */
export function LibraryList({ library, builder, onOpen }: LibraryListProps) {
  const { roles, families, suggested, essentials } = library
  const { view, show, draft } = builder
  const { text, family } = view.found
  // The present found is spread first so that one filter can change without losing the other, or
  // the id of what is open.
  const find = (part: Partial<typeof view.found>) => show({ found: { ...view.found, ...part } })
  const wanted = text.trim().toLowerCase()
  // Blanks alone don't count as a search, since wanted is trimmed. A chosen family is enough to
  // hide the suggestions, the essentials and the "All roles" heading.
  const isWhole = !wanted && !family
  // A role must pass both filters. An empty search passes every role, because includes('') is
  // true. Name, blurb and title words are searched as one lowercased string, so "rider" finds a
  // role that has it only among its titles.
  const found = roles.filter(
    role =>
      (!family || role.family === family) &&
      [role.t, role.blurb, ...role.titles].join(' ').toLowerCase().includes(wanted),
  )
  // Keeps the order of the suggestions and drops ids without a role: for ['a', 'x', 'b'] where no
  // role has the id 'x', the empty array vanishes in flatMap and the roles a and b remain.
  const fitting = suggested.flatMap(id => roles.find(role => role.id === id) ?? [])
  // Used for both the suggested and the full list, so a suggested role can appear in each. A
  // journey role is matched by its from, which holds the library role's id, not by its own id.
  const cards = (some: typeof roles) => (
    <ul className="grid gap-2">
      {some.map(role => (
        <li key={role.id}>
          <LibraryRoleCard
            role={role}
            library={library}
            isHere={draft.roles.some(({ from }) => from === role.id)}
            onOpen={() => onOpen(role.id)}
          />
        </li>
      ))}
    </ul>
  )
  return (
    <div className="grid grid-cols-1 gap-5 pt-4">
      <div className="grid grid-cols-1 gap-3">
        <SearchField
          label="Search roles"
          placeholder="Search roles, e.g. cashier, rider"
          value={text}
          onChange={next => find({ text: next })}
          className="max-w-none"
        />
        {families.length > 0 && (
          <HScroll snap={false} className="-mx-1 flex gap-2 px-1 py-1">
            <FilterChip on={!family} onClick={() => find({ family: '' })}>
              All
            </FilterChip>
            {families.map(({ id, t, icon }) => {
              const Icon = roleIcon(icon)
              return (
                <FilterChip key={id} on={family === id} onClick={() => find({ family: id })}>
                  <Icon aria-hidden="true" className="size-4" />
                  {t}
                </FilterChip>
              )
            })}
          </HScroll>
        )}
      </div>
      {isWhole && fitting.length > 0 && (
        <section>
          <h3 className="mb-2 font-semibold text-sm">Suggested for your industry</h3>
          {cards(fitting)}
        </section>
      )}
      {isWhole && essentials.steps.length > 0 && (
        <button
          type="button"
          onClick={() => onOpen(ESSENTIALS)}
          className="flex items-center gap-3 rounded-lg border border-line p-3 text-left transition-colors hover:bg-hover"
        >
          <KindIcon icon={Scale} tone="info" />
          <span className="min-w-0 grow">
            <span className="block font-medium text-sm">{essentials.t}</span>
            <span className="block text-compact text-muted">
              {essentials.blurb || 'The legal joining steps every company needs.'} ·{' '}
              {plural(essentials.steps.length, 'step')} for everyone
            </span>
          </span>
          <ChevronRight aria-hidden="true" className="size-4 shrink-0 text-faint" />
        </button>
      )}
      <section>
        {isWhole && <h3 className="mb-2 font-semibold text-sm">All roles</h3>}
        {found.length > 0 ? (
          cards(found)
        ) : (
          <p className="py-6 text-center text-muted text-sm">
            {roles.length
              ? 'No role matches. Try another word.'
              : 'The role library is empty on this server.'}
          </p>
        )}
      </section>
    </div>
  )
}
