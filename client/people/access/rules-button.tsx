/*
 * Draws a button that sums up a set of rules and opens RulesEditor on a click. The caller supplies
 * the texts, the rules and the save handler, while this component keeps just whether the dialog is
 * open.
 */
import { ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { DialogFor } from '../../ui/dialog-for'
import { RulesEditor, type RulesEditorProps } from './rules-editor'

interface RulesButtonProps {
  title: string
  summary: string
  disabled?: boolean
  /**
   * Leaves out open and onClose because the button sets them itself, from its own state.
   */
  editor: Omit<RulesEditorProps, 'open' | 'onClose'>
}

/** Says in two lines what is set, and opens the editor for it. */
export function RulesButton({ title, summary, disabled, editor }: RulesButtonProps) {
  // Either true or undefined, never false: closing clears the value that DialogFor is given.
  const [editing, setEditing] = useState<true>()
  return (
    <>
      <button
        type="button"
        disabled={disabled}
        onClick={() => setEditing(true)}
        className="no-hit flex w-full items-center gap-3 rounded-lg border border-line-strong px-3 py-2.5 text-left transition-colors enabled:hover:bg-hover disabled:opacity-55"
      >
        <span className="min-w-0 grow">
          <span className="block font-medium text-sm">{title}</span>
          <span className="block text-compact text-muted">{summary}</span>
        </span>
        <ChevronRight className="size-4 shrink-0 text-faint" aria-hidden="true" />
      </button>
      <DialogFor value={editing}>
        {(_, open) => <RulesEditor {...editor} open={open} onClose={() => setEditing(undefined)} />}
      </DialogFor>
    </>
  )
}
