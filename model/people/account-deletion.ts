/** What whoever deletes their own account is told before. */
export interface DeletionInfo {
  /** they sign in with it */
  email: string
  /** within which their details are erased */
  days: number
  /** nobody else who can sign in owns the company */
  soleOwner: boolean
  /** where they are the founder: the other owners, one of whom follows them */
  heirs?: { id: string; name: string }[]
  /** they have a job here, which goes on without an account */
  worksOn: boolean
  /** whom an only owner writes to where nobody can be made one, as the company isn't open */
  writeTo?: string
  /** the day on which that happens, once they asked; else empty */
  pending: string
}

export interface DeletionRequest {
  /** as it was typed */
  confirm: string
  reason: string
  /** who is the founder after them; one of `heirs` */
  founder?: string
}

export interface AccountDeletionMethods {
  'account.delete.info'(): DeletionInfo
  'account.delete.request'(request: DeletionRequest): { due: string }
}

export const DELETE_WORD = 'DELETE'

export const isDeleteWord = (typed: string) => typed.trim().toUpperCase() === DELETE_WORD

export const LONGEST_DELETE_REASON = 500
