/** The text of a file. Older programs still write what Windows wrote in 1995, or UTF-16 without saying so. */
export function decodeText(content: Uint8Array) {
  const [first, second] = content
  const zeros = (from: number) =>
    content.subarray(0, 400).filter((byte, at) => at % 2 === from && !byte).length
  if ((first === 0xff && second === 0xfe) || zeros(1) > 50) return new TextDecoder('utf-16le').decode(content)
  if ((first === 0xfe && second === 0xff) || zeros(0) > 50) return new TextDecoder('utf-16be').decode(content)
  const text = new TextDecoder().decode(content)
  return text.includes('\uFFFD') ? new TextDecoder('windows-1252').decode(content) : text
}

/** Excel's plain "CSV" has a "?" for every letter that Windows didn't know in 1995, such as all of Bangla. */
export const hasLostLetters = (text: string) => /\?{2}/.test(text)
