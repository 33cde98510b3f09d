/*
 * Draws what the markers of the map carry: office names, grouped faces and the single pins of a
 * picked day. Both kinds of pin share `PinBody`, so ring and pointer take one colour from the
 * kind. A group hands a `rowKey` to `onPick`, directly from a button when it holds one point and
 * from a menu when it holds more.
 */
import { Building2 } from 'lucide-react'
import type { ReactNode } from 'react'
import { Avatar } from '../avatar'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuLabel,
  DropdownMenuTrigger,
} from '../dropdown-menu'
import { ReadAs } from '../read-as'
import type { MapPoint, PinGroup, PinKind } from './group-points'
import { PIN_COLORS } from './map-layers'

const FACES = 3
const LONGEST_LIST = 8

/**
 * The marker is centred on the office, and the bottom margin lifts the name above that spot.
 */
export function OfficeChip({ name }: { name: string }) {
  return (
    <span className="pointer-events-none mb-8 flex items-center gap-1 whitespace-nowrap rounded-full border border-line bg-card px-2 py-0.5 text-2xs shadow-raised">
      <Building2 className="size-3 text-(--c7)" aria-hidden="true" />
      {name}
    </span>
  )
}

/** The faces of all who were about here; opens the one day, or the list of them. */
export function GroupPin({ group, onPick }: { group: PinGroup; onPick(rowKey: string): void }) {
  const { points, kind } = group
  const [first] = points
  // One entry for each person: the Map keeps the order in which people first appear, but the last
  // point of each. Three points of two people give two faces.
  const people = [...new Map(points.map(point => [point.personId, point])).values()]
  // Five people show three faces and `+2`; one person with four points shows `4`; a single point
  // has no badge.
  const more = people.length > FACES ? `+${people.length - FACES}` : points.length > 1 ? points.length : ''
  const pin = (
    <ReadAs
      text={`${people.length === 1 ? first?.name : `${people.length} people`}, ${points.length} check-ins and outs`}
    >
      <PinBody kind={kind}>
        {people.slice(0, FACES).map(({ personId, name }) => (
          <Avatar key={personId} id={personId} name={name} size={30} className="-ml-2 first:ml-0" />
        ))}
        {more && (
          <span className="num absolute -top-1.5 -right-1.5 min-w-5 rounded-full bg-primary px-1 text-center font-medium text-2xs text-on-primary leading-5">
            {more}
          </span>
        )}
      </PinBody>
    </ReadAs>
  )
  if (first && points.length === 1)
    return (
      <button type="button" className={PIN_BUTTON} onClick={() => onPick(first.rowKey)}>
        {pin}
      </button>
    )
  // The list goes by point, not by person, so someone who checked in and out here has two rows.
  // Ten points give eight rows and "and 2 more".
  return (
    <DropdownMenu>
      <DropdownMenuTrigger className={PIN_BUTTON}>{pin}</DropdownMenuTrigger>
      <DropdownMenuContent>
        <DropdownMenuLabel>{first?.w.place || 'Here'}</DropdownMenuLabel>
        {points.slice(0, LONGEST_LIST).map(({ key, rowKey, personId, name, side, time }) => (
          <DropdownMenuItem key={key} onSelect={() => onPick(rowKey)}>
            <Avatar id={personId} name={name} size={20} />
            {name}
            <span className="num ml-auto pl-4 text-muted">
              {side} {time}
            </span>
          </DropdownMenuItem>
        ))}
        {points.length > LONGEST_LIST && (
          <p className="px-2 py-1.5 text-compact text-muted">and {points.length - LONGEST_LIST} more</p>
        )}
      </DropdownMenuContent>
    </DropdownMenu>
  )
}

/**
 * Read only when `GroupPin` renders, after the module has run, so it can stand below its use.
 */
const PIN_BUTTON = 'no-hit block rounded-full'

/** One end of the picked day. */
export function FacePin({ point: { personId, name, side, time, kind, label } }: { point: MapPoint }) {
  return (
    <div title={label} className="flex flex-col items-center">
      <span className="num relative z-10 -mb-1.5 rounded-full bg-primary px-2 font-medium text-2xs text-on-primary leading-5">
        {side === 'in' ? 'In' : 'Out'} {time}
      </span>
      <PinBody kind={kind}>
        <Avatar id={personId} name={name} size={44} />
      </PinBody>
    </div>
  )
}

/** Ringed faces with a pointer to the spot. */
function PinBody({ kind, children }: { kind: PinKind; children: ReactNode }) {
  // `PIN_COLORS` gives the name of a CSS variable, which the browser resolves, so the pin follows
  // the theme without a new render.
  const color = `var(${PIN_COLORS[kind]})`
  return (
    <span
      className="relative mb-2 flex rounded-full bg-card p-0.5 shadow-float"
      style={{ outline: `2px solid ${color}` }}
    >
      {children}
      <span
        aria-hidden="true"
        className="absolute -bottom-1.5 left-1/2 -z-10 size-3 -translate-x-1/2 rotate-45"
        style={{ background: color }}
      />
    </span>
  )
}
