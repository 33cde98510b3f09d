/*
 * Answers questions about the tax on salaries with a text built from the rules of the current
 * income year, asked from payroll.tds.rules. Amounts and rates are read at each run; the wording
 * and the age of 65 are fixed here.
 */
import { formatTaka } from '../../../model/money-text'
import { skill } from '../../kernel/skill'

export const taxRules = skill({
  name: 'salary_tax_rules',
  title: 'Say how tax on salaries is worked out',
  module: 'payroll',
  by: 'payroll.tds.rules',
  guides: true,
  asked: [
    'How is the tax on my salary worked out?',
    'How much income is free of tax?',
    'What are the income tax slabs?',
    'What is the tax free limit?',
    'From which salary on do I pay tax?',
    'কত টাকা আয় পর্যন্ত কর দিতে হয় না?',
    'বেতনের কর কীভাবে হিসাব করা হয়?',
    'করমুক্ত আয়ের সীমা কত?',
  ],
  takes: {},
  async run(work) {
    const { years, current } = await work.ask('payroll.tds.rules')
    const rules = years.find(({ fy }) => fy === current)
    if (!rules) return { text: `There are no tax rules for ${current} yet.` }
    // A slab is a pair of width and rate: a rate of 0.1 with a width gives "10% of the next" and
    // the amount, and a width of null gives "the rest". Rounding clears what floating point adds,
    // as 0.07 * 100 is slightly more than 7.
    const { thresholds, slabs, exemption } = rules
    return {
      text: [
        `In the income year ${current}, **${formatTaka(thresholds.general)}** a year is free of tax, ${formatTaka(thresholds.womenSenior)} for women and whoever is 65 or older.`,
        'Of what is above that, the tax is:',
        ...slabs.map(
          ([width, rate]) =>
            `- ${Math.round(rate * 100)}% of ${width ? `the next ${formatTaka(width)}` : 'the rest'}`,
        ),
        `A part of the salary counts as no income, up to ${formatTaka(exemption.cap)} a year. A month’s share of the tax is kept back from each salary.`,
      ].join('\n'),
      found: current,
    }
  },
})
