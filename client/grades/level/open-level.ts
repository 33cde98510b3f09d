import type { GradeLevel, GradeTrack } from '../../../model/grades/framework'

/** A level of the framework on the page, or a new one on top of its track. */
export interface OpenLevel {
  level: GradeLevel
  track: GradeTrack
  /** its place in the track; the track's end for a new one */
  index: number
}
