import type { DueFrequency } from '../../../model/compliance/due-code'
import type { LibraryStep } from '../../../model/journeys/role-library'
import type { IndustryPack, PackFiling } from '../../../model/packs/pack'
import type { TradeSales } from '../../leads'

/** All that companies of one trade need beside what every company has. */
export interface Pack extends Pick<IndustryPack, 'id' | 'name' | 'blurb' | 'segments' | 'group' | 'icon'> {
  filings: (TradeFiling | KnownFiling)[]
  sales: TradeSales
  people: TradePeople
}

/** A licence, a membership or a duty that only some trades have. */
export interface TradeFiling {
  t: string
  confidence: 'medium' | 'low'
  auth: string
  site?: string
  rep: DueFrequency
  /** its due code, where it is the same day for every company */
  rule?: string
  /** when it falls due, in words */
  due: string
  appliesIf?: string
  why: string
  /** what skipping it costs */
  miss: string
  /** what to have at hand */
  needs: string
  /** the paper that comes of it */
  paper: string
  /** companies work without it as well */
  optional?: true
}

/** One that the compliance library has, and leaves to each company to switch on. */
export interface KnownFiling extends Pick<TradeFiling, 'due' | 'appliesIf'> {
  /** "high" only where a published text was read */
  confidence: PackFiling['confidence']
  rule: `OB-${string}`
}

export const isKnown = (filing: TradeFiling | KnownFiling): filing is KnownFiling => !('t' in filing)

interface TradePeople {
  documents: string[]
  trainings: string[]
  steps: LibraryStep[]
}
