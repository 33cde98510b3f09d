import type { MouseEvent } from 'react'

const CHECK = 50

export const isDialogOpen = () =>
  document.querySelector('[role=dialog][data-state]:not([data-peek-panel])') !== null

/** Where the keyboard goes on when what it was on is gone. */
export const focusPage = () => pageBody()?.focus({ preventScroll: true })

const pageBody = () => document.querySelector('main')

/** For a button that goes once it was pressed: what stands after it takes the focus. */
export function focusNext({ currentTarget: { nextElementSibling } }: MouseEvent) {
  if (nextElementSibling instanceof HTMLElement) nextElementSibling.focus()
}

/** Waits for open dialogs to close, but no longer than two seconds. */
export function afterDialogsClose(then: () => void, checks = 40) {
  if (checks && isDialogOpen()) setTimeout(() => afterDialogsClose(then, checks - 1), CHECK)
  else then()
}

/** Focuses the control of an item after its dialog closed, unless the person went elsewhere. */
export function focusByKey(key: string) {
  afterDialogsClose(() => {
    if (document.activeElement === document.body) controlOf(key)?.focus()
  })
}

/** Called just before an item goes: focus moves to what took its place, else to the heading around it. */
export function focusAfterRemove(key: string) {
  const item = controlOf(key)?.closest('[data-item]')
  const list = item?.parentElement
  if (!item || !list) return
  const place = [...list.children].indexOf(item)
  const heading = item.closest('section')?.querySelector('h2')

  const check = (checks: number) => {
    if (!checks) return
    if (item.isConnected || isDialogOpen()) setTimeout(check, CHECK, checks - 1)
    // a dialog that closed gave it to the page, as what opened it is gone
    else if ([document.body, pageBody()].includes(document.activeElement as HTMLElement)) moveFocus()
  }
  setTimeout(check, 0, 100)

  function moveFocus() {
    // with its last item a list may go as a whole
    const inside = (child?: Element) =>
      child?.isConnected ? child.querySelector<HTMLElement>('[data-focus]') : null
    const neighbour = inside(list?.children[place]) ?? inside(list?.children[place - 1])
    const target =
      neighbour ?? (heading?.isConnected ? heading : document.querySelector<HTMLElement>('main h1'))
    if (target && !neighbour && !target.hasAttribute('tabindex')) target.tabIndex = -1
    target?.focus()
  }
}

const controlOf = (key: string) =>
  [...document.querySelectorAll<HTMLElement>('[data-focus]')].find(({ dataset }) => dataset.focus === key)
