/** "৳12,34,568", "−৳1,500"; "—" where there is no amount */
export const formatTaka = (amount?: number | null) => (amount == null ? '—' : wholeTaka(amount))

/** The same for whatever a form or a sheet holds: what is no number counts as nothing. */
export const formatTakaGrouped = (amount?: number | string | null) => wholeTaka(Number(amount) || 0)

const INDIAN = new Intl.NumberFormat('en-IN', { maximumFractionDigits: 0 })

/** A refund rounds as its payment does, and nothing is never less than nothing. */
function wholeTaka(amount: number) {
  const whole = Math.round(Math.abs(amount))
  return `${whole && amount < 0 ? '−' : ''}৳${INDIAN.format(whole)}`
}
