import { createHash, randomBytes, randomUUID } from 'node:crypto'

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

/** The id in the address of an applicant's own page: its first eight digits are the company. */
export const publicId = (company: number) => company.toString(16).padStart(8, '0') + randomUUID().slice(8)

export const companyOfPublicId = (id: string) =>
  /^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/.test(id) ? Number.parseInt(id.slice(0, 8), 16) : undefined
