export const WALLETS = ['bKash', 'Nagad', 'Rocket'] as const

/** Whether what stands for a bank is a wallet, however it was typed. */
export const isWallet = (bank: string) =>
  WALLETS.some(wallet => wallet.toLowerCase() === bank.trim().toLowerCase())

/** Where somebody's pay goes: a mobile wallet or a bank account, as `method` says. */
export interface PayoutAccount {
  method: 'mfs' | 'bank'
  mfsProvider: string
  mfsNumber: string
  bank: string
  branch: string
  routing: string
  accountNumber: string
  accountName: string
}

/** A request to pay somebody elsewhere. It counts 72 hours after an owner approved it. */
export interface PayoutChange {
  id: string
  pid: string
  name: string
  /** the new account in words */
  where: string
  accountName: string
  by: string
  at: string
  status: PayoutStatus
  verifiedBy: string
  verifyNote: string
  effective: string
  /** whoever is paid asked for it, or said that it's theirs */
  agreed: boolean
  /** one person took several steps, as nobody else could */
  alone: boolean
  /** the number to call: one they had before anybody asked */
  phone?: string
  phoneSince?: string
  /** who takes the next step, where the viewer had a hand in it already; in a sentence */
  waits?: string
  /** others who are paid into the same account */
  sharedWith?: string
}

export type PayoutStatus = 'Requested' | 'Verified' | 'Approved' | 'Done' | 'Cancelled'
export const OPEN_PAYOUT_STATUSES: PayoutStatus[] = ['Requested', 'Verified', 'Approved']

/** What is wrong with an account, as a sentence for whoever typed it. */
export function payoutProblem(account: PayoutAccount) {
  if (!account.accountName) return "Add the account holder's name."
  if (account.method === 'mfs') {
    if (!WALLETS.some(wallet => wallet === account.mfsProvider))
      return 'Choose the wallet: bKash, Nagad or Rocket.'
    if (account.mfsProvider === 'Rocket')
      return /^(\+?880|0)?1[3-9]\d{9}$/.test(account.mfsNumber)
        ? undefined
        : 'Write the Rocket number as 12 digits: the mobile number and the digit that Rocket adds, like 017123456785.'
    return /^(\+?880|0)?1[3-9]\d{8}$/.test(account.mfsNumber)
      ? undefined
      : 'Write the wallet number as 11 digits, like 01712345678.'
  }
  if (!account.bank) return "Add the bank's name."
  if (!/^\d{5,20}$/.test(account.accountNumber)) return 'Write the account number in digits.'
  if (account.routing && !/^\d{9}$/.test(account.routing)) return 'A routing number has 9 digits.'
  return undefined
}

/** "bKash •••• 5678", "City Bank, Gulshan, account •••• 1234" */
export function payoutWords({ method, mfsProvider, mfsNumber, bank, branch, accountNumber }: PayoutAccount) {
  if (method === 'mfs') return `${mfsProvider} ${masked(mfsNumber)}`
  return [bank, branch, `account ${masked(accountNumber)}`].filter(Boolean).join(', ')
}

/** The end of a number, which tells its owner which one is meant and nobody else what it is. */
export function masked(text: string) {
  return text && `••••${text.length >= 8 ? ` ${text.slice(-4)}` : ''}`
}
