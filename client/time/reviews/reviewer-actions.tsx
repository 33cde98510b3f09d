/*
 * Offers the steps a reviewer can take on one review and runs them. ReviewerActions builds the
 * list of steps from the review's status and its `can` flags, and ActionBar lays that list out by
 * screen size. Asking, dismissing and recording swap the whole footer for a form, while deducting
 * and warning open a sheet or dialog next to the buttons. The forms and reopening send their calls
 * through `act` from useReviewAction; the sheet and the dialog call onReload when they are done.
 */
import { type ReactNode, useEffect, useRef, useState } from 'react'
import { givenName } from '../../../model/names'
import { type CheckInReview, DISMISS_REASONS, type DismissCode, flagLabel } from '../../../model/time/reviews'
import { rpc } from '../../core/rpc'
import { Button } from '../../ui/button'
import { DialogFooter } from '../../ui/dialog'
import {
  DropdownMenu,
  DropdownMenuContent,
  DropdownMenuItem,
  DropdownMenuTrigger,
} from '../../ui/dropdown-menu'
import { Field } from '../../ui/form/field'
import { FormTextArea } from '../../ui/form/form-entries'
import { mergeClasses } from '../../ui/merge-classes'
import { TOOLBAR_BUTTON } from '../../ui/toolbar'
import { useIsPhone } from '../../ui/use-media'
import { DeductSheet } from '../deductions/deduct-sheet'
import { SendWarningDialog } from '../warnings/send-warning-dialog'
import { warningFrom } from './record-warning'
import { isActive } from './review-words'
import { type ReviewActionProps, useReviewAction } from './use-review-action'

type Form = 'ask' | 'dismiss' | 'record'

/** What a reviewer can do next: ask, dismiss, put it on the record, or take time off. */
export function ReviewerActions(props: ReviewActionProps) {
  const { review, onReload } = props
  // Undefined shows the buttons; a value names the form that has taken their place.
  const [form, setForm] = useState<Form>()
  const [deducting, setDeducting] = useState(false)
  const [warning, setWarning] = useState(false)
  const { busy, act } = useReviewAction(props)
  const { id, status, can, left, name, personId, day } = review
  const close = () => setForm(undefined)
  // These returns come after the hooks above, since React needs the same hooks in the same order
  // on every render. Cancelling unmounts the form, so text typed into it is gone when it is opened
  // again.
  if (form === 'ask') return <AskForm {...props} onClose={close} />
  if (form === 'dismiss') return <DismissForm {...props} onClose={close} />
  if (form === 'record') return <RecordForm {...props} onClose={close} />

  const isRecorded = status === 'recorded'
  // The same call takes a review off the record and reopens one settled another way; just the
  // message differs.
  const reopen = () =>
    act(isRecorded ? 'Removed from their record' : 'Reopened', () => rpc('time.reviews.reopen', id))
  // The order matters, because ActionBar makes the first entry offered the main button. With
  // can.ask, asking leads; for somebody who has left, that entry is false and "Send warning" leads
  // if can.warn is set.
  const actions: (ReviewAction | false)[] = [
    can.ask &&
      !left && {
        label: status === 'asked' ? 'Ask again' : 'Ask for an explanation',
        run: () => setForm('ask'),
      },
    can.warn && { label: 'Send warning', run: () => setWarning(true) },
    can.reopen && { label: isRecorded ? 'Remove from record' : 'Reopen', run: () => void reopen() },
    isActive(review) && {
      label: 'Add to their record',
      // While the review is active this step stays visible even if it can't be taken: recordWhy
      // then disables it and tells the reader the reason.
      run: () => setForm('record'),
      why: can.record ? '' : can.recordWhy,
    },
    can.deduct && { label: 'Deduct time', run: () => setDeducting(true) },
    can.dismiss && { label: 'Dismiss', run: () => setForm('dismiss') },
  ]
  // Steps that don't apply are `false` and drop out here. If none remain, a sentence takes the
  // place of the bar.
  const offered = actions.filter(action => action !== false)
  // DeductSheet stays mounted and follows `open`, whereas the warning dialog is mounted only while
  // wanted, so warningFrom isn't run for a closed dialog.
  return (
    <DialogFooter className="max-sm:flex-row">
      {offered.length ? (
        <ActionBar actions={offered} busy={busy} />
      ) : (
        <p className="grow text-muted text-sm">
          {isRecorded ? 'On their record. Nothing more to do here.' : 'Nothing more to do here.'}
        </p>
      )}
      <DeductSheet
        open={deducting}
        personId={personId}
        day={day}
        reviewId={id}
        onClose={() => setDeducting(false)}
        onDone={() => void onReload()}
      />
      {warning && (
        <SendWarningDialog
          open
          person={{ id: personId, name }}
          topic="attendance"
          {...warningFrom(name, [recordedOf(review)], [])}
          reviews={[id]}
          onClose={() => setWarning(false)}
          onDone={() => void onReload()}
        />
      )}
    </DialogFooter>
  )
}

