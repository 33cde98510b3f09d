import type { PAGES } from './pages'

/** What people look for, under the page on which it is seen or done, as they call it. */
export const DONE_ON: Partial<Record<keyof typeof PAGES, string[]>> = {
  'settings.company': ['company address', 'company name'],
  access: ['permissions', 'access rights', 'who can see what', 'roles', 'make somebody an admin', 'অ্যাক্সেস'],
  'time.setup': [
    ...['kinds of leave', 'leave types', 'shifts', 'work patterns', 'overtime rules', 'office location'],
    ...['attendance rules', 'late rules', 'weekend', 'শিফট'],
  ],
  'time.holidays': ['list of holidays', 'add a holiday'],
  'time.attendance': [
    'attendance of my team',
    'attendance sheet',
    'attendance records',
    'হাজিরা খাতা',
    'দলের হাজিরা',
    'টিমের হাজিরা',
  ],
  'time.calendar': ['roster', 'shift plan', 'duty roster', 'who works when', 'রোস্টার'],
  'time.approvals': ['requests to approve', 'approve requests'],
  'people.directory': [
    'colleagues',
    'staff list',
    'who is on my line',
    'phone list',
    'employee list',
    'সহকর্মী',
  ],
  'people.grades': ['pay bands', 'grades', 'yearly increments', 'increments'],
  'people.payslips': ['my payslips', 'old payslips', 'পে স্লিপ'],
  'docs.inbox': ['my letters', 'certificates i asked for'],
  'docs.sent': [
    ...['sent letters', 'letters we sent', 'letter templates'],
    ...['company logo', 'logo', 'letterhead', 'লোগো'],
  ],
  'hiring.careers': ['careers page', 'careers site'],
  'hiring.candidates': ['applicants', 'cvs', 'candidates', 'আবেদনকারী'],
  'leads.list': ['hand out leads', 'assign leads', 'divide leads', 'all leads', 'customers list', 'লিড ভাগ'],
  'leads.setup': ['lead sources', 'sales steps', 'sales team setup'],
  'settings.prices': ['products', 'prices', 'price list', 'দাম'],
  'money.places': ['bank accounts', 'cash box', 'add a bank account'],
  'money.fs': ['profit and loss', 'balance sheet', 'financial statements'],
  'money.close': ['close the month', 'month end'],
  'money.settings': ['opening balances', 'currencies'],
  'compliance.vat': ['vat register', 'vat registers', 'sales register'],
  'compliance.salary': [
    'salary sheet',
    'bank file',
    'tax certificates',
    'etds file',
    'tax challan',
    'বেতন শিট',
  ],
  'compliance.secretarial': ['minute book', 'share certificates', 'company book', 'board papers'],
  'compliance.documents': ['licences', 'trade licence', 'company papers'],
  'incentives.home': ['my commission', 'my incentives', 'commission statement', 'কমিশন'],
  'training.courses': ['make a course', 'courses'],
  'training.home': ['my courses', 'my training'],
  'projects.list': ['list of projects', 'projects'],
  'projects.goals': ['goals'],
  insights: ['turnover', 'headcount', 'hr figures'],
  'notify.prefs': [
    'notifications',
    'notification sound',
    'phone notifications',
    'emails i get',
    'নোটিফিকেশন',
  ],
  'settings.account': ['time zone', 'delete my account'],
  'settings.vexo': ['vexo settings', 'which model vexo uses'],
}

/** What people look for as well, though no page has it. */
export const ON_NO_PAGE = {
  language: {
    names: ['language', 'ভাষা'],
    text: 'VexoKX is in English, and has no other language to change to. You can write to me in Bangla.',
  },
  appearance: {
    names: ['dark mode', 'theme'],
    text: 'Light and dark are under Appearance, at the top of every page. On a phone they are in the menu behind your picture.',
  },
  signature: {
    names: ['my signature', 'add my signature', 'my own signature', 'আমার স্বাক্ষর'],
    text: 'Your own signature is added in your profile, or beside a paper that you have to sign.',
  },
  lock: {
    names: ['app lock'],
    text: 'The lock is in the VexoKX app on your phone, in the menu behind your picture.',
  },
}
