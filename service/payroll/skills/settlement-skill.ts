import { skill, somebody } from '../../kernel/skill'

export const settlement = skill({
  name: 'final_settlement',
  title: 'Say how a final settlement is worked out',
  module: 'payroll',
  by: 'people.offboard',
  guides: true,
  asked: [
    'How do I work out the final settlement of {who}?',
    'What goes into a final settlement?',
    'What do we owe somebody who resigns?',
    'What do we have to pay when {who} leaves?',
    'কেউ চাকরি ছাড়লে কী কী টাকা দিতে হয়?',
    '{who} এর ফাইনাল সেটেলমেন্ট কীভাবে হিসাব করব?',
  ],
  takes: { who: somebody('who leaves, if they name somebody') },
  run: async (work, { who }) => ({
    text: [
      `Choose “Start leaving checklist” in the menu of ${who ? `the profile of ${work.person(who.id, who.name)}` : 'their profile'}: with their last day, it lists the pay until then and the unused leave to be paid.`,
      'Gratuity isn’t worked out there. For whoever served long enough, it is 30 days’ basic for each year, and 45 from ten years on.',
    ].join('\n'),
  }),
})
