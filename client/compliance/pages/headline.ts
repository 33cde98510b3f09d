/*
 * Turns the overview counts into one title and one line of advice. Backlog is tested before late
 * and late before what is coming, so late items show up only inside the backlog text while any
 * backlog is left.
 */
import type { ComplianceBoot } from '../../../model/compliance/boot'
import { overviewOf } from '../../../model/compliance/overview'
import { dueDateText } from '../../../model/due-date-text'
import { plural, pluralWord } from '../../../model/words'

/** What wants attention first, in a sentence, and what to do about it. */
export function headlineOf(boot: ComplianceBoot) {
  const { counts, next, pastLegalDate } = overviewOf(boot)
  const { backlog, late, soon } = counts
  if (backlog) {
    const past = pastLegalDate.length ? ` (${pastLegalDate.length} past the legal date)` : ''
    const alsoLate = late ? `, and ${late} ${pluralWord(late, 'is', 'are')} late` : ''
    // With a backlog of 3 and 2 late, the title counts 5 items together, while the line below says
    // 3 were pending and adds ", and 2 are late".
    return {
      title: `${plural(backlog + late, 'item')} to clear first`,
      sub: `${backlog} ${pluralWord(backlog, 'was', 'were')} already pending when you started using VexoKX${past}${alsoLate}. Clear these first: penalties grow every month.`,
    }
  }
  if (late)
    return {
      title: `${late} ${pluralWord(late, 'item is', 'items are')} late`,
      sub: 'Past the due date. File or pay now, then mark it done.',
    }
  return {
    title: soon ? `${soon} due in the next 7 days` : 'All clear this week',
    sub: next
      ? `Next: ${next.t}, ${dueDateText(next.due, boot.today)}.`
      : 'Nothing due. Check the calendar for what is coming.',
  }
}
