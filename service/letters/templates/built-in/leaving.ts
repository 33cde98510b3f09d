/*
 * Holds five letters for the end of a job, from accepting a resignation to ending the employment
 * with notice. Three of them speak to the person and use toThem. The two certificates speak about
 * the person to others, so they use toWhom and, where a pronoun is needed, {his} and {him}. All
 * five share the single ask lastDay, so a change to it reaches every letter here. The bullet list
 * in the acceptance is a ready node from points, which wording places among the paragraphs as it
 * is. The shelf has byAdmins set, which leaves issuing to letter admins.
 */
import { askChoice, askDate, askLong, askText, type BuiltInLetter, lastDay, toThem, toWhom } from './built-in'
import { points, wording } from './wording'

/**
 * Some answers are more than a word, and the text around them depends on that. The choices for
 * {dues} and {notice} are whole sentences with their own full stop, so the body adds none.
 * {mainWork} finishes a sentence that the body begins, while the default for {handOver} has to
 * read well inside “hand over your work and papers to your manager”. Fields work within points
 * too, as each item is split like a paragraph. Periods such as 30 working days are fixed words,
 * not worked out from the last day. If they change here, a company that saved its own wording of
 * the letter keeps the old ones.
 */
export const leaving: BuiltInLetter[] = [
  {
    key: 'resignation-accept',
    name: 'Resignation acceptance',
    descr: 'Accepts a resignation and names the last day',
    code: 'RSG',
    subject: 'Acceptance of your resignation',
    body: wording(
      'Dear {name},',
      'We have received your resignation of {resignedOn} as {designation} and accept it. Your last working day is **{lastDay}**.',
      'Before you leave, please:',
      points(
        'hand over your work and papers to {handOver}',
        'return your ID card, keys, equipment and other company property',
        'complete the clearance with each department',
      ),
      'Your final settlement, with pay for unused annual leave and the other benefits the Labour Act gives you, is paid within 30 working days after your last day.',
      'Thank you for your work at {company}. We wish you well.',
    ),
    asks: [
      askDate('resignedOn', 'Date of the resignation'),
      lastDay,
      askText('handOver', 'Who takes over', { def: 'your manager' }),
    ],
    opts: toThem({ ack: true }),
  },
  {
    key: 'release',
    name: 'Release letter',
    descr: 'Confirms that somebody has left with everything settled',
    code: 'REL',
    subject: 'Release from employment',
    body: wording(
      'Dear {name},',
      'You are released from your duties as {designation} at {legalName} from the close of work on **{lastDay}**.',
      'You have handed over your work and returned the company’s property. {dues}',
      'What you learned about the company, its customers and its people stays confidential.',
      'We thank you for your service and wish you success.',
    ),
    asks: [
      lastDay,
      askChoice('dues', 'Final settlement', [
        'Your final settlement has been paid in full.',
        'Your final settlement will be paid within the time the Labour Act sets.',
      ]),
    ],
    opts: toThem({ seal: true }),
  },
  {
    key: 'experience',
    name: 'Experience certificate',
    descr: 'What somebody did here, for their next employer',
    code: 'EXP',
    subject: 'Experience certificate',
    body: wording(
      'This is to certify that **{name}** worked with {legalName} from {joinDate} to {lastDay}, most recently as {designation} in {department}.',
      '{his} main work was {mainWork}',
      'We found {him} dependable and good to work with.',
      'We thank {him} and wish {him} success in the future.',
    ),
    asks: [
      lastDay,
      askLong('mainWork', 'Main work', { optional: true, hint: 'Goes on from “Her main work was”' }),
    ],
    opts: toWhom({ requestable: true }),
  },
  {
    key: 'service-cert',
    name: 'Certificate of service',
    descr: 'The plain certificate that section 31 of the Labour Act gives everybody who leaves',
    code: 'SRV',
    subject: 'Certificate of service',
    body: wording(
      'This is to certify that **{name}** was employed by {legalName} from {joinDate} to {lastDay} and last worked as {designation}.',
      'This certificate is given under section 31 of the Bangladesh Labour Act, 2006.',
    ),
    asks: [lastDay],
    opts: toWhom(),
  },
  {
    key: 'termination',
    name: 'Termination with notice',
    descr: 'Ends a job without a charge, under section 26 of the Labour Act',
    code: 'TRM',
    subject: 'Termination of your employment',
    body: wording(
      'Dear {name},',
      'We are sorry to tell you that {legalName} ends your employment as {designation} under section 26 of the Bangladesh Labour Act, 2006. Your last working day is **{lastDay}**.',
      '{notice}',
      'You also receive the compensation or gratuity that the Act provides for your years of service, pay for unused annual leave, and your provident fund if you have one. It is paid within 30 working days after your last day, together with a certificate of service.',
      'This decision is not a finding of misconduct. Please return the company’s property by your last day.',
      'We thank you for your work.',
    ),
    asks: [
      lastDay,
      askChoice(
        'notice',
        'Notice',
        [
          'This letter gives you the notice that the Act requires.',
          'You receive wages for the notice period in place of notice.',
        ],
        { hint: '120 days for permanent employees paid by the month, 60 days for other permanent ones' },
      ),
    ],
    opts: toThem({ sign: 'receipt', seal: true }),
  },
]
