/** A pattern in the form in which requests are read, where Bangla letters may be written in two ways. */
export const writtenSo = (...parts: string[]) => new RegExp(parts.join('').normalize('NFKC'), 'iu')
