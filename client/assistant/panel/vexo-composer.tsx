/*
 * Draws the box in which people write to the assistant. The draft, the attached task and the
 * running state live in the shared vexo value, while this code holds just what concerns the box,
 * such as the draft at which the task list was closed. Typing sets the draft, a query after an @
 * opens the list, a pick becomes the attached task, and sending hands both to ask. While a run is
 * going, Stop takes the place of Send.
 */
import { ArrowUp, AtSign, Square, X } from 'lucide-react'
import { type KeyboardEvent, type MouseEvent, type RefObject, useEffect, useRef, useState } from 'react'
import type { VexoTask } from '../../../model/assistant/conversation'
import { todayBd } from '../../../model/dates'
import { useAppEvent } from '../../core/app-events'
import { useVexo, type Vexo } from '../../core/vexo'
import { BlockedNote } from '../../ui/blocked-note'
import { Button } from '../../ui/button'
import { mergeClasses } from '../../ui/merge-classes'
import { useGrowingField } from '../../ui/use-growing-field'
import { ConsentRefusalNote } from '../consent/consent-refusal-note'
import { ApprovalModeMenu } from './approval-mode-menu'
import { atQuery } from './at-query'
import { DictationButton } from './dictation/dictation-button'
import { useDictation } from './dictation/use-dictation'
import { TaskPicker } from './task-picker'

/** From this share of the month's allowance on, people are told. */
const NEARLY_USED = 70

/** Where people write to the assistant. */
export function VexoComposer() {
  // Without a vexo nothing is drawn. The box is a component of its own so that its hooks can count
  // on one.
  const vexo = useVexo()
  return vexo && <MessageBox vexo={vexo} />
}

function MessageBox({ vexo }: { vexo: Vexo }) {
  const { boot, page, running, draft, setDraft, attached, setAttached, ask, stop, askConsent } = vexo
  const field = useRef<HTMLTextAreaElement>(null)
  // Read once when the box mounts; a pointer that changes later is not followed.
  const [isTouch] = useState(() => matchMedia('(pointer: coarse)').matches)
  const dictation = useDictation(draft, setDraft)
  const isDictating = dictation.state !== 'idle'
  // Until boot has arrived nothing counts as blocked, so people can already write and send.
  const isBlocked = Boolean(boot && (!boot.ready || boot.blocked))
  // A task alone is enough to send, but a draft of mere spaces is not.
  const canSend = !running && !isBlocked && Boolean(draft.trim() || attached)
  useGrowingField(field, draft)
  useOpeningFocus(field, isTouch)

  const [closedAt, setClosedAt] = useState('')
  const query = atQuery(draft)
  const isPicking = query !== undefined && draft !== closedAt && Boolean(boot) && !running
  const pick = (task: VexoTask) => {
    setAttached(task)
    setDraft(draft.slice(0, -1 - (query ?? '').length))
    field.current?.focus()
  }

  const send = () => {
    if (!canSend) return
    // Dictation lets go of the draft first, or what is heard after sending would end up in the
    // next message.
    dictation.detach()
    if (!attached) return ask(draft)
    // The task goes along as an argument, so the chip can be cleared right after.
    ask(draft.trim() || questionAbout(attached), { task: attached })
    setAttached()
  }
  /** For buttons that go or rest once they were pressed: who did that with a key writes on. */
  const andWriteOn = (act: () => void) => (event: MouseEvent) => {
    // Runs before the action, which may take the button away and the focus with it. Because
    // keepFocus stops a mouse press from moving the focus, the button has it here mainly after use
    // by key. A click by key has detail 0 and a first mouse click 1, so both act; the second of a
    // double click has 2.
    if (document.activeElement === event.currentTarget) field.current?.focus()
    // not for the second half of a double click: it was meant for what stood there before
    if (event.detail < 2) act()
  }
  const press = (event: KeyboardEvent) => {
    // While the task list is open its keys are left alone here, so Enter doesn't send a half-typed
    // query.
    const { key, shiftKey, altKey, ctrlKey, metaKey, nativeEvent } = event
    // some browsers end a composed letter before they tell of the key that did it
    if (nativeEvent.isComposing || event.keyCode === 229 || isPicking) return
    // Shift or Alt with Enter makes a new line. On touch devices plain Enter does too, and Ctrl or
    // Cmd is needed to send.
    if (key !== 'Enter' || shiftKey || altKey || (isTouch && !ctrlKey && !metaKey)) return
    // Comes before send, which may refuse: Enter during a run then does nothing instead of adding
    // a line.
    event.preventDefault()
    send()
  }

  return (
    <div className="mx-auto grid w-full max-w-[720px] shrink-0 grid-cols-1 gap-2 px-4 pt-1 pb-3">
      {isBlocked ? (
        <BlockedNote text={boot?.blocked || 'Vexo is being set up. It will be ready here soon.'} />
      ) : (
        !vexo.consentOk && vexo.consentDeclined && <ConsentRefusalNote onAllow={() => askConsent()} />
      )}
      <div
        className={mergeClasses(
          'relative rounded-lg border border-line-strong bg-card transition-colors focus-within:border-violet',
          isDictating && 'border-bad focus-within:border-bad',
        )}
      >
        {isPicking && (
          <TaskPicker
            field={field}
            query={query}
            page={page}
            today={todayBd()}
            onPick={pick}
            onClose={() => setClosedAt(draft)}
          />
        )}
        {attached && <TaskChip task={attached} onRemove={andWriteOn(() => setAttached())} />}
        <textarea
          ref={field}
          rows={1}
          aria-label="Message Vexo"
          placeholder={placeholderOf(vexo, isTouch)}
          autoComplete="off"
          autoCapitalize="sentences"
          spellCheck
          enterKeyHint={isTouch ? 'enter' : 'send'}
          value={draft}
          onChange={event => {
            // what is heard next would write over it
            dictation.detach()
            // Forgets the closed list, so that typing the same query again brings it back.
            setClosedAt('')
            setDraft(event.target.value)
          }}
          onKeyDown={press}
          className="quiet-scroll field-sizing-content mt-2.5 mb-1 block max-h-[min(180px,30dvh)] w-full resize-none overflow-x-hidden overflow-y-auto bg-transparent px-3 text-sm leading-6 outline-none placeholder:truncate placeholder:text-faint coarse:text-base"
        />
        <div className="flex items-center gap-1 p-1.5 pt-0">
          <DictationButton dictation={dictation} disabled={running || isBlocked} />
          {!isDictating && (
            <>
              <ApprovalModeMenu />
              <span
                title="Vexo sees which page you're on"
                className="min-w-0 truncate px-1.5 text-muted text-xs"
              >
                On: {page.label || 'Home'}
              </span>
            </>
          )}
          {running ? (
            <Button
              variant="outline"
              onMouseDown={keepFocus}
              onClick={andWriteOn(stop)}
              className="ml-auto h-9 rounded-full px-3"
            >
              <Square className="size-3! fill-current" />
              Stop
            </Button>
          ) : (
            <Button
              size="icon"
              aria-label="Send"
              title={isTouch ? 'Send' : 'Send (Enter)'}
              disabled={!canSend}
              onMouseDown={keepFocus}
              onClick={andWriteOn(send)}
              className="ml-auto size-9 rounded-full"
            >
              <ArrowUp />
            </Button>
          )}
        </div>
      </div>
      {boot && boot.allowance.cap > 0 && boot.allowance.pct >= NEARLY_USED && (
        <p className="num text-center text-muted text-xs">
          You've used {boot.allowance.pct}% of your Vexo allowance this month.
        </p>
      )}
    </div>
  )
}

