import { type AccessArea, levelIn, type Role } from '../../model/access'
import type { CompanyModule } from '../../model/company/details'
import type { BootUser } from '../../model/shell/boot'

export interface NamedPage {
  /** as its row in the navigation says it, then what else people call it */
  names: string[]
  /** the least role that sees it; members do without */
  may?: Role
  area?: AccessArea
  companyModule?: CompanyModule
  /** where more decides than their role */
  isFor?(me: BootUser): boolean
}

const seesMoney = ({ role, rules }: BootUser) =>
  role === 'owner' || !['off', undefined].includes(levelIn(rules.areas, 'accounting'))
const doesSalaries = ({ compliance = [] }: BootUser) => compliance.includes('payroll')

/** Pages that the assistant opens by their names. */
export const PAGES: Record<string, NamedPage> = {
  home: { names: ['Home', 'home page', 'dashboard'], may: 'guest' },
  'projects.mywork': { names: ['My work', 'my tasks'], area: 'projects' },
  'projects.issues': { names: ['Items', 'tasks', 'to-dos'], area: 'projects' },
  'projects.list': { names: ['Projects'], area: 'projects' },
  'projects.goals': { names: ['Goals'], area: 'projects' },
  notices: { names: ['Notices', 'announcements', 'notice board'] },
  chat: { names: ['Chat', 'messages'], companyModule: 'chat' },
  'people.directory': { names: ['Directory', 'people', 'colleagues'], area: 'people' },
  'people.me': { names: ['My profile', 'profile'], area: 'people' },
  'people.joining': { names: ['Joining', 'invitations'], may: 'manager', area: 'people' },
  'people.grades': { names: ['Grades', 'pay bands'], may: 'manager', area: 'people' },
  access: { names: ['Roles and access', 'roles', 'permissions'], may: 'admin', area: 'people' },
  'time.home': { names: ['Time', 'check in', 'check out'], area: 'time' },
  'time.leave': { names: ['Leave', 'my leave', 'time off'], area: 'time' },
  'time.approvals': { names: ['Approvals', 'requests'], area: 'time' },
  'time.calendar': { names: ['Schedule', 'leave calendar', 'roster'], area: 'time' },
  'time.attendance': { names: ['Attendance'], area: 'time' },
  'time.holidays': { names: ['Holidays', 'public holidays'], area: 'time' },
  'documents.hub': { names: ['Documents', 'files'], area: 'docs' },
  'docs.inbox': { names: ['My documents', 'my letters', 'letters'], area: 'docs' },
  'compliance.overview': {
    names: ['Compliance', 'filings'],
    isFor: ({ compliance = [] }) => compliance.length > 0,
    area: 'compliance',
    companyModule: 'compliance',
  },
  'compliance.salary': {
    names: ['Salary', 'payroll', 'salaries'],
    isFor: doesSalaries,
    area: 'payroll',
    companyModule: 'payroll',
  },
  'money.home': {
    names: ['Money', 'accounts', 'books'],
    isFor: seesMoney,
    area: 'accounting',
    companyModule: 'accounting',
  },
  'money.invoices': {
    names: ['Invoices'],
    isFor: seesMoney,
    area: 'accounting',
    companyModule: 'accounting',
  },
  'money.review': {
    names: ['Money inbox', 'inbox', 'bank lines'],
    isFor: seesMoney,
    area: 'accounting',
    companyModule: 'accounting',
  },
  'money.close': {
    names: ['Month-end', 'month end', 'closing'],
    isFor: seesMoney,
    area: 'accounting',
    companyModule: 'accounting',
  },
  'money.places': {
    names: ['Cash and bank', 'bank accounts'],
    isFor: seesMoney,
    area: 'accounting',
    companyModule: 'accounting',
  },
  'compliance.secretarial': {
    names: ['Company secretarial', 'company book'],
    isFor: ({ compliance = [] }) => compliance.length > 0,
    area: 'compliance',
    companyModule: 'compliance',
  },
  'projects.insights': { names: ['Work insights'], area: 'projects' },
  insights: { names: ['People insights', 'insights', 'HR dashboard'], may: 'manager', area: 'insights' },
  'notify.prefs': { names: ['Notification settings', 'notifications'] },
  'settings.account': { names: ['My account', 'account settings', 'settings'], may: 'guest' },
}
