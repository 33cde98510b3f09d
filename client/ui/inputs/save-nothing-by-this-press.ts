/**
 * A press on Save leaves the entry first, or comes right after Tab did. Where the entry can't be taken, what stood there before would
 * be saved without a word: this press does nothing, and whoever presses again has read what is wrong.
 */
export function saveNothingByThisPress() {
  const over = new AbortController()
  const how = { capture: true, signal: over.signal }
  document.addEventListener(
    'click',
    press => {
      over.abort()
      if (!(press.target as Element).closest('[type=submit], [data-main]')) return
      press.preventDefault()
      press.stopPropagation()
    },
    how,
  )
  // who goes on by the keys has the next entry in mind
  document.addEventListener('keydown', () => over.abort(), how)
}