interface ReviewAction {
  /**
   * Also the React key in both layouts, so two actions offered together need different labels.
   */
  label: string
  run(): void
  /** why it isn't possible now */
  why?: string
}

/** The first action is the one to take; on phones the others wait in a menu. */
function ActionBar({ actions, busy }: { actions: ReviewAction[]; busy: boolean }) {
  // Called before the early return below, because a hook must not be skipped on some renders.
  const isPhone = useIsPhone()
  // For ask, warn, dismiss in that order, `main` is ask and `more` holds warn and dismiss.
  const [main, ...more] = actions
  if (!main) return null
  const mainButton = (
    <Button className="shrink" disabled={busy || Boolean(main.why)} onClick={main.run}>
      {main.label}
    </Button>
  )
  if (isPhone)
    return (
      <>
        {mainButton}
        {more.length > 0 && <MoreActions actions={more} busy={busy} />}
      </>
    )
  // One line of text serves the whole bar, so the first reason found is shown. Of the actions
  // built above, just the record step can carry one.
  const why = actions.map(action => action.why).find(Boolean)
  // The others are reversed so that importance grows towards the main button at the end: ask,
  // warn, dismiss is drawn as dismiss, warn, ask. toReversed returns a copy and leaves `more` as
  // it was.
  return (
    <>
      {why && <p className="mr-auto self-center text-compact text-muted">{why}</p>}
      {more.toReversed().map(({ label, run, why: reason }) => (
        <Button key={label} variant="outline" disabled={busy || Boolean(reason)} onClick={run}>
          {label}
        </Button>
      ))}
      {mainButton}
    </>
  )
}

/**
 * A disabled item carries its reason under its own label, as the phone layout has no separate line
 * for it.
 */
const MoreActions = ({ actions, busy }: { actions: ReviewAction[]; busy: boolean }) => (
  <DropdownMenu>
    <DropdownMenuTrigger asChild>
      <Button variant="outline" className="w-auto!" aria-label="More actions" disabled={busy}>
        More
      </Button>
    </DropdownMenuTrigger>
    <DropdownMenuContent side="top" align="end" className="w-65">
      {actions.map(({ label, run, why }) => (
        <DropdownMenuItem key={label} disabled={Boolean(why)} onSelect={run}>
          <span>
            {label}
            {why && <span className="block text-compact">{why}</span>}
          </span>
        </DropdownMenuItem>
      ))}
    </DropdownMenuContent>
  </DropdownMenu>
)

/**
 * Shapes a review for warningFrom. Cleared reasons are left out and the others become labels; a
 * review without reasons gets an empty list. The reason text is cut to 200 characters, so one of
 * 250 loses its last 50.
 */
const recordedOf = ({ reasons = [], reason, ...review }: CheckInReview) => ({
  ...review,
  labels: reasons.filter(({ cleared }) => !cleared).map(flagLabel),
  reason: reason.slice(0, 200),
})

type FormProps = ReviewActionProps & { onClose(): void }

function AskForm(props: FormProps) {
  const { review, onClose } = props
  const { busy, act } = useReviewAction(props)
  // Read once, when the form mounts: a question asked before comes back for editing, and without
  // one firstQuestion supplies a draft.
  const [text, setText] = useState(review.ask || firstQuestion(review))
  const who = givenName(review.name)
  const send = async () => {
    // The form closes only on a truthy result from `act`; otherwise it stays open with the text
    // still in it.
    if (await act(`Sent to ${who}`, () => rpc('time.reviews.ask', review.id, text.trim()))) onClose()
  }
  // The length is counted after trimming, as the text is sent trimmed: " ok " counts as 2 and
  // keeps the button disabled, while "why?" counts as 4 and enables it.
  return (
    <ActionForm title="Ask for an explanation" onClose={onClose}>
      <Field label="Your question" hint="They get a notification. No email.">
        <FormTextArea autoFocus value={text} onChange={setText} maxLength={500} />
      </Field>
      <Button disabled={busy || text.trim().length < 4} onClick={send} className="justify-self-end">
        {busy ? 'Sending…' : `Send to ${who}`}
      </Button>
    </ActionForm>
  )
}

