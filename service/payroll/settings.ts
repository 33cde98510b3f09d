/*
 * Declares the payroll settings record and the single entry under which it is kept, with its empty
 * starting values.
 */
import type { PaySigner } from '../../model/payroll/pay-documents'
import type { FundKind } from '../../model/payroll/payroll-run'
import { single } from '../kernel/single'
import { kind } from '../kernel/store/kind'

interface PayrollSettings {
  /** where the company pays its contribution */
  fund: FundKind | ''
  /**
   * Null as a whole until set, so check it before either signer is read.
   */
  signers: Record<'a' | 'b', PaySigner> | null
  /** ids of pictures, or empty */
  sigA: string
  sigB: string
  seal: string
}

export const Settings = kind<PayrollSettings>('payroll_settings', { area: 'payroll', history: true })

export const payrollSettings = single(Settings, 'settings', {
  ...{ fund: '', signers: null, sigA: '', sigB: '', seal: '' },
} as PayrollSettings)
