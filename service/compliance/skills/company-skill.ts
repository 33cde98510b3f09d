import { COMPANY_LABELS, type CompanyDetail } from '../../../model/compliance/company-details'
import { isDay, shortDate } from '../../../model/dates'
import { needed, oneOf, skill } from '../../kernel/skill'
import { filingsOf } from './find-filing'

export const companyDetail = skill({
  name: 'company_detail',
  title: 'Look up a number or address of the company',
  module: 'compliance',
  by: 'legacy:apiKxBoot',
  asked: [
    'What is our {detail} number?',
    'What is our BIN?',
    'What is our TIN?',
    'What is our registered address?',
    'Where is our registered office?',
    'When was the company incorporated?',
    'When was the company registered?',
    'When was the company started?',
    'Who is our auditor?',
    'What is our website?',
    'What is the phone number of the company?',
    'When does our financial year end?',
    'আমাদের বিন নম্বর কত?',
    'আমাদের টিন নম্বর কত?',
    'আমাদের কোম্পানির ঠিকানা কী?',
    'অফিসের ঠিকানা কী?',
    "What is the company's tax number?",
    'আমাদের লাইসেন্স নম্বর কত?',
    '{detail} number of the company',
    'Office address',
    'কোম্পানির {detail} নম্বর কত?',
    'Our BIN',
    'Our trade licence number',
    'আমাদের ওয়েবসাইট কী?',
  ],
  takes: {
    detail: needed(
      oneOf('which one', {
        bin: ['BIN', 'VAT number', 'VAT registration number', 'বিন'],
        tin: ['TIN', 'e-TIN', 'etin', 'tax number', 'টিন', 'টিআইএন'],
        reg: ['registration number', 'incorporation number', 'RJSC number'],
        incorporated: [
          'incorporated',
          'founded',
          'company registered',
          'company started',
          'register the company',
          'start the company',
          'how old',
          'company exist',
          'how many years',
          'koto bochor',
          'boyos',
          'বয়স',
          'shuru',
          'শুরু',
          'day of incorporation',
          'date of incorporation',
          'incorporation date',
        ],
        address: ['registered address', 'registered office', 'office address', 'address', 'thikana', 'ঠিকানা'],
        tradeLicence: ['trade licence number', 'trade licence', 'trade license', 'ট্রেড লাইসেন্স'],
        yearEnd: [
          'year end',
          'financial year',
          'fiscal year',
          'tax year',
          'does our tax year',
          'income year',
          'অর্থবছর',
        ],
        auditor: ['auditor', 'audits', 'audit firm', 'audit', 'অডিটর', 'অডিট'],
        website: ['website', 'website address'],
        phone: ['phone', 'phone number'],
        taxPractitioner: ['tax practitioner', 'tax lawyer', 'does our tax'],
      } satisfies Partial<Record<CompanyDetail, string[]>>),
      'Which one?',
    ),
  },
  async run(work, { detail }) {
    const { company } = await filingsOf(work)
    const label = COMPANY_LABELS[detail]
    const said = company[detail]
    const page = work.link('Compliance', 'compliance.overview')
    if (!said) return { text: `${label}: nobody has filled it in yet. An owner can do that in ${page}.` }
    return { text: `${label}: **${isDay(said) ? shortDate(said) : said}**`, found: said, isWritten: true }
  },
})
