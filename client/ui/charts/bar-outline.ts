/** A bar standing on its base: only the top corners are round. */
export const roundedTopPath = (x: number, y: number, w: number, h: number, r: number) =>
  outline(x, y + h, w, h, r, -1)

/** A bar hanging from its base: only the bottom corners are round. */
export const roundedBottomPath = (x: number, y: number, w: number, h: number, r: number) =>
  outline(x, y, w, h, r, 1)

function outline(x: number, base: number, w: number, h: number, radius: number, direction: 1 | -1) {
  if (h <= 0) return ''
  const r = Math.max(0, Math.min(radius, h, w / 2))
  const end = base + direction * h
  const bend = end - direction * r
  return `M${x} ${base}V${bend}Q${x} ${end} ${x + r} ${end}H${x + w - r}Q${x + w} ${end} ${x + w} ${bend}V${base}Z`
}
