import type { Editor } from '@tiptap/react'
import {
  Bold,
  Code,
  Heading1,
  Heading2,
  Heading3,
  ImagePlus,
  Italic,
  Link,
  List,
  ListChecks,
  ListOrdered,
  Minus,
  Redo2,
  SquareCode,
  Strikethrough,
  Table,
  TextAlignCenter,
  TextAlignEnd,
  TextAlignStart,
  TextQuote,
  Underline,
  Undo2,
} from 'lucide-react'
import { Fragment } from 'react'
import { changeLink } from './change-link'
import { FieldPicker } from './fields/field-picker'
import type { TemplateField } from './fields/template-field'
import { type Tool, ToolBar, ToolButton, ToolDivider, useChanges } from './tool'

interface FormattingToolbarProps {
  editor: Editor
  fields: TemplateField[] | undefined
  onPicture(): void
}

export function FormattingToolbar({ editor, fields, onPicture }: FormattingToolbarProps) {
  useChanges(editor)
  const picture: Tool = { label: 'Picture', icon: ImagePlus, run: onPicture }
  return (
    <ToolBar aria-label="Formatting" className="sticky top-0 z-10 rounded-t-lg bg-card sm:after:hidden">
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
      <div className="right-0 ml-auto flex gap-0.5 bg-card px-1.5 sm:sticky sm:shadow-[-8px_0_8px_-2px_var(--card)]">
        {HISTORY.map(tool => (
          <ToolButton key={tool.label} editor={editor} tool={tool} />
        ))}
      </div>
    </ToolBar>
  )
}

const inText = (editor: Editor) => editor.chain().focus()

const heading = (label: string, icon: Tool['icon'], level: 1 | 2 | 3): Tool => ({
  label,
  icon,
  run: editor => inText(editor).toggleHeading({ level }).run(),
  isOn: editor => editor.isActive('heading', { level }),
})

const isAligned = (editor: Editor, textAlign: string) => editor.isActive({ textAlign })

const TEXT_TOOLS: Tool[][] = [
  [
    heading('Big heading', Heading1, 1),
    heading('Heading', Heading2, 2),
    heading('Small heading', Heading3, 3),
  ],
  [
    {
      label: 'Bold',
      icon: Bold,
      run: editor => inText(editor).toggleBold().run(),
      isOn: editor => editor.isActive('bold'),
    },
    {
      label: 'Italic',
      icon: Italic,
      run: editor => inText(editor).toggleItalic().run(),
      isOn: editor => editor.isActive('italic'),
    },
    {
      label: 'Underline',
      icon: Underline,
      run: editor => inText(editor).toggleUnderline().run(),
      isOn: editor => editor.isActive('underline'),
    },
    {
      label: 'Strikethrough',
      icon: Strikethrough,
      run: editor => inText(editor).toggleStrike().run(),
      isOn: editor => editor.isActive('strike'),
    },
    {
      label: 'Code',
      icon: Code,
      run: editor => inText(editor).toggleCode().run(),
      isOn: editor => editor.isActive('code'),
    },
    { label: 'Link', icon: Link, run: changeLink, isOn: editor => editor.isActive('link') },
  ],
  [
    {
      label: 'Bulleted list',
      icon: List,
      run: editor => inText(editor).toggleBulletList().run(),
      isOn: editor => editor.isActive('bulletList'),
    },
    {
      label: 'Numbered list',
      icon: ListOrdered,
      run: editor => inText(editor).toggleOrderedList().run(),
      isOn: editor => editor.isActive('orderedList'),
    },
    {
      label: 'Ticked list',
      icon: ListChecks,
      run: editor => inText(editor).toggleTaskList().run(),
      isOn: editor => editor.isActive('taskList'),
    },
    {
      label: 'Quote',
      icon: TextQuote,
      run: editor => inText(editor).toggleBlockquote().run(),
      isOn: editor => editor.isActive('blockquote'),
    },
    {
      label: 'Code block',
      icon: SquareCode,
      run: editor => inText(editor).toggleCodeBlock().run(),
      isOn: editor => editor.isActive('codeBlock'),
    },
  ],
  [
    {
      label: 'Align left',
      icon: TextAlignStart,
      run: editor => inText(editor).unsetTextAlign().run(),
      isOn: editor => !isAligned(editor, 'center') && !isAligned(editor, 'right'),
    },
    {
      label: 'Centre',
      icon: TextAlignCenter,
      run: editor => inText(editor).setTextAlign('center').run(),
      isOn: editor => isAligned(editor, 'center'),
    },
    {
      label: 'Align right',
      icon: TextAlignEnd,
      run: editor => inText(editor).setTextAlign('right').run(),
      isOn: editor => isAligned(editor, 'right'),
    },
  ],
]

const TABLE: Tool = {
  label: 'Table',
  icon: Table,
  run: editor => inText(editor).insertTable({ rows: 3, cols: 2, withHeaderRow: true }).run(),
  isOff: editor => editor.isActive('table'),
}

const LINE_ACROSS: Tool = {
  label: 'Line across',
  icon: Minus,
  run: editor => inText(editor).setHorizontalRule().run(),
}

const HISTORY: Tool[] = [
  {
    label: 'Undo',
    icon: Undo2,
    run: editor => inText(editor).undo().run(),
    isOff: editor => !editor.can().undo(),
  },
  {
    label: 'Redo',
    icon: Redo2,
    run: editor => inText(editor).redo().run(),
    isOff: editor => !editor.can().redo(),
  },
]
