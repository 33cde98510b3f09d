/*
 * A button that opens a searchable list of time zones and hands the chosen one to its owner.
 * ZonePicker holds only whether the list is open; the zone in force comes in from outside, so the
 * button changes once the owner passes a new one. ZoneSearch builds the list in two groups, a
 * short one of likely zones and one of all zones, whose offsets are worked out once and shared by
 * every picker on the page.
 */
import { Check, ChevronsUpDown } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { deviceZone, timeZoneList, zoneName, zoneOffsetLabel } from '../../core/time-zones'
import { Button } from '../../ui/button'
import { Command, CommandEmpty, CommandGroup, CommandInput, CommandItem, CommandList } from '../../ui/command'
import { mergeClasses } from '../../ui/merge-classes'
import { Popover, PopoverContent, PopoverTrigger } from '../../ui/popover'

interface ZonePickerProps {
  /** the one in force */
  zone: string
  companyZone: string
  company?: string
  disabled: boolean
  onPick(zone: string): void
}

export function ZonePicker({ disabled, onPick, ...zones }: ZonePickerProps) {
  const [open, setOpen] = useState(false)
  // The list closes before the owner is told, and choosing the zone already in force does no more
  // than close it, so no save follows.
  const pick = (zone: string) => {
    setOpen(false)
    if (zone !== zones.zone) onPick(zone)
  }
  return (
    <Popover open={open} onOpenChange={setOpen}>
      <PopoverTrigger asChild>
        <Button
          variant="outline"
          aria-label={`Choose your time zone: ${zoneName(zones.zone)} ${zoneOffsetLabel(zones.zone)}`}
          disabled={disabled}
        >
          {zoneName(zones.zone)} <span className="font-normal text-muted">{zoneOffsetLabel(zones.zone)}</span>
          <ChevronsUpDown className="text-faint" />
        </Button>
      </PopoverTrigger>
      <PopoverContent align="end" className="w-[340px] max-w-[92vw] overflow-hidden p-0">
        <ZoneSearch {...zones} pick={pick} />
      </PopoverContent>
    </Popover>
  )
}

interface ZoneSearchProps extends Pick<ZonePickerProps, 'zone' | 'companyZone' | 'company'> {
  pick(zone: string): void
}

/**
 * A zone can stand in both groups. The suggested one starts its search text with "suggested", so
 * the two entries have different values, and typing that word finds the group.
 */
function ZoneSearch({ zone, companyZone, company, pick }: ZoneSearchProps) {
  const device = deviceZone()
  // The Set drops a repeat and the filter drops an empty zone: device and company both on
  // Asia/Dhaka give one entry, which then carries both notes, "(this device)" and the company's
  // name.
  const suggested = [...new Set([device, companyZone])].filter(Boolean)
  const itemOf = (id: string) => ({ checked: id === zone, onSelect: () => pick(id) })
  return (
    <Command>
      <CommandInput placeholder="Find a city or zone…" />
      <CommandList className="max-h-[320px]">
        <CommandEmpty>No zone by that name.</CommandEmpty>
        <CommandGroup heading="Suggested">
          {suggested.map(id => (
            <ZoneItem
              {...itemOf(id)}
              key={id}
              search={`suggested ${id} ${zoneName(id)}`}
              offset={zoneOffsetLabel(id)}
            >
              {zoneName(id)}
              {id === device && ' (this device)'}
              {id === companyZone && ` (${company || 'company'})`}
            </ZoneItem>
          ))}
        </CommandGroup>
        <CommandGroup heading="All zones">
          {allZones().map(({ id, offset }) => (
            <ZoneItem {...itemOf(id)} key={id} search={`${id} ${zoneName(id)}`} offset={offset}>
              {zoneName(id)} <span className="text-muted">{regionOf(id)}</span>
            </ZoneItem>
          ))}
        </CommandGroup>
      </CommandList>
    </Command>
  )
}

/** Several hundred, each with an offset that takes a while to find out. */
let zones: { id: string; offset: string }[] | undefined
/**
 * The list is filled at the first call and kept until the page is loaded again. Offsets therefore
 * stay as they were at that moment, even if a zone changes to summer time while the page is open.
 */
function allZones() {
  zones ??= timeZoneList().map(id => ({ id, offset: zoneOffsetLabel(id) }))
  return zones
}

/**
 * Only the part before the first slash counts, with spaces for underscores:
 * "America/Argentina/Buenos_Aires" gives "America", and "UTC", which has no slash, gives an empty
 * string.
 */
const regionOf = (id: string) => (id.includes('/') ? id.split('/')[0]?.replaceAll('_', ' ') : '')

interface ZoneItemProps {
  search: string
  checked: boolean
  offset: string
  onSelect(): void
  children: ReactNode
}

/**
 * The tick of an entry that isn't chosen is made invisible rather than left out, so it keeps its
 * room and the names line up.
 */
function ZoneItem({ search, checked, offset, onSelect, children }: ZoneItemProps) {
  return (
    <CommandItem value={search} onSelect={onSelect}>
      <Check className={mergeClasses(!checked && 'invisible')} aria-label={checked ? 'Chosen' : undefined} />
      <span className="min-w-0 truncate">{children}</span>
      <span className="num ml-auto shrink-0 text-muted text-xs">{offset}</span>
    </CommandItem>
  )
}
