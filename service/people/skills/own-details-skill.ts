/*
 * Answers how people change what is on file about themselves, and prepares a request when they
 * name a new wallet for their pay. hears catches plain statements and fills in values; otherwise
 * the word lists sort the question into account, identity or nominee, and next carries a follow-up
 * back to the same skill. run answers by that sort, and only the account branch reads the profile.
 * There askedAccount may turn the wallet into a proposal, and where it gives nothing the
 * directions follow.
 */
import { latinDigits } from '../../../model/bangla-digits'
import { type PayoutAccount, payoutProblem, WALLETS } from '../../../model/people/payout'
import type { SealedDetails } from '../../../model/people/profile'
import { normText } from '../../../model/words'
import { writtenSo } from '../../assistant'
import { act, oneOf, type Proposal, skill, someForm, someText, type Work } from '../../kernel/skill'
import { newWalletIn } from './new-wallet'
import { peopleStaff } from './whom-to-ask-skill'

/**
 * Banks, wallets and words for pay all lead to 'account', since they are changed in the same
 * place.
 */
const PAID_INTO = [
  ...['bank', 'account', 'bkash', 'nagad', 'rocket', 'salary', 'pay', 'beton', 'sim'],
  ...['ব্যাংক', 'একাউন্ট', 'বিকাশ', 'নগদ', 'বেতন', 'সিম'],
]
/**
 * A word in this list leads to the answer that sends people to an admin, so it must not hold a
 * detail that they can change themselves.
 */
const CORRECTED_BY_ADMINS = [
  ...['name', 'surname', 'nam', 'nid', 'passport', 'tin', 'father', 'mother', 'babar', 'date of birth'],
  ...['birth date', 'jonmo tarikh', 'নাম', 'নামের', 'টিন', 'এনআইডি', 'জন্ম তারিখ'],
]

const OTHERS = ['someone', 'someones', 'somebody', 'employee', 'karo', 'কারো', 'কারও', 'কর্মী']

/** "Which bank account is on file for me?", "amar kon account deya ache": and not where to give a new one */
const ASKS_WHICH = writtenSo(
  '^(?!.*(?<![\\p{L}\\p{M}])(?:new|notun|chang|bod[ao]?l|নতুন|বদল))',
  ".*(?<![\\p{L}\\p{M}])(?:which|what(?:[’']?s)?|on file|do you have|is my|kon|koto|(?:de[yw]?a|dewa) (?:ach?h?e|ase)|কোন|কত|দেওয়া আছে)(?![\\p{L}\\p{M}])",
)

/**
 * Needs both “my” and a word for pay, and no question mark anywhere. “My salary to Nagad
 * 01812345678 from now on” fits; “my new Nagad is 01812345678” doesn't, as it may be just another
 * number of theirs.
 */
const OWN_PAY = writtenSo(
  '^(?=.*(?<![\\p{L}\\p{M}])(?:my|amar|আমার)(?![\\p{L}\\p{M}]))(?!.*\\?).*(?<![\\p{L}\\p{M}])(?:salary|pay|wages|beton|বেতন)(?![\\p{L}\\p{M}])',
)

/** "Changed my bank, from now on pay me at Dutch-Bangla, acc 1051234567890" */
const PAID_ELSEWHERE =
  /^(?=.*(?<!\p{L})(?:pay me|my (?:salary|pay|wages)|amar beton|beton)(?!\p{L}))(?=.*(?<!\p{L})(?:bank|acc(?:ount)?|a\/c)(?!\p{L})).*(?<!\d)\d[\d -]{7,20}\d/isu

