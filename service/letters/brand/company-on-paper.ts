import type { CompanyDetails } from '../../../model/company/details'
import type { LetterCompany } from '../../../model/letters/letter'
import type { ChangeCall, ReadCall } from '../../kernel/call'
import { companyDetails, saveCompanyPapers } from '../../kernel/company-details'
import { keptLetterhead } from './kept-letterhead'
import { pictureUrl, replacePicture } from './pictures'

/** The company as letters name it. What nobody filled in is taken from its letterhead. */
export function companyOnPaper(
  call: ReadCall,
  { name, papers = {} }: Pick<CompanyDetails, 'name' | 'papers'> = companyDetails(call),
): LetterCompany {
  const { design } = keptLetterhead(call)
  return {
    name,
    legalName: papers.legalName ?? '',
    address: papers.address || design?.address || '',
    phone: papers.phone || design?.phone || '',
    email: papers.email || design?.email || '',
    website: papers.website || design?.website || '',
    reg: papers.reg ?? '',
    tin: papers.tin ?? '',
    logo: companyLogo(call),
  }
}

/** A data URL, or empty. */
export const companyLogo = (call: ReadCall) => pictureUrl(call, companyDetails(call).papers?.logo)

/** Without a picture it is removed. */
export function saveLogo(call: ChangeCall, picture = '') {
  const { papers = {} } = companyDetails(call)
  saveCompanyPapers(call, { logo: replacePicture(call, papers.logo ?? '', picture) })
}
