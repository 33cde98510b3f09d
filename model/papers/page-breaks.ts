import { heightOf, type Strip } from './strip'

/** Cuts strips into pages of a height, at the last place on each where nothing is torn apart. */
export function cutIntoPages(strips: Strip[], height: number): Strip[][] {
  // a new page that nothing follows isn't begun
  const all = strips.at(-1)?.beginsPage ? strips.slice(0, -1) : strips
  const pages: Strip[][] = []
  for (let start = 0; start < all.length; ) {
    const head = all[start]?.head ?? []
    const end = pageEnd(all, start, height - heightOf(head))
    pages.push([...head, ...all.slice(start, end)])
    start = end
  }
  return pages.length ? pages : [[]]
}

function pageEnd(strips: Strip[], start: number, room: number) {
  let end = start
  let filled = 0
  for (; end < strips.length; end++) {
    const { height, above, beginsPage } = strips[end] as Strip
    if (beginsPage && end > start) return end
    filled += height + (end > start ? above : 0)
    if (filled > room + 0.01 && end > start) break
  }
  if (end === strips.length) return end
  let cut = end
  while (cut > start && strips[cut]?.isJoined) cut--
  // what belongs together is higher than a page
  return cut > start ? cut : end
}
