/*
 * Shows a card for each decision in `pack.context.items` and offers a picker for more. Which cards
 * are unfolded is kept here as a list of uids. Picking a decision adds it through the editor,
 * leaves it as the one open card and marks its uid as just added. `useNewest` then focuses and
 * scrolls to that card's head, and scrolls once more when a card reports that it has folded.
 */
import { useEffect, useRef, useState } from 'react'
import { isGeneral } from '../../../../model/secretarial/issue/draft'
import { StepSection } from '../../../ui/step-section'
import { useAddPerson } from '../../book/use-add-person'
import { isRecording } from '../decision-draft'
import type { DecisionEditing } from '../use-decision-editor'
import { AddDecisionPicker } from './add-decision-picker'
import { DecisionItemCard } from './decision-item-card'

/** What is decided, one card each. */
export function DecisionsStep({ editing, step }: { editing: DecisionEditing; step: number }) {
  const { draft, pack, addItem, onPerson } = editing
  // Read once, at mount: a draft with an `event` starts with its cards folded, any other with all
  // its items unfolded.
  const [open, setOpen] = useState(() => (draft.event ? [] : draft.items.map(({ uid }) => uid)))
  const { added, setAdded, newest, showNewest } = useNewest()
  const { addPerson, personSheet } = useAddPerson(onPerson)
  const general = isGeneral(draft.kind)
  const add = (key: string) => {
    const uid = addItem(key)
    // Replaces the list instead of adding to it, so the other cards fold.
    setOpen([uid])
    setAdded(uid)
  }
  return (
    <StepSection
      step={step}
      title={general ? 'Resolutions' : 'Decisions'}
      hint="Each one asks only what the company book doesn't already know."
    >
      {pack.context.items.map((item, place) => (
        <DecisionItemCard
          key={item.uid}
          editing={editing}
          item={item}
          place={place}
          isOpen={open.includes(item.uid)}
          head={item.uid === added ? newest : undefined}
          onToggle={() => {
            // Toggling by hand drops the mark, so that cards folding later don't pull the page
            // back to the last addition.
            setAdded('')
            setOpen(open.includes(item.uid) ? open.filter(uid => uid !== item.uid) : [...open, item.uid])
          }}
          onFolded={showNewest}
          addPerson={addPerson}
        />
      ))}
      {!isRecording(draft) && <AddDecisionPicker general={general} onPick={add} />}
      {personSheet}
    </StepSection>
  )
}

/** What was added just now is read from its start, and takes the focus, which its picker had. */
function useNewest() {
  const [added, setAdded] = useState('')
  const newest = useRef<HTMLButtonElement>(null)
  // asked for again once the cards above have folded, however long that takes: they pull it out of view
  const showNewest = () => newest.current?.scrollIntoView({ block: 'start', behavior: 'smooth' })
  useEffect(() => {
    if (!added) return
    // A plain focus would make the browser jump there at once; `preventScroll` leaves the move to
    // the smooth scroll below.
    newest.current?.focus({ preventScroll: true })
    newest.current?.scrollIntoView({ block: 'start', behavior: 'smooth' })
  }, [added])
  return { added, setAdded, newest, showNewest }
}
