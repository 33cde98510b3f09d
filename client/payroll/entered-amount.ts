/** What a field shows of an amount: beside a 0 that nobody typed, 9000 would soon be 90000. */
export const enteredAmount = (amount: string | number) => (amount === 0 ? '' : String(amount))
