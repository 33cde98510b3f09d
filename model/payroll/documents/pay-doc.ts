import { employmentCertificate } from './employment-certificate'
import type { PayDocInput, PayDocPages } from './pay-doc-input'
import { paySlip } from './pay-slip'
import { taxCertificate } from './tax-certificate'

const WRITE = { slip: paySlip, cert: taxCertificate, emp: employmentCertificate }

/** A pay slip or a certificate, or in words why there can be none. */
export const payDocPages = (input: PayDocInput): PayDocPages | { problem: string } =>
  WRITE[input.order.kind](input)