/**
 * The chip has no state; removing the task is left to the caller, who also decides where the focus
 * goes.
 */
const TaskChip = ({ task, onRemove }: { task: VexoTask; onRemove(event: MouseEvent): void }) => (
  <div className="m-2 mb-0 flex w-fit max-w-[calc(100%-1rem)] items-center gap-1.5 rounded-md bg-violet-soft py-1 pr-1 pl-2 text-violet-ink text-xs">
    <AtSign className="size-3.5 shrink-0" aria-hidden="true" />
    <span className="truncate">{task.title}</span>
    <button
      type="button"
      aria-label="Remove the task"
      title="Remove the task"
      onMouseDown={keepFocus}
      onClick={onRemove}
      className="grid size-6 shrink-0 place-items-center rounded-sm hover:bg-hover"
    >
      <X className="size-3.5" aria-hidden="true" />
    </button>
  </div>
)

/** On phones the keyboard stays up for the next message. */
const keepFocus = (event: MouseEvent) => event.preventDefault()

/** What is asked with a task when nothing was typed. */
const questionAbout = ({ about, what, title }: VexoTask) =>
  about ? `What should I know or do about this ${what || 'one'}?` : `Help me get this done: ${title}`

/**
 * The first case that fits wins: an attached task, then an open question of the assistant, then
 * the general invitation.
 */
function placeholderOf({ attached, msgs }: Vexo, isTouch: boolean) {
  if (attached)
    return attached.about ? 'What do you want to know or do with it?' : 'What should Vexo do with it?'
  const last = msgs.at(-1)
  // Just the last message counts, so a question further up no longer changes the hint. An empty
  // list of answers still counts as answered.
  if (last?.who === 'vexo' && last.ask && !last.ask.answered) return 'Or answer in your own words'
  return isTouch ? 'Ask Vexo or tell it what to do' : 'Ask Vexo, or tell it what to do. @ brings in a task'
}

/** The message box takes the focus when the panel opens, unless that would bring up a phone's keyboard. */
function useOpeningFocus(field: RefObject<HTMLTextAreaElement | null>, isTouch: boolean) {
  // Browsers without userActivation give undefined here, which is not false, so the box takes the
  // focus there.
  useEffect(() => {
    // one that was left open comes back with the page, whose keys nobody wants to type into it
    if (isTouch || navigator.userActivation?.hasBeenActive === false) return
    // The wait gives the panel time to appear, and closing it sooner cancels the timer.
    const timer = setTimeout(focusUnlessBusy, 250, field)
    return () => clearTimeout(timer)
  }, [field, isTouch])
  // There is no touch check on this way, so the event moves the focus on phones too; whoever sends
  // it has to decide that.
  useAppEvent('vkx:vexo-focus', () => void setTimeout(focusUnlessBusy, 200, field))
}

/** Somebody may have opened a list over the panel by now; one that is closing gives the focus back first. */
function focusUnlessBusy(box: RefObject<HTMLTextAreaElement | null>) {
  // Three cases: a dialog that is closing is looked at again every 50 ms, an open one without the
  // box keeps the focus, and with no dialog, or one around the box, the box gets it.
  const dialog = document.activeElement?.closest<HTMLElement>('[role=dialog]')
  if (dialog?.dataset.state === 'closed') setTimeout(focusUnlessBusy, 50, box)
  else if (!dialog || dialog.contains(box.current)) box.current?.focus()
}
