/**
 * Some phones lay their keyboard over the page in place of making room for it. Panels at the bottom edge then stand on
 * `--kb` and are no taller than `--vvh`.
 */
export function followVisibleViewport() {
  const viewport = window.visualViewport
  if (!viewport) return
  const { style } = document.documentElement

  const measure = () => {
    // somebody who zoomed in sees less too, but nothing covers the page
    const covered = viewport.scale > 1.01 ? 0 : innerHeight - viewport.height - viewport.offsetTop
    if (covered < 1) {
      style.removeProperty('--kb')
      style.removeProperty('--vvh')
      return
    }
    style.setProperty('--kb', `${Math.round(covered)}px`)
    style.setProperty('--vvh', `${Math.round(viewport.height)}px`)
  }
  measure()
  viewport.addEventListener('resize', measure)
  viewport.addEventListener('scroll', measure)
}
