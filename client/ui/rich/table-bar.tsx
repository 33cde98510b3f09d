/*
 * Shows a second bar of buttons while the cursor is in a table. Each button is a label with a step
 * that extends a command chain; buttonFor turns the pair into props that start the chain, apply
 * the step and run it.
 */
import type { ChainedCommands, Editor } from '@tiptap/react'
import { Trash2 } from 'lucide-react'
import { Toolbar } from 'radix-ui'
import { mergeClasses } from '../merge-classes'
import { keepsFocus, TEXT_TOOL, ToolBar, ToolDivider, useChanges } from './tool'

type Step = [label: string, step: (change: ChainedCommands) => ChainedCommands]

/**
 * The labels do more than show: they are the keys, they end the tooltips in lower case, and Table
 * picks the red look.
 */
const REMOVALS: Step[] = [
  ['Row', change => change.deleteRow()],
  ['Column', change => change.deleteColumn()],
  ['Table', change => change.deleteTable()],
]

interface TableBarProps {
  editor: Editor
  /** what the buttons are called that add a row and a column */
  adds?: [string, string]
}

/** What can be done to the table in which the cursor stands. */
export function TableBar({ editor, adds = ['Add row', 'Add column'] }: TableBarProps) {
  // Has to come before the early return, both because hooks must run on every render and because
  // it is what draws the bar when the cursor enters a table.
  useChanges(editor)
  if (!editor.isActive('table')) return null
  const changes: Step[] = [
    [adds[0], change => change.addRowAfter()],
    [adds[1], change => change.addColumnAfter()],
    ['Heading row', change => change.toggleHeaderRow()],
  ]
  const buttonFor = ([label, step]: Step) => ({
    onMouseDown: keepsFocus,
    onClick: () => step(editor.chain().focus()).run(),
    children: label,
  })
  return (
    <ToolBar aria-label="Table">
      <span className="px-1.5 font-medium text-compact">Table</span>
      {changes.map(change => (
        <Toolbar.Button key={change[0]} {...buttonFor(change)} className={TEXT_TOOL} />
      ))}
      <ToolDivider />
      {REMOVALS.map(removal => (
        <Toolbar.Button
          key={removal[0]}
          title={`Remove the ${removal[0].toLowerCase()}`}
          {...buttonFor(removal)}
          className={mergeClasses(TEXT_TOOL, removal[0] === 'Table' && 'text-bad hover:text-bad')}
        >
          <Trash2 aria-hidden="true" />
          {removal[0]}
        </Toolbar.Button>
      ))}
    </ToolBar>
  )
}
