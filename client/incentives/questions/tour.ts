/*
 * Registers the tour of the questions page when imported. The `at` names match anchors in the list
 * page and in QuestionRow; `q-answer` exists only while an open question can be answered.
 */
import { registerTour } from '../../ui/tours'

registerTour('incentives.disputes', 'Questions', [
  {
    at: 'q-filter',
    title: 'Waiting or answered',
    body: 'Show questions still waiting, answered ones, or all.',
    result: 'Late ones are marked in red.',
  },
  {
    at: 'q-list',
    title: 'Each question',
    body: 'Who asked, which month and line, and what they asked.',
    result: 'Answered ones show the reply.',
  },
  {
    at: 'q-answer',
    title: 'Answer it',
    body: "Say which rule applies. Add a correction if they're right.",
    result: "They're told, and it lands next month.",
  },
])