export const ownDetails = skill({
  name: 'own_details',
  ofOther: 'person_change',
  title: 'Find where you change your own details',
  module: 'people',
  by: 'people.get',
  guides: true,
  asked: [
    'How do I change my phone number?',
    'I changed my bank account',
    'I have a new bKash number',
    'Where do I change my address?',
    'Where do I change my bank account?',
    'আমার ফোন নম্বর বদলে গেছে',
    'আমার ফোন নম্বর বদলাতে চাই',
    'আমার ঠিকানা বদলাতে চাই',
    'আমার address কীভাবে বদলাব?',
    'আমার বিকাশ নম্বর change করব কীভাবে?',
    'I moved to a new address',
    'আমার ব্যাংক একাউন্ট বদলাতে চাই',
    'আমার বেতন বিকাশ নম্বরে নিতে চাই',
    'আমার বিকাশ নম্বর বদলাব',
  ],
  hears(text) {
    // The wallet goes first because it brings a value along. Pay into a bank is heard only as
    // being about the account: its number isn't passed on, and the answer is where to enter it.
    const wallet = newWalletIn(text)
    if (wallet && OWN_PAY.test(text)) return { what: 'account', wallet }
    return PAID_ELSEWHERE.test(text) ? { what: 'account' } : undefined
  },
  takes: {
    wallet: {
      ...someText('the mobile wallet to which their pay is to go from now on, with its number'),
      aside: newWalletIn,
    },
    what: oneOf('which detail, if they name it', {
      account: PAID_INTO,
      identity: CORRECTED_BY_ADMINS,
      // “the nominee's name” is about them
      nominee: ['nominee', 'nomini', 'নমিনি', 'nominee name', 'nominir nam', 'nominee r nam', 'নমিনির নাম'],
    }),
    whose: oneOf('where it is about others, of whom nobody is named', { others: OTHERS }),
    asks: someForm('where they ask which one is on file', ASKS_WHICH),
  },
  // "is my nominee on file?", "I want to change it to my wife's name"
  next: (text, { what }) =>
    (what === 'nominee' && CHANGES_IT.test(text)) || GIVES_NEW.test(text)
      ? { skill: 'own_details', values: { what } }
      : undefined,
  // The order matters: nominee and identity are answered before whose is looked at, so a question
  // about somebody else's name gets the answer about admins and not the one about My profile.
  async run(work, { what, whose, asks, wallet }) {
    const page = work.link('My profile', 'people.me')
    // joiners alone see whom they entered
    if (what === 'nominee')
      return {
        text: `A nominee is entered on the joining form, and no page shows it afterwards, so I can’t tell whether yours is on file. Ask ${await peopleStaff(work)}.`,
      }
    if (what === 'identity')
      return {
        text: `Your name, date of birth, NID and TIN are corrected by a People admin: tell ${await peopleStaff(work)}. What is on file stands in ${page}.`,
      }
    if (whose)
      return {
        text: `Everybody changes their own in My profile${what === 'account' ? ', under Pay and payout' : ''}. A People admin can do it on their profile.`,
      }
    if (what === 'account') {
      const { sensitive } = await work.ask('people.get', work.me.id)
      // Whoever asks which account is on file gets no proposal, even if a wallet was heard in the
      // same sentence.
      const asked = wallet && !asks && askedAccount(work, wallet, sensitive)
      if (asked) return asked
      const account = sensitive && accountOf(sensitive)
      // That no account is entered is said only to those who asked which one it is; the others
      // just read where to change it.
      const unknown = asks
        ? `No account is entered in your profile, so I can’t tell which one your pay goes to: ask ${await peopleStaff(work)}. `
        : ''
      return {
        text: `${account ? `Your pay goes to **${account}**. ` : unknown}You change the account for your pay in ${page}, under Pay and payout: a new one is checked before anything goes there.`,
      }
    }
    return {
      text: `You change your number, address, photo and emergency contacts yourself, in ${page}.`,
    }
  },
})

/** Paid there only once it was checked and approved, as when they ask for it in My profile; never where it goes already. */
function askedAccount(work: Work, wallet: string, present?: SealedDetails): Proposal | undefined {
  // Digits are made Latin first, because \d doesn't match Bangla ones, though the wallet may have
  // been written with them. A provider or number that isn't found becomes empty text, and the bank
  // fields stay empty, as the account is a wallet. The name is the asker's own, never one from the
  // message.
  const account: PayoutAccount = {
    method: 'mfs',
    mfsProvider: WALLETS.find(name => normText(wallet).includes(name.toLowerCase())) ?? '',
    mfsNumber: /\d{11,12}/.exec(latinDigits(wallet))?.[0] ?? '',
    ...{ bank: '', branch: '', routing: '', accountNumber: '', accountName: work.me.name },
  }
  // The leading 0 is dropped before comparing, so that 01712345678 also equals a number kept as
  // +8801712345678. The provider has to be the same too: one phone number can have a wallet with
  // several.
  const goesThere =
    present?.payoutMethod === account.mfsProvider && present.mfsNumber.endsWith(account.mfsNumber.slice(1))
  // Undefined isn't a refusal to the asker: run goes on and tells where the pay goes now and where
  // to change it.
  if (goesThere || payoutProblem(account)) return undefined
  // This only proposes the request, marked as weighty, with the number and the name shown so that
  // a misheard digit can be noticed before it is sent.
  return {
    acts: [
      act('people.payout.request', ['', account], {
        title: 'Ask for your pay to go to another account',
        details: [
          { k: 'Account', v: `${account.mfsProvider} ${account.mfsNumber}` },
          { k: 'In the name of', v: account.accountName },
        ],
        show: { page: 'people.me', params: {} },
        weight: 'danger',
        next: 'It is checked with a call and approved first. Until then your pay goes where it did.',
      }),
    ],
  }
}

/** "I want to change my bank account", "where do I give the new one?" */
const GIVES_NEW = writtenSo(
  '^(?:where (?:do|can|should) i (?:give|put|enter|write) (?:the |my )?new one|(?:notun|নতুন) ?(?:ta|টা) (?:kothay|kot?hai|কোথায়) (?:d|l|দ|ল)[\\p{L}\\p{M}]*)[^\\p{L}\\p{M}]*$',
)
/**
 * Read only after an answer about the nominee. “Change it to my wife's name” stays with the
 * nominee, but “change my bank account” names another detail after the verb and so doesn't. It can
 * stand below the skill because next uses it only when called; the patterns used directly in takes
 * have to stand above.
 */
const CHANGES_IT = writtenSo(
  '(?<![\\p{L}\\p{M}])(?:change|update|correct|bod[ao]?l|thik kor|চেঞ্জ|বদল|পাল্টা|ঠিক কর)(?!.*(?:phone|address|bank|account|bkash|ঠিকানা|ফোন|ব্যাংক|বিকাশ))',
)

/**
 * Gives the bank with its account number, or the wallet with its phone number. Without a payout
 * method it gives that empty value itself, which run takes as no account known.
 */
const accountOf = ({ payoutMethod, bank, accountNumber, mfsNumber }: SealedDetails) =>
  payoutMethod === 'Bank' ? `${bank} ${accountNumber}` : payoutMethod && `${payoutMethod} ${mfsNumber}`
