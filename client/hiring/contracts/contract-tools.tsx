import { useState } from 'react'
import { Button } from '../../ui/button'
import { PanelSheet } from '../../ui/form/panel-sheet'
import { Tabs } from '../../ui/tabs'
import { useIsDesktop } from '../../ui/use-media'
import { ClausePicker } from './clause-picker'
import { FieldPanel } from './field-panel'
import { LetterheadPanel } from './letterhead-panel'
import { SigningPanel } from './signing-panel'
import type { ToolProps } from './tool-props'
import { VersionTimeline } from './version-timeline'

const TOOLS = {
  clauses: { label: 'Clauses', Panel: ClausePicker },
  fields: { label: 'Fields', Panel: FieldPanel },
  letterhead: { label: 'Letterhead', Panel: LetterheadPanel },
  signing: { label: 'Signing', Panel: SigningPanel },
  versions: { label: 'Versions', Panel: VersionTimeline },
}
type Tool = keyof typeof TOOLS
const TABS = Object.entries(TOOLS).map(([id, { label }]) => ({ id, label }))

/** What belongs to a contract besides its text: beside it, or over it where there is no room. */
export function ContractTools(props: Omit<ToolProps, 'onInserted'>) {
  const [tool, setTool] = useState<Tool>('clauses')
  const [isOpen, setOpen] = useState(false)
  const isDesktop = useIsDesktop()
  const { Panel } = TOOLS[tool]
  const tabs = (
    <Tabs
      variant="underline"
      size="sm"
      label="Contract tools"
      tabs={TABS}
      value={tool}
      onChange={id => setTool(id as Tool)}
    />
  )
  const panel = <Panel {...props} onInserted={() => setOpen(false)} />
  if (isDesktop)
    return (
      <aside
        aria-label="Contract tools"
        className="quiet-scroll w-[340px] shrink-0 overflow-y-auto border-line border-l bg-card px-4 pb-6 xl:w-[390px]"
      >
        <div className="sticky top-0 z-10 bg-card pt-2">{tabs}</div>
        <div className="grid grid-cols-1 gap-4 pt-4">{panel}</div>
      </aside>
    )
  return (
    <>
      <Button
        className="fixed right-4 bottom-[calc(16px+var(--sa-bottom))] z-10 rounded-full shadow-raised"
        onClick={() => setOpen(true)}
      >
        Contract tools
      </Button>
      <PanelSheet open={isOpen} onClose={() => setOpen(false)} title="Contract tools">
        <div className="sticky top-0 z-10 bg-card pt-2">{tabs}</div>
        <div className="grid grid-cols-1 gap-4 pt-4">{panel}</div>
      </PanelSheet>
    </>
  )
}
