import { type Editor, useEditorState } from '@tiptap/react'
import type { LucideIcon } from 'lucide-react'
import { Toolbar } from 'radix-ui'
import type { ComponentProps } from 'react'
import { mergeClasses } from '../merge-classes'

export interface Tool {
  label: string
  icon: LucideIcon
  run(editor: Editor): void
  isOn?(editor: Editor): boolean
  isOff?(editor: Editor): boolean
}

export const TOOL =
  'hit inline-flex h-8 min-w-8 shrink-0 items-center justify-center rounded-md text-compact text-muted transition-colors ' +
  'hover:bg-hover hover:text-foreground focus-visible:-outline-offset-2 disabled:opacity-35 disabled:hover:bg-transparent ' +
  'aria-pressed:bg-violet-soft aria-pressed:text-violet-ink max-sm:h-9 max-sm:min-w-9 [&_svg]:size-4'

/** With words on it. */
export const TEXT_TOOL = `${TOOL} gap-1 px-2`

/** One button of the editor's bars, pressed while the cursor stands in what it makes. */
export function ToolButton({ editor, tool }: { editor: Editor; tool: Tool }) {
  const { label, icon: Icon, run, isOn, isOff } = tool
  return (
    <Toolbar.Button
      aria-label={label}
      title={label}
      aria-pressed={isOn?.(editor)}
      disabled={isOff?.(editor) ?? false}
      onMouseDown={keepsFocus}
      onClick={() => run(editor)}
      className={TOOL}
    >
      <Icon aria-hidden="true" />
    </Toolbar.Button>
  )
}

export const ToolDivider = () => (
  <Toolbar.Separator orientation="vertical" className="mx-1 h-5 w-px shrink-0 bg-line" />
)

/** A bar of the editor; the arrow keys walk through it, and what doesn't fit fades out at its end. */
export const ToolBar = ({ className, ...rest }: ComponentProps<typeof Toolbar.Root>) => (
  <Toolbar.Root
    {...rest}
    className={mergeClasses(
      'hscroll flex items-center gap-0.5 border-line border-b py-1 pl-1.5',
      'after:pointer-events-none after:sticky after:right-0 after:h-8 after:w-7 after:shrink-0 after:bg-linear-to-l after:from-card',
      className,
    )}
  />
)

/** Draws what shows the state at the cursor anew as the text or the selection changes. */
export const useChanges = (editor: Editor) =>
  useEditorState({ editor, selector: ({ transactionNumber }) => transactionNumber })

/** A press with the mouse leaves the cursor in the text. */
export const keepsFocus = (event: Pick<Event, 'preventDefault'>) => event.preventDefault()
