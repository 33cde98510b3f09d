/*
 * Lists what a test or a scored lesson asks for as badges, and renders nothing for other lessons.
 * rulesOf lays the lesson's own rules over those of the course, adds how the learner stands, and
 * drops the phrases that don't apply.
 */
import { isAutoMarked } from '../../../model/training/lessons'
import { plural } from '../../../model/words'
import { Badge } from '../../ui/badge'
import type { PathLesson } from './path'
import type { Player } from './use-player'

/** What a test, or a lesson that people score, asks for: told before it begins. */
export function LessonRulesLine({ lesson, player }: { lesson: PathLesson; player: Player }) {
  const { test, isScored } = lesson
  if (!test && !isScored) return null
  return (
    <section className="mb-5">
      <h2 className="mb-2 font-medium text-sm">
        {test ? 'How this test works' : 'How this lesson is scored'}
      </h2>
      <ul className="flex flex-wrap gap-1.5">
        {rulesOf(lesson, player).map(rule => (
          <li key={rule}>
            <Badge>{rule}</Badge>
          </li>
        ))}
      </ul>
    </section>
  )
}

function rulesOf({ id, test, lock, rules: own, parts }: PathLesson, { course, progress }: Player) {
  const rules = { ...course.rules, ...own }
  const state = progress?.lessons.find(lesson => lesson.id === id)
  const tries = state?.triesLeft ?? rules.maxAttempts
  // The word "left" comes only after a first try. Without a limit this is false and falls out in
  // the filter below.
  const triesRule = tries !== undefined && `${plural(tries, 'try', 'tries')}${state?.tries ? ' left' : ''}`
  const { minReviewers = 1, passAvg, eachReviewer, cooldownH, reviewSlaH = 24 } = rules
  // Counts the auto-marked parts and caps the draw: with 6 of them a draw of 10 gives 6, and no
  // draw gives all 6.
  const written = parts.filter(isAutoMarked).length
  const shown = test
    ? [
        `${test.passMark}% to pass`,
        'every must-know right',
        plural(Math.min(test.draw || written, written), 'question'),
        triesRule,
        cooldownH ? `${plural(cooldownH, 'hour')} between tries` : '',
      ]
    : [
        minReviewers > 1 ? `scored by ${minReviewers} reviewers` : 'scored by your reviewer',
        passAvg ? `average ${passAvg} to pass${eachReviewer ? ' from each' : ''}` : '',
        triesRule,
        `reviewed within ${plural(reviewSlaH, 'hour')}`,
        lock === 'passed' && 'the next lesson opens when it passes',
        lock === 'submitted' && 'the next lesson opens when you send it',
      ]
  // The phrases also serve as list keys, so no two of them may read the same.
  return shown.filter(rule => typeof rule === 'string' && rule !== '') as string[]
}
