/** A file that is dropped beside every place for it would open in the browser, and the app with all that is typed be gone. */
export function catchStrayDrops() {
  // after all that takes files
  window.addEventListener('dragover', event => {
    if (isStray(event) && event.dataTransfer) event.dataTransfer.dropEffect = 'none'
  })
  window.addEventListener('drop', isStray)
}

function isStray(event: DragEvent) {
  if (event.defaultPrevented || !event.dataTransfer?.types.includes('Files')) return false
  // the browser's own field for files takes them by itself
  if (event.target instanceof Element && event.target.matches('input[type=file]')) return false
  event.preventDefault()
  return true
}
