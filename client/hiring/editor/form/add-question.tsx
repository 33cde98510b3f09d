/*
 * Offers the button under the form that adds a question, and the list of kinds that its sheet
 * shares with the palette. On a desktop a click adds a text question straight away; on smaller
 * screens it opens the sheet, and the kind picked there goes to onAdd before the sheet closes.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { QUESTION_KINDS, type QuestionKind } from '../../../../model/hiring/job'
import { Button } from '../../../ui/button'
import { PanelSheet } from '../../../ui/form/panel-sheet'
import { useIsDesktop } from '../../../ui/use-media'
import { KindGrid } from '../../../ui/workplace/palette'
import { QUESTION_ICONS } from '../../kit/looks'

/** A short answer at once where the palette offers the others; else they are chosen in a sheet. */
export function AddQuestion({ onAdd }: { onAdd(kind: QuestionKind): void }) {
  const isDesktop = useIsDesktop()
  const [isChoosing, setChoosing] = useState(false)
  return (
    <>
      <Button
        variant="outline"
        data-tour="hf-add"
        className="h-11 w-full border-dashed text-muted"
        onClick={() => (isDesktop ? onAdd('text') : setChoosing(true))}
      >
        <Plus />
        Add a question
      </Button>
      <PanelSheet open={isChoosing} onClose={() => setChoosing(false)} title="Add a question">
        <div className="pt-4">
          <KindGrid
            kinds={KINDS}
            onPick={kind => {
              onAdd(kind as QuestionKind)
              setChoosing(false)
            }}
          />
        </div>
      </PanelSheet>
    </>
  )
}

/**
 * Built once on load, in the order of QUESTION_KINDS. Object.entries types its keys as plain
 * strings, so the kind is cast back for the icon lookup.
 */
export const KINDS = Object.entries(QUESTION_KINDS).map(([kind, look]) => ({
  ...{ kind, ...look, tone: 'neutral' as const },
  icon: QUESTION_ICONS[kind as QuestionKind],
}))
