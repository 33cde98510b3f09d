/*
 * Holds the ready texts for agreements other than employment, as data that is put together once,
 * when the module loads. Each text runs from its heading through the shared opening to its own
 * clauses and ends with the shared sentence on the law. Two kinds of gaps are filled at different
 * times: ${…} takes in shared wording at load, while {{…}} stays in the text as a field until a
 * contract is shown or sent to somebody. The order of the arguments to wording is the order on
 * paper.
 */
import { heading, points, steps, wording } from '../../../letters'
import type { StartingContract } from './employment'
import { SAID } from './parts'

/**
 * Stands right after the heading in all six texts, because it settles who “the company” and “you”
 * are, and every clause below speaks in those words. The first term comes in with SAID.employer,
 * the second is set at the end of this sentence. The double braces have no dollar sign, so the
 * template literal leaves them alone and they reach the document as fields. Whoever rewords this
 * changes the opening of all six, and a text without it would use both terms undefined.
 */
const between = `This agreement is made on {{contract.date}} between ${SAID.employer} and **{{candidate.legalName}}**, {{candidate.presentAddress}} (“you”).`

/**
 * Internship and consultancy draw on the job's fields, such as title, pay, notice and an end date,
 * so they suit work that ends on a set day. The other four need no job field and can go along with
 * another contract. Periods are plain words, not fields: three years in the confidentiality text,
 * twelve months in the non-solicitation text. The seven working days for the allowance are also
 * written in SAID.pay, so a change has to be made in both places. The name in the library and the
 * heading on paper are separate too, and differ for the equipment agreement.
 */
