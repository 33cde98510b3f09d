/*
 * Offers the official letters by group and hands the picked spec to onPick. A letter with a review
 * text carries a warning icon beside it.
 */
import { TriangleAlert } from 'lucide-react'
import { LETTER_GROUPS, type LetterSpec } from '../../../model/secretarial/official-letters/official-letter'
import { OFFICIAL_LETTERS } from '../../../model/secretarial/official-letters/official-letters'
import { LetterList } from '../../letters'

/** All that the company can write, by whom it's for. */
export const LetterFinder = ({ onPick }: { onPick(letter: LetterSpec): void }) => (
  <LetterList
    letters={OFFICIAL_LETTERS}
    groups={GROUPS}
    groupOf={({ group }) => group}
    descOf={({ desc }) => desc}
    markOf={({ review }) => review && <ToCheck />}
    onPick={onPick}
  />
)

/**
 * The ids are the keys of LETTER_GROUPS and must match the group that a spec names, or the letter
 * finds no heading.
 */
const GROUPS = Object.entries(LETTER_GROUPS).map(([id, label]) => ({ id, label }))

/**
 * The icon stands alone, so its label is what a screen reader says.
 */
const ToCheck = () => (
  <TriangleAlert
    role="img"
    aria-label="Check with your adviser"
    className="-mt-0.5 ml-1.5 inline size-3.5 text-warn"
  />
)
