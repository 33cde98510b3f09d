/** What a network shows of a long text before "more", without the word it cuts; nothing for one that it shows whole. */
export function foldedText(text: string, fold: number) {
  const letters = [...text]
  if (letters.length <= fold) return undefined
  return letters
    .slice(0, fold)
    .join('')
    .replace(/\s+\S*$/, '')
}
