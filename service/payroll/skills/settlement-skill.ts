import { isLongServing, linkedPay } from '../../../model/grades/linked-pay'
import { formatTaka } from '../../../model/money-text'
import { typedTaka } from '../../../model/payroll/salary-line'
import { inWords } from '../../../model/payroll/short-names'
import { skill, somebody, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'

export const settlement = skill({
  name: 'final_settlement',
  title: 'Say how a final settlement is worked out',
  module: 'payroll',
  by: 'records.boot',
  guides: true,
  asked: [
    'How do I work out the final settlement of {who}?',
    'What goes into a final settlement?',
    'What do we owe somebody who resigns?',
    'What do we have to pay when {who} leaves?',
    'How much gratuity does {who} get?',
    'কেউ চাকরি ছাড়লে কী কী টাকা দিতে হয়?',
    '{who} এর ফাইনাল সেটেলমেন্ট কীভাবে হিসাব করব?',
    '{who} এর গ্র্যাচুইটি কত?',
  ],
  takes: { who: somebody('who leaves, if they name somebody') },
  async run(work, { who }) {
    const gratuity = await gratuityPerYear(work, who?.id)
    return {
      text: [
        ...(gratuity
          ? [
              `By ${who ? `the basic of ${who.name}` : 'your basic'}, a year of service brings **${formatTaka(gratuity)}** of gratuity.`,
            ]
          : []),
        'A final settlement is the pay until the last day, the unused leave and, for whoever served long enough, gratuity: 30 days’ basic for each year, 45 from ten years on.',
        `A People admin chooses “Start leaving checklist” in the menu of ${who ? `the profile of ${work.person(who.id, who.name)}` : 'somebody’s profile'}: it lists the pay and the leave.`,
      ].join('\n'),
    }
  },
})

/** Of whoever asks, unless they do the salaries or answer for others. */
async function gratuityPerYear(work: Work, who?: string) {
  const salaries = await whereOpen(work.ask('legacy:apiPayLoad', work.today.slice(0, 7)))
  const profile = salaries?.emps.find(({ person }) => person === who)
  if (profile) {
    const basic = typedTaka(inWords(profile).amounts.basic)
    const start = profile.start && `${profile.start.slice(0, 7)}-01`
    return linkedPay(basic, { pf: false, pfPct: null }, isLongServing(start, work.today)).gratuityPerYear
  }
  if (who || salaries || work.me.role !== 'member') return 0
  return (await whereOpen(work.ask('grades.person.get', work.me.id)))?.money?.linked.gratuityPerYear
}
