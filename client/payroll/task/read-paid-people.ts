import { rpc } from '../../core/rpc'

/** What everybody was paid in these months together; thousands come in parts. */
export async function readPaidPeople(months: string[]) {
  const first = await rpc('payroll.paid.list', months, '0')
  const rest = await Promise.all((first.rest ?? []).map(after => rpc('payroll.paid.list', months, after)))
  return [first, ...rest].flatMap(({ people }) => people)
}
