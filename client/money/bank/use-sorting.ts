/*
 * Sends decisions on bank lines to the server and keeps the ids of sorted lines in `gone`, so a
 * list can leave them out before fresh data arrives. A single line is hidden before its call and
 * shown again if that fails, whereas in a batch a line is hidden only once its own call has
 * worked. Sorted lines are announced with a toast that offers to undo them.
 */
import { useState } from 'react'
import { toast } from 'sonner'
import {
  ALREADY_THERE,
  type BankDecision,
  type BankLine,
  type Decided,
} from '../../../model/money/bank-review'
import { rpc } from '../../core/rpc'
import { translate } from '../../core/strings'
import { ask } from '../../ui/ask'
import { errorMessage } from '../../ui/form/error-message'
import { undoneText } from './undone-text'

/** Sorts lines and takes them off the list at once; one that fails comes back. */
export function useSorting(reload: () => Promise<void>) {
  const [gone, setGone] = useState<ReadonlySet<string>>(new Set())
  // Both updates build on the previous set and not on `gone`, which stays the same within a
  // running loop or call and would lose ids hidden meanwhile.
  const hide = (ids: string[]) => setGone(was => new Set([...was, ...ids]))
  const show = (ids: string[]) => setGone(was => new Set([...was].filter(id => !ids.includes(id))))

  async function undo(ids: string[]) {
    try {
      toast.success(undoneText(ids.length, await rpc('acc.done.undo', ids, 'Undone straight after sorting')))
      show(ids)
      await reload()
    } catch (failure) {
      toast.error(errorMessage(failure))
    }
  }
  const tellSorted = (ids: string[], text: string) =>
    toast.success(text, { action: { label: translate('money.bank.undo'), onClick: () => void undo(ids) } })

  /** Answers whether the line is sorted now. */
  async function sort({ id }: BankLine, decision: BankDecision, always = false) {
    hide([id])
    try {
      const decided = await decide(id, decision, always)
      tellSorted([id], sortedText(decided))
      if (decided.warning) toast.warning(decided.warning, { duration: 15_000 })
      return true
    } catch (failure) {
      // Answering no to the question in `decide` isn't an error, so it brings the line back
      // without a message.
      if (failure !== CANCELLED) toast.error(errorMessage(failure))
      show([id])
      await reload()
      return false
    }
  }

  /** Each line by itself: one that fails stops none of the others. */
  async function sortAll(lines: BankLine[]) {
    const sorted: string[] = []
    const warnings: string[] = []
    const failed: string[] = []
    for (const { id, suggestion } of lines) {
      if (!suggestion) continue
      try {
        // Calls the server directly and not through `decide`, so a payment that seems to be there
        // already counts as failed and no question halts the batch.
        const { warning } = await rpc('acc.bank.decide', id, suggestion.proposal.decision, {})
        sorted.push(id)
        if (warning) warnings.push(warning)
        hide([id])
      } catch (failure) {
        failed.push(errorMessage(failure))
      }
    }
    if (sorted.length)
      tellSorted(
        sorted,
        sorted.length > 1
          ? translate('money.bank.acceptedN', { n: sorted.length })
          : translate('money.bank.accepted'),
      )
    // At most three toasts of each kind: of ten failures the first three are shown.
    for (const message of warnings.slice(0, 3)) toast.warning(message, { duration: 15_000 })
    for (const message of failed.slice(0, 3)) toast.error(message)
    await reload()
  }
  return { gone, hide, sort, sortAll }
}

function sortedText({ linked, journal_no, waits, customer }: Decided) {
  if (linked) return `Linked to ${linked}, already in the books`
  const sorted = customer ? `Sorted as ${customer}’s` : translate('money.bank.accepted')
  return waits
    ? `${sorted}. ${journal_no} waits for approval, as its month is closed.`
    : `${sorted} · ${journal_no}`
}

/**
 * A single shared object, because `sort` recognises it by identity and not by its message.
 */
const CANCELLED = new Error('cancelled')

/** The same amount may be paid twice: whoever means that says so. */
async function decide(id: string, decision: BankDecision, always: boolean): Promise<Decided> {
  try {
    return await rpc('acc.bank.decide', id, decision, { always })
  } catch (failure) {
    const message = errorMessage(failure)
    // Only the refusal that contains this text leads to the question; other failures go on to the
    // caller.
    if (!message.includes(ALREADY_THERE)) throw failure
    const isNew = await ask({
      title: 'Is this a different, new payment?',
      body: message,
      confirm: 'Record as a new payment',
      tone: 'neutral',
    })
    if (!isNew) throw CANCELLED
    // The second try carries `new`, which tells the server that the payment is meant. If it fails
    // as well, the caller gets the error and nothing is asked again.
    return rpc('acc.bank.decide', id, decision, { always, new: true })
  }
}
