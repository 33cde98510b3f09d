/*
 * Builds the obligations towards RJSC, banks, members and others that follow from company
 * decisions, plus the yearly accounts of a one person company. Apart from that yearly entry, each
 * one comes out of `after`, which joins a row of RJSC_FILINGS (title, days and law) with the guide
 * text written here; `withRjsc` goes through `after` too and fills in the common steps for handing
 * in a form. The yearly entry is written out in full because it has a due code that depends on the
 * year end, while the others have an empty one. The list is built as the module loads, so the
 * constants it uses have to stand above it.
 */
import { isCompany } from '../../../model/compliance/setup'
import { RJSC_FILINGS, type RjscFiling } from '../../../model/secretarial/filings'
import { endsInDecember, firstYearEnd } from './company-years'
import type { Obligation } from './obligation'
import { OFFICIAL, writeGuide } from './write-guide'

/**
 * Taken from the parameter of writeGuide, so that the texts here follow its shape: a field that
 * becomes required there shows up as a type error at each call that lacks it.
 */
type Written = Parameters<typeof writeGuide>[0]

/**
 * One array for OB-037 and for every filing made by `withRjsc`, so a changed step or document name
 * shows in the guides of all of them. Keep the wording free of anything that holds for a single
 * form. It is read while FILINGS is being built, and as a `const` it has to stay above that list,
 * or loading the module throws.
 */
const HAND_IN: Written['steps'] = [
  {
    t: 'Fill in the form',
    d: 'Take names, dates and numbers from the minutes as they stand there. A director signs.',
    ...OFFICIAL.rjsc,
  },
  {
    t: 'Pay the fee',
    d: 'It is Tk 200 for each document, and more for new capital. The site shows where to pay it.',
    doc: 'RJSC fee receipt',
  },
  {
    t: 'Hand it in',
    d: 'Keep a copy of all that you filed, with the acknowledgement.',
    doc: 'Filed form with acknowledgement',
  },
]

/**
 * Used by OB-037 directly and by `after` for each entry whose authority is exactly 'RJSC'. Like
 * HAND_IN it is read while the list is built, so it can't move below FILINGS.
 */
const LATE_FEE =
  'Tk 500 for each year begun, 700 beyond three years, and a fine for the company and its officers.'

