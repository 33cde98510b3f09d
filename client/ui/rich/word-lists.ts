/** Word copies a list as paragraphs that begin with a drawn bullet or number; here they become a list again. */
export function withWordLists(html: string) {
  // Without this mark there is nothing to turn into lists, so the text comes back exactly as
  // given, not parsed and written out again.
  if (!html.includes('mso-list:')) return html
  const { body } = new DOMParser().parseFromString(html, 'text/html')
  let open: Element[] = []
  for (const line of body.querySelectorAll('p[style*="mso-list:"]')) {
    const depth = Number(/mso-list:[^;]*level(\d)/.exec(line.getAttribute('style') ?? '')?.[1])
    if (!depth) continue
    const marker = line.querySelector('[style*="mso-list:Ignore"]')
    const kind = /^\w+[.)]/.test(marker?.textContent?.trim() ?? '') ? 'OL' : 'UL'
    marker?.remove()

    // Each converted line is removed, so the next one of the same list stands right after the
    // outermost list. Anything else in between ends it.
    if (line.previousElementSibling !== open[0]) open = []
    // A list opens only one level deeper at a time: with one open, level 3 gives min(3, 2) - 1 =
    // 1, right under the first.
    const place = Math.min(depth, open.length + 1) - 1
    open = open.slice(0, open[place]?.tagName === kind ? place + 1 : place)
    if (open.length === place) {
      const list = document.createElement(kind)
      const above = open.at(-1)?.lastElementChild
      if (above) above.append(list)
      else line.before(list)
      open.push(list)
    }
    const item = document.createElement('li')
    item.append(...line.childNodes)
    open[place]?.append(item)
    line.remove()
  }
  return body.innerHTML
}
