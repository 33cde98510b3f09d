import { Check } from 'lucide-react'
import { DropdownMenuItem, DropdownMenuLabel } from '../../ui/dropdown-menu'
import type { useCompanies } from './use-companies'

/** In a menu, the companies that somebody goes between. */
export const CompanyItems = ({
  companies,
  isAway,
  enter,
}: Pick<ReturnType<typeof useCompanies>, 'companies' | 'isAway' | 'enter'>) => (
  <>
    <DropdownMenuLabel className="font-medium text-muted text-xs">Companies</DropdownMenuLabel>
    {companies.map(({ id, name, current }) => (
      <DropdownMenuItem key={id} onSelect={() => !current && enter(id)}>
        <span className="grid size-5 shrink-0 place-items-center rounded-sm bg-surface font-semibold text-2xs">
          {name.slice(0, 1).toUpperCase()}
        </span>
        <span className="truncate">{name}</span>
        {current && <Check className="ml-auto" />}
      </DropdownMenuItem>
    ))}
    {isAway && (
      <DropdownMenuLabel className="font-normal text-muted text-xs">
        Some companies can't be reached just now. Open this menu again in a minute.
      </DropdownMenuLabel>
    )}
  </>
)
