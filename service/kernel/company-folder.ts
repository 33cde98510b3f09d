import { join } from 'node:path'

/** Where a company lies in the data, and in each copy of it. */
export const companyFolder = (data: string, company: number) => join(data, 'companies', String(company))
