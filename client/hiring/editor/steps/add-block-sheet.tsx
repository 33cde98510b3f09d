import { Plus } from 'lucide-react'
import type { BlockKind } from '../../../../model/hiring/steps'
import { Button } from '../../../ui/button'
import { ChoiceChips } from '../../../ui/choice-chips'
import { PanelSheet } from '../../../ui/form/panel-sheet'
import { KindGrid } from '../../../ui/workplace/palette'
import { BLOCK_TILES } from './block-tiles'
import type { StepsEditor } from './use-steps-editor'

/** Where the palette has no room. */
export function AddBlockSheet({ editor }: { editor: StepsEditor }) {
  const { steps, target, setTarget, addBlock, isChoosingBlock, setChoosingBlock } = editor
  return (
    <div className="lg:hidden">
      <Button
        className="fixed right-4 bottom-[calc(16px+var(--sa-bottom))] z-20 shadow-float"
        onClick={() => setChoosingBlock(true)}
      >
        <Plus />
        Add a block
      </Button>
      <PanelSheet open={isChoosingBlock} onClose={() => setChoosingBlock(false)} title="Add a block">
        <div className="grid gap-4 pt-4">
          <ChoiceChips
            label="Step"
            options={Object.fromEntries(steps.map(({ id, t }) => [id, t || 'Untitled step']))}
            value={target?.id ?? ''}
            onChange={id => setTarget(String(id))}
          />
          <KindGrid
            kinds={BLOCK_TILES}
            onPick={kind => {
              addBlock(kind as BlockKind)
              setChoosingBlock(false)
            }}
          />
        </div>
      </PanelSheet>
    </div>
  )
}
