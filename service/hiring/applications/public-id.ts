import { randomUUID } from 'node:crypto'

/** The id in an applicant's own address: its first eight digits are the company, so that it needs no look-up above. */
export const publicId = (company: number) => company.toString(16).padStart(8, '0') + randomUUID().slice(8)

export const PUBLIC_ID = /^[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}$/

export const companyOfPublicId = (id: string) =>
  PUBLIC_ID.test(id) ? Number.parseInt(id.slice(0, 8), 16) : undefined
