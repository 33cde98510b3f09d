import type { FileData } from '../kernel/files'
import type { Traits } from '../traits'
import type {
  ApplicantContract,
  ContractDoc,
  ContractDraft,
  ContractLibraryData,
  ContractPreview,
  ContractSave,
  ContractsToSend,
  PreviewedContract,
} from './contracts'

export interface ContractMethods {
  'hiring.contracts'(): ContractLibraryData
  'hiring.contract.get'(id: string): ContractDoc
  /** an empty id makes a new one */
  'hiring.contract.save'(contract: ContractSave): ContractDoc
  'hiring.contract.duplicate'(id: string): ContractDoc
  'hiring.contract.archive'(id: string, archived: boolean): { archived: boolean }
  'hiring.contract.version'(
    id: string,
    version: number,
  ): Pick<ContractDraft, 'name' | 'doc' | 'layout'> & { version: number }
  /** a stored one by its id; with a job, filled with its terms */
  'hiring.contract.preview'(contract: PreviewedContract | string, job: string, pdf?: boolean): ContractPreview

  /** what an applicant was sent; the main one first */
  'hiring.contract.sent'(application: string): ApplicantContract[]
  /** what an applicant would be sent if they were approved now; the main one first */
  'hiring.contract.toSend'(application: string): ContractsToSend
  /** these answer all that the applicant was sent; the job's contracts as they are now take the place of unsigned ones */
  'hiring.contract.send'(application: string, options: Record<string, never>): ApplicantContract[]
  'hiring.contract.withdraw'(application: string, contract: string, reason: string): ApplicantContract[]
  /** replaces one that they accepted */
  'hiring.contract.reissue'(application: string, contract: string, reason: string): ApplicantContract[]
  /** without a contract, the first */
  'hiring.contract.pdf'(application: string, contract: string): FileData
}

export const contractTraits = {
  'hiring.contracts': 'read',
  'hiring.contract.version': 'read',
  'hiring.contract.sent': 'read',
  'hiring.contract.toSend': 'read',
  'hiring.contract.pdf': 'read apart',
} as const satisfies Traits<ContractMethods>
