import { focusPage } from './focus-restore'

/** The `ref` of rows that go once they are dealt with: the row that takes their place has the focus, else the page. */
export function passFocusOn(row: HTMLElement | null) {
  return () => {
    const list = row?.parentElement
    if (!list || !row.contains(document.activeElement)) return
    const place = [...list.children].indexOf(row)
    focusPage()
    // only then is it known which rows stay
    queueMicrotask(() => {
      const heir = list.isConnected && (list.children[place] ?? list.children[place - 1])
      if (!heir) return
      // a first button only opens something: a key held too long changes nothing
      const button = heir.matches('button') ? heir : heir.querySelector('button:enabled')
      if (button instanceof HTMLElement) button.focus()
    })
  }
}
