import { useEffect, useSyncExternalStore } from 'react'
import { listeners } from '../core/listeners'
import { findTourAnchor } from './tour/tour-anchors'

export interface TourStep {
  /** the `data-tour` of the part it points at; without one the step stands in the middle */
  at?: string
  /** the `data-tour` of the button that brings it up, where another section may be open */
  behind?: string
  title: string
  body: string
  /** what the person will see afterwards */
  result?: string
}

export interface TourSpec {
  title: string
  steps: TourStep[]
}

const tours = new Map<string, TourSpec>()
const changes = listeners()
let page = ''
let starter: (() => void) | undefined
/** the open page has nothing for this person that its tour points at */
let isEmpty = false
let partTour: TourSpec | undefined

/** Gives a page its tour; a key that ends in `*` serves all pages that begin with it. */
export function registerTour(key: string, title: string, steps: TourStep[]) {
  tours.set(key, { title, steps })
  changes.tell()
}

export function tourFor(key: string): TourSpec | undefined {
  if (key === page && partTour) return partTour
  const general = () =>
    [...tours].find(([name]) => name.endsWith('*') && key.startsWith(name.slice(0, -1)))?.[1]
  return tours.get(key) ?? general()
}

/** The shell says which page is open and how its tour starts. */
export function setTourPage(key: string, start?: () => void) {
  page = key
  starter = start
  isEmpty = false
  changes.tell()
  watcher.observe(document.body, { childList: true, subtree: true })
}

/** Whether a step can be shown as the page is now. */
export const isPlayable = ({ at, behind }: TourStep, root?: ParentNode) =>
  !at || Boolean(findTourAnchor({ at }, root) ?? findTourAnchor({ at: behind }, root))

let settling: ReturnType<typeof setTimeout> | undefined
const watcher = new MutationObserver(() => {
  clearTimeout(settling)
  settling = setTimeout(lookForSteps, 300)
})

function lookForSteps() {
  const tour = tourFor(page)
  if (!tour || document.querySelector('main [aria-busy=true]')) return
  const before = isEmpty
  isEmpty = !tour.steps.some(step => isPlayable(step))
  if (isEmpty !== before) changes.tell()
}

/** What a page shows in place of itself has a tour of its own; the same `tour` each time. */
export function usePartTour(tour: TourSpec) {
  useEffect(() => {
    partTour = tour
    changes.tell()
    return () => {
      partTour = undefined
      changes.tell()
    }
  }, [tour])
}

export const currentTourPage = () => page
export const startTour = () => starter?.()

export const onTourChange = changes.add

/** The tour of the open page, once the module that has it is there, if it has anything to show. */
export const useCurrentTour = () =>
  useSyncExternalStore(onTourChange, () => (isEmpty ? undefined : tourFor(page)))
