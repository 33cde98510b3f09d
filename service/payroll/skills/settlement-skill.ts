/*
 * Answers what is due when somebody leaves, with the gratuity worked out for one person where
 * their basic pay can be found, and in general words otherwise. servedOf gathers basic pay and
 * time served, from the month's salaries first and from the grades when those give no profile. The
 * run then builds its lines from that result or from its absence.
 */
import { typedTaka } from '../../../model/payroll/salary-line'
import { inWords } from '../../../model/payroll/short-names'
import { gratuityTold, servedBy } from '../../grades'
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
    // The pointer to the leaving checklist drops out when the figures are the asker's own, or when
    // the named person already has a last day.
    const gratuity = await servedOf(work, who)
    return {
      text: [
        ...(gratuity
          ? [
              gratuityTold(gratuity),
              'The pay until the last day and the unused leave are settled as well, within 30 working days.',
            ]
          : [
              'A final settlement is the pay until the last day, the unused leave and gratuity, within 30 working days.',
              gratuityTold(),
            ]),
        ...(gratuity && (!who || gratuity.lastDay)
          ? []
          : [
              `A People admin chooses “Start leaving checklist” in the menu of ${who ? `the profile of ${work.person(who.id, who.name)}` : 'somebody’s profile'}: it lists the pay, the leave and the gratuity.`,
            ]),
      ].join('\n'),
    }
  },
})

/** Of whoever asks, unless they do the salaries or answer for others. */
async function servedOf(work: Work, who?: { id: string; name: string }) {
  const salaries = await whereOpen(work.ask('legacy:apiPayLoad', work.today.slice(0, 7)))
  if (!who && (salaries || work.me.role !== 'member')) return undefined
  const { id, name } = who ?? work.me
  // Salary entries have an id of their own, so the person is matched first and the profile is then
  // asked for by the entry's id.
  const known = salaries?.emps.find(({ person }) => person === id)
  const profile = known && inWords(await work.ask('payroll.profiles.get', known.id))
  const grade = profile ? undefined : await whereOpen(work.ask('grades.person.get', id))
  const served = profile
    ? {
        ...{ basic: typedTaka(profile.amounts.basic), today: work.today },
        // of whoever is no colleague, the month alone is known
        ...(profile.served ?? { start: profile.start && `${profile.start.slice(0, 7)}-01` }),
      }
    : grade && servedBy(grade, work.today)
  // A basic of zero or none counts as unknown, which brings back the general answer. The name
  // stays empty for the asker's own figures.
  return served?.basic ? { ...served, name: id === work.me.id ? undefined : name } : undefined
}
