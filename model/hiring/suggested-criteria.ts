import type { RubricCriterion } from './job'

/** Lines that fit nearly every job; a new one begins with the first three. */
export const SUGGESTED_CRITERIA: Omit<RubricCriterion, 'id'>[] = [
  {
    t: 'Communication',
    anchors: [
      'Hard to follow; short or off-topic',
      'Clear, answers the question',
      'Clear, warm and persuasive; adapts to the listener',
    ],
  },
  {
    t: 'Customer focus',
    anchors: [
      'Talks about themselves, not the customer',
      "Understands the customer's need",
      'Asks first, then solves the real problem',
    ],
  },
  {
    t: 'Problem solving',
    anchors: ['Guesses or gives up', 'Reaches a workable answer', 'Finds the root cause and a better way'],
  },
  {
    t: 'Reliability',
    anchors: ['Vague about past work', 'Shows they finish what they start', 'Clear record of owning results'],
  },
  {
    t: 'Role skills',
    anchors: [
      'Below what the job needs',
      'Can do the job with some help',
      'Ready to do it well from week one',
    ],
  },
]
