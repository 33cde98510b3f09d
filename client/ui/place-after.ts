/** Where an arrow key, Home or End leads in a row of `count`; nowhere for other keys. */
export function placeAfter(key: string, place: number, count: number) {
  if (!count) return -1
  if (key === 'ArrowRight' || key === 'ArrowDown') return (place + 1) % count
  if (key === 'ArrowLeft' || key === 'ArrowUp') return (place - 1 + count) % count
  if (key === 'Home') return 0
  return key === 'End' ? count - 1 : -1
}
