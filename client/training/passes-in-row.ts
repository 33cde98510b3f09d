/** "Three passes in a row": how many mock calls a course wants. */
export const passesInRow = (times = 3) =>
  times === 1 ? 'One pass' : `${WORDS[times] ?? times} passes in a row`

const WORDS: Record<number, string> = { 2: 'Two', 3: 'Three', 4: 'Four', 5: 'Five' }
