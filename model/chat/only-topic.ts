/** "About the statement", "meeting niye": what a message is about, where it says nothing of that; “it” is still to be named. */
export const onlyTopic = (text: string) => {
  const typed = text.normalize('NFKC')
  return ABOUT.exec(typed)?.[1] ?? ABOUT_IN_BANGLA.exec(typed)?.[1]
}

const SAYS_MORE =
  '(?!.*(?<!\\p{L})(?:i|we|you|s?he|they|it|this|that|is|are|was|were|has|have|will|can|must|should)(?!\\p{L}))'
const ABOUT = new RegExp(`^about (${SAYS_MORE}(?:[^\\s,;:.?!]+ ){0,7}[^\\s,;:.?!]+)[\\s.?!]*$`, 'iu')
const ABOUT_IN_BANGLA = new RegExp(
  '^([^,;:.?!।]{2,60}) (?:niye|nia|niya|নিয়ে)[\\s.!।]*$'.normalize('NFKC'),
  'iu',
)
