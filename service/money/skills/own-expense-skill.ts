/*
 * Tells people how money they spent for the company comes back to them, mostly by naming whom to
 * give the bill to. A ride fare to be claimed is heard by its own pattern, and so is a follow-up
 * asking when the money comes. The run first sets apart the question of how much somebody has paid
 * so far, which the directors’ figures answer, and whatToDo words the reply to the rest. The
 * patterns declared below the skill are read inside its functions, so these can only be called
 * once the module has loaded.
 */
import { lowerFirst } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { oneOf, skill, somebody, someForm, someNumber, type Work } from '../../kernel/skill'
import { whereOpen } from '../../kernel/where-open'
import { payOffice } from '../../payroll'
import { bookkeepers } from '../../people'
import { toDirectors } from './money-skills'

/** "Did my expense claim get paid?", "is my claim approved yet", "amar bill er taka ki dise" */
const IS_PAID = new RegExp(
  '^(?:did|has|have|was|is|were|are)(?!\\p{L}).*(?:paid|approved|reimbursed|settled|cleared|processed|come through|refund|(?:money|fare|cash|taka|cost|bill|expenses?|it|pay|paid)(?: \\p{L}+)? back)(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:ki|কি) (?:ferot |ফেরত )?(?:pai[sc]h?i|peye[sc]h?i|পাইছি|পাইসি|পেয়েছি|dise|diyeche|deya hoise|pas hoise|pass hoise|দিয়েছে|দিছে|দেওয়া হয়েছে|পাস হয়েছে)'.normalize(
    'NFKC',
  ),
  'iu',
)

/** "Taka ta kobe pabo", "when will I get it back?": of what was just spoken of, and never the salary */
const WHEN_PAID = new RegExp(
  `^(?:(?:and|so|ok|ar|to|আর|তো|তাহলে),? )*(?:${[
    "when (?:(?:do|will|would|can) (?:i|we) |(?:i|we)(?:['’]ll| will) )(?:get|receive|have|be) (?:(?:it|that|this|the|my|paid|money|taka|cash|back|refund(?:ed)?|reimbursed)(?: |(?=[^\\p{L}]*$)))*",
    '(?:(?:amar|ei|oi|আমার|এই|ওই) )?(?:(?:taka|eta|ota|টাকা|এটা|ওটা) ?(?:ta|টা)? )?(?:ami |আমি )?(?:kobe|kokhon|কবে|কখন) (?:ferot |ফেরত )?(?:pab|পাব|dib|deb|দিব|দেব)[\\p{L}\\p{M}]*(?: (?:taka|টাকা) ?(?:ta|টা)?)?',
  ].join('|')})[^\\p{L}\\p{N}]*$`.normalize('NFKC'),
  'iu',
)

/** "Will I get my 399 taka back?", "amar taka ferot pabo kobe": it may have been cut from their pay */
const GETS_BACK = new RegExp(
  [
    '^(?!.*(?<![\\p{L}\\p{M}])(?:spen[dt]|paid|pay|company|pocket|bill|receipt|expense|claim|fare|bought|khoroch|kin|খরচ|কিন|পকেট|বিল|ভাড়া))',
    '.*(?:(?<!\\p{L})get (?:[^\\s,.?!]+ ){1,5}back(?!\\p{L})|(?<![\\p{L}\\p{M}])(?:ferot|ফেরত) (?:pab|পাব)).*$',
  ]
    .join('')
    .normalize('NFKC'),
  'iu',
)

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
    'Did my expense claim get paid?',
  ],
  // An empty object means that the question is heard without any value, and so ends in the general
  // answer. The pattern wants both a ride’s fare and a word for handing it in, in whichever order
  // and even on different lines of the text.
  hears: text => (FARE_TO_CLAIM.test(text) ? {} : undefined),
  // The whole text goes along as `paid`. whatToDo only looks whether there is one, so its wording
  // doesn’t change the answer.
  next: text => (WHEN_PAID.test(text) ? { skill: 'own_expense', values: { paid: text } } : undefined),
  takes: {
    amount: someNumber('how much'),
    who: somebody('who paid it'),
    paid: someForm('where they ask whether it was paid back already, such as "did it get paid"', IS_PAID),
    back: someForm('where they ask to get something back, and not that they spent it', GETS_BACK),
    about: oneOf('where they want to approve what somebody else claims', {
      approve: ['approve', 'approval', 'pass', 'onumodon', 'অনুমোদন', 'পাস'],
    }),
  },
  // The sum is asked for with `about: 'me'`, so it tells of the person asking and not of all
  // directors. Where whereOpen gives nothing back, the bookkeepers are named instead. A missing
  // `asked` fits no pattern and goes to whatToDo.
  run: async (work, { about, paid, back }) => {
    if (!HOW_MUCH_PAID.test(work.asked ?? '')) return { text: await whatToDo(work, { about, paid, back }) }
    const own = await whereOpen(Promise.resolve(toDirectors.run(work, { about: 'me' })))
    return own ?? { text: `What you paid yourself isn’t added up here: ask ${await bookkeepers(work)}.` }
  },
})

/** "Ami nijer pocket theke company te mot koto taka disi?" */
const HOW_MUCH_PAID = writtenSo(
  '^how much (?:money )?(?:have|did) i (?:\\p{L}+ )?(?:put|pa(?:y|id)|spen[dt]|give|given)(?!\\p{L})',
  '|(?<![\\p{L}\\p{M}])(?:koto|কত)(?: (?:taka|টাকা))? (?:d[iy]\\w*[sh]i|dilam|দি(?:য়েছি|ছি|সি|লাম))[^\\p{L}\\p{M}]*$',
)

async function whatToDo(
  work: Work,
  { about, paid, back }: Partial<Record<'about' | 'paid' | 'back', string | undefined>>,
) {
  // The order decides where several values were heard: whether it was paid comes before approving,
  // and approving before getting it back. For the third, the first letter of howToGetItBack is
  // made small, because “Give the bill …” follows a comma there.
  return paid
    ? `No expense claims are kept here, so I can't see whether yours was paid, or when it will be. Ask ${await bookkeepers(work)}.`
    : about
      ? `No expense claims are kept here, so that there is none to approve. Whoever paid something for the company gives the bill to ${await bookkeepers(work)}, to have it recorded and paid back.`
      : back
        ? `If it was cut from your pay, ask ${await payOffice(work)}. If you paid it for the company, ${lowerFirst(await howToGetItBack(work))}`
        : `There is no form for that here. ${await howToGetItBack(work)}`
}

/** "সিএনজি ভাড়া ৪৫০ টাকা খরচ হইছে, এটা জমা দাও", "submit my taxi fare" */
const FARE_TO_CLAIM = new RegExp(
  '^(?=.*(?<![\\p{L}\\p{M}])(?:cng|ri[ck]+sh?aw?|taxi|uber|bus|train|সিএনজি|রিকশা|রিক্সা|ট্যাক্সি|উবার|বাস|ট্রেন)[\\p{L}\\p{M}]*(?: er)? (?:fare|[bv]h?ara|ভাড়া))(?=.*(?<![\\p{L}\\p{M}])(?:submit|claim|joma d|ferot|জমা দ|ফেরত))'.normalize(
    'NFKC',
  ),
  'isu',
)

/**
 * Has to stay a full sentence that begins with a verb, since whatToDo uses it both on its own and
 * after “If you paid it for the company,”.
 */
export const howToGetItBack = async (work: Work) =>
  `Give the bill or receipt to ${await bookkeepers(work)}. Where you paid it yourself, say so: they record it, and you get the money back.`
