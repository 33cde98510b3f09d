/** So many records stand in one answer of the assistant. */
const MOST = 20

/** Lines of an answer, each with a point before it; what there is no room for is counted, and `where` says where it is. */
export function pointsOf(lines: string[], where: string, total = lines.length) {
  const shown = lines.slice(0, MOST).map(line => `- ${line}`)
  const more = total - shown.length
  return more > 0 ? [...shown, `- and ${more} more in ${where}`] : shown
}
