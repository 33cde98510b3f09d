/*
 * Tells what keeps a post back, offers the choice between now and later, and has the buttons to
 * save and send. The state is the editor's: problems and notes are worked out anew from its draft
 * at each render, and the buttons call its `save` and `send`. Saving asks just that nothing else
 * is running, while sending also needs an account, no problems and a time.
 */
import { pictureRatioNotes, postProblems } from '../../../model/social/post-rules'
import { Button } from '../../ui/button'
import { ChoicePills } from '../../ui/form/choice-pills'
import { MomentInput } from '../../ui/inputs/moment-input'
import { mergeClasses } from '../../ui/merge-classes'
import { Spinner } from '../../ui/spinner'
import { localDay, postTimeText } from '../kit/times'
import { type PostEditor, TIME_PASSED } from './use-post-editor'

interface ComposerFooterProps {
  editor: PostEditor
  isScheduled: boolean
  /** the assistant writes, or pictures are on their way */
  isWaiting: boolean
}

/** What keeps the post back, when it goes out, and the buttons that send or keep it. */
export function ComposerFooter({ editor, isScheduled, isWaiting }: ComposerFooterProps) {
  const { draft, reached, when, busy, isTouched } = editor
  // `goesAt` is empty while no time is picked, which disables sending and makes the button say so.
  // `hasPassed` only shows its message: the button stays active, and the editor refuses when it is
  // clicked.
  const { isLater, time, goesAt, hasPassed } = when
  // Each network checks the draft by its own rules. The messages serve as React keys below, so
  // they have to differ from one another.
  const problems = reached.flatMap(network => postProblems(network, draft))
  // Unlike problems, notes inform without blocking the send button.
  const notes = reached.flatMap(network => pictureRatioNotes(network, draft))
  // Either action blocks both buttons, so a post can't be saved and sent at once; which one runs
  // decides where the spinner shows.
  const isBusy = Boolean(busy) || isWaiting
  return (
    <footer className="group grid shrink-0 gap-3 border-line border-t bg-card px-4 pt-3 pb-[max(12px,var(--sa-bottom))] md:px-6">
      <div
        aria-live="polite"
        className="quiet-scroll flex max-h-20 flex-wrap gap-x-4 gap-y-0.5 overflow-y-auto text-compact text-muted empty:hidden max-sm:max-h-16"
      >
        {hasPassed && <p className="text-bad">{TIME_PASSED}</p>}
        {!reached.length && <p>Pick at least one account to post to.</p>}
        {problems.map(problem => (
          <p key={problem} className={mergeClasses(isTouched && 'text-bad')}>
            {problem}
          </p>
        ))}
        {notes.map(note => (
          <p key={note}>{note}</p>
        ))}
      </div>
      <div className="flex flex-wrap items-end gap-3">
        {/* a phone's keyboard leaves no room for them, unless it's open for them */}
        <div className="flex flex-wrap items-end gap-3 max-sm:in-data-keyboard:not-group-focus-within:hidden">
          <ChoicePills
            label="When"
            items={[
              ['now', 'Post now'],
              ['later', 'Schedule'],
            ]}
            value={isLater ? 'later' : 'now'}
            onChange={choice => when.setLater(choice === 'later')}
          />
          {isLater && (
            <MomentInput
              label="Date and time"
              from={localDay(new Date())}
              value={time}
              onChange={when.setTime}
            />
          )}
        </div>
        <div className="ml-auto flex gap-2 max-sm:w-full max-sm:[&>button]:h-11 max-sm:[&>button]:grow">
          <Button variant="outline" disabled={isBusy} onClick={() => void editor.save()}>
            {busy === 'save' && <Spinner />}
            {isScheduled ? 'Save changes' : 'Save draft'}
          </Button>
          <Button
            disabled={isBusy || !reached.length || problems.length > 0 || !goesAt}
            onClick={() => void editor.send()}
          >
            {busy === 'send' && <Spinner />}
            {!isLater ? 'Post now' : goesAt ? `Schedule for ${postTimeText(goesAt)}` : 'Pick a time'}
          </Button>
        </div>
      </div>
    </footer>
  )
}
