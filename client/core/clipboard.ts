/** Puts a text on the clipboard, also one that is still to come, and says whether it got there. */
export async function toClipboard(text: string | Promise<string>): Promise<boolean> {
  try {
    // Safari lets a page copy only within the press, not after waiting
    if (typeof text !== 'string')
      await navigator.clipboard.write([new ClipboardItem({ [PLAIN]: asBlob(text) })])
    else await navigator.clipboard.writeText(text)
    return true
  } catch {
    return typeof text === 'string' ? copySelected(text) : toClipboard(await text)
  }
}

const PLAIN = 'text/plain'
const asBlob = async (text: Promise<string>) => new Blob([await text], { type: PLAIN })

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
