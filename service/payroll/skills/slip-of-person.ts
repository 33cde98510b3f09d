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

/** Where it lies among the documents of whoever was paid; a month without one says so. */
export async function slipOfPerson(work: Work, { name }: { name: string }, month: string) {
  const found = await whereOpen(work.ask('documents.list', { q: `Pay slip ${name}`, limit: 50 }))
  const slip = found?.items.find(
    ({ title }) => title.includes(name) && /slip/i.test(title) && title.endsWith(periodText(month)),
  )
  return slip
    ? `Here it is: ${work.link(slip.title, 'documents.hub', { id: slip.id })}.`
    : `There is no pay slip of ${name} for ${monthYear(month)} that you can open.`
}
