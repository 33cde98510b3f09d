import { rows } from '../../../letters'

/** Who the person is, as a letter of appointment has to say. */
export const personRows = rows(
  ['Name', '**{{candidate.legalName}}**'],
  ["Father's name", '{{candidate.fatherName}}'],
  ["Mother's name", '{{candidate.motherName}}'],
  ["Husband's or wife's name", '{{candidate.spouseName}}'],
  ['Present address', '{{candidate.presentAddress}}'],
  ['Permanent address', '{{candidate.permanentAddress}}'],
  ['NID number', '{{candidate.nid}}'],
)

/** What they earn a month; allowances that they don't have are left out. */
export const payRows = rows(
  ['Basic salary', '{{job.basicSalary}}'],
  ['House rent', '{{job.houseRent}}'],
  ['Medical allowance', '{{job.medical}}'],
  ['Conveyance', '{{job.conveyance}}'],
  ['Other allowance', '{{job.otherAllowance}}'],
  ['**Gross salary a month**', '**{{job.grossSalary}}**'],
)

/** Sentences that several contracts share, so that they say the same. */
export const SAID = {
  employer: '**{{company.legalName}}**, {{company.address}} (“the company”)',
  duties:
    '**Your work.** You work as {{job.title}} in {{job.department}} and report to {{job.reportsTo}}. The company may give you other work that fits your skills and your position.',
  place:
    '**Place of work.** You work at {{job.location}}. The company may ask you to work elsewhere for a time, and pays what that costs you.',
  hours:
    '**Working hours.** Your hours are {{job.workingHours}}. They stay within what the Labour Act allows for a day and a week, with its breaks and weekly days off. Overtime is paid wherever the Act gives a right to it.',
  pay: '**Pay.** Your gross salary is {{job.grossSalary}} a month ({{job.grossSalaryWords}}). It is paid within seven working days after the month ends. Income tax and whatever else the law requires is taken off and shown on your pay slip.',
  leave:
    '**Leave and holidays.** You have casual, sick, annual and festival leave, and maternity leave with its benefit, as the Labour Act gives them or as the company’s service rules do, whichever is better for you.',
  bonus:
    '**Bonuses and end-of-service benefits.** Festival bonuses, provident fund and gratuity follow the company’s service rules, and are never less than the law gives.',
  secrets:
    '**Confidentiality.** What you learn here about the company, its customers and its people, and what isn’t public, stays with you: use it for your work alone, also after you leave.',
  conduct:
    '**Conduct.** Work with care, treat others with respect, and follow the company’s service rules. Nobody is punished or dismissed for misconduct without the written charge, the hearing and the inquiry that the Labour Act asks for.',
  notice:
    '**Ending this employment.** You or the company can end it with {{job.noticePeriod}} of written notice, or with pay for the days that are missing. Where the Labour Act asks for longer notice from the company, or lets you go with shorter notice, the Act counts.',
  settlement:
    '**When you leave.** You hand back what belongs to the company. The company pays all that it owes you, with pay for unused annual leave, within the time that the Labour Act sets, and gives you a certificate of service.',
  law: '**The law.** The Bangladesh Labour Act, 2006, the Bangladesh Labour Rules, 2015 and the company’s service rules apply to all that isn’t settled here. Nothing in this contract takes away a right that they give you.',
  agreementLaw:
    '**The law.** The laws of Bangladesh apply, and its courts decide where you and the company can’t agree.',
}
