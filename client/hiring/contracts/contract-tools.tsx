/*
 * Offers the panels that go with a contract, as a fixed side column on a desktop and otherwise as
 * a row of buttons that open a sheet. Both forms draw the same tabs and the same panel from one
 * `tool` state, so the choice survives a change of width. The props pass straight through to the
 * chosen panel, which gets `onInserted` added here.
 */
import { useState } from 'react'
import { Button } from '../../ui/button'
import { PanelSheet } from '../../ui/form/panel-sheet'
import { Tabs } from '../../ui/tabs'
import { useIsDesktop } from '../../ui/use-media'
import { ClausePicker } from './clause-picker'
import { LetterheadPanel } from './letterhead-panel'
import { MergeFieldPanel } from './merge-field-panel'
import { SigningPanel } from './signing-panel'
import type { ToolProps } from './tool-props'
import { VersionTimeline } from './version-timeline'

/**
 * The order of the entries is the order of the tabs. A new entry becomes a tab by itself, but it
 * also has to be added to `IN_TOOLBAR` to get a button of its own.
 */
const TOOLS = {
  clauses: { label: 'Clauses', Panel: ClausePicker },
  fields: { label: 'Fields', Panel: MergeFieldPanel },
  letterhead: { label: 'Letterhead', Panel: LetterheadPanel },
  signing: { label: 'Signing', Panel: SigningPanel },
  versions: { label: 'Versions', Panel: VersionTimeline },
}
type Tool = keyof typeof TOOLS
const TABS = Object.entries(TOOLS).map(([id, { label }]) => ({ id, label }))

/** The versions are a tab away. */
const IN_TOOLBAR: Tool[] = ['clauses', 'fields', 'letterhead', 'signing']

/** What belongs to a contract besides its text: beside it, or behind a toolbar above it where there is no room. */
export function ContractTools(props: Omit<ToolProps, 'onInserted'>) {
  const [tool, setTool] = useState<Tool>('clauses')
  const [isOpen, setOpen] = useState(false)
  const isDesktop = useIsDesktop()
  const { Panel } = TOOLS[tool]
  // `Tabs` hands back a plain string; the cast holds because the ids in `TABS` are the keys of
  // `TOOLS`.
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
  // After an insertion the sheet closes, so that the editor behind it can be seen again. In the
  // desktop column this changes nothing visible, since `isOpen` is read only by the sheet.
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
      <div role="toolbar" aria-label="Contract tools" className="flex flex-wrap gap-2">
        {IN_TOOLBAR.map(id => (
          <Button
            key={id}
            variant="outline"
            size="sm"
            onClick={() => {
              // The tool is chosen along with the opening, so the sheet comes up on the panel
              // whose button was pressed and not on the last one used.
              setTool(id)
              setOpen(true)
            }}
          >
            {TOOLS[id].label}
          </Button>
        ))}
      </div>
      <PanelSheet open={isOpen} onClose={() => setOpen(false)} title="Contract tools">
        <div className="sticky top-0 z-10 bg-card pt-2">{tabs}</div>
        <div className="grid grid-cols-1 gap-4 pt-4">{panel}</div>
      </PanelSheet>
    </>
  )
}
