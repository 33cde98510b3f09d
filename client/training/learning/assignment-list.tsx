/*
 * Draws one card of clickable rows, one for each course assignment passed in and in the order
 * given. A row looks its status up in one table for the badge, works out a single short fact such
 * as the due day, and opens the course player. Nothing is loaded or kept here.
 */
import { GraduationCap } from 'lucide-react'
import { shortDay } from '../../../model/dates'
import type { CourseAssignment } from '../../../model/training/methods'
import type { AssignmentState } from '../../../model/training/progress'
import { useApp } from '../../core/app-context'
import { peekLink } from '../../core/peek-link'
import { Badge } from '../../ui/badge'
import { Card, Row } from '../../ui/layout'
import { OutsideText } from '../../ui/outside-text'
import type { Tone } from '../../ui/tones'

/** Courses that the reader was given. */
export const AssignmentList = ({ assignments }: { assignments: CourseAssignment[] }) => (
  <Card>
    {assignments.map(assignment => (
      <AssignmentRow key={assignment.id} {...assignment} />
    ))}
  </Card>
)

function AssignmentRow({ id, courseId, course, kind, status, due, score }: CourseAssignment) {
  const { go } = useApp()
  // The player shows a preview unless it gets an assignment, so the assignment's id goes along as
  // `a`. The link and the click share this object and so cannot drift apart.
  const params = { id: courseId, a: id }
  const { text, tone } = LOOKS[status]
  // Passed wins over a due date, and a due date over the kind: a passed evaluation that had a due
  // date reads "Finished". A score of 0 still shows, as only null hides it.
  const fact =
    status === 'Passed'
      ? 'Finished'
      : due
        ? `Due ${shortDay(due)}`
        : kind === 'evaluation'
          ? 'Evaluation'
          : 'Course'
  return (
    <Row {...peekLink('training.course', params)} onClick={() => go('training.course', params)}>
      <GraduationCap aria-hidden="true" className="size-5 shrink-0 text-violet" />
      <span className="min-w-0 grow">
        <OutsideText className="block font-medium text-reading">{course}</OutsideText>
        <span className="num block text-compact text-muted">
          {fact}
          {score !== null && ` · ${score}%`}
        </span>
      </span>
      <Badge tone={tone}>{text}</Badge>
    </Row>
  )
}

/**
 * Being a Record over the whole union, this stops type checking when a state is added without a
 * look.
 */
const LOOKS: Record<AssignmentState, { text: string; tone: Tone }> = {
  Assigned: { text: 'Not started', tone: 'violet' },
  'In progress': { text: 'In progress', tone: 'violet' },
  'Pending review': { text: 'Waiting for review', tone: 'info' },
  Passed: { text: 'Passed', tone: 'good' },
  'Sent back': { text: 'Sent back', tone: 'warn' },
  Failed: { text: 'Failed', tone: 'bad' },
  'Needs coaching': { text: 'Needs coaching', tone: 'violet' },
}
