/*
 * Makes an ordered list of cards from a year's numbers: an opening, what the person did, what the
 * company did if the summary has it, and a closing. `tell` adds to one shared list, so the order
 * of the calls is the order of the cards. The opening and the closing are always there, which
 * leaves two cards for a year without any numbers. `storyText` later turns the same cards into
 * plain text.
 */
import type { YearSummary } from '../../../model/shell/year'
import { pluralWord, withFullStop } from '../../../model/words'

export interface YearSlide {
  kicker: string
  /**
   * Left out on cards that only say something; `storyText` skips those.
   */
  n?: number
  line: string
  /** whose picture it shows */
  page: string
}

/** The story of a year, card by card; a number of 0 has none. */
export function yearSlides({ year, you, company }: YearSummary, name: string, companyName: string) {
  const slides: YearSlide[] = [
    {
      kicker: String(year),
      line: withFullStop(`${name}, here is your year at ${companyName}`),
      page: 'home',
    },
  ]
  const tell = (kicker: string, n: number | undefined, line: string, page: string) => {
    // Drops 0 and undefined alike, so a number missing from the summary needs no check by the
    // caller.
    if (n) slides.push({ kicker, n, line, page })
  }
  // The line is put together before `tell` looks at the number, so a missing one has to count as 0
  // here. Only the word comes back, "call" for 1 and "calls" for 2, because the number has its own
  // place on the card.
  const counted = (n = 0, word: string, many?: string) => pluralWord(n, word, many)

  tell(
    'You called',
    you.calls,
    `${counted(you.calls, 'call')} to people who asked to hear from you.`,
    'leads.today',
  )
  tell(
    'You won',
    you.customers,
    `${counted(you.customers, 'customer')}. Each one started as a call.`,
    'leads.journey',
  )
  tell(
    'You finished',
    you.items,
    `${counted(you.items, 'item')} of work, moved all the way to done.`,
    'projects.issues',
  )
  tell('You learned', you.courses, `${counted(you.courses, 'course')} finished.`, 'training.courses')
  tell('You sent', you.messages, `${counted(you.messages, 'message')} to your team.`, 'chat')

  // An empty company part still brings the 'Together' card, just with no numbers after it.
  if (company) {
    const people = (n?: number) => counted(n, 'person', 'people')
    slides.push({ kicker: 'Together', line: `And here is ${companyName}'s year.`, page: 'people.directory' })
    tell('Joined', company.joined, `new ${people(company.joined)} on the team.`, 'people.joining')
    tell('Hired', company.hired, `${people(company.hired)} through Hiring.`, 'hiring.candidates')
    tell('Leads in', company.leads, `${people(company.leads)} asked about you.`, 'leads.list')
    tell('Calls', company.calls, 'made by the team.', 'leads.today')
    tell('Customers', company.customers, 'won this year.', 'leads.journey')
    tell(
      'Work done',
      company.items,
      `${counted(company.items, 'item')} finished across every team.`,
      'projects.issues',
    )
    tell(
      'Learning',
      company.courses,
      `${counted(company.courses, 'course')} finished by the team.`,
      'training.courses',
    )
    tell(
      'Books',
      company.months,
      `${counted(company.months, 'month')} closed, every check passed.`,
      'money.close',
    )
  }
  // The closing looks ahead: the story of 2026 ends with "Here's to 2027".
  slides.push({
    kicker: `Here's to ${year + 1}`,
    line: 'Thank you for the work behind every number.',
    page: 'home',
  })
  return slides
}

/** The numbers as a text to send, a line each. */
export const storyText = (slides: YearSlide[]) =>
  slides
    .filter(({ n }) => n)
    .map(({ kicker, n, line }) => `${kicker}: ${n?.toLocaleString('en-IN')} ${line}`)
    .join('\n')
