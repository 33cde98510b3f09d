/*
 * Asks before a step that matters, runs it from inside the dialog and stays open with the error if
 * it fails. Two public hooks turn their own kind of request into one common shape, and a shared
 * hook holds the state and draws the dialog. A caller puts the returned dialog in its page and
 * calls ask with a request; the request's run starts only from the confirm button. Success closes
 * the dialog first and then calls onDone.
 */
import { FilePen, TriangleAlert } from 'lucide-react'
import { type ReactNode, useId, useRef, useState } from 'react'
import { errorOrRetry } from '../core/error-texts'
import { withIdem } from '../core/rpc'
import { uuid } from '../core/uuid'
import { Button } from './button'
import { Dialog, DialogContent, DialogFooter } from './dialog'
import { Input, TextArea } from './input'
import { QuestionHeader } from './question-header'
import { Spinner } from './spinner'
import { useLingering } from './use-lingering'

interface Step {
  title: string
  body?: ReactNode
  /** what stays, in a grey box */
  kept?: ReactNode
  /** a word to type before the button works */
  typeToConfirm?: string
  cancel?: string
  onDone?(): void
}

export interface DeleteRequest extends Step {
  action?: string
  /** calls the service before it waits for anything */
  run(): Promise<unknown>
}

export interface ReasonRequest extends Step {
  action: string
  /**
   * Counts as true when left out; with false the field is still shown but may stay empty.
   */
  needReason?: boolean
  /** letters that the reason needs, and how many are taken */
  shortest?: number
  longest?: number
  /** asks for the reason where it isn't plainly why */
  reasonLabel?: string
  reasonHint?: string
  placeholder?: string
  /**
   * Swaps the red look for a warning one, in the halo, the header, the icon and the button.
   */
  tone?: 'warn'
  run(reason: string): Promise<unknown>
}

/** A red question that does the deletion itself and shows its error in place. */
export function useConfirmDelete() {
  // A deletion's run takes no argument, so the empty reason that the shared code passes is
  // ignored.
  return useConfirmStep<DeleteRequest>(request => ({
    ...request,
    action: request.action ?? 'Delete',
    busyText: 'Deleting…',
    width: 'sm:max-w-[440px]',
  }))
}

/** Asks for the reason that is kept with the record, and does the step itself. */
export function useConfirmWithReason() {
  return useConfirmStep<ReasonRequest>(request => ({
    ...request,
    icon: request.tone === 'warn' ? FilePen : TriangleAlert,
    asksReason: true,
    width: 'sm:max-w-[460px]',
  }))
}

/**
 * What the shared dialog understands. Fields that only one kind of request has are optional, and
 * asksReason decides whether the reason field and its check apply at all.
 */
interface Shown extends Step {
  action: string
  run(reason: string): Promise<unknown>
  busyText?: string
  icon?: typeof TriangleAlert
  asksReason?: boolean
  needReason?: boolean
  shortest?: number
  longest?: number
  reasonLabel?: string
  reasonHint?: string
  placeholder?: string
  tone?: 'warn'
  width: string
}

/**
 * The shape function is applied on each render, to the request that is being shown, so it should
 * only compute and have no effects.
 */
