export interface TrainingEvents {
  'course.passed': { assignment: string; course: string; person: string }
}
