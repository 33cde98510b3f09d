import { Library } from 'lucide-react'
import type { StepKind } from '../../../../model/journeys/vocabulary'
import { mergeClasses } from '../../../ui/merge-classes'
import { KindIcon, Palette } from '../../../ui/workplace/palette'
import { STEP_TILES } from '../step-kinds'
import type { JourneyBuilder } from '../use-journey-builder'

/** It ends above the guide, which stands in its corner. */
export const StepPalette = ({ builder }: { builder: JourneyBuilder }) => (
  <div
    className={mergeClasses(
      'quiet-scroll shrink-0 overflow-y-auto pb-4 max-lg:hidden',
      builder.guide.state !== 'off' && 'mb-18',
    )}
  >
    <Palette
      title="Add a step"
      tip="Drag a tile onto a stage, or tap it to add it to the stage you last clicked."
      sub={`to ${builder.target?.t || 'a stage'}`}
      groups={[{ kinds: STEP_TILES }]}
      onPick={kind => builder.addStep(kind as StepKind)}
    >
      <button
        type="button"
        onClick={() => builder.show({ panel: 'library' })}
        className="flex items-center gap-3 rounded-md border border-line p-2 text-left transition-colors hover:bg-hover"
      >
        <KindIcon icon={Library} tone="violet" />
        <span className="min-w-0">
          <span className="block font-medium text-compact">Role library</span>
          <span className="block text-muted text-xs">Researched roles, ready to add</span>
        </span>
      </button>
    </Palette>
  </div>
)
