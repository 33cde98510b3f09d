/*
 * Registers the training pages with the client, along with the menu entries, home card, profile
 * block, search entries and subpage details that lead to them. Page names such as
 * 'training.course' tie it all together: menu, search and subpages refer to the keys under
 * `pages`, and so do the calls to `go` elsewhere. Components come in through dynamic imports, so
 * their code is fetched when `load` is called and not when this module is read.
 */
import { GraduationCap } from 'lucide-react'
import { GIVES_COURSES, IN_TRAINING } from '../../model/training/rights'
import type { ClientModule } from '../core/client-module'
import { BUILDS_COURSES, GIVES_OR_BUILDS, REVIEWS_ANSWERS } from './needs'

/**
 * The `may` on a page and the `need` on a menu or search entry are separate values. Changing who
 * sees an entry doesn't change the right on its page, so look at both.
 */
export const training: ClientModule = {
  name: 'training',
  pages: {
    training: { may: IN_TRAINING },
    'training.home': {
      // The components are named exports, so `then` takes the one out of the loaded module and
      // `load` resolves to the component itself.
      load: () => import('./learning/my-learning-page').then(({ MyLearningPage }) => MyLearningPage),
    },
    'training.course': {
      fillsWindow: true,
      load: () => import('./player/course-player-page').then(({ CoursePlayerPage }) => CoursePlayerPage),
    },
    'training.certificate': {
      load: () => import('./certificates/certificate-page').then(({ CertificatePage }) => CertificatePage),
    },
    'training.reviews': {
      load: () => import('./reviews/reviews-page').then(({ ReviewsPage }) => ReviewsPage),
    },
    'training.courses': {
      may: GIVES_COURSES,
      load: () => import('./courses/courses-page').then(({ CoursesPage }) => CoursesPage),
    },
    'training.builder': {
      may: GIVES_COURSES,
      keepsStill: true,
      fillsWindow: true,
      // The search action below opens this page with the id 'new' in place of a course's own id.
      load: () => import('./builder/course-builder-page').then(({ CourseBuilderPage }) => CourseBuilderPage),
    },
  },
  navigation: [
    {
      section: 'Talent',
      at: 2,
      id: 'training',
      label: 'Onboarding',
      icon: GraduationCap,
      desc: 'Joining steps, courses, reviews and progress',
      need: 'member',
      children: [
        { at: 1, id: 't-home', label: 'My learning', page: 'training.home' },
        { at: 2, id: 't-reviews', label: 'Reviews', page: 'training.reviews', need: REVIEWS_ANSWERS },
        { at: 4, id: 't-courses', label: 'Courses', page: 'training.courses', need: GIVES_OR_BUILDS },
      ],
    },
  ],
  home: [
    {
      at: 7,
      card: true,
      // whoever sells has it beside the calls they are to make
      need: ({ role, leads }) => role === 'member' && !leads,
      // A member without leads gets this card, while a member with leads, an owner, an admin or a
      // manager doesn't.
      load: () => import('./home/my-learning-card').then(({ MyLearningCard }) => MyLearningCard),
    },
  ],
  profile: [
    {
      at: 3,
      load: () =>
        import('./certificates/person-certificates').then(({ PersonCertificates }) => PersonCertificates),
    },
  ],
  search: {
    actions: [
      {
        ...{ at: 6, label: 'New course or evaluation', words: 'training lesson test quiz' },
        ...{ page: 'training.builder', params: { id: 'new' } },
        // `training` may be absent, and Boolean turns that into a plain false, which leaves the
        // action out.
        need: (_person, { training }) => Boolean(training?.canCreate),
      },
    ],
    pages: [
      { at: 10, label: 'My learning', words: 'courses training certificates', page: 'training.home' },
      { at: 11, label: 'Courses', words: 'training lessons evaluations', page: 'training.courses' },
      {
        at: 12,
        label: 'Reviews',
        words: 'training score answers',
        page: 'training.reviews',
        need: REVIEWS_ANSWERS,
      },
    ],
  },
  subpages: {
    'training.course': {
      ...{ under: 'training.home', detail: 'Course', noun: 'the course', need: 'member' },
      found: { icon: GraduationCap, tone: 'violet' },
    },
    'training.certificate': {
      ...{ under: 'training.home', detail: 'Certificate', noun: 'the certificate', need: 'member' },
    },
    'training.builder': { under: 'training.courses', noun: 'the course builder', need: BUILDS_COURSES },
    // whoever was asked to score something opens it from there
    'training.reviews': { need: 'member' },
  },
}
