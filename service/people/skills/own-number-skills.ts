/*
 * Answers three kinds of wishes: to change one's own phone number, to hear how far one's own new
 * payout account has come, and to see whose accounts are changing. The first returns an act to be
 * confirmed and writes nothing itself; the other two read people.payouts and put it into words.
 * Both of those use stepLeft for the step still ahead, so the person and whoever handles the
 * accounts read the same wording. waitsFor picks out the changes that the asker can take further.
 */
import { latinDigits } from '../../../model/bangla-digits'
import { shortDate } from '../../../model/dates'
import { joinNames } from '../../../model/names'
import type { PayoutChange } from '../../../model/people/payout'
import { plural } from '../../../model/words'
import { leftIn, seenIn } from '../../kernel/as-seen'
import { pointsOf } from '../../kernel/points'
import { act, needed, skill, someForm, undoBy, type Work } from '../../kernel/skill'

/**
 * Ten to fifteen digits, Latin or Bangla, with at most one space or hyphen between two of them:
 * one digit, then 9 to 14 more. “01711-000333” fits as 1 + 10. The lookarounds refuse a stretch
 * cut out of a longer run of letters or digits.
 */
const A_NUMBER = /(?<![\p{L}\p{N}])\+?[\d০-৯](?:[ -]?[\d০-৯]){9,14}(?![\p{L}\p{N}])/u

const newNumber = skill({
  name: 'own_number',
  ofOther: 'person_change',
  title: 'Change your phone number',
  module: 'people',
  by: 'people.update',
  asked: [
    'My new phone number is {phone}',
    'Change my phone number to {phone}',
    'Put my new number {phone} in my profile',
    'আমার নতুন নম্বর {phone}',
    'আমার ফোন নম্বর {phone} করে দাও',
  ],
  hears(text) {
    // Both patterns must match: OWN_NUMBER tells whether the sentence is about one's own phone,
    // and A_NUMBER takes out the digits as typed, which run converts later.
    const phone = OWN_NUMBER.test(text) ? A_NUMBER.exec(text)?.[0] : undefined
    return phone ? { phone } : undefined
  },
  takes: { phone: needed(someForm('the new number', A_NUMBER), 'What is your new number?') },
  async run(work, { phone: typed }) {
    const { phone: before = '' } = await work.ask('people.get', work.me.id)
    // Converted before the comparison, so the number on file typed again in Bangla digits is
    // recognised as the same and no act is proposed.
    const phone = latinDigits(typed).trim()
    if (phone === before) return { text: `${phone} is the number in your profile already.` }
    // The number read above goes into the act as what was seen, and into the undo as what to put
    // back. With none on file before, both are left out, so such a change carries no undo.
    return {
      acts: [
        act('people.update', [work.me.id, { phone }], {
          title: 'Change your phone number',
          details: [
            { k: 'Now', v: before || 'None on file' },
            { k: 'Then', v: phone },
          ],
          show: { page: 'people.me', params: {} },
          // a new payout account is checked with a call to it
          weight: 'danger',
          ...(before && {
            seen: seenIn('people.get', [work.me.id], { phone: before }),
            undo: {
              ...undoBy('people.update', [work.me.id, { phone: before }]),
              asLeft: leftIn('people.get', [work.me.id], ['phone']),
            },
          }),
        }),
      ],
    }
  },
})

/** "Amar notun number 01711…, profile e bosai dao": without a word of bKash or a bank, which pay goes to. */
const OWN_NUMBER =
  /^(?!.*(?:bkash|nagad|rocket|bank|বিকাশ|নগদ|রকেট|ব্যাংক))(?=.*(?:\b(?:new|notun|now|chang\w*|update)\b|নতুন|বদল)).*(?:\b(?:my|amar)|আমার) (?:(?:new|notun|phone|mobile|নতুন|ফোন|মোবাইল) )*(?:number|phone|mobile|nombor|নম্বর|নাম্বার|ফোন)/isu

