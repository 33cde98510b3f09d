import { type KeyboardEvent, useEffect, useRef } from 'react'
import type { FieldTypeKey } from '../../../model/fields/custom-field'
import { MultiEditor, SelectEditor } from './choice-editors'
import type { FieldEditorProps } from './field-editor-props'
import { DateEditor, LineEditor, LongTextEditor } from './text-editors'
import { YesNoEditor } from './yes-no-editor'

const EDITORS: { [Type in FieldTypeKey]?: typeof LineEditor } = {
  select: SelectEditor,
  multi: MultiEditor,
  bool: YesNoEditor,
  date: DateEditor,
  longtext: LongTextEditor,
}

/** The input for one value, as the field's type asks for. */
export function FieldValueEditor(props: FieldEditorProps) {
  const { f, onCommit, onCancel, autoFocus } = props
  const Editor = EDITORS[f.type] ?? LineEditor
  const frame = useRef<HTMLDivElement>(null)
  useEffect(() => {
    if (autoFocus) frame.current?.querySelector<HTMLElement>('input, textarea, select, button')?.focus()
  }, [autoFocus])

  const onKey = (event: KeyboardEvent) => {
    const control = event.target as HTMLElement
    // a calendar that floats over the page has keys of its own
    if (event.nativeEvent.isComposing || event.defaultPrevented || !frame.current?.contains(control)) return
    const takes = (act: () => void) => {
      event.preventDefault()
      event.stopPropagation()
      act()
    }
    if (event.key === 'Escape' && onCancel) takes(onCancel)
    // Yes, No and the calendar's button are pressed
    const isOwn =
      (control instanceof HTMLButtonElement && ['bool', 'date'].includes(f.type)) ||
      (f.type === 'longtext' && event.shiftKey)
    if (event.key === 'Enter' && onCommit && !isOwn) takes(() => onCommit())
  }
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: hears the keys of the control inside it
    <div ref={frame} onKeyDown={onKey}>
      <Editor {...props} />
    </div>
  )
}
