const WORDS_BEFORE = 5
const LENGTH = 160

/** The part of a long text that shows why it was found: the first typed word in it, and what stands around. */
export function snippetOf(text: string, typed: string) {
  const plain = text.normalize('NFKC').trim()
  const words = plain.split(/\s+/)
  const sought = typed.normalize('NFKC').trim().toLowerCase().split(/\s+/)
  const found = plain
    .toLowerCase()
    .split(/\s+/)
    .findIndex(word => sought.some(part => word.includes(part)))
  const first = Math.max(0, found - WORDS_BEFORE)
  let end = first
  for (let length = 0; end < words.length && length < LENGTH; end++) length += (words[end]?.length ?? 0) + 1
  return `${first ? '… ' : ''}${words.slice(first, end).join(' ')}${end < words.length ? ' …' : ''}`
}
