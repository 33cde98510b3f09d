/*
 * Drives the question flow of one module: it picks the shown question, saves answers through rpc
 * and decides what follows. The server's reply to an answer is passed up through onState, and the
 * next step is worked out from that reply, because the `state` prop in the closure is still the
 * one from before. The shown question is kept as a key and looked up among the current rows on
 * each render.
 */
import { useState } from 'react'
import { percentOf } from '../../../model/numbers'
import {
  type GivenAnswer,
  isLeftForLater,
  type OnboardState,
  type SetupModule,
  type StepValues,
} from '../../../model/setup/setup'
import { celebrate } from '../../core/celebrate'
import { rpc } from '../../core/rpc'
import { ask } from '../../ui/ask'
import { saveVatDate } from '../../ui/ask-vat-date'
import { useStep } from '../../ui/form/use-saving'
import { firstRow, keyOf, rowAfter, type SetupRow, setupRows } from './rows'
import { SETUP_MODULES } from './setup-modules'

export interface FlowProps {
  module: SetupModule
  state: OnboardState
  onState(state: OnboardState): void
  /** the questions are on screen */
  onShown(): void
  /** the reader goes on into the module */
  onEnter(): void
}

/** Which question is shown, how many are answered, and what comes of an answer. */
export function useSetupFlow({ module, state, onState, onEnter }: FlowProps) {
  const { label, page } = SETUP_MODULES[module]
  const rows = setupRows(state, module)
  // Runs once, on mount. With no rows it stores a key with an empty id, and the lookup below then
  // falls back to the first row.
  const [shown, setShown] = useState(() => keyOf(firstRow(rows) ?? { section: module, id: '' }))
  /** looked at and not answered: what was typed into them stays */
  const [begun, setBegun] = useState<string[]>([])
  const [isDone, setDone] = useState(false)
  const { busy, step } = useStep()
  const row = rows.find(row => keyOf(row) === shown) ?? firstRow(rows)
  // Counts a row with any kind of answer, "later" and "not applicable" included.
  const answered = rows.filter(({ state }) => state).length

  const answer = (kind: GivenAnswer, values: StepValues = {}) =>
    step('answer', async () => {
      if (!row) return
      const next = await saveVatDate(vat_date =>
        rpc('onboard.step', row.section, row.id, kind, vat_date ? { ...values, vat_date } : values),
      )
      onState(next)
      // `state` is from before the answer, so this is true just for the answer that opened the
      // module. The flow stops here to say so, without moving on.
      if (!state.sections[module].open && next.sections[module].open) return setDone(true)
      const after = setupRows(next, module)
      const isOpen = next.sections[module].open
      // For a module that was open before: once nothing is unanswered or left for later, it
      // celebrates and leaves.
      if (isOpen && after.every(row => row.state && !isLeftForLater(row))) {
        celebrate({
          title: `${label} is set up`,
          sub: "Everything it needs is in. It's ready to use.",
          page,
        })
        return onEnter()
      }
      const following = rowAfter(after, keyOf(row))
      // At the end of the list an open module is entered even if some answers were left for later.
      // One that is still closed stays on this question.
      if (!following) return isOpen && onEnter()
      // Updated from the current list, since it may have changed while the answer was being saved.
      setBegun(begun => begun.filter(key => key !== keyOf(row)))
      setShown(keyOf(following))
    })

  function show(next: Pick<SetupRow, 'section' | 'id'>) {
    // May add a key twice, which does no harm: the list is only searched, and the returned `begun`
    // is filtered from the rows.
    setBegun([...begun, shown])
    setShown(keyOf(next))
  }

  async function openAnyway() {
    const isSure = await ask({
      title: `Open ${label} now?`,
      body: 'Its setup stays here to finish, and a few things may be missing until it is.',
      confirm: `Open ${label}`,
    })
    if (!isSure) return
    await step('open', async () => {
      onState(await rpc('onboard.open', module))
      onEnter()
    })
  }

  return {
    rows,
    row,
    begun: rows.filter(other => other === row || begun.includes(keyOf(other))),
    show,
    answer,
    openAnyway,
    isBusy: Boolean(busy),
    /** the last answer opened it */
    isDone,
    answered,
    percent: percentOf(answered, rows.length),
    needed: rows.filter(({ required, state }) => required && !state).length,
  }
}
