/*
 * Draws the bar above a rich text: an optional picker for details, the groups of tools with a
 * divider between them, and the history tools pushed to the right. Tool buttons are drawn from
 * Tool objects and get the same editor, so a new tool belongs in a group, not in the markup.
 */
import type { Editor } from '@tiptap/react'
import { ImagePlus } from 'lucide-react'
import { Fragment } from 'react'
import { FieldPicker } from './fields/field-picker'
import type { TemplateField } from './fields/template-field'
import { HISTORY, LINE_ACROSS, TABLE, TEXT_TOOLS } from './text-tools'
import { type Tool, ToolBar, ToolButton, ToolDivider, useChanges } from './tool'

interface FormattingToolbarProps {
  editor: Editor
  /**
   * Undefined leaves the picker and its divider out; an empty array still draws them.
   */
  fields: TemplateField[] | undefined
  onPicture(): void
}

export function FormattingToolbar({ editor, fields, onPicture }: FormattingToolbarProps) {
  useChanges(editor)
  // Made here because its `run` is the caller's; the other tools are constants.
  const picture: Tool = { label: 'Picture', icon: ImagePlus, run: onPicture }
  return (
    <ToolBar
      aria-label="Formatting"
      className="sticky top-0 z-10 rounded-t-lg bg-card sm:flex-wrap sm:after:hidden"
    >
      {fields && (
        <>
          <FieldPicker editor={editor} fields={fields} />
          <ToolDivider />
        </>
      )}
      {[...TEXT_TOOLS, [TABLE, picture, LINE_ACROSS]].map((group, index) => (
        <Fragment key={index}>
          {index > 0 && <ToolDivider />}
          {group.map(tool => (
            <ToolButton key={tool.label} editor={editor} tool={tool} />
          ))}
        </Fragment>
      ))}
      <div className="ml-auto flex gap-0.5 px-1.5">
        {HISTORY.map(tool => (
          <ToolButton key={tool.label} editor={editor} tool={tool} />
        ))}
      </div>
    </ToolBar>
  )
}