function useConfirmStep<Request>(shape: (request: Request) => Shown) {
  const [request, setRequest] = useState<Request>()
  const [reason, setReason] = useState('')
  const [typed, setTyped] = useState('')
  const [error, setError] = useState('')
  const [busy, setBusy] = useState(false)
  const [reasonId, hintId, wordId] = [useId(), useId(), useId()]
  // one for each time it asks: pressed again after no answer came, the step isn't done twice
  const key = useRef('')
  // Whether the dialog is open hangs on the request, and what it says on the lingering one, so the
  // two can differ after a close.
  const lingering = useLingering(request)
  const shown = lingering && shape(lingering)

  // Opens with a request and closes with undefined. Both ways clear what was typed and the last
  // error, so nothing carries over to the next question, and both make a new key.
  const show = (next: Request | undefined) => {
    key.current = uuid()
    setRequest(next)
    setReason('')
    setTyped('')
    setError('')
  }
  // Does nothing while the step runs, so the dialog stays to show how it ended.
  const close = () => !busy && show(undefined)

  // The hooks are all above this return, so their order holds whether or not there is something to
  // show.
  if (!shown) return { ask: show as (request: Request) => void, dialog: null }

  const {
    title,
    body,
    kept,
    typeToConfirm,
    cancel = 'Cancel',
    action,
    busyText,
    needReason = true,
    shortest = 3,
    longest = 400,
    tone,
  } = shown
  // Both words are trimmed and put in lower case before they are compared, so ' delete ' passes
  // for 'Delete'. With no word to type, nothing is missing.
  const wordMissing = Boolean(typeToConfirm) && clean(typed) !== clean(typeToConfirm ?? '')
  // Counted without the spaces around it: ' ok ' has 2 letters, under the usual 3, and keeps the
  // button disabled. An optional reason isn't checked for length.
  const reasonMissing = Boolean(shown.asksReason) && needReason && reason.trim().length < shortest

  // After a failure the request, the reason and the key all stay, so pressing again repeats the
  // same step under the same key. A new key comes only when the dialog closes or asks anew.
  const run = async () => {
    setBusy(true)
    setError('')
    try {
      // The reason goes out trimmed, in the form in which its length was checked.
      await withIdem(key.current, () => shown.run(reason.trim()))
      show(undefined)
      shown.onDone?.()
    } catch (failure) {
      setError(errorOrRetry(failure))
    } finally {
      // Needed after success too: the state outlives the dialog, and the next question would
      // otherwise open with its buttons disabled.
      setBusy(false)
    }
  }

  // Every way of closing goes through close, so a running step holds off those as well. The
  // confirm button takes the focus only when there is no field to fill in first.
  const dialog = (
    <Dialog open={request !== undefined} onOpenChange={open => !open && close()}>
      <DialogContent className={shown.width} halo={tone === 'warn' ? 'warn' : 'danger'}>
        <QuestionHeader tone={tone === 'warn' ? 'warn' : 'danger'} icon={shown.icon} title={title}>
          {body}
        </QuestionHeader>
        {kept && <div className="rounded-md bg-surface px-3 py-2.5 text-muted text-sm">{kept}</div>}
        {shown.asksReason && (
          <div className="flex flex-col gap-1.5">
            <label htmlFor={reasonId} className="font-medium text-sm">
              {shown.reasonLabel ?? (needReason ? 'Why' : 'Why (optional)')}
            </label>
            <TextArea
              id={reasonId}
              rows={3}
              maxLength={longest}
              value={reason}
              placeholder={shown.placeholder ?? 'A few words. It is kept with the record.'}
              aria-describedby={shown.reasonHint && hintId}
              onChange={event => setReason(event.target.value)}
            />
            {shown.reasonHint && (
              <p id={hintId} className="text-compact text-muted">
                {shown.reasonHint}
              </p>
            )}
          </div>
        )}
        {typeToConfirm && (
          <div className="flex flex-col gap-1.5 text-sm">
            <label htmlFor={wordId}>
              Type <strong>{typeToConfirm}</strong> to confirm
            </label>
            <Input
              id={wordId}
              autoComplete="off"
              spellCheck={false}
              value={typed}
              className="focus-visible:border-bad focus-visible:ring-bad/20"
              onChange={event => setTyped(event.target.value)}
            />
          </div>
        )}
        {error && (
          <p role="alert" className="rounded-md bg-bad-soft px-3 py-2.5 text-bad text-sm">
            {error}
          </p>
        )}
        <DialogFooter>
          <Button variant="ghost" disabled={busy} onClick={close}>
            {cancel}
          </Button>
          <Button
            variant={tone === 'warn' ? 'default' : 'destructive'}
            disabled={busy || wordMissing || reasonMissing}
            autoFocus={!typeToConfirm && !shown.asksReason}
            onClick={run}
          >
            {busy && !busyText && <Spinner />}
            {busy && busyText ? busyText : action}
          </Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
  // The cast hides that show also takes undefined; callers can only ask, and closing stays in
  // here.
  return { ask: show as (request: Request) => void, dialog }
}

/**
 * Used on the typed word and on the expected one alike; cleaning just one of them would make a
 * capital letter in the request impossible to match.
 */
const clean = (word: string) => word.trim().toLowerCase()