function firstQuestion({ timeline }: CheckInReview) {
  // Takes the first check-in on the timeline. If there is none, or its time is empty, the question
  // asks about the start of the day instead.
  const came = timeline.find(({ kind }) => kind === 'in')?.at
  return `Can you tell me where you were ${came ? `when you checked in at ${came}` : 'at the start of the day'}?`
}

function DismissForm(props: FormProps) {
  const { review, onClose } = props
  const { busy, act } = useReviewAction(props)
  // Starts empty so that no reason is preselected; the note field appears once one is picked.
  const [code, setCode] = useState<DismissCode | ''>('')
  const [note, setNote] = useState('')
  // Only 'other' needs a note, of at least 4 characters after trimming: "ok" isn't enough, "sick"
  // is. With another code an empty note will do.
  const isReady = code && (code !== 'other' || note.trim().length >= 4)
  const send = async () => {
    // Testing `code` again rules out the empty string, so the call receives a real DismissCode.
    if (code && (await act('Dismissed', () => rpc('time.reviews.dismiss', review.id, code, note.trim()))))
      onClose()
  }
  // The note lives in this component, not in the field, so it survives a change of reason and is
  // sent with whichever code is chosen last. Object.entries types its keys as plain strings, hence
  // the cast.
  return (
    <ActionForm title="Dismiss this review" onClose={onClose}>
      <div role="radiogroup" aria-label="Why it's fine" className="flex flex-wrap gap-2">
        {(Object.entries(DISMISS_REASONS) as [DismissCode, string][]).map(([value, label]) => (
          <button
            key={value}
            type="button"
            role="radio"
            aria-checked={value === code}
            onClick={() => setCode(value)}
            className={mergeClasses(
              TOOLBAR_BUTTON,
              value === code && 'border-primary bg-primary text-on-primary hover:bg-primary',
            )}
          >
            {label}
          </button>
        ))}
      </div>
      {code && (
        <Field label={code === 'other' ? 'What happened' : 'Note (optional)'}>
          <FormTextArea
            rows={2}
            value={note}
            onChange={setNote}
            maxLength={300}
            placeholder={code === 'other' ? "Say why it's fine" : 'Anything worth keeping with it'}
          />
        </Field>
      )}
      <Button disabled={busy || !isReady} onClick={send} className="justify-self-end">
        {busy ? 'Dismissing…' : 'Dismiss'}
      </Button>
    </ActionForm>
  )
}

function RecordForm(props: FormProps) {
  const { review, onClose } = props
  const { busy, act } = useReviewAction(props)
  // Optional, so the button waits for `busy` alone, and an untouched field is sent as an empty
  // string.
  const [note, setNote] = useState('')
  const who = givenName(review.name)
  const send = async () => {
    if (await act(`Added to ${who}'s record`, () => rpc('time.reviews.record', review.id, note.trim())))
      onClose()
  }
  return (
    <ActionForm title={`Add to ${who}'s attendance record`} onClose={onClose}>
      {!review.repliedAt && (
        <p className="text-muted text-sm">They haven't replied yet. They can still add their side later.</p>
      )}
      <Field label="Note (optional)" hint={`${who} is told and can add their side.`}>
        <FormTextArea
          autoFocus
          rows={2}
          value={note}
          onChange={setNote}
          maxLength={500}
          placeholder="For example: talked it through; second time this month"
        />
      </Field>
      <Button disabled={busy} onClick={send} className="justify-self-end">
        {busy ? 'Adding…' : 'Add to record'}
      </Button>
    </ActionForm>
  )
}

interface ActionFormProps {
  title: string
  onClose(): void
  children: ReactNode
}

/** Takes the place of the buttons, and the focus unless one of its fields has it. */
function ActionForm({ title, onClose, children }: ActionFormProps) {
  const form = useRef<HTMLElement>(null)
  // React applies autoFocus before effects run, so a field that took the focus is found here and
  // keeps it. DismissForm has no such field, so the section itself is focused, which its tabIndex
  // of -1 allows. The empty dependency list limits this to mounting, so later renders don't move
  // the focus.
  useEffect(() => {
    if (!form.current?.contains(document.activeElement)) form.current?.focus()
  }, [])
  return (
    <section ref={form} tabIndex={-1} data-footer="" aria-label={title} className="grid gap-4 outline-none">
      <header className="flex items-center justify-between gap-4">
        <h3 className="font-semibold text-sm">{title}</h3>
        <Button variant="ghost" size="sm" onClick={onClose}>
          Cancel
        </Button>
      </header>
      {children}
    </section>
  )
}
