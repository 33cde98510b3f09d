import type { ReactNode } from 'react'
import type { Save } from '../saves/save'
import { SaveIndicator, saveState } from './save-indicator'
import { SaveProblem } from './save-problem'

/** How an answer stands, with whatever else is to be said beside it. */
export const Saved = ({ save, children }: { save: Save | undefined; children?: ReactNode }) => (
  <>
    <div className="flex items-center justify-between gap-4">
      <SaveIndicator state={saveState([save])} />
      {children}
    </div>
    <SaveProblem save={save} />
  </>
)
