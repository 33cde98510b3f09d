let probe: HTMLElement | undefined

/** The space floating panels keep free at each edge of the screen: its notches and bars, and a margin. */
export function safeAreaPadding(margin = 8) {
  if (!document.body) return { top: margin, right: margin, bottom: margin, left: margin }
  if (!probe?.isConnected) {
    probe = document.createElement('div')
    probe.ariaHidden = 'true'
    probe.style.cssText =
      'position:fixed;width:0;height:0;visibility:hidden;pointer-events:none;' +
      'padding:var(--sa-top) var(--sa-right) var(--sa-bottom) var(--sa-left)'
    document.body.append(probe)
  }
  const style = getComputedStyle(probe)
  const inset = (value: string) => (Number.parseFloat(value) || 0) + margin
  return {
    top: inset(style.paddingTop),
    right: inset(style.paddingRight),
    bottom: inset(style.paddingBottom),
    left: inset(style.paddingLeft),
  }
}
