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

/** How many companies a cell has numbers for: which one it is stands before the last four digits of each. */
export const IN_CELL = 36 ** 4

export const cellOf = (company: number) => Math.floor(company / IN_CELL)

/** The id in the address of an applicant's own page: its first eight digits are the company. */
export const publicId = (company: number) => publicNumber(company) + randomUUID().slice(8)

export function companyOfPublicId(id: string) {
  const [, number] = /^([0-9a-f]{8})(?:-[0-9a-f]{4}){3}-[0-9a-f]{12}$/.exec(id) ?? []
  return number ? companyOfPublicNumber(number) : undefined
}

/** Two digits for the cell, and six for the company in it. */
export const publicNumber = (company: number) =>
  cellOf(company).toString(16).padStart(2, '0') + (company % IN_CELL).toString(16).padStart(6, '0')

export const companyOfPublicNumber = (number: string) =>
  Number.parseInt(number.slice(0, 2), 16) * IN_CELL + Number.parseInt(number.slice(2), 16)
