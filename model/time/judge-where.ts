import type { Office } from './settings'
import type { CheckInWhere, LocationFix, Spot } from './where'

/** What a position is compared with. */
interface KnownPlaces {
  home?: Spot | null | undefined
  /** the person's own, beside the company's */
  office?: Spot | null | undefined
  offices: Pick<Office, 'name' | 'lat' | 'lng' | 'radius'>[]
}

/** Metres around somebody's own home or office that still count as there. */
const OWN_RADIUS = 250
/** Metres, beyond what both readings may be off, that make it another spot. */
const MOVED = 200
const EARTH_DIAMETER = 12_742_000

/** Says at which known place a position is, the nearest one whose area it may lie in. */
export function judgeWhere(fix: LocationFix, places: KnownPlaces, arrivedAt?: CheckInWhere): CheckInWhere {
  const { lat, lng, acc, dev, mock, simulated, approx } = fix
  const home = places.home && { at: 'home' as const, name: '', ...reach(fix, places.home, OWN_RADIUS) }
  const offices = [
    ...(places.office ? [{ ...places.office, name: '', radius: OWN_RADIUS }] : []),
    ...places.offices,
  ].map(office => ({ at: 'office' as const, name: office.name, ...reach(fix, office, office.radius) }))
  const [here] = [...(home && !livesAtWork(places) ? [home] : []), ...offices]
    .filter(({ isHere }) => isHere)
    .sort(nearestFirst)
  const office = here?.at === 'office' ? here : [...offices].sort(nearestFirst)[0]
  const judged = { at: here?.at ?? (home ? 'elsewhere' : 'unset'), office: office?.name ?? '' } as const
  return {
    ...judged,
    place: '',
    lat,
    lng,
    acc,
    home_m: home ? Math.round(home.metres) : null,
    office_m: office ? Math.round(office.metres) : null,
    moved: Boolean(arrivedAt && hasMoved({ ...judged, lat, lng, acc }, arrivedAt)),
    moved_m: arrivedAt ? Math.round(distanceMetres(fix, arrivedAt)) : null,
    dev,
    via: false,
    mock,
    simulated,
    approx,
  }
}

/** Many save their first home standing in the factory: being there is still being at work. */
const livesAtWork = ({ home, offices }: KnownPlaces) =>
  home && offices.some(office => distanceMetres(home, office) <= office.radius)

type Judged = Pick<CheckInWhere, 'at' | 'office' | 'lat' | 'lng' | 'acc'>

function hasMoved(now: Judged, then: Judged) {
  const places = [now, then].map(({ at, office }) => (at === 'office' ? `office ${office}` : at))
  const areKnown = places.every(place => place !== 'elsewhere' && place !== 'unset')
  return (areKnown && places[0] !== places[1]) || distanceMetres(now, then) > MOVED + now.acc + then.acc
}

function reach(fix: LocationFix, place: Spot, radius: number) {
  const metres = distanceMetres(fix, place)
  return { metres, isHere: metres - fix.acc <= radius }
}

const nearestFirst = (a: { metres: number }, b: { metres: number }) => a.metres - b.metres

/** Along the earth's surface. */
export function distanceMetres(a: Spot, b: Spot) {
  const [from, to] = [radians(a.lat), radians(b.lat)]
  const across = Math.sin((to - from) / 2) ** 2
  const along = Math.sin(radians(b.lng - a.lng) / 2) ** 2
  return EARTH_DIAMETER * Math.asin(Math.sqrt(across + Math.cos(from) * Math.cos(to) * along))
}

const radians = (degrees: number) => (degrees * Math.PI) / 180
