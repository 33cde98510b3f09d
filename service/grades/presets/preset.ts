import type {
  GradeFrameworkData,
  GradeLevel,
  GradeTrack,
  LegalFloor,
  PRESET_KINDS,
} from '../../../model/grades/framework'
import { blankLevel } from '../../../model/grades/levels'

/** A framework to begin with. A newer version keeps its key. */
export interface Preset {
  key: string
  kind: keyof typeof PRESET_KINDS
  name: string
  summary: string
  version: string
  effectiveFrom: string
  data: GradeFrameworkData
  /** the legal minimums of its former versions by level, the oldest first: pay of their time is held against them */
  before?: { effectiveFrom: string; floors: Record<string, LegalFloor> }[]
}

/** How a level's figures stand to their source. */
type FigureStatus = 'verified' | 'derived' | ''

type LevelRow = Partial<Omit<GradeLevel, 'status'>> & Pick<GradeLevel, 'code'> & { status?: FigureStatus }

/** Levels with what they say of themselves; everything else is as usual. */
export function trackOf(key: string, name: string, levels: LevelRow[]): GradeTrack {
  const nothing = { tracks: [], splits: [], legal: false, notes: [], sources: [], incrementPct: null }
  const track = { key, name, levels: [] }
  return { ...track, levels: levels.map(level => ({ ...blankLevel(track, nothing), ...level })) }
}
