/*
 * Takes a learner's answer to one part, checks that the part and its lesson can still be changed,
 * and stores it in their work. A mock call is added as a new entry and sent for scoring; any other
 * part has one stored answer, which the next one replaces. The checks come before the first write,
 * so a refused answer leaves the work as it was. At the end finishWithMocks may send the whole
 * course in.
 */
import { blockType, type CourseBlock } from '../../../model/training/blocks'
import { isScoredLesson } from '../../../model/training/lessons'
import type { PartAnswer } from '../../../model/training/progress'
import type { ChangeCall } from '../../kernel/call'
import { dropFile, keepFile } from '../../kernel/files/keep-file'
import type { ReceivedFile } from '../../kernel/files/receive-file'
import { randomText } from '../../kernel/ids'
import { refuse } from '../../kernel/refusal'
import { Assignments } from '../giving/assignments'
import { askToScore } from '../scoring/ask-to-score'
import { finishWithMocks } from './finish'
import { type CourseRun, courseRun, openRun } from './own-course'
import { saveWork } from './save-work'
import type { StoredPartAnswer } from './work'

/** Keeps what the caller gives for a part of their course; `recording` is what they sent with it. */
export function answerPart(
  call: ChangeCall,
  id: string,
  part: string,
  answer: PartAnswer,
  recording?: ReceivedFile,
) {
  const run = openRun(call, id)
  // The run holds only the parts drawn for the current try, so a test question that wasn't drawn
  // is refused as well.
  const block = run.blocks.find(one => one.id === part)
  if (!block) return refuse('This part isn’t in your course any more. Open the course again.', 'stale')
  if (run.locked.includes(block.lesson))
    refuse('This lesson isn’t open yet. Finish the ones before it first.')
  checkIsOpen(run, block.lesson)

  const at = call.now.toISOString()
  if (blockType(block.type) === 'mock') {
    const log = { id: randomText(), at, status: 'Pending review' as const }
    const { with: other = '', note = '' } = answer
    if (!other.trim()) refuse('Say who played the other side.')
    saveWork(call, run, { mocks: [...run.work.mocks, { ...log, answer: { with: other, note } }] })
    askToScore(call, run, 'mock')
  } else {
    const lacking = whatIsMissing(block, answer, Boolean(recording))
    if (lacking) refuse(lacking)
    const { picks, text, seconds, seen, watched } = answer
    const { options = [], draw } = block.data
    // Picks are places, so they mean something only in the order the learner saw. If place 0 was
    // picked from 'b a c' and the draw is now 'a b c', it would be kept as a instead of b. An
    // answer without a draw skips this check.
    if (answer.draw !== undefined && answer.draw !== draw)
      refuse(
        'The answers of this question have changed meanwhile. Open the course again, and pick from those it has now.',
        'stale',
      )
    // Picks are kept as option ids, which outlast a new order: with options b, a, c the places 0
    // and 2 become b and c. A place that has no option is dropped.
    const kept: StoredPartAnswer = {
      at,
      ...(picks && { picks: picks.flatMap(place => options[place]?.id ?? []) }),
      ...(text !== undefined && { text }),
      ...(seen && { seen, ...(watched !== undefined && { watched }) }),
      ...(recording && { file: keepRecording(call, run, part, recording), seconds: seconds ?? 0 }),
    }
    saveWork(call, run, { answers: { ...run.work.answers, [part]: kept } })
  }
  if (!run.assignment.startedAt)
    call.records(Assignments).change(id, { status: 'In progress', startedAt: at })
  // The run is read again because the one above still has the work and status from before these
  // writes, and finishWithMocks decides by both.
  finishWithMocks(call, courseRun(call, id))
}

/** What was given isn't an answer yet. */
function whatIsMissing({ type, data }: CourseBlock, answer: PartAnswer, isRecorded: boolean) {
  // For a video, a missing watched or watchPct counts as 0: 40 watched of 80 asked is refused,
  // while a video without watchPct passes at once.
  switch (blockType(type)) {
    case 'quiz':
    case 'scenario':
      return answer.picks?.length ? '' : 'Pick an answer first.'
    case 'written':
      return answer.text?.trim() ? '' : 'Write your answer first.'
    case 'voice':
      return isRecorded ? '' : 'Record your answer first.'
    case 'youtube':
      return (answer.watched ?? 0) < (data.watchPct ?? 0) ? 'Watch more of the video first.' : ''
    default:
      return ''
  }
}

/** What a reviewer has, or has passed, stays as it was sent. */
function checkIsOpen({ edition, work }: CourseRun, id: string) {
  const lesson = edition.lessons.find(one => one.id === id)
  const run = work.lessons[id]
  if (run?.status === 'submitted')
    refuse('This lesson is with your reviewer. You can change it if it comes back.')
  if (run?.passed && lesson && isScoredLesson(lesson, edition.blocks))
    refuse('You have passed this lesson, so its answers stay.')
}

function keepRecording(
  call: ChangeCall,
  { assignment, work }: CourseRun,
  part: string,
  received: ReceivedFile,
) {
  // An answer keeps a single file id, so the recording it replaces is dropped here, while its id
  // is still known.
  const before = work.answers[part]?.file
  if (before) dropFile(call, before)
  return keepFile(call, received, { owner: `course:${assignment.id}` }).id
}
