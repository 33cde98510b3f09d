/** Writes at the caret as if it was typed, in place of so many characters before it. */
export function typeInto(field: HTMLInputElement | HTMLTextAreaElement, text: string, replaced = 0) {
  const [selectionStart, selectionEnd] = [field.selectionStart ?? 0, field.selectionEnd ?? 0]
  field.setRangeText(text, selectionStart - replaced, selectionEnd, 'end')
  field.dispatchEvent(new Event('input', { bubbles: true }))
}
