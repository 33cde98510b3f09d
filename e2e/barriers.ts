import type { Page } from '@playwright/test'
import axe from 'axe-core'

declare global {
  interface Window {
    axe: typeof axe
  }
}

/** What keeps somebody with a keyboard, a screen reader or weak eyes from using the open page. */
export async function findBarriers(page: Page) {
  const screen = page.viewportSize() ?? { width: 0, height: 0 }
  // what has to be scrolled to would count as unseen
  await page.setViewportSize({ ...screen, height: 5000 })
  await page.evaluate(axe.source)
  await page.evaluate(settle)
  const barriers = await page.evaluate(async () => {
    const { violations } = await window.axe.run({
      resultTypes: ['violations'],
      preload: false,
      // half of the time, for something that is never serious
      rules: { region: { enabled: false } },
    })
    return violations
      .filter(({ impact }) => impact === 'serious' || impact === 'critical')
      .flatMap(({ id, nodes }) =>
        nodes.map(({ html, failureSummary }) => `${id}: ${html}\n${failureSummary}`),
      )
  })
  await page.setViewportSize(screen)
  return barriers
}

/** What is still fading in would count as too pale. */
async function settle() {
  const ending = document.getAnimations().filter(one => one.effect?.getComputedTiming().endTime !== Infinity)
  await Promise.allSettled(ending.map(one => one.finished))
}
