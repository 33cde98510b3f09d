import type { PersonStatus } from './person'

/** What is to be settled before somebody's access ends. */
export interface LeavingChecklist {
  name: string
  status: PersonStatus
  lastDay: string
  reason: string
  items: LeavingItem[]
  /** every item is done */
  ready: boolean
}

export interface LeavingItem {
  key: string
  label: string
  done: boolean
  /** done by itself once nothing is left with the person */
  auto: boolean
  /** how much is left, of an automatic item */
  count?: number
  /** all of it can go to one person at once */
  passes?: true
  /** what is still owed, each in words */
  dues?: string[]
  by?: string
}

/** Somebody taken off the directory. */
export interface RemovedPerson {
  id: string
  name: string
  title: string
  lastDay: string
  reason: string
}
