declare const poishaUnit: unique symbol

/**
 * An amount of money: a whole number of poisha, a hundredth of a taka. The only form in which money is kept, added up
 * and sent; a plain number isn't taken for one, so that taka and poisha can't be mixed.
 */
export type Poisha = number & { readonly [poishaUnit]: true }

const isPoisha = (value: unknown): value is Poisha => Number.isSafeInteger(value)

export function poisha(value: number | bigint): Poisha {
  const amount = Number(value)
  if (!isPoisha(amount)) throw new Error(`Not a whole number of poisha: ${value}`)
  return amount
}

/** What arithmetic in taka ends with, rounded to the nearest poisha. */
export const fromTaka = (taka: number) =>
  // 1.005 is held as a little less: the digits that people see decide
  poisha(Math.sign(taka) * Math.round(Number((Math.abs(taka) * 100).toPrecision(15))) || 0)

/** Amounts added up, or one amount of each. */
export const totalOf = <Each>(
  list: readonly Each[],
  amount: (each: Each) => Poisha = each => each as Poisha,
) => poisha(list.reduce((sum, each) => sum + amount(each), 0))

/** A part in basis points: 1500 of them are 15 %. */
export const partOf = (amount: Poisha, basisPoints: number) =>
  poisha(divided(BigInt(amount) * BigInt(basisPoints), 10_000n))

/** An amount of another currency in taka, or of taka in a smaller unit, at a rate written as an exact decimal. */
export function exchanged(amount: number, rate: string): Poisha {
  const found = /^(\d+)(?:\.(\d+))?$/.exec(rate.trim())
  if (!found) throw new Error(`Not an exchange rate: ${rate}`)
  const [, whole = '', decimals = ''] = found
  return poisha(divided(BigInt(amount) * BigInt(whole + decimals), 10n ** BigInt(decimals.length)))
}

/** Shares an amount out by weight to the last poisha; what doesn't divide goes to those who lost most by rounding. */
export function splitByWeight(amount: Poisha, weights: readonly number[]): Poisha[] {
  const whole = weights.reduce((sum, weight) => sum + weight, 0)
  if (!(whole > 0)) throw new Error('Nobody to share an amount with')
  const size = BigInt(Math.abs(amount))
  const exact = weights.map(weight => size * BigInt(weight))
  const shares = exact.map(share => share / BigInt(whole))
  const lost = (place: number) => (exact[place] as bigint) % BigInt(whole)
  const left = Number(size - shares.reduce((sum, share) => sum + share, 0n))
  const first = weights
    .map((_weight, place) => place)
    .sort((one, other) => Number(lost(other) - lost(one)) || one - other)
  for (const place of first.slice(0, left)) shares[place] = (shares[place] as bigint) + 1n
  return shares.map(share => poisha(amount < 0 ? -share : share))
}

/** Half of a unit goes to the next one away from zero. */
export function divided(amount: bigint, by: bigint) {
  const size = amount < 0n ? -amount : amount
  const rounded = (2n * size + by) / (2n * by)
  return amount < 0n ? -rounded : rounded
}
