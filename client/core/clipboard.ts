/** Puts a text on the clipboard, and says whether it got there. */
export async function toClipboard(text: string) {
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    return copySelected(text)
  }
}

/** For browsers that keep pages from the clipboard, but not people. */
function copySelected(text: string) {
  const box = document.createElement('textarea')
  box.value = text
  Object.assign(box.style, { position: 'fixed', opacity: '0' })
  // a dialog takes the focus back from whatever lies outside it
  const open = [...document.querySelectorAll('[role=dialog][data-state=open]')].at(-1)
  const focused = document.activeElement
  ;(open ?? document.body).append(box)
  try {
    box.select()
    return document.execCommand('copy')
  } catch {
    return false
  } finally {
    box.remove()
    if (focused instanceof HTMLElement) focused.focus({ preventScroll: true })
  }
}
