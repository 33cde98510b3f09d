import { oneOf, skill, somebody, someNumber } from '../../kernel/skill'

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
    'Approve the expense claim of {who}',
  ],
  hears: text => (FARE_TO_CLAIM.test(text) ? {} : undefined),
  takes: {
    amount: someNumber('how much'),
    who: somebody('who paid it'),
    about: oneOf('where they want to approve what somebody else claims', {
      approve: ['approve', 'approval', 'pass', 'onumodon', 'অনুমোদন', 'পাস'],
    }),
  },
  run: async (_work, { about }) => ({
    text: about
      ? 'No expense claims are kept here, so that there is none to approve. Whoever paid something for the company gives the bill to whoever keeps the books: they record it and pay it back.'
      : `There is no form for that here. ${HOW_TO_GET_IT_BACK}`,
  }),
})

/** "সিএনজি ভাড়া ৪৫০ টাকা খরচ হইছে, এটা জমা দাও", "submit my taxi fare" */
const FARE_TO_CLAIM = new RegExp(
  '^(?=.*(?<![\\p{L}\\p{M}])(?:cng|ri[ck]+sh?aw?|taxi|uber|bus|train|সিএনজি|রিকশা|রিক্সা|ট্যাক্সি|উবার|বাস|ট্রেন)[\\p{L}\\p{M}]*(?: er)? (?:fare|[bv]h?ara|ভাড়া))(?=.*(?<![\\p{L}\\p{M}])(?:submit|claim|joma d|ferot|জমা দ|ফেরত))'.normalize(
    'NFKC',
  ),
  'isu',
)

export const HOW_TO_GET_IT_BACK =
  'Give the bill or receipt to whoever keeps the books, or to your manager. Where you paid it yourself, say so: they record it and pay you back.'