const accountChange = skill({
  name: 'own_account_change',
  title: 'Look what became of your new account',
  module: 'people',
  by: 'people.payouts',
  asked: [
    'Is my new bank account approved yet?',
    'Has my account for the salary been changed?',
    'What happened with my new bKash number?',
    'আমার ব্যাংক একাউন্ট বদলানোর কী হলো?',
    'আমার নতুন একাউন্ট কি হয়ে গেছে?',
  ],
  takes: {},
  async run(work) {
    // only what is under way is told here, one change a person
    const change = (await work.ask('people.payouts')).find(({ pid }) => pid === work.me.id)
    const page = work.link('My profile', 'people.me')
    if (!change)
      return { text: `No change of your account is under way. Where your pay goes now stands in ${page}.` }
    const { where, status, agreed, by } = change
    // A request that the person hasn't agreed to needs their own word first. Once it is approved,
    // a missing agreement no longer matters and the step ahead is told instead.
    if (!agreed && status !== 'Approved')
      return { text: `${by} asked to pay you into ${where}. Say in ${page} whether it is yours.` }
    return {
      text: `Your new account is ${where}: ${stepLeft(change)}. Until then your pay goes where it did.`,
    }
  },
})

/**
 * All three texts are built before one is picked, so shortDate also gets the effective date of a
 * change that is only Requested.
 */
const stepLeft = ({ status, effective }: Pick<PayoutChange, 'status' | 'effective'>) =>
  ({
    Requested: 'it still has to be checked with a call',
    Verified: 'it was checked, and still has to be approved',
    Approved: `it is approved, and counts from ${shortDate(effective)}`,
  })[status as 'Requested' | 'Verified' | 'Approved']

/** Whoever asked for it, or took a step before, leaves the next one to others. */
const waitsFor = (work: Work, { status, agreed, waits }: PayoutChange) =>
  !waits &&
  (status === 'Requested'
    ? agreed && work.whoMay('people.payout.verify').includes(work.me.id)
    : status === 'Verified' && work.whoMay('people.payout.approve').includes(work.me.id))

const accountsChanging = skill({
  name: 'accounts_changing',
  title: 'Look who changes the account for their salary',
  module: 'people',
  by: 'people.payouts',
  asked: [
    'Who changed their bank account?',
    'Does any change of a bank account wait?',
    'Did anybody change their bank account since the last payroll?',
    'Which new payout accounts have to be checked?',
    'কে কে ব্যাংক একাউন্ট বদলেছে?',
    'কারো ব্যাংক একাউন্ট বদলানোর আবেদন আছে?',
  ],
  takes: {},
  async run(work) {
    const changes = await work.ask('people.payouts')
    const page = work.link('Joining', 'people.joining')
    // those that count already aren't listed any more
    const onlyOpen = 'Changes that were finished before aren’t listed here.'
    if (!changes.length) return { text: `No change of an account that you can see is under way. ${onlyOpen}` }
    // A Requested change counts once it is agreed to and the asker may verify; a Verified one if
    // the asker may approve. One with waits set is left to others. Of 3 changes, 1 may wait for
    // the asker while all 3 are still listed below.
    const toCheck = changes.filter(change => waitsFor(work, change))
    return {
      text: [
        toCheck.length
          ? `**${plural(toCheck.length, 'change')}** ${toCheck.length === 1 ? 'waits' : 'wait'} for you: ${joinNames(toCheck.map(({ name }) => name))}.`
          : 'No change waits for you to check it.',
        `${plural(changes.length, 'change')} of accounts for the salary that you can see ${changes.length === 1 ? 'is' : 'are'} under way:`,
        ...pointsOf(
          changes,
          ({ pid, name, where, at, ...change }) =>
            `${work.person(pid, name)}: to ${where}, asked on ${shortDate(at)}; ${stepLeft(change)}`,
          page,
        ),
        onlyOpen,
      ].join('\n'),
      found: plural(changes.length, 'change'),
    }
  },
})

export const ownNumberSkills = [newNumber, accountChange, accountsChanging]