/** What follows from a decision: recording it in Company secretarial adds the task, and so does adding one by hand. */
export const FILINGS: Obligation[] = [
  {
    id: 'OB-037',
    t: 'File the accounts of the one person company',
    cat: 'RJSC & board',
    auth: 'RJSC',
    rep: 'Yearly',
    // 180 days after the year
    rule: company => (endsInDecember(company) ? 'Y 06-28' : 'Y 12-27'),
    ofYear: true,
    since: firstYearEnd,
    shift: 'Working day before',
    remind: '60, 30, 14, 7, 1',
    law: 'Companies Act 1994 s.392',
    miss: LATE_FEE,
    // Compares the start of the company type as text, so renaming that type in the setup answers
    // would silently drop this obligation. The two due codes above count 180 days from the year
    // end: from 30 June that is 27 December, and from 31 December it is 28 June in a leap year and
    // 29 June in others, so that the fixed 28 June is never late.
    appliesTo: ({ type }) => type.startsWith('One person'),
    guide: writeGuide({
      summary:
        'A one person company has no general meeting. Its accounts go to RJSC within 180 days after the year ends.',
      before: ['The audited accounts, signed by the director'],
      steps: HAND_IN,
    }),
  },
  withRjsc('OB-091', 'xii', {
    summary: 'RJSC keeps a list of the directors and managers of each company. Tell it who joined or left.',
    before: ['The signed minutes', 'Name, address, nationality and other directorships of each'],
  }),
  withRjsc('OB-092', 'ix', {
    summary: 'A new director agrees in writing to hold the office. The consent goes to RJSC.',
    needs: ['OB-091'],
    before: ['Form IX, signed by the new director', 'Their e-TIN and national identity card'],
  }),
  withRjsc('OB-093', 'vi', {
    summary:
      'Official letters go to the registered office, and count as received there. Tell RJSC when it moves.',
    before: ['The signed minutes', 'The new address, with the rent agreement'],
  }),
  after('OB-094', 'lic', 'City corporation, NBR', {
    summary:
      'A new name, address or director has to be in your trade licence, e-TIN and VAT registration as well. Banks and customers compare them.',
    before: ['The certified copy from RJSC, or the signed minutes', 'The trade licence'],
    steps: [
      {
        t: 'Change the trade licence',
        d: 'Apply where it was issued, with the paper that shows the change.',
        doc: 'Trade licence',
      },
      {
        t: 'Change the e-TIN',
        d: 'Update the company’s details with the tax office.',
        ...OFFICIAL.nbr,
        doc: 'e-TIN certificate',
      },
      {
        t: 'Change the VAT registration',
        d: 'Ask for an amendment in your VAT account, within 15 days if you can.',
        ...OFFICIAL.vat,
        doc: 'VAT registration (BIN) certificate',
      },
    ],
  }),
  withRjsc('OB-095', 'xv', {
    summary: 'When the company issues new shares, RJSC gets a list of who holds them and what they paid.',
    before: ['The signed minutes', 'Names, addresses and shares of the new holders', 'Proof that they paid'],
  }),
  after('OB-096', 'cert', 'Members', {
    summary: 'Each member gets a certificate for their new shares. It is stamped, numbered and signed.',
    before: ['The certificates from Company secretarial', 'Stamps for their value'],
    steps: [
      {
        t: 'Print and stamp them',
        d: 'Print each certificate and put on the stamps that its value asks for.',
      },
      { t: 'Have them signed', d: 'Two directors sign, or a director and the secretary.' },
      {
        t: 'Hand them over',
        d: 'Let each member sign for theirs.',
        doc: 'Signed receipts of share certificates',
      },
    ],
  }),
  after('OB-097', 't117', 'RJSC', {
    summary:
      'A transfer of shares counts once it is lodged with RJSC. Whoever gives the shares away signs again there, in person.',
    before: [
      'Form 117, signed by both and stamped',
      'The old share certificate',
      'Both national identity cards',
    ],
    steps: [
      {
        t: 'Pay the stamp duty',
        d: 'It is worked out from the price or value of the shares.',
        doc: 'Stamped Form 117',
      },
      {
        t: 'Lodge the transfer',
        d: 'Hand in the form and pay the fee.',
        ...OFFICIAL.rjsc,
        doc: 'RJSC receipt',
      },
      { t: 'Sign in person', d: 'The one who gives the shares away comes to RJSC with their identity card.' },
    ],
    notes: 'Who may sign for a member who lives abroad, and what tax is due on the gain.',
  }),
  withRjsc('OB-098', 'xviii', {
    summary:
      'When a bank takes the company’s property as security, the charge has to be registered. Otherwise it is void, and the bank can ask for its money back at once.',
    before: ['The loan and security papers', 'The signed minutes'],
  }),
  withRjsc('OB-099', 'sat', {
    summary:
      'Once a secured loan is paid back, tell RJSC with Form XXVIII, so that the property is free again in everybody’s eyes.',
    before: ['The bank’s letter that nothing is owed'],
  }),
  withRjsc('OB-100', 'viii', {
    summary:
      'Members pass a special resolution for the weightiest changes, such as a new name or new Articles. RJSC gets a copy.',
    before: ['The notice of the meeting', 'The signed minutes with the resolution'],
  }),
  withRjsc('OB-101', 'iv', {
    summary: 'The company may issue shares only up to its authorised capital. Tell RJSC when you raise it.',
    needs: ['OB-100'],
    before: ['The signed minutes', 'The changed Memorandum and Articles'],
    notes: 'The fee rises with the new capital: ask for it first.',
  }),
  withRjsc('OB-102', 'x', {
    summary:
      'After each Annual General Meeting, RJSC gets a list of the members, the directors and the capital. Without it the company can’t get certified copies.',
    needs: ['OB-014'],
    before: ['The signed minutes of the meeting', 'The register of members as at the day of the meeting'],
  }),
  withRjsc('OB-103', 'acc', {
    summary: 'The accounts that the members adopted go to RJSC, with the auditor’s report.',
    needs: ['OB-014'],
    before: ['The audited accounts, signed by two directors', 'The signed minutes of the meeting'],
  }),
  after('OB-104', 'aud', 'Auditor', {
    summary: 'The auditor hears of the appointment in writing, and says in writing that they accept it.',
    before: ['The signed minutes'],
    steps: [
      {
        t: 'Send the letter of appointment',
        d: 'Company secretarial writes it with the decision.',
        doc: 'Letter of appointment',
      },
      { t: 'Get the consent', d: 'The auditor signs and sends it back.', doc: 'Auditor’s consent' },
      {
        t: 'Let the auditor tell RJSC',
        d: 'The auditor reports the appointment themselves: ask for a copy.',
        doc: 'Auditor’s notice to RJSC',
      },
    ],
  }),
  after('OB-105', 'bank', 'Bank', {
    summary: 'The bank opens the account once it has the board’s decision and the papers of the company.',
    before: [
      'Certified copy of the resolution',
      'Certificate of incorporation, Articles and trade licence',
      'e-TIN and VAT registration (BIN)',
    ],
    steps: [
      { t: 'Fill in the forms', d: 'Each signatory signs the forms and the specimen card.' },
      {
        t: 'Hand everything in',
        d: 'Take the originals along, and a copy of each.',
        doc: 'Bank account opening papers',
      },
      { t: 'Add the account', d: 'Write its number into Company secretarial, so that papers can name it.' },
    ],
  }),
  after('OB-106', 'sig', 'Bank', {
    summary:
      'The bank honours the old signatures until it hears of the change. Tell it quickly when somebody leaves.',
    before: ['Certified copy of the resolution', 'Identity card and photo of each new signatory'],
    steps: [
      {
        t: 'Hand in the resolution',
        d: 'Bring the certified copy and the bank’s form.',
        doc: 'Bank’s receipt',
      },
      { t: 'Sign new specimen cards', d: 'Each new signatory signs in front of the bank.' },
      {
        t: 'Close old access',
        d: 'Have cards, cheque books and online access of former signatories stopped.',
      },
    ],
  }),
]

