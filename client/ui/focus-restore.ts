import type { MouseEvent } from 'react'

const CHECK = 50

export const isDialogOpen = () =>
  document.querySelector('[role=dialog][data-state]:not([data-peek-panel])') !== null

/** Where the keyboard goes on when what it was on is gone. */
export const focusPage = () => pageBody()?.focus({ preventScroll: true })

const pageBody = () => document.querySelector('main')

/** The heading above a place, which says where one is: that of its section, else the page's. */
export function focusHeading(place?: Element | null) {
  const own = place?.closest('section')?.querySelector('h2')
  const all = [own, ...document.querySelectorAll<HTMLElement>('main h1, main h2')]
  const heading = all.find(one => one?.isConnected && isShown(one))
  if (!heading) return focusPage()
  if (!heading.hasAttribute('tabindex')) heading.tabIndex = -1
  heading.focus({ preventScroll: true })
}

/** Not where a page draws something unseen, such as the list that a phone's conversation covers. */
export const isShown = (element: Element) => element.checkVisibility?.() ?? true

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
    if (isNowhere()) controlOf(key)?.focus()
  })
}

/** Called just before an item goes: focus moves to what took its place, else to the heading around it. */
export function focusAfterRemove(key: string) {
  const item = controlOf(key)?.closest('[data-item]')
  const list = item?.parentElement
  if (!item || !list) return
  const place = [...list.children].indexOf(item)
  const section = item.closest('section')

  const check = (checks: number) => {
    if (!checks) return
    if (item.isConnected || isDialogOpen()) setTimeout(check, CHECK, checks - 1)
    else if (isNowhere()) moveFocus()
  }
  setTimeout(check, 0, 100)

  function moveFocus() {
    // with its last item a list may go as a whole
    const inside = (child?: Element) =>
      child?.isConnected ? child.querySelector<HTMLElement>('[data-focus]') : null
    const neighbour = inside(list?.children[place]) ?? inside(list?.children[place - 1])
    if (neighbour) neighbour.focus()
    else focusHeading(section)
  }
}

/** A dialog that closed gives it to the page where what opened it is gone. */
const isNowhere = () => [document.body, pageBody()].includes(document.activeElement as HTMLElement)

const controlOf = (key: string) =>
  [...document.querySelectorAll<HTMLElement>('[data-focus]')].find(({ dataset }) => dataset.focus === key)
