/*
 * Tests dialogs, queued questions and confirm steps the way a user meets them: by clicks, keys,
 * focus and the browser's Back. Small components between and below the tests supply the buttons
 * that open things. Most checks read the headings that are exposed to assistive technology, so a
 * dialog covered by another drops out of the list. Moves in history land later than the call that
 * makes them, which is why back() and the clean-up after each test wait a moment.
 */
import { act, cleanup, render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { Fragment, useState } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { callAny, fakeService } from '../core/testing'
import { ask } from './ask'
import { useTypingSaved } from './back-layer'
import { ConfirmHost } from './confirm-host'
import { Dialog, DialogContent, DialogFooter, DialogTitle } from './dialog'
import { DialogFor } from './dialog-for'
import { useStep } from './form/use-saving'
import {
  type DeleteRequest,
  type ReasonRequest,
  useConfirmDelete,
  useConfirmWithReason,
} from './use-confirm-step'
import { watchFocus } from './watch-focus'

watchFocus()
// Vitest lifts this above the imports, so DialogContent gets the empty halo although the line
// stands below them.
vi.mock('./backdrop/dither-halo', () => ({ DitherHalo: () => null }))

const user = userEvent.setup()
const button = (name: string) => screen.getByRole<HTMLButtonElement>('button', { name })
/**
 * dispatchEvent returns false when a listener prevented a cancelable event, so the negation is
 * true when the page would ask.
 */
const asksBeforeReload = () => !dispatchEvent(new Event('beforeunload', { cancelable: true }))
/**
 * Queries by role skip what is hidden by aria-hidden, as Radix does with everything beneath a
 * modal dialog. The query form gives [] where nothing is open, instead of throwing.
 */
const titles = () => screen.queryAllByRole('heading').map(heading => heading.textContent)

// Every media query answers no, whatever it asks.
beforeEach(() => vi.stubGlobal('matchMedia', () => ({ matches: false })))
afterEach(async () => {
  // Unmounting comes first, so that moves in history it may set off have landed before the next
  // test begins.
  cleanup()
  await historyToSettle()
})

test('a dialog gives focus back, and asks before typed text goes only when there is some', async () => {
  render(
    <>
      <NewNote />
      <ConfirmHost />
    </>,
  )
  await user.click(button('New note'))
  expect(asksBeforeReload()).toBe(false)
  await user.type(screen.getByRole('textbox'), 'Call Karim')
  expect(asksBeforeReload()).toBe(true)
  // The text makes Back open a question in place of closing; the note still lies beneath, hidden
  // from titles().
  await back()
  expect(titles()).toEqual(['Discard what you typed?'])
  await user.click(button('Keep editing'))
  expect(titles()).toEqual(['Note'])
  // The X closes at once although text was typed: `guard` concerns Back, and `asks` is off by
  // default.
  await user.click(button('Close'))
  expect(titles()).toEqual([])
  await vi.waitFor(() => expect(document.activeElement).toBe(button('New note')))

  // Opened anew with nothing typed, the note closes on Back without a question, so the first
  // round's mark is gone.
  await user.click(button('New note'))
  await back()
  expect(titles()).toEqual([])
})

test('what was typed in a dialog is no matter for the one it was opened from', async () => {
  render(
    <>
      <Dialog defaultOpen>
        <DialogContent>
          <DialogTitle>Notes</DialogTitle>
          <NewNote />
        </DialogContent>
      </Dialog>
      <ConfirmHost />
    </>,
  )
  await user.click(button('New note'))
  // This input event bubbles through the inner portal to the outer dialog's handler as well, and
  // must not mark that one.
  await user.type(screen.getByRole('textbox'), 'Call Karim')
  await user.click(button('Close'))
  await vi.waitFor(() => expect(titles()).toEqual(['Notes']))
  // Had the outer dialog been marked, the question would stand here and the list would not become
  // empty.
  await back()
  await vi.waitFor(() => expect(titles()).toEqual([]))
})

test('a panel that saved what was typed closes without asking', async () => {
  render(
    <>
      <Dialog defaultOpen>
        <DialogContent>
          <DialogTitle>Updates</DialogTitle>
          <PostBox />
        </DialogContent>
      </Dialog>
      <ConfirmHost />
    </>,
  )
  await user.type(screen.getByRole('textbox'), 'Paid today')
  // typingSaved takes the mark away again; the text itself is still in the box when Back is
  // pressed.
  await user.click(button('Post'))
  await back()
  expect(titles()).toEqual([])
})

function PostBox() {
  const typingSaved = useTypingSaved()
  return (
    <>
      <textarea />
      <button type="button" onClick={typingSaved}>
        Post
      </button>
    </>
  )
}

test('where the button that opened a dialog went with what was done, the page goes on', async () => {
  // The tabIndex of -1 lets `main` take focus by script, which a plain element can't.
  render(
    <main tabIndex={-1}>
      <OnlyNote />
    </main>,
  )
  await user.click(button('Only note'))
  await user.click(button('Write'))
  await vi.waitFor(() => expect(document.activeElement).toBe(screen.getByRole('main')))
})

test('what a press made gives focus back to its button, which was disabled meanwhile', async () => {
  // A promise runs its executor at once, so isMade is the real resolve function before anything is
  // rendered.
  let isMade = () => {}
  const made = new Promise<void>(resolve => {
    isMade = resolve
  })
  render(<MadePaper made={made} />)
  await user.click(button('Preview'))
  // as browsers do with what is disabled
  button('Preview').blur()
  // The dialog opens while Preview is still disabled, since the step goes on for another 50 ms.
  await act(async () => isMade())
  await user.click(button('Close'))
  // A disabled button can't take focus, so this polls until the step has ended and focus has come
  // back.
  await vi.waitFor(() => expect(document.activeElement).toBe(button('Preview')))
})

test('where one dialog gives way to the next, the last gives focus back to what opened the first', async () => {
  render(<TwoSteps />)
  await user.click(button('New letter'))
  await user.click(button('Travel NOC'))
  expect(titles()).toEqual(['Write it'])
  await user.click(button('Close'))
  await vi.waitFor(() => expect(document.activeElement).toBe(button('New letter')))
})

/**
 * The key changes with the step, so React unmounts the first dialog and mounts another. The button
 * pressed to get there goes with the first, and focus must find its way back to "New letter".
 */
function TwoSteps() {
  const [step, setStep] = useState<'Choose' | 'Write it'>()
  return (
    <>
      <button type="button" onClick={() => setStep('Choose')}>
        New letter
      </button>
      {step && (
        <Dialog key={step} open onOpenChange={() => setStep(undefined)}>
          <DialogContent>
            <DialogTitle>{step}</DialogTitle>
            <button type="button" onClick={() => setStep('Write it')}>
              Travel NOC
            </button>
          </DialogContent>
        </Dialog>
      )}
    </>
  )
}

test('a dialog that is open from the start stands over the one it lies in', () => {
  const page = (open: boolean) => (
    <Dialog open={open}>
      <DialogContent>
        <DialogTitle>Leave</DialogTitle>
        <Dialog open>
          <DialogContent>
            <DialogTitle>One request</DialogTitle>
          </DialogContent>
        </Dialog>
      </DialogContent>
    </Dialog>
  )
  // Starting closed and then opening makes both dialogs appear in the same render, the inner one
  // without a press of its own.
  const { rerender } = render(page(false))
  rerender(page(true))
  // Both panels have the same z-index, so the later one in the document lies on top, and the
  // headings come in document order. `hidden` lets the covered one be found too.
  const fromBelow = screen.getAllByRole('heading', { hidden: true }).map(({ textContent }) => textContent)
  expect(fromBelow).toEqual(['Leave', 'One request'])
})

test('phones do without the words that a swipe says already', () => {
  render(
    <DialogFooter>
      <Fragment key="others">
        <button type="button"> Not now </button>
        <button type="button">Keep it</button>
      </Fragment>
      <button type="button">Cancel</button>
    </DialogFooter>,
  )
  // Covers a word inside a fragment, spaces around a word, and "Keep it", which says more than a
  // swipe and has to stay visible.
  const hidden = screen.getAllByRole('button').filter(({ className }) => className.includes('max-sm:hidden'))
  expect(hidden.map(({ textContent }) => textContent?.trim())).toEqual(['Not now', 'Cancel'])
})

test('questions wait for each other; Enter says yes, except on a button that says no', async () => {
  render(<ConfirmHost />)
  // The callback returns an array, which isn't awaited item by item, so `act` resolves with three
  // promises that are still open.
  const questions = act(async () => [
    ask({ title: 'One?' }),
    ask({ title: 'Two?' }),
    ask({ title: 'Three?' }),
  ])
  const answers = Promise.all(await questions)
  expect(titles()).toEqual(['One?'])
  await user.keyboard('{Enter}')
  expect(titles()).toEqual(['Two?'])
  // With focus on Cancel, Enter presses that button and the second answer is false. Escape answers
  // the third with false as well.
  button('Cancel').focus()
  await user.keyboard('{Enter}')
  expect(titles()).toEqual(['Three?'])
  await user.keyboard('{Escape}')
  expect(await answers).toEqual([true, false, false])
})

test("without a host the browser's own box asks", async () => {
  const confirm = vi.fn(() => true)
  vi.stubGlobal('confirm', confirm)
  // No ConfirmHost is rendered here, so `ask` falls back to window.confirm, with title and body
  // joined by a blank line.
  expect(await ask({ title: 'Delete this post?', body: 'It goes for everyone.' })).toBe(true)
  expect(confirm).toHaveBeenCalledWith('Delete this post?\n\nIt goes for everyone.')
})

test('a deletion that fails stays open with its error, and can be tried again', async () => {
  let fail = (_: Error) => {}
  const run = vi.fn(async () => {})
  // Just the first run hangs until `fail` is called; the next one falls back to the function above
  // and succeeds.
  run.mockReturnValueOnce(new Promise((_, reject) => (fail = reject)))
  const onDone = vi.fn()
  render(<Deletion title="Delete Rahim Textiles?" typeToConfirm="Rahim " run={run} onDone={onDone} />)
  await user.click(button('Ask'))
  // "rahi" isn't enough; with the "m" it matches "Rahim ", so neither capitals nor spaces at the
  // ends count.
  await user.type(screen.getByRole('textbox'), 'rahi')
  expect(button('Delete').disabled).toBe(true)
  await user.type(screen.getByRole('textbox'), 'm')

  await user.click(button('Delete'))
  expect(button('Deleting…').disabled).toBe(true)
  // Escape while the deletion runs must not close the dialog, or the error below would have
  // nowhere to show.
  await user.keyboard('{Escape}')
  await act(async () => fail(new Error('An invoice is still open.')))
  expect(screen.getByRole('alert').textContent).toBe('An invoice is still open.')
  // Focus is back on the button once it is enabled again, which is what lets the Enter below start
  // the second try.
  expect(document.activeElement).toBe(button('Delete'))

  expect(onDone).not.toHaveBeenCalled()
  await user.keyboard('{Enter}')
  expect(onDone).toHaveBeenCalledOnce()
  expect(titles()).toEqual([])
})

test('pressed again after nobody answered, a step is known by the service as the same one', async () => {
  const service = fakeService(() => ({ ok: false, code: 'error', error: 'Who knows.' }))
  render(
    <Reason title="Correct the contract?" action="Correct" run={why => callAny('contract.correct', why)} />,
  )
  await user.click(button('Ask'))
  await user.type(screen.getByLabelText('Why'), 'Wrong pay')
  await user.click(button('Correct'))
  // The second press repeats the step in the same dialog. After Cancel it is a new step, even with
  // the same reason typed.
  await user.click(button('Correct'))
  await user.click(button('Cancel'))
  await user.click(button('Ask'))
  await user.type(screen.getByLabelText('Why'), 'Wrong pay')
  await user.click(button('Correct'))
  // `idem` is equal for the two presses in one opening and differs for the later one.
  const [first, second, later] = service.sent.map(({ idem }) => idem)
  expect(second).toBe(first)
  expect(later).not.toBe(first)
})

test('a reason has three letters, where one is needed', async () => {
  const run = vi.fn(async () => {})
  render(<Reason title="Withdraw the offer?" action="Withdraw" run={run} />)
  await user.click(button('Ask'))
  // Trimmed, ' no ' has two letters, one too few. Backspace takes the last space, then 't ' makes
  // ' not ', which is handed on as 'not'.
  await user.type(screen.getByLabelText('Why'), ' no ')
  expect(button('Withdraw').disabled).toBe(true)
  await user.type(screen.getByLabelText('Why'), '{Backspace}t ')
  await user.click(button('Withdraw'))
  expect(run).toHaveBeenCalledWith('not')
  // Without this the first "Ask" button would still be there, and getByRole throws when it finds
  // two.
  cleanup()

  render(<Reason title="Reopen this month?" action="Reopen" needReason={false} run={run} />)
  await user.click(button('Ask'))
  expect(screen.getByLabelText('Why (optional)')).toBeTruthy()
  await user.click(button('Reopen'))
  expect(run).toHaveBeenLastCalledWith('')
})

/**
 * DialogFor gets true or undefined, not false, and the dialog follows the `shown` that it hands
 * back rather than `open`.
 */
function NewNote() {
  const [open, setOpen] = useState(false)
  return (
    <>
      <button type="button" onClick={() => setOpen(true)}>
        New note
      </button>
      <DialogFor value={open || undefined}>
        {(_, shown) => (
          <Dialog open={shown} onOpenChange={setOpen}>
            <DialogContent>
              <DialogTitle>Note</DialogTitle>
              <input autoFocus />
            </DialogContent>
          </Dialog>
        )}
      </DialogFor>
    </>
  )
}

/**
 * 'written' closes the dialog and removes the button that opened it in one render, so there is
 * nothing left to give focus back to.
 */
function OnlyNote() {
  const [state, setState] = useState<'none' | 'open' | 'written'>('none')
  return (
    <>
      {state !== 'written' && (
        <button type="button" onClick={() => setState('open')}>
          Only note
        </button>
      )}
      <Dialog open={state === 'open'}>
        <DialogContent>
          <DialogTitle>Note</DialogTitle>
          <button type="button" onClick={() => setState('written')}>
            Write
          </button>
        </DialogContent>
      </Dialog>
    </>
  )
}

function Deletion(request: DeleteRequest) {
  const { ask, dialog } = useConfirmDelete()
  return (
    <>
      <button type="button" onClick={() => ask(request)}>
        Ask
      </button>
      {dialog}
    </>
  )
}

function Reason(request: ReasonRequest) {
  const { ask, dialog } = useConfirmWithReason()
  return (
    <>
      <button type="button" onClick={() => ask(request)}>
        Ask
      </button>
      {dialog}
    </>
  )
}

/**
 * history.back() returns before the move happens; waiting inside `act` lets React apply what the
 * move sets off before the test goes on.
 */
async function back() {
  await act(async () => {
    history.back()
    await historyToSettle()
  })
}

const historyToSettle = () => new Promise(resolve => setTimeout(resolve, 40))

/**
 * The step stays busy for 50 ms after the dialog is shown, so the button is disabled both when the
 * dialog opens and for a moment after.
 */
function MadePaper({ made }: { made: Promise<void> }) {
  const [shown, setShown] = useState(false)
  const { busy, step } = useStep()
  const make = () =>
    step('make', async () => {
      await made
      setShown(true)
      await new Promise(resolve => setTimeout(resolve, 50))
    })
  return (
    <>
      <button type="button" disabled={Boolean(busy)} onClick={make}>
        Preview
      </button>
      <Dialog open={shown} onOpenChange={setShown}>
        <DialogContent>
          <DialogTitle>Pay slip</DialogTitle>
        </DialogContent>
      </Dialog>
    </>
  )
}
