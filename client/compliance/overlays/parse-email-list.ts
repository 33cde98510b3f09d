const EMAIL_PATTERN = /^[^\s@<>"]+@[^\s@<>"]+\.[a-z]{2,}$/i

/** The e-mail addresses in a typed text, and the first piece that is none. */
export function parseEmailList(text: string) {
  const pieces = text.split(/[\s,;]+/).filter(Boolean)
  return {
    addresses: [
      ...new Set(pieces.filter(piece => EMAIL_PATTERN.test(piece)).map(piece => piece.toLowerCase())),
    ],
    wrong: pieces.find(piece => !EMAIL_PATTERN.test(piece)) ?? '',
  }
}
