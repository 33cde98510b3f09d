/** A month's pay as letters and certificates divide it, in taka. */
export interface PayParts {
  gross: number
  basic: number
  houseRent: number
  medical: number
  conveyance: number
  other: number
}
