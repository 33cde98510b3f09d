/*
 * Declares training to the kernel: its methods, the kinds of records it stores, its background
 * jobs and the events of other modules that it reacts to. Records and jobs used elsewhere in
 * training are listed here, such as the work of a course and the reminder about a late review.
 * When people leave, move, change rank or are signed out, the scores are counted anew, since who
 * has to score somebody is worked out from how things stand at that moment.
 */
import { GIVES_COURSES, IN_TRAINING } from '../../model/training/rights'
import type { ReadCall } from '../kernel/call'
import type { Module } from '../kernel/module'
import { CertificateSigners, Certificates } from './certificates/certificate-records'
import { fileCertificate } from './certificates/issue-certificate'
import { openCourse } from './courses/course-view'
import { Courses, Editions, TrainingSettings } from './courses/courses'
import { moveToEdition } from './courses/save-course'
import { Assignments } from './giving/assignments'
import { beginCourses, coursesToBegin, giveToShare } from './giving/give-course'
import { learnedInYear } from './learning/learned-in-year'
import { countToReview } from './learning/own-training'
import { Work } from './learning/work'
import { methods } from './methods'
import { trainingOpenTo } from './open-to'
import { sampleCourse } from './sample'
import { tellIfLate } from './scoring/ask-to-score'
import { CourseReviews, ToScore } from './scoring/course-reviews'
import { closeScored, countScoresAnew } from './scoring/review-work'
import { courseSearch } from './search'
import { skills } from './skills'
import { trainingTasks } from './tasks'

/** Settings offer nothing of it where there are no courses. */
const concerns = (call: ReadCall) => call.records(Courses).count() > 0

/**
 * A new kind of record or a new job of this module belongs in the lists below as well as in its
 * own place. Somebody who joins goes through beginCourses, while coursesToBegin serves the
 * welcome. The notices all share one test, concerns, so a single course is enough to offer them in
 * the settings, each to those with the right it names.
 */
export const training: Module = {
  name: 'training',
  methods,
  kinds: [
    Certificates,
    CertificateSigners,
    Courses,
    Editions,
    TrainingSettings,
    Assignments,
    Work,
    CourseReviews,
    ToScore,
  ],
  jobs: [fileCertificate, moveToEdition, giveToShare, tellIfLate, closeScored],
  boot: trainingOpenTo,
  meetings: { course: { openedBy: 'training.course.get', need: openCourse } },
  on: {
    'person.joined': (call, { person }) => beginCourses(call, person),
    'person.left': countScoresAnew,
    'person.moved': countScoresAnew,
    'person.ranked': countScoresAnew,
    'person.signedOut': countScoresAnew,
  },
  catchUp: { 'training.scored': countScoresAnew },
  welcomes: coursesToBegin,
  search: [courseSearch],
  skills,
  tasks: trainingTasks,
  // The key is the same as the link that the review notices carry, training.reviews.
  badges: call => ({ 'training.reviews': countToReview(call) }),
  year: learnedInYear,
  sample: [sampleCourse],
  notifies: {
    assigned: {
      'training.given': { label: 'You are given a course, or its day changes', may: IN_TRAINING, concerns },
    },
    decision: {
      'training.result': { label: 'A course of yours is scored', may: IN_TRAINING, concerns },
    },
    review: {
      'training.toScore': { label: 'Answers wait for your score', may: IN_TRAINING, concerns },
      'training.usedUp': {
        label: 'Somebody who reports to you has no tries left',
        may: GIVES_COURSES,
        concerns,
      },
    },
    overdue: {
      'training.lateReview': { label: 'A review of your course is late', may: GIVES_COURSES, concerns },
    },
  },
}
