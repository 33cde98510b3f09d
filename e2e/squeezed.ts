import type { Page } from '@playwright/test'

/** Texts of the open page without room: cut off or broken after a few letters, or running over what is beside them. */
export const findSqueezed = (page: Page) =>
  page.evaluate(() => {
    const texts = document.createTreeWalker(
      document.querySelector('main') ?? document.body,
      NodeFilter.SHOW_TEXT,
    )
    const squeezed: string[] = []
    while (texts.nextNode()) {
      const text = texts.currentNode as Text
      const box = text.parentElement
      if (!box?.checkVisibility({ visibilityProperty: true }) || text.data.trim().length < 5) continue
      const { display, overflowX, textOverflow, lineHeight, whiteSpace } = getComputedStyle(box)
      // what is only read out takes a pixel, and pictures have texts of their own
      if (display === 'inline' || box.clientWidth <= 1 || box.closest('svg')) continue
      const range = document.createRange()
      range.selectNode(text)
      const { width, height } = range.getBoundingClientRect()
      const room = box.clientWidth
      // where spaces are kept, those at the end of a line hang over the edge
      const runsOver = width > room + 2 && overflowX === 'visible' && whiteSpace !== 'pre-wrap'
      const isCut = width > room + 2 && textOverflow === 'ellipsis' && room < 40
      const isBroken = room < 50 && height > 3 * Number.parseFloat(lineHeight)
      if (runsOver || isCut || isBroken) squeezed.push(`${room} px for “${text.data}” in ${box.className}`)
    }
    return squeezed
  })
