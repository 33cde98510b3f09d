/** Writes at the caret as if it was typed, in place of so many characters before it. */
export function typeInto(field: HTMLTextAreaElement, text: string, replaced = 0) {
  const { selectionStart, selectionEnd } = field
  field.setRangeText(text, selectionStart - replaced, selectionEnd, 'end')
  field.dispatchEvent(new Event('input', { bubbles: true }))
}
