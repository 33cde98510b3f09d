/** A pattern in the form in which requests are read, where Bangla letters may be written in two ways. */
export const writtenSo = (...parts: string[]) =>
  new RegExp(parts.join('').normalize('NFKC').replaceAll(DOTTED_OR_NOT, '(?:$1)?'), 'iu')

/** Of “টায়?”, the last letter is two signs by then, and not only its dot may be missing. */
const DOTTED_OR_NOT = /([\u0995-\u09b9]\u09bc)\?/g
