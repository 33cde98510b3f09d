import { createHash, randomBytes } from 'node:crypto'

const LETTERS = 'abcdefghijkmnpqrstuvwxyz23456789'

/** A random text of letters and digits that can't be misread; 16 of them hold 80 bits. */
export function randomText(length = 16) {
  return Array.from(randomBytes(length), byte => LETTERS[byte % LETTERS.length]).join('')
}

export const hashOf = (secret: string) => createHash('sha256').update(secret).digest('base64url')

/** Tokens, file links and private links begin with their company's number, so that they need no look-up above. */
export function companyToken(company: number, length = 32) {
  return `${company.toString(36)}.${randomText(length)}`
}

export function companyOf(token: string) {
  const [number] = /^[0-9a-z]{1,8}(?=\.)/.exec(token) ?? []
  return number ? Number.parseInt(number, 36) : undefined
}
