/** One reading of a device's position. */
export interface LocationFix extends Doubts {
  /** in degrees */
  lat: number
  lng: number
  /** metres within which the device really is */
  acc: number
  /** the device's own clock when it was read, in milliseconds */
  ts: number
  dev: 'phone' | 'computer'
  tz?: string | undefined
  /** milliseconds from reading to sending */
  age?: number | undefined
}

/** What a device says of a position that speaks against trusting it. */
interface Doubts {
  /** phones tell whether an app or a simulator made the position up */
  mock?: boolean | undefined
  simulated?: boolean | undefined
  /** the person chose to send it although it is rough */
  approx?: boolean | undefined
}

/** Where somebody checked in, checked out or went on a break, as judged by their places. */
export interface CheckInWhere extends Doubts {
  /** `unset` while the person has no home to compare with */
  at: 'home' | 'office' | 'elsewhere' | 'unset'
  /** the office concerned */
  office: string
  /** the area's name */
  place: string
  lat: number
  lng: number
  acc: number
  home_m: number | null
  office_m: number | null
  /** checked out somewhere else than they checked in */
  moved: boolean
  moved_m: number | null
  dev: 'phone' | 'computer'
  /** begun on a computer, finished on the phone */
  via: boolean
  /** an earlier day on which the phone gave exactly this pin */
  repeats?: string | undefined
}

export interface Spot {
  lat: number
  lng: number
}
