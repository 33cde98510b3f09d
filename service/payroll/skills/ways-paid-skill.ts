/*
 * Groups the active people of the current month's pay load by how their salary reaches them, and
 * lists the groups with their counts and a link to the salary page.
 */
import { joinNames } from '../../../model/names'
import { isWallet } from '../../../model/people/payout'
import { plural } from '../../../model/words'
import { skill } from '../../kernel/skill'

export const waysPaid = skill({
  name: 'salary_ways',
  title: 'Look how many are paid by bank, wallet or in cash',
  module: 'payroll',
  by: 'legacy:apiPayLoad',
  asked: [
    'How many people get their salary by bKash?',
    'Who gets their salary in cash?',
    'Who is paid through the bank?',
    'Who gets their salary by Nagad?',
    'কয়জন বিকাশে বেতন পায়?',
    'কে কে ব্যাংকে বেতন নেয়?',
  ],
  takes: {},
  async run(work) {
    const { emps } = await work.ask('legacy:apiPayLoad', work.today.slice(0, 7))
    const page = work.link('Salary', 'compliance.salary', { view: 'people' })
    // A Map keeps the order of first insertion, so the groups are listed as they first turn up in
    // emps.
    const ways = new Map<string, string[]>()
    for (const { st, bank, acct, name } of emps)
      if (st === 'Active') {
        // Without an account number the bank isn't looked at, so somebody with a wallet but no
        // number counts as cash.
        const way = acct ? (isWallet(bank) ? bank : 'Bank account') : 'No account on file, so in cash'
        ways.set(way, [...(ways.get(way) ?? []), name])
      }
    return {
      text: [
        'By the accounts on file:',
        ...[...ways].map(
          ([way, names]) =>
            `- ${way}: **${plural(names.length, 'person', 'people')}**${names.length <= NAMED ? `, ${joinNames(names)}` : ''}`,
        ),
        ...(ways.has('bKash') ? [] : ['Nobody is paid by bKash.']),
        `See ${page}.`,
      ].join('\n'),
    }
  },
})

/**
 * A group of 12 is listed by name, one of 13 is only counted.
 */
const NAMED = 12
