import { monthYear, periodText } from '../../../model/dates'
import { writtenSo } from '../../assistant'
import { someForm, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

/** "Hasina's pay slip of December", "পে স্লিপটা দাও": the paper, and not only what stands on it */
export const someSlip = someForm(
  'only where they want the pay slip itself, in their words',
  writtenSo(
    '(?<![\\p{L}\\p{M}])(?:pay ?-?slips?|salary slips?|slips?|(?:পে|বেতন|স্যালারি) ?স্লিপ|স্লিপ)(?:টা|ের)?(?![\\p{L}\\p{M}])',
  ),
)

/**
 * Where it lies among the documents of whoever was paid; a month without one says so. By their name in its title it might be
 * that of a namesake, and none of before they changed it.
 */
export async function slipOfPerson(work: Work, { id, name }: { id: string; name: string }, month: string) {
  const paid = periodText(month)
  const filter = { person: id, module: 'payroll', type: 'payslip', q: paid }
  const slip = (await whereOpen(work.ask('documents.list', filter)))?.items.find(({ title }) =>
    title.endsWith(paid),
  )
  return slip
    ? `Here it is: ${work.link(slip.title, 'documents.hub', { id: slip.id })}.`
    : `There is no pay slip of ${name} for ${monthYear(month)} that you can open.`
}
