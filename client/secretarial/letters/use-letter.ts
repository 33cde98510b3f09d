/*
 * Keeps the letter being written, with its answers and any edit of its text by hand. The paper,
 * its gaps and its wording aren't stored but worked out on each render, so they follow both the
 * answers and the book. Choosing starts a letter, answer and change alter it, and chooseAgain
 * shows the list while the letter waits behind it.
 */
import { useState } from 'react'
import { askDefaults } from '../../../model/secretarial/answers'
import type { DecisionAnswers } from '../../../model/secretarial/book'
import type { BookView } from '../../../model/secretarial/book-view'
import type { OfficialLetter } from '../../../model/secretarial/methods'
import { letterSigners, officialLetterPaper } from '../../../model/secretarial/official-letters/letter-paper'
import type { LetterSpec } from '../../../model/secretarial/official-letters/official-letter'
import { findLetter } from '../../../model/secretarial/official-letters/official-letters'
import { type HandEdit, wordingOf } from '../issue/wording'

export type LetterWriting = ReturnType<typeof useLetter>
export type LetterInHand = NonNullable<LetterWriting['inHand']>

/** The letter that somebody chose, with what they said of it so far. */
export function useLetter(template: string | undefined, view: BookView) {
  // Read once, on the first render. A template that isn't found gives no letter, and the list
  // shows first.
  const [letter, setLetter] = useState(() => beginLetter(findLetter(template ?? ''), view))
  const [edit, setEdit] = useState<HandEdit>()
  const [isChoosing, setChoosing] = useState(false)
  // Builds on the latest state, so two changes in a row both count; without a letter it does
  // nothing.
  const change = (part: Partial<OfficialLetter>) => setLetter(was => was && { ...was, ...part })
  return {
    inHand: letter && !isChoosing ? inHandOf(letter) : undefined,
    choose(spec: LetterSpec) {
      setChoosing(false)
      // The same letter again keeps its answers; the list was already closed by the line above.
      if (spec.key === letter?.template) return
      // An edit belongs to the text of the letter that is left behind.
      setEdit(undefined)
      // The signer carries over to the new letter, but the answers don't.
      setLetter(was => beginLetter(spec, view, was?.signerId))
    },
    /** back to the list; what was said stays until another letter is chosen */
    chooseAgain: () => setChoosing(true),
    change,
    // Merges one key into the answers; passing answers to change would replace them all.
    answer: (key: string, value: DecisionAnswers[string]) =>
      setLetter(was => was && { ...was, answers: { ...was.answers, [key]: value } }),
  }

  function inHandOf(chosen: OfficialLetter) {
    // The cast holds because the template was taken from a spec when the letter began.
    const spec = findLetter(chosen.template) as LetterSpec
    // The signer is settled for this render only, and the stored choice is left alone; it can
    // count again when the book changes.
    const signed = { ...chosen, signerId: signerOf(chosen, view) }
    const written = officialLetterPaper(signed, view, view.today)
    return { ...written, spec, letter: signed, wording: wordingOf(written.paper.text, edit, setEdit) }
  }
}

/**
 * An official letter comes from no meeting, so the defaults are worked out against a blank board
 * meeting dated today.
 */
const beginLetter = (
  spec: LetterSpec | undefined,
  view: BookView,
  signerId = '',
): OfficialLetter | undefined =>
  spec && {
    template: spec.key,
    answers: askDefaults(spec, {}, view, { kind: 'board', no: 0, certs: [], date: view.today }),
    signerId,
  }

/** Whoever was chosen, as long as they hold office. */
function signerOf({ signerId }: OfficialLetter, view: BookView) {
  const signers = letterSigners(view)
  // The stored choice first, then the signer that the view names, then the first in the list. If
  // Karim was chosen but has left office, the view's signer takes over.
  const signer = signers.find(({ id }) => id === signerId) ?? view.signer ?? signers[0]
  return signer?.id ?? ''
}
