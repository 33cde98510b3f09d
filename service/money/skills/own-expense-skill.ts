import { skill, someNumber } from '../../kernel/skill'

/** For everybody: most who pay for the company themselves see nothing of its books. */
export const ownExpense = skill({
  name: 'own_expense',
  title: 'Say how you get back what you paid',
  module: 'money',
  by: 'boot',
  guides: true,
  asked: [
    'How do I get back money that I spent for the company?',
    'I paid {amount} out of my own pocket',
    'I paid from my own pocket',
    'Where do I claim my expenses?',
    'How do I get reimbursed?',
    'নিজের পকেট থেকে খরচ করেছি, ফেরত পাব কীভাবে?',
    'নিজের টাকায় কিনেছি, টাকা কীভাবে পাব?',
  ],
  takes: { amount: someNumber('how much') },
  run: async () => ({ text: `There is no form for that here. ${HOW_TO_GET_IT_BACK}` }),
})

export const HOW_TO_GET_IT_BACK =
  'Give the bill or receipt to whoever keeps the books, or to your manager. Where you paid it yourself, say so: they record it and pay you back.'
