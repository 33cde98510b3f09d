import type { AssignmentState } from '../training/progress'

/** What those who follow an application know of the first weeks of whoever is hired. */
export interface OnboardingPreview {
  /** they have the courses */
  landed: boolean
  courses: OnboardingCourse[]
  /** name of the journey; empty once it's gone */
  plan: string
}

export interface OnboardingCourse {
  id: string
  title: string
  lessons: number
  minutes: number
  /** a day, or empty */
  due: string
  /** empty until they have it */
  status: AssignmentState | ''
  /** whether it can still be taken */
  available: boolean
}
