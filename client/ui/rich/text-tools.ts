/*
 * Describes the toolbar's buttons as data: a label, an icon, what a click runs, and when the
 * button looks pressed or is disabled. Each run starts from inText, except for the link, which has
 * a function of its own. The tests find buttons by these labels, so a changed label has to change
 * there too.
 */
import type { Editor } from '@tiptap/react'
import {
  Bold,
  Code,
  Heading1,
  Heading2,
  Heading3,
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
import { changeLink } from './change-link'
import type { Tool } from './tool'

/**
 * Focus comes first in the chain, so the command works on the text's selection and the user can
 * type on afterwards. Nothing happens until run is called.
 */
export const inText = (editor: Editor) => editor.chain().focus()

/**
 * The level is part of both the command and the check, so a heading of level 2 lights its own
 * button and not the other two. A second click turns the heading back into a paragraph.
 */
const heading = (label: string, icon: Tool['icon'], level: 1 | 2 | 3): Tool => ({
  label,
  icon,
  run: editor => inText(editor).toggleHeading({ level }).run(),
  isOn: editor => editor.isActive('heading', { level }),
})

/**
 * Without a node name the check covers whatever carries the attribute, headings as well as
 * paragraphs.
 */
const isAligned = (editor: Editor, textAlign: string) => editor.isActive({ textAlign })

export const BOLD: Tool = {
  label: 'Bold',
  icon: Bold,
  run: editor => inText(editor).toggleBold().run(),
  isOn: editor => editor.isActive('bold'),
}

export const ITALIC: Tool = {
  label: 'Italic',
  icon: Italic,
  run: editor => inText(editor).toggleItalic().run(),
  isOn: editor => editor.isActive('italic'),
}

export const UNDERLINE: Tool = {
  label: 'Underline',
  icon: Underline,
  run: editor => inText(editor).toggleUnderline().run(),
  isOn: editor => editor.isActive('underline'),
}

export const BULLETS: Tool = {
  label: 'Bulleted list',
  icon: List,
  run: editor => inText(editor).toggleBulletList().run(),
  isOn: editor => editor.isActive('bulletList'),
}

export const NUMBERS: Tool = {
  label: 'Numbered list',
  icon: ListOrdered,
  run: editor => inText(editor).toggleOrderedList().run(),
  isOn: editor => editor.isActive('orderedList'),
}

export const TICKS: Tool = {
  label: 'Ticked list',
  icon: ListChecks,
  run: editor => inText(editor).toggleTaskList().run(),
  isOn: editor => editor.isActive('taskList'),
}

/**
 * The inner arrays keep related tools together, and their order is part of the data.
 */
export const TEXT_TOOLS: Tool[][] = [
  [
    heading('Big heading', Heading1, 1),
    heading('Heading', Heading2, 2),
    heading('Small heading', Heading3, 3),
  ],
  [
    BOLD,
    ITALIC,
    UNDERLINE,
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
    BULLETS,
    NUMBERS,
    TICKS,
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
      // Left is what remains when neither of the others applies, so text that was never aligned
      // shows this button pressed.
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

export const TABLE: Tool = {
  label: 'Table',
  icon: Table,
  // Gives one heading row and two ordinary rows, so 2 heading cells and 4 others.
  run: editor => inText(editor).insertTable({ rows: 3, cols: 2, withHeaderRow: true }).run(),
  // Keeps a table from being put inside another; the table bar takes over there.
  isOff: editor => editor.isActive('table'),
}

export const LINE_ACROSS: Tool = {
  label: 'Line across',
  icon: Minus,
  // Has neither isOn nor isOff, so its button is never shown as pressed and is never disabled.
  run: editor => inText(editor).setHorizontalRule().run(),
}

export const HISTORY: Tool[] = [
  {
    label: 'Undo',
    icon: Undo2,
    run: editor => inText(editor).undo().run(),
    // Asks by a dry run that changes nothing, so the button is disabled while there is nothing to
    // take back.
    isOff: editor => !editor.can().undo(),
  },
  {
    label: 'Redo',
    icon: Redo2,
    run: editor => inText(editor).redo().run(),
    isOff: editor => !editor.can().redo(),
  },
]
