import { dayMonthShort } from '../dates'

/** What sorting would make of one document. */
export interface SortRunItem {
  id: string
  rev: number
  current: { title: string }
  proposed: {
    title: string
    type: string
    typeLabel: string
    personId: string
    personName: string
    issued: string
    expires: string
  }
  /** what would be another than now */
  changes: string[]
  /** sure enough to begin ticked */
  preselect: boolean
  reason: string
  /** Money looks for what it proves once it is filed */
  money: boolean
}

/** Who sorts a document at the moment, and what became of it since it was listed. */
export interface SortHold {
  id: string
  held: boolean
  /** the name of somebody else who sorts it too */
  heldBy: string
  filed: { label: string; undo: boolean } | ''
  canEdit: boolean
  module: string
  moduleLabel: string
  /** where it may belong */
  links: { id: string; area: string; label: string; score: number }[]
}

export interface FilingStatus {
  review: FilingPlacement[]
  filed: FilingPlacement[]
  unplaced: { docId: string; title: string; type: string; why: string }[]
  counts: { filedWeek: number; review: number }
  settings: { auto: boolean }
  can: { run: boolean }
  progress: { read: number; total: number }
  /** the progress shows where it is counted */
  budget: true
  needs: LackingPapers[]
}

export interface LackingPapers {
  key: string
  label: string
  count: number
  /** where they are added; empty where that is right here */
  page: string
}

export interface FilingPlacement {
  id: string
  docId: string
  title: string
  target: FilingTarget
  /** where it goes: the part of the product, and the place in it */
  area: string
  label: string
  /** the main one first, then semicolons */
  reason: string
  checks: { ok?: boolean; label: string }[]
  /** from 0 to 100 */
  score: number
  status: 'review' | 'filed' | 'undone'
  by: string
  at: string
  can: boolean
}

export type FilingTarget = 'money' | 'compliance' | 'person' | 'shelf'

/** Documents, or all that wait. */
export interface SortAsked {
  ids?: string[]
}

/** An entry of the books by what it was for: "Entry J 12, 2026-03-03: Rent" reads "Rent, 3 Mar". */
export function shortPlace(label: string) {
  const [, day, text] = /^Entry [^,]+, (\d{4}-\d\d-\d\d): (.+)$/.exec(label) ?? []
  return day ? `${text}, ${dayMonthShort(day)}` : label
}
