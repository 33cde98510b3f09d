import { longDayText } from '../../../model/dates'
import { joinNames } from '../../../model/names'
import type { CompanyHoliday } from '../../../model/time/holidays'
import { pointsOf } from '../../kernel/points'
import type { Work } from '../../kernel/skill'
import { governmentDays } from '../holidays/government-days'

type ListedHoliday = Omit<CompanyHoliday, 'id'>

/**
 * Of days in years whose holidays nobody entered: hardly any company is open on all days of one, so an empty list tells nothing.
 * What the government closes for says which days may be meant. Nothing where the years have holidays.
 */
export async function holidaysToEnter(
  work: Work,
  days: string[],
  isMeant: (holiday: ListedHoliday) => boolean,
): Promise<{ text: string; expected: ListedHoliday[] } | undefined> {
  const all = [...new Set(days.map(day => Number(day.slice(0, 4))))]
  const lists = await Promise.all(all.map(year => work.ask('time.holidays.list', year)))
  const years = all.filter((_, place) => !lists[place]?.length)
  if (!years.length) return undefined
  const { country } = (await work.ask('time.boot')).settings
  const expected = years.flatMap(year => governmentDays(country, year)).filter(isMeant)
  const page = work.link('Holidays', 'time.holidays')
  return {
    expected,
    text: [
      `No holidays of ${joinNames(years.map(String))} are entered yet, so I can’t tell when you are closed for one. ${
        work.whoMay('time.holidays.seed').includes(work.me.id)
          ? `You add a year’s public holidays in ${page}.`
          : `A Time admin enters them in ${page}.`
      }`,
      ...(expected.length
        ? ['The government’s list has:', ...pointsOf(expected.slice(0, MOST_EXPECTED), holidayLine, page)]
        : []),
    ].join('\n'),
  }
}

const MOST_EXPECTED = 5

export const holidayLine = ({ day, name, kind, estimate }: ListedHoliday) =>
  [
    `**${longDayText(day)}**: ${name}`,
    kind === 'optional' && ', optional',
    estimate && ' (expected, the date may move)',
  ]
    .filter(Boolean)
    .join('')
