/*
 * Checks how a reply becomes its trail: how far each entry of a plan is, under which entry each
 * step falls, the summary line of a finished trail, and the rendered trail from work in progress
 * to its end. The first two groups call the plain functions, the others render RunTrail. Steps are
 * written as short texts that one helper turns into objects.
 */
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { expect, test } from 'vitest'
import type { VexoConfirm, VexoReply, VexoStep } from '../../../../model/assistant/conversation'
import { aConfirm, aReply } from '../testing'
import { planStates } from './plan-states'
import { planSteps } from './plan-steps'
import { RunTrail } from './run-trail'

/** "1 run read": a step of the first entry that reads just now; a change where no kind stands. */
const steps = (...texts: string[]) =>
  texts.map((text, place): VexoStep => {
    // A dash for the first word leaves `step` out of the object altogether. Numbers count entries
    // from 1. The cast checks nothing, so a case that only looks at places may put any letter
    // where the state belongs.
    const [step, state, kind = 'change'] = text.split(' ') as [string, VexoStep['state'], VexoStep['kind']]
    return {
      id: `s${place}`,
      label: text,
      state,
      kind,
      action: 'leave.approve',
      ...(step !== '-' && { step: Number(step) }),
    }
  })

const running = (...texts: string[]): Partial<VexoReply> => ({ done: false, steps: steps(...texts) })
/**
 * The key and the confirm's id are both 'c', which is what the cases list in `confirms` to tie the
 * waiting step to its card.
 */
const card = (state: VexoConfirm['state']) => ({ c: aConfirm('c', { action: 'leave.approve', state }) })

// The expected words are the states of A, B and C. With '1 done' and '3 wait', B has no step of
// its own, but work on C shows that it is past, so it counts as done. In a finished reply, entries
// without steps are done too, unless there was an error or a card still waits.
test.each<[string, Partial<VexoReply>, string, Record<string, VexoConfirm>?]>([
  ['nothing yet', running(), 'todo todo todo'],
  ['one runs, however others went', running('1 fail', '1 run'), 'run todo todo'],
  ['later steps tell that an entry is past', running('1 done', '3 wait'), 'done done wait'],
  ['a step beyond the plan does too', running('9 done'), 'done done done'],
  ['a failed read is no failure', running('1 fail read', '2 fail'), 'done fail todo'],
  ['one success is enough', running('1 fail', '1 done'), 'done todo todo'],
  ['all is done at the end', { steps: steps('1 done') }, 'done done done'],
  ['but not after an error', { steps: steps('1 done'), error: 'No' }, 'done todo todo'],
  ['nor while a card waits', { steps: steps('1 wait'), confirms: ['c'] }, 'wait todo todo', card('waiting')],
  [
    'the step goes on as its card',
    { steps: steps('1 wait'), confirms: ['c'] },
    'done done done',
    card('done'),
  ],
  [
    'and is not done after a no',
    { steps: steps('1 wait', '2 done'), confirms: ['c'] },
    'todo done done',
    card('declined'),
  ],
  ['what ran when all was stopped failed', { steps: steps('1 run') }, 'fail done done'],
])('how far a plan is: %s', (_, parts, states, confirms = {}) => {
  expect(planStates(aReply({ plan: ['A', 'B', 'C'], ...parts }), confirms).join(' ')).toBe(states)
})

// A step without a number joins the next numbered one, as '- a' goes with '2 b'; where none
// follows it stays with the one before, as '- c' does after '1 b'. Number 7 is beyond a plan of
// three and gives no place, so with nothing else to go by both steps land under the first entry.
test.each([
  [
    ['- a', '2 b', '- c', '3 d', '- e'],
    [[], ['- a', '2 b'], ['- c', '3 d', '- e']],
  ],
  [
    ['- a', '7 b'],
    [['- a', '7 b'], [], []],
  ],
  [
    ['3 a', '1 b', '- c'],
    [['1 b', '- c'], [], ['3 a']],
  ],
])('steps of %j keep a place under the plan', (texts, entries) => {
  expect(planSteps(3, steps(...texts)).map(entry => entry.map(({ label }) => label))).toEqual(entries)
})

// Reads don't count as actions, so three steps with one 'find' make 2. A length of 900 ms is told
// as 1s, a missing one as a moment.
test.each<[string, Partial<VexoReply>, string]>([
  [
    'with a backup model',
    { steps: steps('- done find', '- done', '- done'), ms: 65_000, fallback: true },
    'Worked for 1m 5s · 2 actions · backup model',
  ],
  ['one action, of unknown length', { steps: steps('- done') }, 'Worked for a moment · 1 action'],
  ['an error before anything was done', { steps: steps('- done find'), ms: 900, error: 'No' }, 'Stopped'],
  [
    'an error after something was',
    { steps: steps('- done'), ms: 900, error: 'No' },
    'Worked for 1s · 1 action',
  ],
])('a finished trail: %s', (_, parts, line) => {
  render(<RunTrail reply={aReply(parts)} confirms={{}} />)
  // Asking for the collapsed button also proves that a finished trail starts folded.
  expect(screen.getByRole('button', { expanded: false }).textContent).toBe(line)
})

test('the trail follows the work, folds when it is done, and opens into every detail', async () => {
  // Five of the seven show at first: 'Value 5' is the sixth, and '2 more' brings in the last two.
  const args = Array.from({ length: 7 }, (_, place) => ({ k: `Key ${place}`, v: `Value ${place}` }))
  const [read, change] = steps('1 fail read', '2 run') as [VexoStep, VexoStep]
  const reply = aReply({ done: false, plan: ['Look', 'Do'], steps: [{ ...read, args, ms: 9999 }, change] })
  const { rerender } = render(<RunTrail reply={reply} confirms={{}} />)
  const entry = (name: RegExp) => screen.getByRole('button', { name })
  // Look holds only a failed read and is past, so it stays closed; Do has the running step and
  // opens itself.
  expect(entry(/^Look/).getAttribute('aria-expanded')).toBe('false')
  expect(entry(/^Do/).getAttribute('aria-expanded')).toBe('true')

  // The step's own row lies inside Look, so Look has to be opened before it.
  await userEvent.click(entry(/^Look/))
  await userEvent.click(entry(/tried another way/))
  expect(screen.getByText('10.0s')).toBeDefined()
  expect(screen.queryByText('Value 5')).toBeNull()
  await userEvent.click(screen.getByRole('button', { name: '2 more' }))
  expect(screen.getByText('Value 6')).toBeDefined()

  // The same trail stays mounted, so this shows it folding by itself when `done` turns true, even
  // after rows inside were opened by hand.
  rerender(<RunTrail reply={{ ...reply, done: true, ms: 3000 }} confirms={{}} />)
  expect(entry(/^Worked for 3s/).getAttribute('aria-expanded')).toBe('false')
})
