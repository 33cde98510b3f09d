export interface TrainingEvents {
  'course.passed': { assignment: string; course: string; person: string }
  /** they didn't pass after all */
  'certificate.withdrawn': { course: string; person: string; note: string }
}
