/*
 * Holds the choices for who scores a course and whom it is for, with the words that show them. The
 * reviewer options are derived from the labels, so the two can't drift apart.
 */
import type { Course, CourseRules } from '../../model/training/course'
import { upperFirst } from '../../model/words'

/** Who scores answers, as a sentence goes on with them. */
export const COURSE_REVIEWER_CHOICES: Record<NonNullable<CourseRules['reviewers']>, string> = {
  M: 'their manager',
  O: 'both owners',
  A: 'the People reviewer',
  B: 'their buddy',
  'M,O': 'their manager and the owners',
}
/**
 * Pairs of value and label in the order written above, for example 'M,O' with 'Their manager and
 * the owners'.
 */
export const REVIEWER_OPTIONS = Object.entries(COURSE_REVIEWER_CHOICES).map(
  ([value, label]) => [value, upperFirst(label)] as const,
)

/**
 * The track that stands for no restriction. trackLabel shows it as 'All roles', and audienceText
 * leaves it out when a job title already narrows the course.
 */
export const EVERYONE = 'all'
export const COURSE_AUDIENCES = [
  'Sales',
  'Engineering',
  'Operations',
  'People',
  'Finance',
  'Marketing',
  'Support',
]

export const trackLabel = (track: string) => (track === EVERYONE ? 'All roles' : upperFirst(track))

/** Whom a course is for, in a few words. */
export const audienceText = ({ track, jobTitle }: Pick<Course, 'track'> & { jobTitle: string }) =>
  jobTitle && track === EVERYONE
    ? jobTitle
    : [trackLabel(track), jobTitle].filter(text => text !== '').join(', ')