export const agreements: StartingContract[] = [
  {
    kind: 'internship',
    name: 'Internship agreement',
    summary: 'For students and new graduates who learn at work for some months',
    doc: wording(
      heading('Internship agreement', 1),
      between,
      steps(
        '**From and until.** You are an intern as **{{job.title}}** in {{job.department}} from **{{job.startDate}}** until **{{job.endDate}}**.',
        '**What it is for.** You learn how the work is done. {{job.reportsTo}} gives you tasks to learn from, answers your questions and talks with you about your progress every week.',
        '**Hours and place.** You are here {{job.workingHours}}, at {{job.location}}. Exams and classes go first: tell us a week ahead.',
        '**Allowance.** You get {{job.grossSalary}} a month, within seven working days after the month ends.',
        '**Safety and respect.** The company’s rules on safety, on respect and against harassment protect you as they do everybody who works here.',
        SAID.secrets,
        '**What you make.** What you make for the company during the internship belongs to it. You may name and describe it in your CV and your report, without anything confidential.',
        '**Ending it earlier.** You or the company can end it with {{job.noticePeriod}} of written notice.',
        '**At the end.** You get a certificate that says what you did. The internship is no promise of a job, and the company gladly looks at your application.',
        SAID.agreementLaw,
      ),
    ),
  },
  {
    kind: 'consultancy',
    name: 'Consultancy agreement',
    summary: 'For somebody who works for themselves and sends an invoice',
    doc: wording(
      heading('Consultancy agreement', 1),
      between,
      steps(
        '**The work.** You work for the company as **{{job.title}}** from **{{job.startDate}}** until **{{job.endDate}}**. Your contact is {{job.reportsTo}}. What is to be delivered, and by when, you agree on with them in writing.',
        '**Independent.** You decide how and when you work, use your own tools, and may work for others. You are no employee of the company.',
        '**Fee.** The company pays {{job.grossSalary}} a month against your invoice. Tax and VAT are deducted where the law asks for that, and you get the certificates for them.',
        '**Costs.** Costs are paid back where the company agreed to them in writing before.',
        SAID.secrets,
        '**Results.** What you make for the company belongs to it once it is paid. You keep the methods and tools that you had before.',
        '**Ending it earlier.** Either side can end this agreement with {{job.noticePeriod}} of written notice. What was delivered until then is paid.',
        SAID.agreementLaw,
      ),
    ),
  },
  {
    kind: 'nda',
    name: 'Confidentiality agreement',
    summary: 'For everybody who sees customers, prices, designs or plans',
    doc: wording(
      heading('Confidentiality agreement', 1),
      between,
      heading('What is confidential'),
      'All that you learn through your work and that isn’t public, whether somebody says it, shows it or writes it down. For example:',
      points(
        'customers, suppliers, prices and offers',
        'plans, designs, recipes, programs and methods',
        'figures of the company that it hasn’t published',
        'pay, health and other personal details of people',
      ),
      heading('What you agree to'),
      steps(
        'You use it only for your work for the company.',
        'You show it only to those who need it for their work, and to nobody outside unless the company agreed.',
        'You keep it safe: no copies on private devices or accounts, no passwords given to others.',
        'If something gets lost or into wrong hands, you tell the company at once.',
        'When you leave, you hand back or delete all of it.',
      ),
      heading('What stays allowed'),
      points(
        'to use what is public, what you knew before, and your general skills and experience',
        'to speak about your own pay and working conditions',
        'to tell an authority, a court or a lawyer what the law lets or makes you tell, such as a crime, harassment or a danger to others',
      ),
      heading('How long'),
      'From today on, and for three years after you leave. Personal details of people stay confidential for good.',
      SAID.agreementLaw,
    ),
  },
  {
    kind: 'ip',
    name: 'Agreement on rights in work',
    summary: 'For designers, developers, writers and others who create something',
    doc: wording(
      heading('Agreement on rights in work', 1),
      between,
      steps(
        '**What it is about.** All that you make as part of your work for the company, alone or with others: texts, pictures, designs, programs, inventions, data and the like (“the work”).',
        '**It belongs to the company.** You transfer to the company all rights in the work that can be transferred, for the whole world and as long as they last, from the moment in which it is made. Your pay covers this.',
        '**What stays yours.** What you made before you joined, and what you make in your own time, with your own means and without the company’s information. Tell the company before you put any of that into its work: it may then use it there for good, free of charge.',
        '**Others’ work.** You put nothing into the work that belongs to somebody else, unless its licence allows that and the company knows.',
        '**Papers.** If an office asks for a signature to register these rights, you give it, also after you left. The company pays what that costs.',
        '**Your name.** You may say that you took part in published work.',
        SAID.agreementLaw,
      ),
    ),
  },
  {
    kind: 'non-solicit',
    name: 'Non-solicitation agreement',
    summary: 'For people who look after customers or lead a team',
    doc: wording(
      heading('Non-solicitation agreement', 1),
      between,
      'While you work for the company and for twelve months after you leave:',
      steps(
        '**Customers.** You don’t ask customers with whom you worked in your last twelve months here to take their business away from the company.',
        '**Colleagues.** You don’t ask people who work here to leave the company.',
        '**Suppliers.** You don’t ask suppliers to end or worsen what they have agreed with the company.',
      ),
      'Once you have left, you are free to work for whom you like, also in the same trade, and to answer customers and colleagues who come to you by themselves, or because of an advertisement to everybody.',
      SAID.agreementLaw,
    ),
  },
  {
    kind: 'other',
    name: 'Laptop, phone and other equipment',
    summary: 'For whoever takes company equipment home',
    doc: wording(
      heading('Agreement on company equipment', 1),
      between,
      steps(
        '**Yours to use.** The company gives you what you need for your work, such as a laptop or a phone. It stays the company’s. What you get is listed when it is handed over.',
        '**Care.** Keep it locked, safe and up to date. Put no programs on it that the company hasn’t allowed, and let nobody else work with it.',
        '**Lost, stolen or broken.** Tell the company on the same day. After a theft, report it to the police as well. You don’t pay for wear or for accidents. For damage that you cause by neglect, the company takes nothing from your pay but what the Labour Act allows, and only after it has heard you.',
        '**Giving it back.** You hand it back on your last working day, or earlier if the company asks for it. Save your private files before.',
      ),
      SAID.agreementLaw,
    ),
  },
]