/**
 * For filings that consist of one form handed in at RJSC. The type leaves `steps` out of what a
 * caller may write, and HAND_IN is put in after the spread, so the common steps win in any case. A
 * filing with steps of its own calls `after` directly, as OB-097 does although it goes to RJSC as
 * well.
 */
function withRjsc(id: Obligation['id'], filing: RjscFiling, written: Omit<Written, 'steps'>) {
  return after(id, filing, 'RJSC', {
    ...written,
    steps: HAND_IN,
  })
}

/**
 * Turns a row of RJSC_FILINGS into an obligation without a due code, since its day hangs on a
 * decision and not on the calendar. The number of days goes into the last sentence of the summary:
 * with 14 days it ends in "Do it within 14 days.", so a written summary must end with a full stop
 * and shouldn't name the period itself. A law that starts with "Act " gets the full name, so "Act
 * s.1" becomes "Companies Act 1994 s.1"; any other text stays as it is. The late fee is matched on
 * the exact text 'RJSC', and every other authority gets an empty `miss`.
 */
function after(id: Obligation['id'], filing: RjscFiling, auth: string, written: Written): Obligation {
  const { t, days, law } = RJSC_FILINGS[filing]
  return {
    id,
    t,
    cat: 'RJSC & board',
    auth,
    rep: 'When it happens',
    rule: '',
    law: law.replace(/^Act /, 'Companies Act 1994 '),
    miss: auth === 'RJSC' ? LATE_FEE : '',
    // This says which companies can have the entry at all, not that the decision was taken.
    // Everything made here shares the one test, so the entries for the bank, the auditor and the
    // members are open to the same company types as the RJSC forms.
    appliesTo: ({ type }) => isCompany(type),
    guide: writeGuide({ ...written, summary: `${written.summary} Do it within ${days} days.` }),
  }
}
